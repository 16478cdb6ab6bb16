#pragma once
#include <functional>

#include "engine/ui/Toggle.h"
#include "services/analytics/ReportNames.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

struct RateUsPanelOptions : PanelOptions {
    // Shows the next panel, which closes this one.
    std::function<void()> OnRateUsClosed;
};

// Asks for stars after some starts of the game. Many lead to the store, few to the forum.
class RateUsPanel : public Panel {
public:
    static constexpr int TimesToShow = 5, StarsForTheStore = 4;

    RateUsPanel() : Panel(PanelType::RateUsPanel) {}

    static int StartedTimes();
    static void SetStartedTimes(int times);
    // Never in a game without a page in a store.
    static bool CanShow();

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    void OnLaterClicked();
    void StarsButtonClick(int stars);
    void OpenForum(int stars);
    void OpenURL(const std::string& url, int stars, RateUsResult result);
    void Finish();

    Engine::Ref<Engine::Button> _laterBtn;
    std::vector<Engine::Ref<Engine::Toggle>> _stars;
    std::function<void()> _onClosed;
    bool _rated = false;
};

}  // namespace Vantor::Cubora
