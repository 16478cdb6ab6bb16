#pragma once

#include "ui/UIManager.h"

namespace Vantor::Cubora {

struct FurnitureInfo;
class IPlayerController;
class Item;

// Shows either a new piece or the item of an existing one.
struct FurniturePanelOptions : PanelOptions {
    IPlayerController* Player;
    std::shared_ptr<FurnitureInfo> Info;
    std::shared_ptr<const Cubora::Item> Item;

    FurniturePanelOptions(IPlayerController* player, std::shared_ptr<FurnitureInfo> info)
        : Player(player), Info(std::move(info)) {}
    FurniturePanelOptions(IPlayerController* player, std::shared_ptr<const Cubora::Item> item)
        : Player(player), Item(std::move(item)) {}
};

}  // namespace Vantor::Cubora
