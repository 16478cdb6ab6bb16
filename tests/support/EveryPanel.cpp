#include "support/EveryPanel.h"

#include "entities/EntityData.h"
#include "entities/catalogue/humans/SeasonTraders.h"
#include "entities/effects/IEffectManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/PotionSet.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "support/BeaconsEverywhere.h"
#include "tileentities/Anvil.h"
#include "tileentities/BrewingStand.h"
#include "tileentities/Chest.h"
#include "tileentities/Dispenser.h"
#include "tileentities/EnchantmentTable.h"
#include "tileentities/Furnace.h"
#include "tileentities/Hopper.h"
#include "ui/AlertPanelOptions.h"
#include "ui/DialogPanelOptions.h"
#include "ui/PopUpNotificationPanelOptions.h"
#include "ui/UIElement.h"
#include "ui/hud/ActionButtonPanelOptions.h"
#include "ui/hud/DeathPanelOptions.h"
#include "ui/hud/HudOptions.h"
#include "ui/inventory/ContainerPanelOptions.h"
#include "ui/menu/sharing/EditSharedWorldPanel.h"
#include "ui/menu/sharing/ShareWorldFromMenuPanel.h"
#include "ui/menu/worlds/WorldPreviewPanel.h"
#include "ui/trade/TradePanelOptions.h"

