/*
 * Builds the table of panels that tests can open, with sample options for those that need some.
 * The functions before the table are factories: EveryPanel stores them in its rows, and nothing is
 * made until a caller runs a row's Options. Many of them fetch the local player from
 * IServiceLocator::Current() at that moment, so those rows need a running world with a player in
 * it, while the rows of Menu get by without one. Samples are made anew with each call, except for
 * the beacons of AtABeacon and for what belongs to the player himself.
 */
#include "support/EveryPanel.h"

#include "blueprints/Blueprint.h"
#include "engine/resources/Assets.h"
#include "entities/EntityData.h"
#include "entities/catalogue/humans/SeasonTraders.h"
#include "entities/effects/IEffectManager.h"
#include "frame/panels/ContainerPanelOptions.h"
#include "frame/panels/FurniturePanelOptions.h"
#include "frame/panels/TradePanelOptions.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "frame/texts/UIElement.h"
#include "furniture/EditorsFurnitureSerializer.h"
#include "items/PotionSet.h"
#include "network/webapi/ShopItem.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "quests/QuestSet.h"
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
#include "ui/PasswordCheckerOptions.h"
#include "ui/PopUpNotificationPanelOptions.h"
#include "ui/blueprints/BlueprintBuiltPanelParams.h"
#include "ui/blueprints/BlueprintOptions.h"
#include "ui/hud/ActionButtonPanelOptions.h"
#include "ui/hud/DeathPanelOptions.h"
#include "ui/hud/HudOptions.h"
#include "ui/inventory/furniture/SharedFurnitureReplacementPanel.h"
#include "ui/menu/SetAgePanelOptions.h"
#include "ui/menu/comics/ComicsPanel.h"
#include "ui/menu/sharing/EditSharedWorldPanel.h"
#include "ui/menu/sharing/ShareWorldFromMenuPanel.h"
#include "ui/menu/worlds/WorldPreviewPanel.h"
#include "ui/offers/PromoPanel.h"
#include "ui/quests/QuestPanelOptions.h"
#include "ui/wiki/WikiPanelOptions.h"

