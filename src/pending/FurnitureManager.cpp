#include "ui/inventory/FurnitureManager.h"

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

FurnitureManager::FurnitureManager(std::shared_ptr<FurnitureSerializer>, bool) {
    Pending("FurnitureManager::FurnitureManager");
}

std::shared_ptr<FurnitureInfo> FurnitureManager::IsFurnitureCanBeBuilt(const std::vector<BlockDataPosition>&) {
    Pending("FurnitureManager::IsFurnitureCanBeBuilt");
    return nullptr;
}
std::shared_ptr<FurnitureInfo> FurnitureManager::GetFurnitureInfo(const Item&) {
    Pending("FurnitureManager::GetFurnitureInfo");
    return nullptr;
}

void FurnitureManager::GetFurnitureItemMesh(const Item&, Engine::Ref<Engine::Mesh>&,
                                            std::vector<Engine::Ref<Engine::Material>>&) {
    Pending("FurnitureManager::GetFurnitureItemMesh");
}

}  // namespace Vantor::Cubora
