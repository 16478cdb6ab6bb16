#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

// The kinds of panels; each one's template is the asset UI/NAME.
NAMED_ENUM(PanelType, int32_t, None, MainMenuPanel, GameModePanel, SingleplayerModePanel, MultiplayerModePanel,
           MinigameModePanel, SkinsPanel, SettingsPanel, GameSettingsSubPanel, ControlSettingsSubPanel,
           GraphicsSettingsSubPanel, NetworkSettingsSubPanel, DebugSettingsSubPanel, WorldsBannersPanel,
           BlueprintsBannersPanel, WorldPreviewPanel, WorldSettingsPanel, DailyRewardPanel, LanguagePanel, DialogPanel,
           SetAgePanel, PasswordCheckerPanel, RewardedVideoWatchPanel, RewardedVideoClaimPanel, RateUsPanel,
           ShareWorldFromMenuPanel, ShareWorldFromGamePanel, LoadingScreenPanel, ComicsPanel, PromoPanel,
           BackgroundPanel = 31, CoinsPanel, PopUpNotificationPanel, SpinnerPanel, HotbarPanel, AlertPanel,
           PlayerHUDPanel, ChestPanel, DropperPanel, DispenserPanel, HopperPanel, FurnacePanel, BrewingStandPanel,
           EnchantmentTablePanel, GameMenuPanel, BlueprintPreviewPanel, TeamsPanel, MinigameStatsPanel, ChatPanel,
           MiniChatPanel, InfoPanel, EffectsPanel, PlaceBlueprintPanel, SignPanel, FurniturePanel, MinigameResultsPanel,
           QuestCompletedPanel, QuestJournalPanel, QuestDescriptionPanel, DeathPanel, SleepPanel, MinimapPanel,
           ConsolePanel, WikiPanel, WikiDescriptionPanel, WikiRecipePanel, InventoryPanel,
           SharedFurnitureReplacementPanel, NewsPanel, MakeBlueprintPanel, SetBlueprintNamePanel, ItemShopSurvivalPanel,
           TradePanel, ItemShopEggWarsPanel, MinigameResurrectPanel, ActionButtonPanel, AnvilPanel, BlueprintBuiltPanel,
           UpgradeDistributorPanel, DamagePanel, EmptyPanel, BeaconPanel, BlueprintPreviewUnlockedPanel,
           EditSharedWorldPanel, NearbyWorldsPanel)

}  // namespace Vantor::Cubora
