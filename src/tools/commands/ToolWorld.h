#pragma once
#include <functional>
#include <string>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// A world for one of the developers' tools, entered as a player enters it. Nothing that happens in it is saved.
class ToolWorld {
public:
    // A saved one. Throws when it can't be read.
    explicit ToolWorld(int worldId);
    // A new, endless one.
    struct Seed {
        int64_t value;
    };
    explicit ToolWorld(Seed seed);
    // An argument that names one; throws for any other text.
    static int IdFrom(const std::string& argument);
    // Leaves the game.
    ~ToolWorld();
    ToolWorld(const ToolWorld&) = delete;

    // Brings the player there, and waits for all columns between the two corners.
    void LoadAround(Vector3i from, Vector3i to) const;

private:
    explicit ToolWorld(const std::function<void()>& prepare);
    static void Until(const std::function<bool()>& reached);

    bool _isNew = false;
};

}  // namespace Vantor::Cubora