namespace Vantor::Cubora {

// Fills the texts and buttons that question panels have in common. Options can be any type that
// has these members and converts to PanelOptions. The table uses it for the plain dialog with two
// buttons, and SampleReplacement builds on it for a richer one.
template <class Options>
static PanelOptionsPtr SampleQuestion() {
    auto question = std::make_shared<Options>();
    // The localized question has a % where the name of the world belongs, so the sample puts one
    // in.
    question->MessageText = ReplaceAll(Localized(UIElement::DeleteTextWorld), "%", "HONEY HILLS");
    question->OkButtonText = Localized(UIElement::YesButton);
    // An action that does nothing gives the OK button something to call. Cancel gets only a text,
    // and its action stays at the default of Options.
    question->OkButtonAction = [] {};
    question->CancelButtonText = Localized(UIElement::CancelButton);
    return question;
}

// Names its text by the UIElement key instead of passing a translated string as SampleQuestion
// does, so the translation is left to whoever reads the options.
static PanelOptionsPtr SampleNotice() {
    auto notice = std::make_shared<PopUpNotificationPanelOptions>();
    notice->UIElement = UIElement::NotConnectedMessage;
    return notice;
}

// GameData has to be made first, because the name is written through that pointer. The rest of the
// world's data keeps its defaults.
static PanelOptionsPtr SamplePreview() {
    auto preview = std::make_shared<WorldPreviewPanelOptions>();
    preview->GameData = std::make_shared<GameData>();
    preview->GameData->WorldData.WorldName = "Honey Hills$1";
    return preview;
}

// Built like SamplePreview, with a GameData of its own in which only the name is filled in. The
// name has the same ending as there.
static PanelOptionsPtr SampleWorldToShare() {
    auto share = std::make_shared<ShareWorldPanelOptions>();
    share->GameData = std::make_shared<GameData>();
    share->GameData->WorldData.WorldName = "Honey Hills$1";
    return share;
}

// Takes a bare name, without the ending that the two samples before it give theirs. The mode is
// fixed to Create, so the table opens this panel in that mode alone.
static PanelOptionsPtr SamplePublication() {
    auto publication = std::make_shared<EditSharedWorldOptions>();
    publication->WorldName = "Honey Hills";
    publication->EditMode = EditSharedWorldMode::Create;
    return publication;
}

// Asks for the player when it is called, not when the table is built, so the table can be made
// before there is a world.
static PanelOptionsPtr OwnInventory() {
    auto inventory = std::make_shared<InventoryPanelOptions>();
    inventory->Player = IServiceLocator::Current().LocalPlayer();
    return inventory;
}

static PanelOptionsPtr AtABeacon() {
    // Static, since the options take only its address: a plain local would be gone by the time the
    // panel reads it. Later calls share the same object.
    static BeaconsEverywhere beacons;
    auto options = std::make_shared<BeaconPanelOptions>();
    options->Player = IServiceLocator::Current().LocalPlayer();
    options->BeaconManager = &beacons;
    // Read from the player that was just stored, so Player has to be set first. The beacon is said
    // to be where he stands.
    options->BeaconWorldPos = options->Player->CurrentPosWorld();
    return options;
}

// One that stands in no cell.
template <class Kind, class Options, class Field>
static std::function<PanelOptionsPtr()> SampleStation(std::shared_ptr<Field> Options::*field) {
    // Gives back a factory instead of options. The lambda copies the member pointer, which says
    // where in Options the station goes, so one template serves options that name that member
    // differently: &AnvilOptions::Anvil in one row and &FurnacePanelOptions::Furnace in another.
    return [field] {
        auto options = std::make_shared<Options>();
        // The player comes first, because the station is made at his position.
        options->Player = IServiceLocator::Current().LocalPlayer();
        (*options).*field = std::make_shared<Kind>(IServiceLocator::Current(), options->Player->CurrentPosWorld(), "");
        return options;
    };
}

static PanelOptionsPtr SampleDesign() {
    // If piece 8 can't be loaded, value() throws on the empty optional here, before a panel is
    // opened with no design.
    auto piece = std::make_shared<FurnitureInfo>(EditorsFurnitureSerializer().LoadInfo(8).value());
    // The options take a plain pointer to the player, so &* unwraps the handle. Such a pointer
    // doesn't keep him alive.
    return std::make_shared<FurniturePanelOptions>(&*IServiceLocator::Current().LocalPlayer(), piece);
}

static PanelOptionsPtr SampleReplacement() {
    // The cast back holds because SampleQuestion was asked for this very type and made an object
    // of it before returning it as its base. With a different type in the angle brackets it could
    // still compile, and the writes below would then go to an object of the wrong type.
    auto offer = std::static_pointer_cast<SharedFurnitureReplacementPanelOptions>(
        SampleQuestion<SharedFurnitureReplacementPanelOptions>());
    offer->ItemName = Localized(UIElement::PieceSofa);
    offer->Icon = Engine::Make<Engine::Sprite>(EditorsFurnitureSerializer().LoadIcon(3));
    return offer;
}

// A question with a single button. Neither an action nor a cancel text is set, so those members
// stay at their defaults.
static PanelOptionsPtr SampleAgeQuestion() {
    auto question = std::make_shared<SetAgePanelOptions>();
    question->MessageText = Localized(UIElement::PlayerAge);
    question->OkButtonText = Localized(UIElement::ConfirmButton);
    return question;
}

// Only the type of the worlds is set. The worlds themselves are no part of the sample.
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
    // A diagonal with no height, so both horizontal axes take part. Its length is about 1.41, as
    // nothing normalizes it here.
    hit->Direction = {-1, 0, -1};
    return hit;
}

static PanelOptionsPtr SampleDeath() {
    auto death = std::make_shared<DeathPanelOptions>();
    death->MessageText = Localized(UIElement::SlainByFalling);
    // Only this text is put in capitals. The others stay as they are translated.
    death->OkButtonText = Capitals(Localized(UIElement::RespawnButton));
    death->OkButtonAction = [] {};
    death->CancelButtonText = Localized(UIElement::MainMenuButton);
    return death;
}