namespace Vantor::Cubora {

template <class Options>
static PanelOptionsPtr SampleQuestion() {
    auto question = std::make_shared<Options>();
    question->MessageText = "Delete the world HONEY HILLS for good?";
    question->OkButtonText = "Yes";
    question->OkButtonAction = [] {};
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

static PanelOptionsPtr SampleWorldToShare() {
    auto share = std::make_shared<ShareWorldPanelOptions>();
    share->GameData = std::make_shared<GameData>();
    share->GameData->WorldData.WorldName = "Honey Hills$1";
    return share;
}

static PanelOptionsPtr SamplePublication() {
    auto publication = std::make_shared<EditSharedWorldOptions>();
    publication->WorldName = "Honey Hills";
    publication->EditMode = EditSharedWorldMode::Create;
    return publication;
}

static PanelOptionsPtr OwnInventory() {
    auto inventory = std::make_shared<InventoryPanelOptions>();
    inventory->Player = IServiceLocator::Current().LocalPlayer();
    return inventory;
}

static PanelOptionsPtr AtABeacon() {
    static BeaconsEverywhere beacons;
    auto options = std::make_shared<BeaconPanelOptions>();
    options->Player = IServiceLocator::Current().LocalPlayer();
    options->BeaconManager = &beacons;
    options->BeaconWorldPos = options->Player->CurrentPosWorld();
    return options;
}

// One that stands in no cell.
template <class Kind, class Options, class Field>
static std::function<PanelOptionsPtr()> SampleContainer(std::shared_ptr<Field> Options::*field) {
    return [field] {
        auto options = std::make_shared<Options>();
        options->Player = IServiceLocator::Current().LocalPlayer();
        (*options).*field = std::make_shared<Kind>(IServiceLocator::Current(), options->Player->CurrentPosWorld(), "");
        return options;
    };
}

static PanelOptionsPtr SampleWorldList() {
    auto list = std::make_shared<WorldsPanelOptions>();
    list->WorldType = {GameType::Survival};
    return list;
}

static PanelOptionsPtr SampleAction() {
    auto action = std::make_shared<ActionButtonPanelOptions>();
    action->UIElement = UIElement::FishButton;
    return action;
}

static PanelOptionsPtr SampleHit() {
    auto hit = std::make_shared<DamagePanelOptions>();
    hit->Player = &*IServiceLocator::Current().LocalPlayer();
    hit->Direction = {-1, 0, -1};
    return hit;
}

static PanelOptionsPtr SampleDeath() {
    auto death = std::make_shared<DeathPanelOptions>();
    death->MessageText = "You fell too far.";
    death->OkButtonText = "RESPAWN";
    death->OkButtonAction = [] {};
    death->CancelButtonText = "Main menu";
    return death;
}

static PanelOptionsPtr SampleEffects() {
    auto list = std::make_shared<EffectsPanelOptions>();
    list->Effects = IServiceLocator::Current().LocalPlayer()->PlayerMob().Effects();
    list->Effects->AddPotion(PotionSet::GetPotion(PotionType::Haste, 2, false, 1900));
    list->Effects->AddPotion(PotionSet::GetPotion(PotionType::Swiftness, 0, false));
    return list;
}

template <class Options, class Station>
static std::function<PanelOptionsPtr()> AtStation(std::shared_ptr<Station> Options::*field) {
    return [field] {
        IServiceLocator& locator = IServiceLocator::Current();
        auto options = std::make_shared<Options>();
        options->Player = locator.LocalPlayer();
        options.get()->*field = std::make_shared<Station>(locator, options->Player->CurrentPosWorld(), "");
        return options;
    };
}

static PanelOptionsPtr SampleTrade() {
    IServiceLocator& locator = IServiceLocator::Current();
    auto body = std::make_shared<EventTraderLivingCreature>(&locator, EntityId::Trader);
    body->SetController(std::make_unique<EventTraderBrains>(&locator, SeasonEventType::EasterEggsItemGathering));
    body->Init(nullptr, {.Id = EntityId::EventTrader}, {});
    auto* trade = new TradePanelOptions(*locator.LocalPlayer(), dynamic_cast<Trader&>(*body->Controller()));
    // The trader lives as long as the options.
    return PanelOptionsPtr(trade, [body](PanelOptions* options) { delete options; });
}

const std::vector<PanelCase>& EveryPanel() {
    constexpr auto Menu = PanelCase::Place::Menu, World = PanelCase::Place::World;
    static const std::vector<PanelCase> cases{
        {PanelType::ActionButtonPanel, World, SampleAction},
        {PanelType::AlertPanel, World, [] { return std::make_shared<AlertPanelOptions>("Wooden Pickaxe"); }},
        {PanelType::AnvilPanel, World, AtStation(&AnvilOptions::Anvil)},
        {PanelType::BeaconPanel, World, AtABeacon},
        {PanelType::DamagePanel, World, SampleHit},
        {PanelType::DeathPanel, World, SampleDeath},
        {PanelType::BrewingStandPanel, World, SampleContainer<BrewingStand>(&BrewingStandOptions::BrewingStand)},
        {PanelType::ChestPanel, World, SampleContainer<Chest>(&ChestPanelOptions::Chest)},
        {PanelType::DispenserPanel, World, SampleContainer<Dispenser>(&DropperPanelOptions::Dropper)},
        {PanelType::DropperPanel, World, SampleContainer<Dropper>(&DropperPanelOptions::Dropper)},
        {PanelType::FurnacePanel, World, SampleContainer<Furnace>(&FurnacePanelOptions::Furnace)},
        {PanelType::HopperPanel, World, SampleContainer<Hopper>(&DropperPanelOptions::Dropper)},
        {PanelType::DialogPanel, Menu, SampleQuestion<TwoButtonPanelOptions>},
        {PanelType::EditSharedWorldPanel, Menu, SamplePublication},
        {PanelType::EffectsPanel, World, SampleEffects},
        {PanelType::EmptyPanel, World},
        {PanelType::EnchantmentTablePanel, World, AtStation(&EnchantmentTableOptions::EnchantmentTable)},
        {PanelType::GameMenuPanel, World},
        {PanelType::GameModePanel, Menu},
        {PanelType::InfoPanel, Menu},
        {PanelType::InventoryPanel, World, OwnInventory},
        {PanelType::MinigameModePanel, Menu},
        {PanelType::MultiplayerModePanel, Menu},
        {PanelType::PlayerHUDPanel, World},
        {PanelType::PopUpNotificationPanel, Menu, SampleNotice},
        {PanelType::SettingsPanel, Menu},
        {PanelType::ShareWorldFromGamePanel, World},
        {PanelType::ShareWorldFromMenuPanel, Menu, SampleWorldToShare},
        {PanelType::SignPanel, World},
        {PanelType::SingleplayerModePanel, Menu},
        {PanelType::SleepPanel, World},
        {PanelType::SpinnerPanel, Menu},
        {PanelType::TradePanel, World, SampleTrade},
        {PanelType::WorldPreviewPanel, Menu, SamplePreview},
        {PanelType::WorldSettingsPanel, Menu},
        {PanelType::WorldsBannersPanel, Menu, SampleWorldList},
    };
    return cases;
}

}  // namespace Vantor::Cubora
