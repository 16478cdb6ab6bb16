#pragma once
#include "network/minigames/BaseMultiplayerModeManager.h"

namespace Vantor::Cubora {

// Walks about in a shared world with others who visit it.
class SpectatorsManager : public BaseMultiplayerModeManager {
public:
    explicit SpectatorsManager(IServiceLocator* container);

protected:
    UIElement NicknameMessage() const override;
    int GetSendInterval(MultiplayerType type) const override;
    void HandleReconnect(bool withPause) override;
    void UpdateVisibleSpectators() override;
    void Greet() override;
    void Connect() override;
    void HandleReceivedMessage(MessageSource data) override;

private:
    void GoToNextGame();
    int NearbySpectatorsCount() const;
};

}  // namespace Vantor::Cubora
