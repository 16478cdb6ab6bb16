#pragma once

#include "frame/panels/PanelOptions.h"
#include "player/IClientPlayerController.h"

namespace Vantor::Cubora {

struct FurnitureInfo;
class Item;

// Shows either a new piece or the item of an existing one.
struct FurniturePanelOptions : PanelOptions {
    // Null for the player of another device.
    IClientPlayerController* ClientPlayerController;
    std::shared_ptr<FurnitureInfo> Info;
    std::shared_ptr<const Cubora::Item> Item;

    FurniturePanelOptions(IPlayerController* player, std::shared_ptr<FurnitureInfo> info)
        : ClientPlayerController(dynamic_cast<IClientPlayerController*>(player)), Info(std::move(info)) {}
    FurniturePanelOptions(IPlayerController* player, std::shared_ptr<const Cubora::Item> item)
        : ClientPlayerController(dynamic_cast<IClientPlayerController*>(player)), Item(std::move(item)) {}
};

}  // namespace Vantor::Cubora
