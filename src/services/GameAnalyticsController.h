/*
 * Declares the catalogue of events for the game-analytics service, together with the session's
 * clock calls. Most events are constexpr objects that hold an id pattern or a set of enum values,
 * and they are called like functions; reports that take game objects or need state are methods. An
 * id is one text whose levels are parted by colons, and the values a caller gives become part of
 * it. For the session, the setters record starts, ends, deaths and advertisements while the game
 * runs, and EndSession turns them into reports at the end.
 */
#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "services/analytics/DesignReports.h"
#include "shared/types/BiomeId.h"
#include "shared/types/DimensionType.h"
#include "shared/types/EntityId.h"
#include "shared/types/ItemId.h"
#include "shared/types/LevelDifficulty.h"
#include "shared/types/MultiplayerType.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// Declarations are enough for these types, as the methods take them by pointer or reference. A
// caller that passes one needs its full header.
class Chunk;
class Item;
struct DailyRewardViewModel;
struct ShopItem;
struct ShopSkin;
// Used as a template argument and passed by value in the bundle rows, which the fixed underlying
// type allows without the list of values.
enum class AssetBundleSource : int32_t;

// Reports what happens in the game to the game-analytics service. The rows of its catalogue are called like its
// functions: `GameAnalyticsController::Instance().SendQuestGet(7)`. Any thread, but the session's timer is the main
// one's.
class GameAnalyticsController {
    using Text = std::string;
    // A pattern whose places {0}, {1} are filled with the arguments in order. A place can carry a
    // format: {0:0>2} pads with zeros on the left to two characters, so day 3 becomes "03", while
    // 14 and 100 stay as they are.
    template <class... Args>
    using Plain = DesignReports::Plain<Args...>;
    template <class... Args>
    using Counted = DesignReports::Counted<Args...>;
    using Either = DesignReports::Either;
    using OfSkin = DesignReports::OfSkin;
    using SharedWorldMetric = DesignReports::SharedWorldMetric;
    using BlueprintMetric = DesignReports::BlueprintMetric;
    using BlueprintBuild = DesignReports::BlueprintBuild;
    using BlueprintDownload = DesignReports::BlueprintDownload;

public:
    static GameAnalyticsController& Instance();
    GameAnalyticsController();
    // Defined in the source file, where State is complete; defaulting it here would not compile in
    // files that destroy a controller.
    ~GameAnalyticsController();

    // clang-format off
    // --- Start and device
    static constexpr Plain<int> SendRollingRetention{"Rolling retention: Day - {0:0>2}"};
    // Without arguments the text itself is the whole id, and the call is written with empty
    // brackets.
    static constexpr Plain<> SendWAU{"WAU"};
    static constexpr Plain<int> SendRAM{"Ram : {0}"};
    static constexpr Plain<bool> SendGooglePlayAutoConnect{"GP Auto Connect : Result : {0}"};
    // This row and the next have the same places, variant and then source, so starts and finished
    // loads can be set against each other. The text is the event's id: altering it begins a new
    // series in the service.
    static constexpr Plain<AssetBundleVariantType, AssetBundleSource> SendAssetBundleLoadingStarted{" DownloadBundle: StartDownloadBundle: {0} : Source {1}"};
    static constexpr Plain<AssetBundleVariantType, AssetBundleSource> SendAssetBundleLoadedSuccessfully{" DownloadBundle: FinDownloadBundle: {0} : Source {1}"};
    // The first call decides. A later one is dropped even if the status has changed since then.
    void SendLocationServiceStatus(bool enabled);  // once a run
    void SendNotificationInfo(const Text& notificationType);

