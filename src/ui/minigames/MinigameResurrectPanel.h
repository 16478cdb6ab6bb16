#pragma once
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

struct MinigameResurrectPanelOptions;

// Tells a beaten player what happened, and counts down to the way back. The countdown goes on while the panel is
// closed.
class MinigameResurrectPanel : public Panel {
public:
    static constexpr float DEATH_MESSAGE_TIME = 5;  // seconds

    MinigameResurrectPanel() : Panel(PanelType::MinigameResurrectPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void OnUpdate() override;

private:
    void Begin(std::shared_ptr<MinigameResurrectPanelOptions> death);
    void OnInterstitialClosed();
    void OnResurrectClicked();
    std::string GetDeathReason() const;

    Engine::Ref<Engine::Text> _deathReasonText, _resurrectButtonText;
    Engine::Ref<Engine::Button> _resurrectButton;
    float _resurrectTime = 0;                               // on the engine's clock
    std::shared_ptr<MinigameResurrectPanelOptions> _death;  // until the player goes back
};

}  // namespace Vantor::Cubora
