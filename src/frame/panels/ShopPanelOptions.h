#pragma once
#include <memory>
#include <vector>

#include "frame/panels/PanelOptions.h"
#include "shared/types/DistributorData.h"

namespace Vantor::Cubora {

class IClientPlayerController;
struct ShopItem;

struct ItemShopPanelOptions : PanelOptions {
    IClientPlayerController* Player = nullptr;
    // Of a minigame's shopkeeper; null for the coin shop.
    std::shared_ptr<const std::vector<ShopItem>> Items;
};

struct UpgradeDistributorPanelOptions : PanelOptions {
    IClientPlayerController* Player = nullptr;
    Orbweave::DistributorData DistributorData;
};

}  // namespace Vantor::Cubora