static PanelOptionsPtr SampleEffects() {
    auto list = std::make_shared<EffectsPanelOptions>();
    // These are the effects that the player's mob hands out, not a list made for the sample. The
    // two potions join whatever is in there already, and a second call adds them again.
    list->Effects = IServiceLocator::Current().LocalPlayer()->PlayerMob().Effects();
    list->Effects->AddPotion(PotionSet::GetPotion(PotionType::Haste, 2, false, 1900));
    list->Effects->AddPotion(PotionSet::GetPotion(PotionType::Swiftness, 0, false));
    return list;
}

static PanelOptionsPtr SampleResults() {
    auto results = std::make_shared<MinigameResultsPanelOptions>();
    // Matches the UserId of the second row, so the player himself is one of the winners, with a
    // reward of 30.
    results->PlayerId = 2;
    // Two teams of two. IsWinner is given only to Team_1, although the highest reward, 80, is in
    // Team_2, so an order by reward and an order by victory come out differently. One reward is 0,
    // and a nickname occurs more than once, so only the UserId tells the rows apart.
    results->PlayerResultDatas = {
        {.UserId = 1, .Team = Team::Team_1, .Reward = 50, .IsWinner = true, .NickName = "Test"},
        {.UserId = 2, .Team = Team::Team_1, .Reward = 30, .IsWinner = true, .NickName = "Honey Hills"},
        {.UserId = 3, .Team = Team::Team_2, .Reward = 80, .NickName = "Test"},
        {.UserId = 4, .Team = Team::Team_2, .Reward = 0, .NickName = "Test"},
    };
    return results;
}

static PanelOptionsPtr SampleDefeat() {
    auto death = std::make_shared<MinigameResurrectPanelOptions>();
    death->HitterNickname = "Honey Hills";
    death->ResurrectTimeout = 10;
    return death;
}

static PanelOptionsPtr SampleDistributor() {
    auto options = std::make_shared<UpgradeDistributorPanelOptions>();
    options->Player = IServiceLocator::Current().LocalPlayer();
    // Tier 1 of 3 leaves something to buy, so the cost of 8 has a meaning. At tier 3 of 3 no
    // upgrade would be left.
    options->DistributorData = {
        .Tier = 1, .MaxTier = 3, .Item = ItemId::Iron_Ingot, .StackCount = 2, .DropInterval = 15, .UpgradeCost = 8};
    return options;
}

static PanelOptionsPtr SampleShop() {
    auto options = std::make_shared<ItemShopPanelOptions>();
    options->Player = IServiceLocator::Current().LocalPlayer();
    // make_shared passes both arguments on to the constructor that takes a count and a value, so
    // the shop has one entry: 16 arrows for 3 sticks.
    options->Items = std::make_shared<std::vector<ShopItem>>(
        1, ShopItem{.ItemId = ItemId::Arrow, .Count = 16, .Price = 3, .CurrencyItemId = ItemId::Stick});
    return options;
}

static std::shared_ptr<Blueprint> SampleWall() {
    // The number of blocks has to agree with the size: 4 * 2 * 1 = 8 cells, all of planks. Whoever
    // changes one of the two must change the other.
    auto wall = std::make_shared<Blueprint>(std::vector(8, BlockData(ItemId::Wooden_Planks)), std::vector<uint8_t>(),
                                            Vector3i(4, 2, 1));
    wall->SetName("Honey Hills");
    // A fixed id keeps the sample the same in each run.
    wall->LocalId = "00000000-0000-0000-0000-000000000001";
    return wall;
}

// Each call makes a wall of its own, so what one panel does to its blueprint doesn't reach the
// next panel.
static PanelOptionsPtr SampleBlueprint() {
    return std::make_shared<BlueprintOptions>(SampleWall());
}

static PanelOptionsPtr SampleBuilding() {
    auto built = std::make_shared<BlueprintBuiltPanelParams>();
    built->Blueprint = SampleWall();
    built->PlayerPos = IServiceLocator::Current().LocalPlayer()->CurrentPosWorld();
    // Read from the blueprint, so it follows when SampleWall gets another size. Blueprint has to
    // be set before this.
    built->PlayerSize = built->Blueprint->Size;
    return built;
}