    // --- Menus and settings
    static constexpr Plain<BigButtonType> SendBigButtonClicked{"Big button : Clicked: {0}"};
    // Takes the world itself and not a text for its type, so callers needn't turn the type into a
    // word. The same holds for the other rows with GameData.
    static constexpr Plain<GameData> SendBigButtonCreateWorld{"Big button : Create world: Game type - {0}"};
    static constexpr Plain<GameData> SendBigButtonLoadWorld{"Big button : Load world: Singleplayer : {0}"};
    static constexpr Plain<bool> SendJoystickChanged{"Joystick : {0}"};
    static constexpr Plain<bool> SendItemDurabilityChanged{"Item Durability : {0}"};
    static constexpr Plain<int> SendControlsSizeChanged{"Controls Size : {0}"};
    static constexpr Plain<Text> SendSocialButton{"Socials button : {0}"};
    static constexpr Plain<Text> SendForumWikiButtonPressed{"WikiButton : {0}"};
    static constexpr Plain<Text> SendRateUs{"RateUs : Result - {0}"};
    static constexpr Plain<int> SendRateUsStars{"RateUs  : Starscount - {0}"};
    // Holds a pattern with one place and the two words that can fill it, so a call picks one of
    // two fixed ids and no caller can misspell the word.
    static constexpr Either SendWatchComics{"Comics: Start watching: {0}", "Auto", "Watch button"};
    static constexpr Either SendComicsWatched{"Comics: Stop watching: {0}", "Finished", "Skip"};
    static constexpr Plain<Text> SendPromoIconClicked{"Promo info : Promo icon clicked : {0}"};
    static constexpr Plain<Text> SendPromoIconShown{"Promo info : Promo icon shown : {0}"};
    static constexpr Plain<Text> SendPromoClicked{"Promo info : Promo clicked : {0}"};
    static constexpr Plain<Text> SendPromoClosed{"Promo info : Promo closed : {0}"};
    // The value may be left out for a setting that is told by its group and key alone.
    void SendSettings(const Text& group, const Text& key, const Text& value = "");
    void SendWindowOpen(const Text& rootName, const Text& windowName);

    // --- Worlds
    static constexpr Plain<int> SendWorldSize{"World (actions) : World size : {0}"};
    void SendWorldCreated(const GameData& world);
    void SendWorldLoaded(const GameData& world);
    void SendWorldDownloaded(const GameData& world);
    void SendWorldDeleted(const GameData& world);
    void SendGameTypeChanged(const GameData& world);
    void SendWorldReview(const GameData& world, bool liked);

    // --- Shared worlds; the texts are categories
    static constexpr Plain<Text> SendSharedWorldRequest{"Shared world : Request : {0}"};
    static constexpr Plain<Text> SendSharedWorldDownload{"Shared world : Download : {0}"};
    static constexpr Plain<> SendSharedWorldUpload{"Shared world : Upload"};
    static constexpr Plain<> SendSharingError{"Shared world : Sharing fail"};
    static constexpr Plain<> SendSharingCanceled{"Shared world : Sharing canceled by user"};
    static constexpr Plain<> SendUnpackingCanceled{"Shared world : Unpacking cancelled by user"};
    // The pattern runs straight into its place, so the word has to bring its own separator: the
    // first one gives "Shared world : UploadFromGameButton : Sent".
    static constexpr Either SendSharedWorldUploadGromGame{"Shared world : UploadFromGameButton{0}", " : Sent", ""};
    // These rows are put together from enum values instead of a pattern. Opening and closing the
    // search have no further detail and pass {}, while the two executed searches differ just in
    // the last value, which tells what was searched by.
    static constexpr SharedWorldMetric SendSharedWorldsWindowSearchOpened{WorldCategory::Search, WorldEvent::Opened, {}};
    static constexpr SharedWorldMetric SendSharedWorldsWindowSearchByWorldNameExecuted{WorldCategory::Search, WorldEvent::Executed, WorldSubEvent::ByWorldName};
    static constexpr SharedWorldMetric SendSharedWorldsWindowSearchByWorldIdExecuted{WorldCategory::Search, WorldEvent::Executed, WorldSubEvent::ByWorldId};
    static constexpr SharedWorldMetric SendSharedWorldsWindowSearchClosed{WorldCategory::Search, WorldEvent::Closed, {}};
    void SendSharedWorldsInfoWindowWorldIdCopied(bool success);
    // The steps are named flags that start as false, so a caller sets those that apply and can't
    // mix up three bools in an argument list.
    struct UploadSteps { bool worldSelection = false, shareWorld = false, loadWorld = false; };
    void SendSharedWorldUploadButton(UploadSteps steps);

