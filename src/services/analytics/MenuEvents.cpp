// The mobile analytics' events of start, menus, worlds, coins and advertising.
#include "common/PathHelper.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "items/Item.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/analytics/AnalyticsCounters.h"
#include "services/analytics/CommonParameters.h"
#include "world/persistence/WorldsSizeCalc.h"

namespace Vantor::Cubora {

using CommonParameters::SendOf;

namespace {
// Decimal kilobytes, and the integer divisions drop the rest: 2999 bytes are reported as 2.
constexpr int BytesInKilobyte = 1000;

// Nothing for a folder that can't be read: a report must not fail what it tells of.
AnalyticsValue KilobytesOnDisk(const WorldData& world) try {
    return PathHelper::GetFilesSize(PathHelper::WorldPath(world.WorldName, world.WorldId)) / BytesInKilobyte;
} catch (const std::exception&) {
    return {};
}

// As last measured, where it was.
AnalyticsValue KnownKilobytes(const WorldData& world) {
    const IServiceLocator* locator = IServiceLocator::Instance();
    if (!locator || !locator->WorldsSizeCalc()) return KilobytesOnDisk(world);
    const uint64_t bytes = locator->WorldsSizeCalc()->TryGetSize(world.WorldName).value_or(0);
    // 0 stands for a size that isn't known, since value_or gives it where TryGetSize has none; the
    // folder is then measured now.
    return bytes > 0 ? bytes / BytesInKilobyte : KilobytesOnDisk(world);
}

AnalyticsValue IfShared(const WorldData& world, int32_t SharedInfo::*figure) {
    // An empty value keeps a world that isn't shared apart from a shared one with 0 likes.
    return world.SharedInfo.IsShared() ? AnalyticsValue(world.SharedInfo.*figure) : AnalyticsValue();
}
}  // namespace

// --- Start and menus

void FirebaseAnalyticsController::SendLoadingStageLoading(LoadingType type, LoadingStepName step) {
    const float now = Engine::Clock::RealNow();
    const bool starts = step == LoadingStepName::Start;
    // Start opens a new loading. Its id and start time stay in _counters for the steps that
    // follow, so it must be sent before them.
    if (starts) {
        _counters->loadingId++;
        _counters->lastLoadingStartTime = int(now);
    }
    AnalyticsValue passed;
    // Both times are cut to whole seconds before the subtraction: from 10.9 to 12.1 this gives 2.
    // For Start the value stays empty.
    if (!starts) passed = int(now) - _counters->lastLoadingStartTime;
    // The values stand in the order of the names, but this call passes none for Game_Type and
    // World_Id. Other events here leave out such names in the same way, so compare both lists
    // before adding a parameter.
    SendAnalyticsEvent("Loading_Stage", "Step_Name Loading_Type Game_Type World_Id Loading_Id Time_passed",
                       {step, type, _counters->loadingId.load(), passed});
}

void FirebaseAnalyticsController::SendDeviceMemory(int megabytes) {
    BoolPrefComponent& sent = PrefsManager::I().FirebaseMemoryInfoAlreadySent;
    // The stored flag limits this to one report across runs; it is set only after the event was
    // handed over.
    if (sent.Get()) return;
    SendAnalyticsEvent("Device_Memory", "Memory", {megabytes});
    sent.Set(true);
}

void FirebaseAnalyticsController::SendSettingsChange(const Text& name, int oldValue, int newValue,
                                                     const Text& section) {
    SendAnalyticsEvent("Settings_Change", "Scene_Name Game_Type Setting_Section Setting_Name Value_Old Value_New",
                       {section, name, oldValue, newValue});
}

void FirebaseAnalyticsController::SendRateUs(RateUsResult result, int stars) {
    // The sequence number is read from the preferences and not raised here; the stars go out under
    // the name Start.
    SendAnalyticsEvent("Rate_Us", "Sequence_Number Result Start",
                       {PrefsManager::I().RateUsShowed.Get(), result, stars});
}

void FirebaseAnalyticsController::SendPromo(const Text& promoName) {
    SendAnalyticsEvent("Promo", "Promo_Name Sequence_Number", {promoName, ++_counters->promos});
}

// --- Worlds

void FirebaseAnalyticsController::SendWorldCreated(const GameData& world, CreateWorldSource source) {
    SendOf(&world, "World_Created", "Game_Type World_Type Difficulty_Level Always_Day Created_Source",
           {world.WorldData.LevelDifficulty, world.WorldData.AlwaysDay, source});
}

void FirebaseAnalyticsController::SetWorldLoadedStartTime() {
    // Pairs with the Stop in SendWorldLoaded, whose result is sent as Time_Spent.
    _counters->worldLoading.Start();
}

void FirebaseAnalyticsController::SendWorldLoaded(int chunksCount, const Text& result) {
    // Stopped before the test for a game, so the measurement ends even when no event is sent.
    const int timeSpent = int(_counters->worldLoading.Stop());
    const GameData* game = Reported::PlayedGame();
    if (!game) return;
    const WorldData& world = game->WorldData;
    const PrefsManager& prefs = PrefsManager::I();
    // A stored gender of 0 means a girl; it also picks which of the two skin preferences is
    // reported.
    const bool isGirl = prefs.Gender.Get() == 0;
    SendAnalyticsEvent(
        "World_Loaded",
        "World_Id Game_Type World_Size Chunks_Count Likes Downloads Time_Spent World_Type Skin_Id Skin_Gender Result",
        {KilobytesOnDisk(world), chunksCount, IfShared(world, &SharedInfo::Likes),
         IfShared(world, &SharedInfo::Downloads), timeSpent,
         (isGirl ? prefs.SkinElementGirl : prefs.SkinElementMan).Get(), Reported::Gender(isGirl), result});
}

void FirebaseAnalyticsController::SendWorldDeleted(const GameData& world) {
    const WorldData& record = world.WorldData;
    // The size last measured is preferred, and the folder is read only when there is none.
    SendOf(&world, "World_Deleted", "World_Id Game_Type World_Size Likes Downloads World_Type",
           {KnownKilobytes(record), IfShared(record, &SharedInfo::Likes), IfShared(record, &SharedInfo::Downloads)});
}

void FirebaseAnalyticsController::SendWorldDownload(const GameData& world, const Text& category, int64_t sizeBytes,
                                                    float timeSpent, const Text& result, int playersOnline) {
    const SharedInfo& info = world.WorldData.SharedInfo;
    // The size comes from the caller in bytes, not from the disk, and likes and downloads are sent
    // without the IsShared test that IfShared makes.
    SendOf(&world, "World_Download",
           "Game_Type Category World_Size World_Id Likes Downloads Time_Spent Result Players_Online World_Type",
           {category, sizeBytes / BytesInKilobyte, info.Likes, info.Downloads, int(timeSpent), result, playersOnline});
}

void FirebaseAnalyticsController::SendWorldUploaded(const GameData& world, float timeSpent, const Text& result) {
    SendOf(&world, "World_Upload", "World_Id Game_Type World_Size Time_Spent Result World_Type",
           {KnownKilobytes(world.WorldData), int(timeSpent), result});
}

// --- Coins and skins

static void SendCoinsSpent(int amount, PurchaseType type, int64_t id, AnalyticsValue gender, AnalyticsValue section,
                           AnalyticsValue itemName) {
    // The common form of the purchases below. The type tells what kind of thing Purchase_Id
    // numbers, and callers pass an empty value for a field that their kind doesn't use.
    SendAnalyticsEvent("Coins_Spent", "Game_Type Amount Purchase_Type Purchase_Id Skin_Gender Shop_Section Item_Name",
                       {amount, type, id, gender, section, itemName});
}

void FirebaseAnalyticsController::SendCoinsSpentSkin(int amount, int purchaseId, bool isGirl) {
    SendCoinsSpent(amount, PurchaseType::Skin, purchaseId, Reported::Gender(isGirl), {}, {});
}

void FirebaseAnalyticsController::SendCoinsSpentItem(int amount, const Item& item, const Text& shopSection) {
    // Of the purchases only this one fills Shop_Section.
    SendCoinsSpent(amount, PurchaseType::SurvivalShop, int(item.ItemId), {}, shopSection, item.GetDescription());
}

void FirebaseAnalyticsController::SendEventItemSpent(int amount, const Item& item) {
    SendCoinsSpent(amount, PurchaseType::HolidayStore, int(item.ItemId), {}, {}, item.GetDescription());
}

void FirebaseAnalyticsController::SendCoinsSpentBlueprint(int amount, const Text& blueprintId,
                                                          BlueprintPurchaseType type) {
    // An id that can't be parsed as a number is sent as -1. The purchase type stands last and so
    // is reported as Item_Name.
    SendCoinsSpent(amount, PurchaseType::Blueprint, CommonParameters::ParseId(blueprintId).value_or(-1), {}, {}, type);
}

void FirebaseAnalyticsController::SendSkinExport(int skinId, bool isGirl, bool result) {
    SendAnalyticsEvent("Skin_Exported", "Skin_Id Skin_Gender Result",
                       {skinId, Reported::Gender(isGirl), result ? "True" : "False"});
}

// --- Advertising

void FirebaseAnalyticsController::SendBannerShow() {
    // Shows and clicks draw on one counter: a show numbered 4 and then a click give 4 and 5.
    // Interstitials and rewarded videos are numbered the same way, each kind by its own counter.
    SendAnalyticsEvent("Banner_impression", "Game_Type Sequence_number", {++_counters->banners});
}

void FirebaseAnalyticsController::SendBannerClick() {
    SendAnalyticsEvent("Banner_Click", "Game_Type Sequence_number", {++_counters->banners});
}

void FirebaseAnalyticsController::SendInterstitialFinished(float timeSpent) {
    SendAnalyticsEvent("Iterstitial_impression", "Game_Type Sequence_number Time_Spent",
                       {++_counters->interstitials, int(timeSpent)});
}

void FirebaseAnalyticsController::SendInterstitialClick() {
    SendAnalyticsEvent("Iterstitial_Click", "Game_Type Sequence_number", {++_counters->interstitials});
}

void FirebaseAnalyticsController::SendRewardedVideoFinished(bool watched, float timeSpent) {
    // A video that wasn't watched still takes a number and sends its time; Result tells the two
    // cases apart.
    SendAnalyticsEvent("Rewarded_Video", "Game_Type Sequence_Number Time_Spent Result Scene_Name",
                       {++_counters->rewardedVideos, int(timeSpent), watched ? "Completed" : "Cancel"});
}

void FirebaseAnalyticsController::SendRewardedVideoClick() {
    SendAnalyticsEvent("Rewarded_Click", "Game_Type Sequence_number", {++_counters->rewardedVideos});
}

}  // namespace Vantor::Cubora