// One picture serves as both images of the promotion, so a single texture is enough.
static PanelOptionsPtr SamplePromotion() {
    const auto picture = Engine::Make<Engine::Sprite>(Engine::Assets::Load<Engine::Texture>("UI/Menu/Title"));
    return std::make_shared<PromoPanelOptions>(PromoData{picture, picture, "Honey Hills", "https://example.org"});
}

static PanelOptionsPtr SampleTrade() {
    IServiceLocator& locator = IServiceLocator::Current();
    // The order counts: the body gets its controller before Init runs, and Controller() is read
    // only after both, because the cast below needs a controller to look at.
    auto body = std::make_shared<EventTraderLivingCreature>(&locator, EntityId::Trader);
    body->SetController(std::make_unique<EventTraderBrains>(&locator, SeasonEventType::EasterEggsItemGathering));
    body->Init(nullptr, {.Id = EntityId::EventTrader}, {});
    // Allocated by hand, because the pointer that is returned needs a deleter of its own. The cast
    // is to a reference, so it throws std::bad_cast if the controller is no Trader, instead of
    // giving null.
    auto* trade = new TradePanelOptions(*locator.LocalPlayer(), dynamic_cast<Trader&>(*body->Controller()));
    // The trader lives as long as the options.
    return PanelOptionsPtr(trade, [body](PanelOptions* options) { delete options; });
}

static PanelOptionsPtr OwnMap() {
    auto map = std::make_shared<MinimapPanelOptions>();
    map->Player = IServiceLocator::Current().LocalPlayer();
    return map;
}

static QuestsJournal* OwnJournal() {
    // The journal belongs to the player. This pointer owns nothing and is good only as long as he
    // lives.
    return &IServiceLocator::Current().LocalPlayer()->QuestsJournal();
}

static PanelOptionsPtr SampleWikiPage() {
    auto page = std::make_shared<WikiPanelOptions>();
    // This one item serves three rows: the description, the wiki itself and the recipe. Another
    // item would have to suit all three.
    page->SelectedItem = ItemSet::GetItem(ItemId::TNT, 0);
    return page;
}

