#pragma once
#include <deque>

#include "engine/core/Routine.h"
#include "ui/Panel.h"
#include "ui/PopUpNotificationPanelOptions.h"
#include "ui/dialogs/PopUpNotification.h"

namespace Vantor::Cubora {

// Slides notices in from the top of the screen, one after the other.
class PopUpNotificationPanel : public Panel {
public:
    PopUpNotificationPanel() : Panel(PanelType::PopUpNotificationPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;
    // For what no longer holds, shown or still waiting.
    void Withdraw(const std::string& text);

private:
    Engine::Routine ShowNotifications(std::shared_ptr<PopUpNotificationPanelOptions> first);
    Engine::Routine Slide(bool leavesWithMainPanel);

    Engine::Ref<PopUpNotification> _popUpNotification;
    float _moveSpeed = 350;
    float _popUpLifeTime = 3.5f;
    std::deque<std::shared_ptr<PopUpNotificationPanelOptions>> _notifications;  // that wait
    bool _showing = false;
};

}  // namespace Vantor::Cubora
