#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.

#include <array>
#include <memory>
#include <unordered_map>
#include <vector>
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class RedstoneComponent;

// The components of a world in the order in which power passes through them: sources first, mechanisms last.
class RedstoneComponentPriorityList {
public:
    static constexpr int PrioritiesCount = 14;
    // The lowest comes first.
    static int PriorityOf(const RedstoneComponent& component);

    int Count() const;
    std::vector<RedstoneComponent*> GetComponents() const;
    // Null for a cell without one.
    std::shared_ptr<RedstoneComponent> GetByPos(Vector3i worldPos) const;
    bool ContainsKey(Vector3i worldPos) const { return GetByPos(worldPos) != nullptr; }
    // Throws for a cell that has one of the same priority.
    void Add(std::shared_ptr<RedstoneComponent> component);
    void Remove(Vector3i worldPos);
    void Clear() { _components = {}; }

private:
    std::array<std::unordered_map<Vector3i, std::shared_ptr<RedstoneComponent>>, PrioritiesCount> _components;
};

}  // namespace Vantor::Cubora
