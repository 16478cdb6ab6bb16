#pragma once
#include <memory>
#include <vector>

namespace Vantor::Cubora {

class IUnique;

// The entities that the spawn manager knows by their ids.
struct EntityGuidMapData {
    explicit EntityGuidMapData(size_t count) : Entities(count) {}
    int Count() const { return int(Entities.size()); }  // spare
    std::vector<std::shared_ptr<IUnique>> Entities;
};

}  // namespace Vantor::Cubora
