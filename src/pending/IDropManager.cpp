/*
 * Item drops are noted in the log and create nothing; the arguments, including the shared
 * pointers, are ignored.
 */
#include "entities/ai/IDropManager.h"

#include "engine/maths/Maths.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

void IDropManager::RegisterExistingItem(std::shared_ptr<DropableItem>, bool) {
    Pending("IDropManager::RegisterExistingItem");
}

void IDropManager::DropItem(Vector3i, ItemId, uint8_t, bool, bool, IPlayerController*, int) {
    Pending("IDropManager::DropItem");
}

void IDropManager::Drop(Engine::Vector3, std::shared_ptr<Item>) {
    Pending("IDropManager::Drop");
}

// Shares its log name with the shorter overload, so only the first of the two to run is logged.
// The result is null, meaning no DropableItem was made.
std::shared_ptr<DropableItem> IDropManager::Drop(Engine::Vector3, std::shared_ptr<Item>, DropType,
                                                 const Orbweave::Guid&, bool, Engine::Vector3) {
    Pending("IDropManager::Drop");
    return nullptr;
}

}  // namespace Vantor::Cubora