    // --- Blueprints
    static constexpr BlueprintMetric SendBlueprintShopBuy{BpCategory::Shop, BpEvent::Buy, {}};
    static constexpr BlueprintMetric SendBlueprintEnterPlaceMode{BpCategory::Place, BpEvent::Enter, {}};
    // Leaving the place mode is reported as Exit; the enum value, and not the name of the row,
    // decides what is sent.
    static constexpr BlueprintMetric SendBlueprintCancelPlaceMode{BpCategory::Place, BpEvent::Exit, {}};
    static constexpr BlueprintMetric SendSharedBlueprintsWindowSearchOpened{BpCategory::Search, BpEvent::Opened, {}};
    static constexpr BlueprintMetric SendSharedBlueprintsWindowSearchExecuted{BpCategory::Search, BpEvent::Executed, BpSubEvent::ByName};
    static constexpr BlueprintMetric SendSharedBlueprintsWindowSearchClosed{BpCategory::Search, BpEvent::Closed, {}};
    static constexpr BlueprintBuild SendBlueprintBuildManual{BpEvent::BuildManual};
    // Sent with the value for shared instant building, though the row's name doesn't say so. Look
    // at the enum value before using the row for another kind of building.
    static constexpr BlueprintBuild SendBlueprintBuildInstant{BpEvent::BuildInstantShared};
    static constexpr BlueprintBuild SendBlueprintBuildManualFinish{BpEvent::BuildManualDone};
    static constexpr BlueprintBuild SendBlueprintBuildManualForcedFinish{BpEvent::BuildManualForcedDone};
    static constexpr BlueprintBuild SendBlueprintBuildManualDestroy{BpEvent::BuildManualDestroy};
    // For downloads the stage of the download stands in the category, where the search rows above
    // keep the category and change the event. A new outcome therefore needs a new category value.
    static constexpr BlueprintDownload SendSharedBlueprintDownloadStarted{BpCategory::DownloadStarted};
    static constexpr BlueprintDownload SendSharedBlueprintDownloadCompleted{BpCategory::DownloadCompleted};
    static constexpr BlueprintDownload SendSharedBlueprintDownloadFailed{BpCategory::DownloadFailed};
    static constexpr BlueprintDownload SendSharedBlueprintDownloadFailedNotEnoughSpace{BpCategory::DownloadFailedNotEnoughSpace};
    static constexpr BlueprintDownload SendSharedDownloadBlueprintCanceled{BpCategory::DownloadCanceled};
    void SendSharedBlueprintsRequest(const Text& category);
    // Serves successful and failed purchases alike, so it is to be called after the outcome is
    // known.
    void SendSharedBlueprintPurchased(const Text& category, bool success, const Text& id);

