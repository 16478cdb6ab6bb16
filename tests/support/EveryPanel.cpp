#include "support/EveryPanel.h"

#include "ui/AlertPanelOptions.h"
#include "ui/DialogPanelOptions.h"
#include "ui/PopUpNotificationPanelOptions.h"

namespace Vantor::Cubora {

template <class Options>
static PanelOptionsPtr SampleQuestion() {
    auto question = std::make_shared<Options>();
    question->MessageText = "Delete the world HONEY HILLS for good?";
    question->OkButtonText = "Yes";
    question->CancelButtonText = "Cancel";
    return question;
}

static PanelOptionsPtr SampleNotice() {
    auto notice = std::make_shared<PopUpNotificationPanelOptions>();
    notice->UIElement = UIElement::NotConnectedMessage;
    return notice;
}

const std::vector<PanelCase>& EveryPanel() {
    constexpr auto Menu = PanelCase::Place::Menu, World = PanelCase::Place::World;
    static const std::vector<PanelCase> cases{
        {PanelType::AlertPanel, World, [] { return std::make_shared<AlertPanelOptions>("Wooden Pickaxe"); }},
        {PanelType::DialogPanel, Menu, SampleQuestion<TwoButtonPanelOptions>},
        {PanelType::EmptyPanel, World},
        {PanelType::PopUpNotificationPanel, Menu, SampleNotice},
        {PanelType::SpinnerPanel, Menu},
    };
    return cases;
}

}  // namespace Vantor::Cubora
