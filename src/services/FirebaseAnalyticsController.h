/*
 * Declares the catalogue of events for mobile analytics, in two kinds that look alike to a caller.
 * Simple events are constexpr rows: an event name, a string of parameter names parted by spaces,
 * and a call operator that takes the values. Events that take game objects, or that lean on
 * counters and start times, are ordinary methods. The instance owns the counters and the
 * dispatcher; Init, Inited and SendEvent lead to the dispatcher, which works on those same
 * counters. A new simple event needs just a row here.
 */
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "services/analytics/AnalyticsEvent.h"
#include "services/analytics/ReportNames.h"
#include "shared/types/DamageType.h"
#include "shared/types/DimensionType.h"
#include "shared/types/EntityId.h"
#include "shared/types/ItemId.h"
#include "shared/types/MultiplayerType.h"
#include "shared/types/SeasonEventType.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class AnalyticsDispatcher;
class IArmor;
class Item;
struct AnalyticsCounters;
struct CountBlocksData;
struct FurnitureInfo;
struct GameData;
// The fixed underlying type makes this declaration enough to pass the value, as SendFishing does.
// It has to match the one at the definition.
enum class FishingLootType : int32_t;

// Reports what happens in the game to the mobile analytics service. The rows of its catalogue are called like its
// functions: `FirebaseAnalyticsController::Instance().SendQuestGet(7, 3)`. Times are seconds. Any thread.
class FirebaseAnalyticsController {
    using Text = std::string;
    // The template arguments are the types of the values a caller gives, in order. The string of
    // names can be longer than that list: Game_Type, World_Id and World_Type stand in rows that
    // have no argument for them.
    template <class... Args>
    using Row = AnalyticsEvent<Args...>;

public:
    static FirebaseAnalyticsController& Instance();
    FirebaseAnalyticsController();
    ~FirebaseAnalyticsController();

    // The service is ready: what waited is sent. Main thread.
    void Init();
    bool Inited() const;  // spare
    // For an event without a row or method. Both arguments are taken by value and moved on to the
    // dispatcher, so a caller that is done with them can move them in and spare the copies.
    void SendEvent(Text name, AnalyticsParameters parameters);

    // clang-format off
    // --- Start, menus and help
    static constexpr Row<MainButtons> SendButtonType{"Main_Buttons", "ButtonType"};
    // Four names for three values: a call with ("Jump", 12, "Done") gives Step_Id, Time_Spent and
    // Result, and Game_Type has no argument.
    static constexpr Row<Text, int, Text> SendTutorialStepFinished{"Tutorial", "Step_Id Game_Type Time_Spent Result"};
    static constexpr Row<int, int> SendQuestGet{"Quest_Get", "Game_Type Quest_Id Number_Of_Target"};
    static constexpr Row<int, int64_t> SendQuestComplete{"Quest_Complete", "Game_Type Quest_Id Time_Spent"};
    static constexpr Row<Text, Text> SendConsoleCommand{"Console_Command", "Result Command"};  // "Success" or "Fail"
    static constexpr Row<int64_t> SendWikiQuit{"Wiki_Time", "Game_Type Time_Spent"};
    static constexpr Row<int64_t> SendMapQuit{"Map_Time", "Game_Type Time_Spent"};
    void SendLoadingStageLoading(LoadingType type, LoadingStepName step);
    void SendDeviceMemory(int megabytes);  // once an installation
    void SendSettingsChange(const Text& name, int oldValue, int newValue, const Text& section);
    void SendRateUs(RateUsResult result, int stars);
    void SendPromo(const Text& promoName);

    // --- Worlds
    static constexpr Row<Text, Text, Text, int> SendWorldTypeChanged{"Gametype_Switch", "Cathegory Pre_Value Post_Value Items_Count"};
    static constexpr Row<DimensionType> SendPortalEnter{"Portal", "Game_Type World_Type World_Id Portal_Into"};
    void SendWorldCreated(const GameData& world, CreateWorldSource source);
    void SetWorldLoadedStartTime();  // unless it runs already
    // Takes no duration, unlike SendWorldDownload and SendWorldUploaded, whose callers measure it
    // themselves. The beginning is noted by SetWorldLoadedStartTime, so that call has to come
    // first.
    void SendWorldLoaded(int chunksCount, const Text& result);
    void SendWorldDeleted(const GameData& world);
    void SendWorldDownload(const GameData& world, const Text& category, int64_t sizeBytes, float timeSpent, const Text& result, int playersOnline);
    void SendWorldUploaded(const GameData& world, float timeSpent, const Text& result);

    // --- Coins and skins
    static constexpr Row<Text, RewardSource, int> SendRewardCollect{"Reward_Collect", "Reward_Type Source Amount Game_Type World_Id"};
    void SendCoinsSpentSkin(int amount, int purchaseId, bool isGirl);
    void SendCoinsSpentItem(int amount, const Item& item, const Text& shopSection);
    void SendEventItemSpent(int amount, const Item& item);
    void SendCoinsSpentBlueprint(int amount, const Text& blueprintId, BlueprintPurchaseType type);
    void SendSkinExport(int skinId, bool isGirl, bool result);

    // --- Advertising
    static constexpr Row<> SendInterstitialRequest{"Iterstitial_Request", "Game_Type"};
    static constexpr Row<> SendRewardedVideoRequest{"Rewarded_Request", "Game_Type"};
    void SendBannerShow();
    void SendBannerClick();
    void SendInterstitialFinished(float timeSpent);
    void SendInterstitialClick();
    // One event serves both outcomes and the flag tells them apart, so a video that was broken off
    // is to be reported here too.
    void SendRewardedVideoFinished(bool watched, float timeSpent);
    void SendRewardedVideoClick();