    // --- Play
    static constexpr Plain<Text> SendPlayerDead{"Death info : Player dead : Death reason - {0}"};
    // Suffocation has a row of its own because its id has one more level, for the block. The
    // reason is still the first argument and the block the second.
    static constexpr Plain<Text, Text> SendPlayerDeadSuffocation{"Death info : Player dead : Death reason - {0} : Suffocation block - {1}"};
    // The dimension comes first and the world second, here and in the next row. Entering a portal
    // and arriving are separate events, so a teleport that fails in between leaves just the first.
    static constexpr Plain<DimensionType, GameData> SendPortalEntered{"Portal into {0} entered : game type - {1}"};
    static constexpr Plain<DimensionType, GameData> SendSuccessfullyTeleported{"Successfully teleported into {0} : game type - {1}"};
    // The number stands in brackets inside the last level and isn't a value beside the id:
    // crafting 1 and crafting 4 of the same item are reported under different ids.
    static constexpr Plain<ItemId, int> SendItemIsCrafted{"Crafted item : {0} ({1})"};
    static constexpr Plain<ItemId> SendOreIsMined{"Mined Ore : {0}"};
    static constexpr Counted<FurnitureAnalyticsEvent> SendFurnitureEvent{"CustomItems : {0}"};
    static constexpr Plain<Text> SendTutorialStepCompleted{"Tutorial : Complete_Step : {0}"};
    static constexpr Plain<Text> SendTutorialSkipped{"Tutorial : Skip : {0}"};
    static constexpr Plain<int> SendQuestGet{"Quest : Get : {0}"};
    static constexpr Plain<int> SendQuestComplete{"Quest : Complete : {0}"};
    void SendMobKill(const Text& mobName, const Text& weapon, const Chunk* chunk);
    void SendMiniMapEvent(MiniMapAnalyticsEvent event);

    // --- Skins
    static constexpr Either GenderChanged{"Gender changed : {0}", "male", "female"};
    static constexpr OfSkin SkinSelected{"Skin selected : {0} : Name - {1}"};
    static constexpr OfSkin SkinExported{"Skin exported : {0} : Name - {1}"};
    // Tells just the outcome and no skin; which skin it was is the matter of SkinExported, so a
    // full account of an export takes both calls.
    static constexpr Either SkinExportedResult{"Skin exported result : {0}", "Success", "Fail"};

    // --- Coins
    static constexpr Plain<Text, Text, int> SendCoinsSpendGeneral{"Coins : Spend : {0} : {1} : {2}"};  // shop, section, coins
    // The coins are a part of the id, so 50 and 60 coins count as two different events and the
    // service can't add them up from the ids by itself.
    static constexpr Plain<int> SendCoinsSpendBlueprint{"Coins Spend : Blueprint : {0}"};
    // A call with ("Quest", 25) gives "Coins : Collect : Quest : 25".
    static constexpr Plain<Text, int> SendCoinsCollect{"Coins : Collect : {0} : {1}"};  // source, coins
    static constexpr Plain<> SendRewardedVideoWatchButtonClicked{"Rewarded video: Started rewarded video watching"};
    static constexpr Plain<> SendRewardedVideoBackButtonClicked{"Rewarded video: Refused to watch rewarded video"};
    static constexpr Plain<> SendRewardedVideoWatched{"Rewarded video: watched rewarded video"};
    static constexpr Plain<> SendRewardedVideoClosed{"Rewarded video: closed rewarded video"};
    static constexpr Plain<> SendRewardedVideoRewardCollected{"Rewarded video: collected reward"};
    void SendCoinsCountIsChanged(int diff);
    void SendCoinsSpendItem(const Item* item);
    void SendPurchase(const ShopItem& purchase, bool successful);
    // The type of the purchase picks the overload, so items and skins are reported with the same
    // call.
    void SendPurchase(const ShopSkin& purchase, bool successful);
    void SendDailyReward(const DailyRewardViewModel& reward);

    // --- With others
    static constexpr Plain<> SendChatUsed{"Chat: Send first message"};
    // Of the two words the first is for a private message and the second for a public one.
    static constexpr Either SendChatMessage{"Multiplayer : Spectator : Send chat message : {0}", "Private", "Public"};
    static constexpr Plain<> SendMultiplayerLinkShared{"MultiplayerPeer2Peer : Mutliplayer Link Shared"};
    static constexpr Plain<> SendMultiplayerLinkOpened{"MultiplayerPeer2Peer : Mutliplayer Link Opened"};
    void SendMinigameEnter(const Text& team, int usersInTeam);
    void SendMinigameStart(const Text& team, int usersInTeam);
    // Four kinds of number and text follow each other here; the last two counts, hits and
    // usersInTeam, are both ints and change places without a complaint from the compiler.
    void SendSnowballResult(const GameData& world, MinigameResult result, const Text& team, int snowBallsUsed, int hits, int usersInTeam);
    void SendWarsResult(const GameData& world, MinigameResult result, const Text& team, int usersInTeam, int iron, int gold, int diamonds, MultiplayerType type);
    void SendWarsBuy(const Item& item, MultiplayerType type);

