/*
 * Finds components by cell in a map and keeps their order of coming in a vector, where each map
 * entry knows its index. Remove leaves a null in the vector, and GetComponents closes the gaps
 * when next asked.
 */
#include "redstone/RedstoneComponentList.h"

#include "redstone/RedstoneComponent.h"
#include "shared/util/Errors.h"

namespace Vantor::Cubora {

const std::vector<RedstoneComponent*>& RedstoneComponentList::GetComponents() {
    // Remove shrinks the map alone, so equal sizes mean that there are no nulls.
    if (_inOrder.size() == _components.size()) return _inOrder;
    std::erase(_inOrder, nullptr);
    // Closing gaps shifts places: after [a, null, c], c moves from 2 to 1.
    for (size_t i = 0; i < _inOrder.size(); i++) _components.at(_inOrder[i]->WorldPos).Index = i;
    return _inOrder;
}

const std::shared_ptr<RedstoneComponent>& RedstoneComponentList::GetByPos(Vector3i worldPos) const {
    static const std::shared_ptr<RedstoneComponent> none;
    const auto found = _components.find(worldPos);
    return found == _components.end() ? none : found->second.Component;
}

void RedstoneComponentList::Add(std::shared_ptr<RedstoneComponent> component) {
    RedstoneComponent* added = component.get();
    if (!_components.try_emplace(added->WorldPos, Entry{std::move(component), _inOrder.size()}).second)
        throw ArgumentError("The cell has a signal component already");
    // Reached after the check, so a refused component doesn't enter the order.
    _inOrder.push_back(added);
}

void RedstoneComponentList::Remove(Vector3i worldPos) {
    if (const auto gone = _components.extract(worldPos)) _inOrder[gone.mapped().Index] = nullptr;
}

void RedstoneComponentList::Clear() {
    _inOrder.clear();
    _components.clear();
}

}  // namespace Vantor::Cubora
