/*
 * Runs the whole egg wars match unchanged and overrides just the reported mode, the header and the
 * message for a destroyed sacred object.
 */
#pragma once
#include "network/minigames/EggWarsManager.h"

namespace Vantor::Cubora {

// The same with beds.
class BedWarsManager : public EggWarsManager {
public:
    using EggWarsManager::EggWarsManager;

private:
    Cubora::MultiplayerType MultiplayerType() const override { return Cubora::MultiplayerType::BedWars; }
    UIElement UIHeader() const override;
    std::string GetDeathMessage(Team team) const override;
};

}  // namespace Vantor::Cubora
