/*
 * Holds the table that says how each kind of panel behaves. Of looks up a kind and returns a
 * reference to its row, or to a plain default. Panel keeps that reference from construction on and
 * reads its background, blur and movement rules from it.
 */
#include "ui/PanelTraits.h"

#include <unordered_map>

namespace Vantor::Cubora {

// The table is built at the first call and never changes afterwards, so references to its rows
// stay valid while panels hold them. Most rows use one of the presets below; a kind that fits none
// spells out its own traits, and what it leaves out keeps the default from PanelTraits.
const PanelTraits& PanelTraits::Of(PanelType type) {
    using enum PanelType;
    using Back = Cubora::BackgroundType;
    // They differ once a game is injected: Panel turns the Image of a Page into a veil with blur,
    // while a Menu keeps its Clip. SettingsPanel, a Page, thus shows the world behind it, and
    // GameModePanel, a Menu, doesn't.
    constexpr PanelTraits Menu{.Background = Back::Clip}, Page{.Background = Back::Image};
    // Like Menu, but going back skips it.
    constexpr PanelTraits MenuPrompt{.Background = Back::Clip, .Forgotten = true};
    // HidesWorld keeps the picture even during a game, where a Page would turn into a veil.
    constexpr PanelTraits PagePrompt{.Background = Back::Image, .HidesWorld = true, .Forgotten = true};
    constexpr PanelTraits Veiled{.Background = Back::Transparent};
    // Asks for the blur itself, so it is there whether or not a game is injected. Veiled has the
    // same background without it.
    constexpr PanelTraits Blurred{.Background = Back::Transparent, .Blurs = true};
    // Has no background of its own: it blurs what is there and leaves the active panel open
    // beneath it.
    constexpr PanelTraits Dialog{.Blurs = true, .Overlays = true, .Forgotten = true};
    // Panel::Open and Panel::Close switch the player's movement on and off for these.
    constexpr PanelTraits Playing{.Background = Back::Empty, .PlayerMoves = true};
    // For panels that never become the active one, such as those hosted inside another.
    constexpr PanelTraits Part{.Inner = true};
    constexpr PanelTraits Plain;

    // Kinds that aren't listed are plain.
    // clang-format off
    static const std::unordered_map<PanelType, PanelTraits> table{
        {MainMenuPanel, Part},
        {GameModePanel, Menu},
        {SingleplayerModePanel, Menu},
        {MultiplayerModePanel, Menu},
        {MinigameModePanel, Menu},
        {SkinsPanel, Page},
        {SettingsPanel, Page},
        {WorldsBannersPanel, Page},
        {BlueprintsBannersPanel, Page},
        {WorldPreviewPanel, Dialog},
        {WorldSettingsPanel, Page},
        {DailyRewardPanel, Page},
        {LanguagePanel, Page},
        {DialogPanel, Dialog},
        {SetAgePanel, {.Blurs = true, .Overlays = true, .Forgotten = true, .IgnoresBackKey = true}},
        {PasswordCheckerPanel, Dialog},
        {RewardedVideoWatchPanel, MenuPrompt},
        {RewardedVideoClaimPanel, MenuPrompt},
        {RateUsPanel, MenuPrompt},
        {ShareWorldFromMenuPanel, Page},
        {ShareWorldFromGamePanel, {.Blurs = true}},
        {LoadingScreenPanel, {.Overlays = true, .Forgotten = true, .Kept = true, .IgnoresBackKey = true}},
        {ComicsPanel, PagePrompt},
        {PromoPanel, PagePrompt},
        {BackgroundPanel, {.Inner = true, .Kept = true}},
        {CoinsPanel, {.Inner = true, .Kept = true}},
        {PopUpNotificationPanel, {.Overlays = true, .Forgotten = true, .Inner = true, .Kept = true}},
        {SpinnerPanel, {.Overlays = true, .Forgotten = true, .Inner = true, .Kept = true, .IgnoresBackKey = true}},
        {HotbarPanel, Part},
        {AlertPanel, {.Overlays = true, .Forgotten = true, .Inner = true}},
        {PlayerHUDPanel, Playing},
        {ChestPanel, Blurred},
        {DropperPanel, Blurred},
        {DispenserPanel, Blurred},
        {HopperPanel, Blurred},
        {FurnacePanel, Blurred},
        {BrewingStandPanel, Blurred},
        {EnchantmentTablePanel, Blurred},
        {GameMenuPanel, Blurred},
        {BlueprintPreviewPanel, {.Blurs = true, .Overlays = true}},
        {TeamsPanel, Part},
        {MinigameStatsPanel, Part},
        {ChatPanel, Veiled},
        {MiniChatPanel, {.Background = Back::Transparent, .Inner = true}},
        {InfoPanel, Menu},
        {EffectsPanel, Blurred},
        {PlaceBlueprintPanel, Playing},
        {SignPanel, Blurred},
        {FurniturePanel, Blurred},
        {MinigameResultsPanel, {.Background = Back::Transparent, .IgnoresBackKey = true}},
        {QuestCompletedPanel, Blurred},
        {QuestJournalPanel, Blurred},
        {QuestDescriptionPanel, Blurred},
        {DeathPanel, {.Background = Back::Transparent, .Blurs = true, .IgnoresBackKey = true}},
        {SleepPanel, Veiled},
        {MinimapPanel, {.Background = Back::Image, .HidesWorld = true}},
        {ConsolePanel, Veiled},
        {WikiPanel, Blurred},
        {WikiDescriptionPanel, Blurred},
        {WikiRecipePanel, Blurred},
        {InventoryPanel, Blurred},
        {SharedFurnitureReplacementPanel, Dialog},
        {NewsPanel, MenuPrompt},
        {MakeBlueprintPanel, Playing},
        {SetBlueprintNamePanel, Page},
        {ItemShopSurvivalPanel, Blurred},
        {ItemShopEggWarsPanel, Blurred},
        {MinigameResurrectPanel, {.Background = Back::Empty, .Inner = true}},
        {ActionButtonPanel, {.Background = Back::Empty, .Inner = true}},
        {AnvilPanel, Blurred},
        {BlueprintBuiltPanel, {.Background = Back::Transparent, .Forgotten = true}},
        {DamagePanel, Part},
        {EmptyPanel, {.Background = Back::Transparent, .IgnoresBackKey = true}},
        {BeaconPanel, Blurred},
        {BlueprintPreviewUnlockedPanel, Blurred},
        {EditSharedWorldPanel, Page},
        {NearbyWorldsPanel, Page},
    };
    // clang-format on
    static constexpr PanelTraits Unlisted = Plain;
    // A missing kind gets Unlisted, which is static because its reference outlives the call; the
    // local Plain would be gone by then.
    auto row = table.find(type);
    return row == table.end() ? Unlisted : row->second;
}

}  // namespace Vantor::Cubora
