#pragma once
#include "network/minigames/MinigameManager.h"

namespace Engine {
class Transform;
}  // namespace Engine

namespace Vantor::Cubora {

// The snowball fight: whoever is beaten is out, and the last hit is shown once more.
class SnowballFightManager : public MinigameManager {
public:
    explicit SnowballFightManager(IServiceLocator* container) : MinigameManager(container) {}

protected:
    UIElement UIHeader() const override;
    std::string GetDeathMessage(Team team) const override;

    void Greet() override;
    void Dispose() override;
    void HandleReceivedMessage(MessageSource data) override;
    void StartGame() override;
    void EndGame(const EndGameMessage& message) override;
    void OnOwnHealth(const UpdateHealthMessage& message) override;
    void OnHealthOf(Spectator& player, const UpdateHealthMessage& message) override;
    void OnDeathAnimationFinished() override { ShowDeathPanel(Team::None); }

private:
    void OnDeath();
    Engine::Transform* LastDamagerHead() const;
    void SendAnalyticsResult(MinigameResult result);

    int64_t _lastDamagerInGameId = 0;  // whose hit was the last; 0 for nobody's
    Engine::Event<> _finaleFinished;
};

}  // namespace Vantor::Cubora