    // --- Play; items that are passed by pointer may be missing
    static constexpr Row<ItemId> SendEyedropperUse{"Eyedropper_Use", "Block_Type"};
    // The two values are for Mob_Name and Weapon_Used. Both are texts, so swapped arguments still
    // compile and only spoil the report.
    static constexpr Row<Text, Text> SendMobKill{"Killed_Mob", "Game_Type World_Id Mob_Name Weapon_Used"};
    static constexpr Row<EntityId> SendMobBreeding{"Animal_Breeding", "Game_Type World_Id Animal_Name"};
    static constexpr Row<int, Text> SendUserFlyStart{"User_Fly_Start", "Game_Type World_Id Sequence_Number Start_Type"};
    static constexpr Row<SeasonEventType, ItemId> SendGiftBoxDestroy{"Gift_Box", "Event_Type Box_Type"};
    void SendCraft(const Item* item, CraftType type, int experience, std::optional<ItemId> fuel, const Text& result);
    void SendEnchanting(const Item& result, const Text& utilityBlock, ItemActionType action, int experience, int lapis);
    void SendPlayerDeath(DeathType type, const Text& reasonName, const IArmor* armor);
    // The first argument picks the overload: a DamageType leads here, a DeathType to the one
    // above, which wants the armour pointer as well.
    void SendPlayerDeath(DamageType damageType, const Text& actualReason);
    void SendFishing(const Item* loot, ResultType result, int experience, FishingLootType lootType);
    void ResetFishingCounter();
    void SendMobTame(EntityId id, const Item* item, ResultType result);
    void ResetMobTameCounter();
    void SendTradeSell(EntityId trader, const Item& contributed, const Item& obtained, int availableTrades);
    // One trade can take several stacks, hence the vector. It is passed by reference, so the call
    // itself copies neither the list nor the items.
    void SendTradeBuy(EntityId trader, const std::vector<std::shared_ptr<const Item>>& contributed, const Item& obtained, int availableTrades);
    void SendTransport(EntityId vehicle, TransportType type);
    // What is picked up is reported together, once a minute.
    void UpdatePickItemCounter(const Item* item);
    void ResetPickItemCounters();
    void UpdateSpawnCounter(EntityId id);
    void ResetSpawnCounters();
    void SendSpawnEntities();  // spare

    // --- Team games
    void SendSnowballStart(int usersStart, const Text& team, int skinId, bool isGirl, int waitTime);
    // Six ints stand in a row from snowballsCollected to potionsUsed, and the compiler can't
    // notice when two are swapped. Keep their order in step with the callers.
    void SendSnowballFinish(MinigameResult result, int64_t timeSpent, int snowballsCollected, int hits, int shots, int usersFinish, int potionsCollected, int potionsUsed, const Text& team);
    void SendWarsStart(int usersStart, const Text& team, int skinId, bool isGirl, int waitTime, int usersInTeam, MultiplayerType type);
    void SendWarsFinish(MinigameResult result, int64_t timeSpent, int iron, int gold, int diamonds, int usersInTeam, const Text& team, MultiplayerType type);
    void SendWarsPurchases(const Item& item, ItemId currency, int price, MultiplayerType type);
    void SendWarsPotionUsed(const Item& potion, MultiplayerType type);
    void SendWarsTraderUpgrade(int usersInTeam, const Text& team, ItemId distributed, int level, int resourcesSpent, MultiplayerType type);
    void SendWarsQuit(WarsQuitStatus status, int64_t timeSpent, MultiplayerType type);
    void ResetWarsPotionsCounters();
    void ResetWarsTradersUpgradeCounters();

    // --- Blueprints; an empty category or result is told as "null", an id that is no number as -1
    void SendBlueprintUnlocked(const Text& category, const Text& id, BlueprintUnlockType type, int blocksCount);
    void SendBlueprintDownload(const Text& category, const Text& id, const Text& result, int blocksCount);
    void SendBlueprintDeleted(const Text& category, const Text& id, const CountBlocksData& progress);
    void SendBlueprintBuildStart(const Text& category, const Text& id, int blocksCount);
    // The caller gives both block numbers as they stand, for example 120 at the start and 20 left,
    // and not the 100 that were built.
    void SendBlueprintBuildFinish(const Text& category, const Text& id, int blocksAtStart, int blocksLeft, const Text& finishType, int coinsSpent);
    void SendBlueprintPlaceStart(const Text& category, const Text& id, int blocksCount);
    void SendBlueprintPlaceFinish(const Text& category, const Text& id, const Text& result, int blocksCount);
    void SetBlueprintMakeStartTime();  // unless it runs already
    void SendBlueprintMakeFinish(int blocksCount, const Text& result);

    // --- Furniture; nothing is told of a missing piece
    void SendFurnitureCreate(const FurnitureInfo* piece);
    void SendFurnitureDelete(const FurnitureInfo* piece);
    void SendFurnitureUse(const Item& item);
    void SendFurnitureCopy(const FurnitureInfo* piece, FurnitureAnalyticsEvent result);
    // clang-format on

private:
    // Has to stay above the dispatcher: members are built in the order of their declaration, and
    // the dispatcher's constructor is given a reference to the counters. Destruction runs the
    // other way round, so the counters outlive the dispatcher that refers to them.
    std::unique_ptr<AnalyticsCounters> _counters;
    std::unique_ptr<AnalyticsDispatcher> _dispatcher;
};

}  // namespace Vantor::Cubora
