#pragma once

#include "ui/UIManager.h"

namespace Vantor::Cubora {

struct FurnitureInfo;
class IPlayerController;

// Either a new piece or the item of an existing one.
struct FurniturePanelOptions : PanelOptions {
    IPlayerController* Player;
    std::shared_ptr<FurnitureInfo> Info;

    FurniturePanelOptions(IPlayerController* player, std::shared_ptr<FurnitureInfo> info)
        : Player(player), Info(std::move(info)) {}
};

}  // namespace Vantor::Cubora
