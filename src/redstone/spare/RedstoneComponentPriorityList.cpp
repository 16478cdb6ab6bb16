/*
 * Stores signal components by cell in one map per priority, so that walking the maps in order
 * gives the order of power. Add asks PriorityOf which map to use, while lookup and removal know
 * only the cell and search the maps from the lowest priority up. The maps share ownership of the
 * components.
 */
#include "redstone/spare/RedstoneComponentPriorityList.h"

#include "redstone/components/RedstoneOpaqueBlock.h"
#include "shared/util/Errors.h"

namespace Vantor::Cubora {

// Opaque blocks fall between Redstone at 7 and the lamps at 9. The 13 is the last index of the 14
// maps; a larger value would make `at` throw in Add.
static constexpr int OpaqueBlocks = 8, EverythingElse = 13;

int RedstoneComponentPriorityList::PriorityOf(const RedstoneComponent& component) {
    using enum ItemId;
    static const std::unordered_map<ItemId, int> priorities{
        {Redstone_Torch_inactive, 0},
        {Redstone_Torch_active, 0},
        {Lever, 1},
        {Stone_Pressure_Plate, 2},
        {Wooden_Pressure_Plate, 2},
        {Weighted_Pressure_Plate_Light, 2},
        {Weighted_Pressure_Plate_Heavy, 2},
        {Stone_Button, 3},
        {Wooden_Button, 3},
        {Block_of_Redstone, 4},
        {Redstone_Repeater_inactive, 5},
        {Redstone_Repeater_active, 5},
        {Redstone_Comparator, 5},
        {Tripwire_Hook, 6},
        {Daylight_Sensor, 6},
        {Observer, 6},
        {Redstone, 7},
        {Inactive_Redstone_Lamp, 9},
        {Active_Redstone_Lamp, 9},
        {Sticky_Piston, 10},
        {Piston, 10},
        {Piston_Extension, 10},
        {Dispenser, 11},
        {Dropper, 11},
        {TNT, 12},
        {Wooden_door, 12},
        {Iron_Door, 12},
        {Wooden_Trapdoor, 12},
        {Iron_Trapdoor, 12},
        {Hopper, 12},
        {Oak_fence_gate, 12},
        {Spruce_fence_gate, 12},
        {Birch_fence_gate, 12},
        {Jungle_fence_gate, 12},
        {Dark_Oak_fence_gate, 12},
        {Acacia_fence_gate, 12},
    };
    // The block's id decides first. The class is tested only for ids missing from the table.
    const auto found = priorities.find(component.Block().ItemId());
    if (found != priorities.end()) return found->second;
    return dynamic_cast<const RedstoneOpaqueBlock*>(&component) ? OpaqueBlocks : EverythingElse;
}

int RedstoneComponentPriorityList::Count() const {
    size_t count = 0;
    for (const auto& components : _components) count += components.size();
    return int(count);
}

// Sorted by priority, but in no fixed order within one. The pointers don't own anything, so they
// hold only as long as something keeps the components alive.
std::vector<RedstoneComponent*> RedstoneComponentPriorityList::GetComponents() const {
    std::vector<RedstoneComponent*> all;
    for (const auto& components : _components)
        for (const auto& [place, component] : components) all.push_back(component.get());
    return all;
}

// If a cell has components of two priorities, the lower number is found.
std::shared_ptr<RedstoneComponent> RedstoneComponentPriorityList::GetByPos(Vector3i worldPos) const {
    for (const auto& components : _components)
        if (const auto found = components.find(worldPos); found != components.end()) return found->second;
    return nullptr;
}

void RedstoneComponentPriorityList::Add(std::shared_ptr<RedstoneComponent> component) {
    // The component must not be null. Its cell is read once, here, so a later change of WorldPos
    // doesn't move the entry.
    const Vector3i place = component->WorldPos;
    if (!_components.at(size_t(PriorityOf(*component))).try_emplace(place, std::move(component)).second)
        throw ArgumentError("The cell has a signal component already");
}

// Removes one component at most, and does nothing for an empty cell. The priority isn't worked out
// again, so a component whose block has changed since Add is still found.
void RedstoneComponentPriorityList::Remove(Vector3i worldPos) {
    for (auto& components : _components)
        if (components.erase(worldPos)) return;
}

}  // namespace Vantor::Cubora