    // --- Spawning
    static constexpr Counted<> SendPickEntitySpawnEntitiesTotal{"Spawn Stats : Pick Entity : Total Entities picked"};
    // The total rows have no place to fill, while the group rows put the entity or the biome into
    // {0}. One spawn thus concerns several rows, and each has to be called on its own.
    static constexpr Counted<EntityId> SendPickEntitySpawnEntityGroup{"Spawn Stats : Pick Entity : Entity Groups : {0}"};
    static constexpr Counted<BiomeId> SendPickEntitySpawnBiomeGroup{"Spawn Stats : Pick Entity : Biome Groups : {0}"};
    static constexpr Counted<> SendChunkBiomeInitedTotal{"Spawn Stats : Chunk Biome Inited : Total Chunks Generated"};
    static constexpr Counted<BiomeId> SendChunkBiomeInitedGroup{"Spawn Stats : Chunk Biome Inited : Biome Groups : {0}"};
    static constexpr Counted<> SendObligateSpawnEntitiesTotal{"Spawn Stats : Obligate Spawn : Total Entities spawned"};
    static constexpr Counted<EntityId> SendObligateSpawnEntityGroup{"Spawn Stats : Obligate Spawn : Entity Groups : {0}"};
    static constexpr Counted<BiomeId> SendObligateSpawnBiomeGroup{"Spawn Stats : Obligate Spawn : Biome Groups : {0}"};
    // clang-format on
    void UpdateSpawnCounter(EntityId id);
    // Empties the tally that UpdateSpawnCounter fills and touches nothing else, so the rows above
    // aren't affected.
    void ResetSpawnCounters();
    void SendSpawnEntities();  // spare

    // --- The session: one run of the program. The first one is that after the installation.
    void SetFirstSession();
    // False in each run until SetFirstSession is called. That has to happen before EndSession, or
    // the session's reports go out without their "First session : " copies.
    bool IsFirstSession() const;
    void SetStartTime();
    // EndSession calls this itself before it reports, so a caller that ends the session needn't do
    // it first.
    void SetEndTime();
    // The game scene begins and ends, and within it the play itself.
    void SetStartGameTime();
    void SetEndGameTime();
    // The pure times are kept beside those of the game scene and feed a report of their own, so
    // both pairs of calls are needed.
    void SetPureStartGameTime();
    void SetPureEndGameTime();
    void SetGameTick(int64_t tick);
    void SetPlayerDeath(int64_t tick);
    // Belongs to a death that was reported before. EndSession sends the deaths minus these calls
    // as the "No" share, so a second call for the same death would make that share too small.
    void SetPlayAfterDeath();
    void OnAdShowed();
    // Stops the timer and sends the session's reports, once a run.
    void EndSession();

private:
    // Defined in the source file, which keeps the timer, the tally and the atomics out of each
    // file that includes this header.
    struct State;

    void SendAdInSessions();
    void SendTimeInMenu();
    // Sends nothing when the timer has no share of daytime to give; the two reports about death
    // likewise stay silent in a session without one.
    void SendDayTimeInGame();
    void SendPlayAfterDeath();
    void SendPureGameTime();
    void SendDeathTime();
    // The word fills {0} of the id, and the value is the number sent beside it. Without a value
    // the event carries the id alone, as for the pure game time.
    void SendOfSession(const Text& id, const Text& word, std::optional<float> value = {});

    // Set in the constructor and not replaced in the source file shown with it, so the methods use
    // it without a test for null.
    std::unique_ptr<State> _state;
};

}  // namespace Vantor::Cubora
