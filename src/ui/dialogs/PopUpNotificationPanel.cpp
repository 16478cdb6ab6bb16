/*
 * Queues notices and runs them through a single banner. The first Open starts a routine that fills
 * the banner, slides it in, waits for it to leave and takes the next notice; while it runs,
 * further openings only add to the queue. Close and Withdraw reach into both the banner and the
 * queue.
 */
#include "ui/dialogs/PopUpNotificationPanel.h"

#include "engine/core/Engine.h"
#include "engine/ui/RectTransform.h"
#include "frame/texts/Localized.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(PopUpNotificationPanel);

constexpr float WaitForLoadingScreen = 1.1f;

// Functions can't be compared, but those written in one place share their type.
static bool IsSameNotice(const PopUpNotificationPanelOptions& a, const PopUpNotificationPanelOptions& b) {
    // What the actions have captured plays no part: two notices with equal picture and text whose
    // lambdas come from the same line count as one.
    return a.Sprite == b.Sprite && a.Text == b.Text && a.UIElement == b.UIElement &&
           a.ClickAction.target_type() == b.ClickAction.target_type();
}

static bool IsMainPanelActive() {
    const UIManager& panels = UIManager::Instance();
    return panels.ActivePanel() && panels.ActivePanel()->Type() == panels.GetMainPanelType();
}

void PopUpNotificationPanel::Fields(Engine::FieldList& fields) {
    fields("popUpNotification", _popUpNotification)("moveSpeed", _moveSpeed)("popUpLifeTime", _popUpLifeTime);
}

void PopUpNotificationPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    auto notice = Options<PopUpNotificationPanelOptions>();
    if (!notice) return;
    if (!_showing) {
        StartRoutine(ShowNotifications(notice));
    } else if (_notifications.empty() || !IsSameNotice(*_notifications.front(), *notice)) {
        _notifications.push_back(notice);
    }
}

void PopUpNotificationPanel::Close(bool bySystemButton) {
    Panel::Close(bySystemButton);
    _popUpNotification->Hide();
    _notifications.clear();
    // Left true, this would make the next Open queue its notice with nobody to show it.
    _showing = false;
}

void PopUpNotificationPanel::Withdraw(const std::string& text) {
    std::erase_if(_notifications, [&](const auto& notice) { return notice->Text == text; });
    if (_popUpNotification->Message() == text) _popUpNotification->Hide();
}

Engine::Routine PopUpNotificationPanel::ShowNotifications(std::shared_ptr<PopUpNotificationPanelOptions> notice) {
    // The step pops the notice just taken from the front, so the queue holds only those that still
    // wait, not the one on show.
    for (_showing = true;; _notifications.pop_front()) {
        // Ready-made text wins; the localized element is the fallback for an empty one.
        _popUpNotification->Init(notice->Sprite, notice->Text.empty() ? Localized(notice->UIElement) : notice->Text,
                                 notice->ClickAction);
        Engine::Routine slide = Slide(notice->LeavesWithMainPanel);
        co_yield slide;
        if (_notifications.empty()) break;
        notice = _notifications.front();
    }
    _showing = false;
}

Engine::Routine PopUpNotificationPanel::Slide(bool leavesWithMainPanel) {
    co_yield Engine::NextFrame;
    // Holds the notice back while the loading screen covers it, before its life time starts to
    // count.
    if (UIManager::Instance().LoadingScreenPanel().IsOpen()) co_yield Engine::Seconds{WaitForLoadingScreen};
    _popUpNotification->Show();
    Engine::RectTransform& banner = *_popUpNotification->GetRectTransform();
    const float rest = -banner.Height() / 2;
    // With a height of 100 and an offset of 20, y starts at 70 and sinks to the rest at -50. At a
    // speed of 350 that takes about a third of a second, which counts towards the life time.
    float y = banner.Height() / 2 + UIManager::Instance().ParentOffsetFromTop();
    // A tap or a withdrawal hides the banner, which ends the loop early and lets the next notice
    // come.
    for (float left = _popUpLifeTime; left > 0 && _popUpNotification->IsVisible(); left -= Engine::Clock::Delta()) {
        y = std::max(rest, y - _moveSpeed * Engine::Clock::Delta());
        banner.SetAnchoredPosition({0, y});
        co_yield Engine::NextFrame;
        if (leavesWithMainPanel && !IsMainPanelActive()) break;
    }
    _popUpNotification->Hide();
}

}  // namespace Vantor::Cubora
