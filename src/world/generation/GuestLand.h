#pragma once
#include <unordered_set>

#include "engine/core/Event.h"
#include "world/storage/ColumnHash.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class GeneratorBase;
class IServiceLocator;

// The land around the guests of this device's world stays loaded here, wherever they are: what they do is done in real
// land, with the creatures that live there. So is a column that they changed before it was, until it has their changes.
class GuestLand : public Engine::Subscriber {
public:
    // Columns each way from the one in which a guest stands; a ring that completes the outermost comes on top.
    static constexpr int Reach = 5;

    GuestLand(IServiceLocator& container, GeneratorBase& generator);

private:
    void OnTick(int64_t);
    std::vector<Chunk2i> PlacesOfGuests() const;
    // Returns those that aren't loaded yet.
    std::vector<Chunk2i> WriteLateChanges();

    IServiceLocator& _container;
    GeneratorBase& _generator;
    std::vector<Chunk2i> _places, _changed;  // of the last tick
    std::unordered_set<Chunk2i, ColumnHash> _kept;
};

}  // namespace Vantor::Cubora
