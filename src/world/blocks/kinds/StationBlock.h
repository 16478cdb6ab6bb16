/*
 * Gives blocks with a panel a common way to open it. BlockStation::Use filters out taps that place
 * a block or come from a spectator, then calls the subclass's Open, which can pass its station to
 * Occupy to lock it and show the panel.
 */
#pragma once

#include "frame/records/GameData.h"
#include "player/IClientPlayerController.h"
#include "ui/inventory/ContainerPanelOptions.h"
#include "world/blocks/BlockActions.h"
#include "world/blocks/kinds/TileEntityBlock.h"

namespace Vantor::Cubora {

inline bool IsWatching(IServiceLocator& container) {
    return container.GameData()->WorldData.MultiplayerType == MultiplayerType::Spectator;
}

// Opens the panel in which a player works with the station.
template <typename Options, typename Station>
bool ShowPanel(PanelType panel, std::shared_ptr<Station> Options::*field, std::shared_ptr<Station> station,
               IClientPlayerController* player) {
    if (!station || !player) return false;
    // Null was ruled out above, so the options are complete when shown. The field is reached
    // through get() because shared_ptr has no ->* operator.
    auto options = std::make_shared<Options>();
    options.get()->*field = std::move(station);
    options->Player = player;
    UIManager::Instance().Show(panel, std::move(options));
    return true;
}

// Opens its panel for whoever taps it.
class BlockStation : public TileEntityBlock {
public:
    using TileEntityBlock::TileEntityBlock;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        return !BlockActions::IsPlacingAgainst(playerController) && !IsWatching(container) &&
               Open(blockWorldPos, dynamic_cast<IClientPlayerController*>(playerController), container);
    }

protected:
    // The player is null when the tap came from something other than a client player, so
    // implementations must allow for that, as Occupy does.
    virtual bool Open(Vector3i place, IClientPlayerController* player, IServiceLocator& container) const = 0;

    // Takes the station for the player; the panel opens even if another has it.
    template <typename Options, typename Station>
    static bool Occupy(PanelType panel, std::shared_ptr<Station> Options::*field, std::shared_ptr<Station> station,
                       IClientPlayerController* player) {
        // Locking must come first, since the move below empties the pointer.
        if (station && player) station->Lock(player);
        return ShowPanel(panel, field, std::move(station), player);
    }
};

}  // namespace Vantor::Cubora
