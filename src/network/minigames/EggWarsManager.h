#pragma once
#include "network/minigames/BaseMultiplayerModeManager.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The egg wars.
class EggWarsManager : public BaseMultiplayerModeManager {
public:
    explicit EggWarsManager(IServiceLocator* container);
    void Init(ClientPlayerController* player) override;
    void SendDisconnectMessage() override;
};

}  // namespace Vantor::Cubora
