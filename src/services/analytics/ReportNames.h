/*
 * Defines the fixed choices that report fields can take, grouped by the part of the game they
 * describe. Each NAMED_ENUM type can be turned into text with ToString, so an enumerator is both a
 * value in code and a word in the reports; renaming one splits its history in the collected data.
 * Several names, such as Cancel, Success and Create, occur in more than one type, so they are
 * written with their type, as in ResultType::Fail. Some values also steer the counting: in the
 * play events, Fail extends a run of attempts, while Success and Cancel end it.
 */
#pragma once
#include "shared/util/NamedEnum.h"

// The vocabulary of both analytics services. The names stand in the reports letter for letter.
namespace Vantor::Cubora {

// --- Start and menus
NAMED_ENUM(LoadingType, int32_t, MainMenu, StartGame)
NAMED_ENUM(LoadingStepName, int32_t, Start, End, Cancel)
NAMED_ENUM(BigButtonType, int32_t, Singleplayer, Multiplayer, SingleplayerCreative, SingleplayerSurvival,
           SingleplayerPregeneratedCreative, MultiplayerPublicWorlds, MultiplayerMinigames, MultiplayerSnowballFight,
           MultiplayerEggWars, MultiplayerBedWars)
NAMED_ENUM(MainButtons, int32_t, SinglePlayer, MultiPlayer, Creative, Survival, SinglePlayerWorlds, MiniGames,
           MultilayerWorlds, SnowBallFight, EggWars, BedWars)
NAMED_ENUM(CreateWorldSource, int32_t, Created_User, Auto_Created)
NAMED_ENUM(RateUsResult, int32_t, Later, Never, Store, Forum)
NAMED_ENUM(WorldCategory, int32_t, Search, WorldInfo, WorldEdit)
NAMED_ENUM(WorldEvent, int32_t, Opened, Executed, Closed, CopyId)
NAMED_ENUM(WorldSubEvent, int32_t, ByWorldName, ByWorldId, Success, Failure)

// --- Coins
NAMED_ENUM(RewardSource, int32_t, Undefined, DailyBonus, RewardedVideo, Quest, SnowballFight, EggWars, BedWars)
inline constexpr const char* CoinsRewardType = "Coins";
// Blueprint is a single value here; whether a blueprint was unlocked or built at once is told by
// BlueprintPurchaseType, so a report that needs the difference must use that type.
NAMED_ENUM(PurchaseType, int32_t, SurvivalShop, Skin, Blueprint, HolidayStore)

// --- Play
NAMED_ENUM(DeathType, int32_t, Mob, Suffocation, Falling, Fire, Blast, Hunger, Drowning, Weapon)
NAMED_ENUM(TransportType, int32_t, Controlled, Uncontrolled)
NAMED_ENUM(CraftType, int32_t, Stock, Crafting_Table, Furnace, Brewing_Stand)
NAMED_ENUM(ItemActionType, int32_t, Enchant, Rename, Repair, Enchant_Combine)
NAMED_ENUM(ResultType, int32_t, Success, Fail, Cancel)
NAMED_ENUM(MinigameResult, int32_t, Win, Defeat, AutoWin, Left)
NAMED_ENUM(WarsQuitStatus, int32_t, ByMenu, ByDisconect)
NAMED_ENUM(MiniMapAnalyticsEvent, int32_t, Open, Close)
NAMED_ENUM(FurnitureAnalyticsEvent, int32_t, Create, Build, CopyFromSharedYes, CopyFromSharedNo, ReplaceFromSharedYes,
           ReplaceFromSharedNo)

// --- Blueprints
NAMED_ENUM(BlueprintPurchaseType, int32_t, Unlock, InstantBuild)
NAMED_ENUM(BlueprintUnlockType, int32_t, Build, Purchase)
NAMED_ENUM(BpCategory, int32_t, Open, Shop, Library, UserLibrary, Place, Create, Reqest, DownloadStarted,
           DownloadCompleted, Download, Upload, PurchaseUnlock, Search, DownloadFailed, DownloadCanceled,
           DownloadFailedNotEnoughSpace)
NAMED_ENUM(BpEvent, int32_t, Enter, Exit, Buy, Delete, BuildInstant, BuildManual, BuildManualDone, BuildManualDestroy,
           Snapshot, SetName, Done, BuildInstantShared, BuildManualForcedDone, Category, Failed, Started, Canceled,
           Opened, Closed, Executed)
NAMED_ENUM(BpSubEvent, int32_t, None, Cancel, InvalidName, ByName, ById)

}  // namespace Vantor::Cubora
