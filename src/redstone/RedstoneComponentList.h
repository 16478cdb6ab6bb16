#pragma once

#include <memory>
#include <unordered_map>
#include <vector>
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class RedstoneComponent;

// The components of a world, one at most in each cell.
class RedstoneComponentList {
public:
    int Count() const { return static_cast<int>(_components.size()); }
    // In the order of their coming; valid until one comes or goes.
    const std::vector<RedstoneComponent*>& GetComponents();
    // Null for a cell without one.
    const std::shared_ptr<RedstoneComponent>& GetByPos(Vector3i worldPos) const;
    bool ContainsKey(Vector3i worldPos) const { return _components.contains(worldPos); }
    // Throws for a cell that has one.
    void Add(std::shared_ptr<RedstoneComponent> component);
    void Remove(Vector3i worldPos);
    void Clear();

private:
    struct Entry {
        std::shared_ptr<RedstoneComponent> Component;
        size_t Index = 0;  // in _inOrder
    };

    std::unordered_map<Vector3i, Entry> _components;
    std::vector<RedstoneComponent*> _inOrder;  // with nulls where some went since the last GetComponents
};

}  // namespace Vantor::Cubora
