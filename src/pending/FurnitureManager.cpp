/*
 * Answers furniture lookups with "nothing found": an empty item list, null info and a null sprite.
 * Each method names itself to Pending first. No lookup depends on another or on what the
 * constructor was given.
 */
#include "ui/inventory/FurnitureManager.h"

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Sprite.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

// The serializer is taken by value and not stored, so this manager doesn't extend its lifetime.
FurnitureManager::FurnitureManager(std::shared_ptr<FurnitureSerializer>, bool) {
    Pending("FurnitureManager::FurnitureManager");
}

const std::vector<std::shared_ptr<const Item>>& FurnitureManager::FurnitureItems() const {
    Pending("FurnitureManager::FurnitureItems");
    // Static because the method returns a reference; a plain local vector would be destroyed on
    // return and leave it dangling.
    static const std::vector<std::shared_ptr<const Item>> none;
    return none;
}

std::shared_ptr<FurnitureInfo> FurnitureManager::IsFurnitureCanBeBuilt(const std::vector<BlockDataPosition>&) {
    Pending("FurnitureManager::IsFurnitureCanBeBuilt");
    return nullptr;
}
std::shared_ptr<FurnitureInfo> FurnitureManager::GetFurnitureInfo(const Item&) {
    Pending("FurnitureManager::GetFurnitureInfo");
    return nullptr;
}

// Results would travel through the two reference parameters, and both keep their previous
// contents. Callers should pass them in a known state.
void FurnitureManager::GetFurnitureItemMesh(const Item&, Engine::Ref<Engine::Mesh>&,
                                            std::vector<Engine::Ref<Engine::Material>>&) {
    Pending("FurnitureManager::GetFurnitureItemMesh");
}

Engine::Ref<Engine::Sprite> FurnitureManager::GetFurnitureSprite(const Item&) {
    Pending("FurnitureManager::GetFurnitureSprite");
    return nullptr;
}

}  // namespace Vantor::Cubora
