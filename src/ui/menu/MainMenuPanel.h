/*
 * Declares the main menu's button panel, which reacts to answers about news, the daily reward and
 * promotions and keeps between them only a countdown and a flag for the storage warning.
 */
#pragma once
#include <memory>

#include "engine/core/Routine.h"
#include "engine/ui/Selectable.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

struct DailyRewardViewModel;
struct PromoData;
class PromoIcon;

// The strip of buttons inside every mode panel.
class MainMenuPanel : public Panel {
public:
    MainMenuPanel() : Panel(PanelType::MainMenuPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnPause(bool paused) override;
    void Open(PanelOptionsPtr options) override;

    void OnDailyRewardReceived(const DailyRewardViewModel& dailyReward);

private:
    void RequestNews();
    void RequestDailyReward();
    void ShowPromoIcon(std::shared_ptr<PromoData> promoData);
    Engine::Routine UpdateTimeLeft(double seconds);
    static Engine::Routine ShowMemoryMessage();

    Engine::Ref<Engine::Button> _skinsButton, _settingsButton, _infoButton, _newsButton;
    Engine::Ref<Engine::Button> _dailyRewardNotReadyButton, _dailyRewardReadyButton;
    Engine::Ref<PromoIcon> _promoIcon;
    // Held so that a newer answer can stop the running countdown before starting its own.
    Engine::Routine _updateTimeLeft;
    // Not reset by closing, so the warning comes once per panel object.
    bool _showMemoryMessage = true;
};

}  // namespace Vantor::Cubora
