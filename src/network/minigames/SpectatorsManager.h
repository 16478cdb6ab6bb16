#pragma once
#include "network/minigames/BaseMultiplayerModeManager.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Watches the worlds of others.
class SpectatorsManager : public BaseMultiplayerModeManager {
public:
    explicit SpectatorsManager(IServiceLocator* container);
    void Init(ClientPlayerController* player) override;
    void SendDisconnectMessage() override;
};

}  // namespace Vantor::Cubora
