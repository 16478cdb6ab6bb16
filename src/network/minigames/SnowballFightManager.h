#pragma once
#include "network/minigames/BaseMultiplayerModeManager.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The snowball fight.
class SnowballFightManager : public BaseMultiplayerModeManager {
public:
    explicit SnowballFightManager(IServiceLocator* container);
    void Init(ClientPlayerController* player) override;
    void SendDisconnectMessage() override;
};

}  // namespace Vantor::Cubora
