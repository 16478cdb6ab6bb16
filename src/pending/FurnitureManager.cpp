#include "ui/inventory/FurnitureManager.h"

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

}  // namespace Vantor::Cubora
