#include "support/EveryPanel.h"

#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "ui/AlertPanelOptions.h"
#include "ui/DialogPanelOptions.h"
#include "ui/PopUpNotificationPanelOptions.h"
#include "ui/inventory/ContainerPanelOptions.h"
#include "ui/menu/worlds/WorldPreviewPanel.h"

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

static PanelOptionsPtr SamplePreview() {
    auto preview = std::make_shared<WorldPreviewPanelOptions>();
    preview->GameData = std::make_shared<GameData>();
    preview->GameData->WorldData.WorldName = "Honey Hills$1";
    return preview;
}

static PanelOptionsPtr OwnInventory() {
    auto inventory = std::make_shared<InventoryPanelOptions>();
    inventory->Player = IServiceLocator::Current().LocalPlayer();
    return inventory;
}

static PanelOptionsPtr SampleWorldList() {
    auto list = std::make_shared<WorldsPanelOptions>();
    list->WorldType = {GameType::Survival};
    return list;
}

const std::vector<PanelCase>& EveryPanel() {
    constexpr auto Menu = PanelCase::Place::Menu, World = PanelCase::Place::World;
    static const std::vector<PanelCase> cases{
        {PanelType::AlertPanel, World, [] { return std::make_shared<AlertPanelOptions>("Wooden Pickaxe"); }},
        {PanelType::DialogPanel, Menu, SampleQuestion<TwoButtonPanelOptions>},
        {PanelType::EmptyPanel, World},
        {PanelType::GameMenuPanel, World},
        {PanelType::GameModePanel, Menu},
        {PanelType::InventoryPanel, World, OwnInventory},
        {PanelType::MinigameModePanel, Menu},
        {PanelType::MultiplayerModePanel, Menu},
        {PanelType::PopUpNotificationPanel, Menu, SampleNotice},
        {PanelType::SettingsPanel, Menu},
        {PanelType::SingleplayerModePanel, Menu},
        {PanelType::SpinnerPanel, Menu},
        {PanelType::WorldPreviewPanel, Menu, SamplePreview},
        {PanelType::WorldSettingsPanel, Menu},
        {PanelType::WorldsBannersPanel, Menu, SampleWorldList},
    };
    return cases;
}

}  // namespace Vantor::Cubora