// The table is built on the first call, and the same one is returned from then on. Rows without a
// third value keep the default of PanelCase, which yields null, for panels that are opened without
// options. SampleStation does run while the table is built, but it only returns its lambda then
// and touches no player. Dispenser, dropper and hopper share DropperPanelOptions, whose Dropper
// member takes all three kinds.
const std::vector<PanelCase>& EveryPanel() {
    constexpr auto Menu = PanelCase::Place::Menu, World = PanelCase::Place::World;
    static const std::vector<PanelCase> cases{
        {PanelType::ActionButtonPanel, World, SampleAction},
        {PanelType::AlertPanel, World,
         [] { return std::make_shared<AlertPanelOptions>(Localized(UIElement::ToolPickaxe)); }},
        {PanelType::AnvilPanel, World, SampleStation<Anvil>(&AnvilOptions::Anvil)},
        {PanelType::BeaconPanel, World, AtABeacon},
        {PanelType::DailyRewardPanel, Menu},
        {PanelType::ChatPanel, World},
        {PanelType::ConsolePanel, World},
        {PanelType::BlueprintBuiltPanel, World, SampleBuilding},
        {PanelType::BlueprintPreviewPanel, World, SampleBlueprint},
        {PanelType::BlueprintPreviewUnlockedPanel, World, SampleBlueprint},
        {PanelType::BlueprintsBannersPanel, World},
        {PanelType::MakeBlueprintPanel, World},
        {PanelType::PlaceBlueprintPanel, World, SampleBlueprint},
        {PanelType::SetBlueprintNamePanel, World, SampleBlueprint},
        {PanelType::ComicsPanel, Menu, [] { return std::make_shared<ComicsPanelOptions>(); }},
        {PanelType::DamagePanel, World, SampleHit},
        {PanelType::DeathPanel, World, SampleDeath},
        {PanelType::BrewingStandPanel, World, SampleStation<BrewingStand>(&BrewingStandOptions::BrewingStand)},
        {PanelType::ChestPanel, World, SampleStation<Chest>(&ChestPanelOptions::Chest)},
        {PanelType::DispenserPanel, World, SampleStation<Dispenser>(&DropperPanelOptions::Dropper)},
        {PanelType::DropperPanel, World, SampleStation<Dropper>(&DropperPanelOptions::Dropper)},
        {PanelType::FurnacePanel, World, SampleStation<Furnace>(&FurnacePanelOptions::Furnace)},
        {PanelType::HopperPanel, World, SampleStation<Hopper>(&DropperPanelOptions::Dropper)},
        {PanelType::DialogPanel, Menu, SampleQuestion<TwoButtonPanelOptions>},
        {PanelType::EditSharedWorldPanel, Menu, SamplePublication},
        {PanelType::EffectsPanel, World, SampleEffects},
        {PanelType::EmptyPanel, World},
        {PanelType::EnchantmentTablePanel, World,
         SampleStation<EnchantmentTable>(&EnchantmentTableOptions::EnchantmentTable)},
        {PanelType::FurniturePanel, World, SampleDesign},
        {PanelType::GameMenuPanel, World},
        {PanelType::GameModePanel, Menu},
        {PanelType::InfoPanel, Menu},
        {PanelType::InventoryPanel, World, OwnInventory},
        {PanelType::ItemShopEggWarsPanel, World, SampleShop},
        {PanelType::ItemShopSurvivalPanel, World, SampleShop},
        {PanelType::NearbyWorldsPanel, Menu},
        {PanelType::NewsPanel, Menu},
        {PanelType::LanguagePanel, Menu},
        {PanelType::MinigameModePanel, Menu},
        {PanelType::MinigameResultsPanel, World, SampleResults},
        {PanelType::MinigameResurrectPanel, World, SampleDefeat},
        {PanelType::MinigameStatsPanel, World, std::make_shared<MinigameStatsPanelOptions>},
        {PanelType::MinimapPanel, World, OwnMap},
        {PanelType::MiniChatPanel, World},
        {PanelType::MultiplayerModePanel, Menu},
        {PanelType::PasswordCheckerPanel, Menu, std::make_shared<PasswordCheckerOptions>},
        {PanelType::PlayerHUDPanel, World},
        {PanelType::PopUpNotificationPanel, Menu, SampleNotice},
        {PanelType::SetAgePanel, Menu, SampleAgeQuestion},
        {PanelType::QuestDescriptionPanel, World,
         [] { return std::make_shared<QuestDescriptionPanelOptions>(QuestSet::GetQuestById(34)); }},
        {PanelType::QuestJournalPanel, World, [] { return std::make_shared<QuestJournalPanelOptions>(OwnJournal()); }},
        {PanelType::PromoPanel, Menu, SamplePromotion},
        {PanelType::RateUsPanel, Menu},
        {PanelType::RewardedVideoClaimPanel, Menu},
        {PanelType::RewardedVideoWatchPanel, Menu},
        {PanelType::SettingsPanel, Menu},
        {PanelType::SharedFurnitureReplacementPanel, World, SampleReplacement},
        {PanelType::ShareWorldFromGamePanel, World},
        {PanelType::ShareWorldFromMenuPanel, Menu, SampleWorldToShare},
        {PanelType::SignPanel, World},
        {PanelType::SingleplayerModePanel, Menu},
        {PanelType::SkinsPanel, Menu},
        {PanelType::SleepPanel, World},
        {PanelType::SpinnerPanel, Menu},
        {PanelType::TradePanel, World, SampleTrade},
        {PanelType::UpgradeDistributorPanel, World, SampleDistributor},
        {PanelType::WikiDescriptionPanel, World, SampleWikiPage},
        {PanelType::WikiPanel, World, SampleWikiPage},
        {PanelType::WikiRecipePanel, World, SampleWikiPage},
        // After the others, which its notice would cover.
        {PanelType::QuestCompletedPanel, World,
         [] { return std::make_shared<QuestCompletedPanelOptions>(OwnJournal(), QuestSet::GetQuestById(28)); }},
        {PanelType::WorldPreviewPanel, Menu, SamplePreview},
        {PanelType::WorldSettingsPanel, Menu},
        {PanelType::WorldsBannersPanel, Menu, SampleWorldList},
    };
    // The reference stays valid until the program ends, since the table is static.
    return cases;
}

}  // namespace Vantor::Cubora
