#pragma once

#include "frame/panels/ContainerPanelOptions.h"
#include "frame/panels/IPanels.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "world/blocks/BlockActions.h"

namespace Vantor::Cubora {

// The steps of a tap that opens the panel of a container or another station.
namespace Stations {

inline bool IsWatching(IServiceLocator& container) {
    return container.GameData()->WorldData.MultiplayerType == MultiplayerType::Spectator;
}

inline bool MayOpen(const IPlayerController* playerController, IServiceLocator& container) {
    return !BlockActions::IsPlacingAgainst(playerController) && !IsWatching(container);
}

// Null for the player of another device.
inline IClientPlayerController* AsClient(IPlayerController* playerController) {
    return dynamic_cast<IClientPlayerController*>(playerController);
}

// False without a station or a player.
template <typename Options, typename Station>
bool ShowPanel(PanelType panel, std::shared_ptr<Station> Options::*field, std::shared_ptr<Station> station,
               IClientPlayerController* player) {
    if (!station || !player) return false;
    auto options = std::make_shared<Options>();
    options.get()->*field = std::move(station);
    options->Player = player;
    IPanels::Current().Show(panel, std::move(options));
    return true;
}

// Takes the station for the player first; the panel opens even if another has it.
template <typename Options, typename Station>
bool Occupy(PanelType panel, std::shared_ptr<Station> Options::*field, std::shared_ptr<Station> station,
            IClientPlayerController* player) {
    if (station && player) station->Lock(player);
    return ShowPanel(panel, field, std::move(station), player);
}

}  // namespace Stations

}  // namespace Vantor::Cubora
