/*
 * Answers icon lookups with a null sprite reference for any item, so callers need to test the
 * result before use.
 */
#include "common/ResourceManager.h"

#include "engine/graphics/Sprite.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

ResourceManager::ResourceManager() {
    Pending("ResourceManager::ResourceManager");
}
Engine::Ref<Engine::Sprite> ResourceManager::GetItemIcon(ItemId, int) {
    Pending("ResourceManager::GetItemIcon");
    return nullptr;
}

}  // namespace Vantor::Cubora
