// The game-analytics reports whose ids take more than filling in their arguments.
#include <fmt/format.h>

#include "common/PathHelper.h"
#include "engine/core/Engine.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "frame/texts/ILocalizationController.h"
#include "items/Item.h"
#include "network/webapi/ShopItem.h"
#include "network/webapi/records/CoinRecords.h"
#include "services/GameAnalyticsController.h"
#include "services/GameTypeExt.h"
#include "services/analytics/CamelCase.h"
#include "services/analytics/Classifiers.h"
#include "shared/util/Ticks.h"
#include "shared/util/Utils.h"
#include "world/generation/Biome.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

using DesignReports::Send;
using DesignReports::Word;

namespace {
using LastSent = DatePrefComponent PrefsManager::*;

// One mode and outcome that is also reported once a day. The date points to the member of
// PrefsManager that remembers the last time, and each row has a member of its own, so one report
// doesn't use up the day of another.
struct DailyReport {
    MultiplayerType mode;
    std::optional<MinigameResult> result;  // none: the mode was chosen
    LastSent date;
};
// SnowballFight has a row for Left and the two wars have none. For a pair without a row ClaimDay
// answers false, so it gets no daily report.
constexpr DailyReport DailyReports[] = {
    {MultiplayerType::SnowballFight, {}, &PrefsManager::GameAnalyticsDistinctSBFSelectedDate},
    {MultiplayerType::SnowballFight, MinigameResult::Win, &PrefsManager::GameAnalyticsDistinctSBFWinSentDate},
    {MultiplayerType::SnowballFight, MinigameResult::AutoWin, &PrefsManager::GameAnalyticsDistinctSBFAutoWinSentDate},
    {MultiplayerType::SnowballFight, MinigameResult::Defeat, &PrefsManager::GameAnalyticsDistinctSBFDefeatSentDate},
    {MultiplayerType::SnowballFight, MinigameResult::Left, &PrefsManager::GameAnalyticsDistinctSBFLeftSentDate},
    {MultiplayerType::EggWars, {}, &PrefsManager::GameAnalyticsDistinctEWSelectedDate},
    {MultiplayerType::EggWars, MinigameResult::Win, &PrefsManager::GameAnalyticsDistinctEWWinSentDate},
    {MultiplayerType::EggWars, MinigameResult::AutoWin, &PrefsManager::GameAnalyticsDistinctEWAutoWinSentDate},
    {MultiplayerType::EggWars, MinigameResult::Defeat, &PrefsManager::GameAnalyticsDistinctEWDefeatSentDate},
    {MultiplayerType::BedWars, {}, &PrefsManager::GameAnalyticsDistinctBWSelectedDate},
    {MultiplayerType::BedWars, MinigameResult::Win, &PrefsManager::GameAnalyticsDistinctBWWinSentDate},
    {MultiplayerType::BedWars, MinigameResult::AutoWin, &PrefsManager::GameAnalyticsDistinctBWAutoWinSentDate},
    {MultiplayerType::BedWars, MinigameResult::Defeat, &PrefsManager::GameAnalyticsDistinctBWDefeatSentDate},
};

// True once in 24 hours.
bool ClaimDay(LastSent date) {
    constexpr int64_t Day = 24LL * 3600 * Orbweave::TicksPerSecond;
    // The caller names the member to use, which lets one function serve the table's rows and the
    // mob kills alike.
    DatePrefComponent& last = PrefsManager::I().*date;
    const int64_t now = Engine::Clock::UtcTicks();
    // At exactly 24 hours the answer is still no.
    if (now - last.Get() <= Day) return false;
    // Asking is claiming: the date is set before the caller has sent anything, so a true answer
    // that isn't followed by a report loses the day.
    last.Set(now);
    return true;
}

bool ClaimDay(MultiplayerType mode, std::optional<MinigameResult> result) {
    for (const DailyReport& report : DailyReports) {
        // Both must match. An empty result equals the rows of a chosen mode and is no wildcard for
        // the others.
        if (report.mode == mode && report.result == result) return ClaimDay(report.date);
    }
    return false;
}

// AutoWin is spelled by hand for the daily reports; the other results use the same word as the
// plain ones.
std::string DailyWord(MinigameResult result) {
    return result == MinigameResult::AutoWin ? "Autowin" : Word(result);
}

// As in the mobile analytics, a world that isn't shared counts as 0, but here a shared id stays
// text and needn't be a number.
std::string CatalogueIdOrZero(const WorldData& world) {
    return world.SharedInfo.IsShared() ? world.SharedInfo.UniqeId : "0";
}

std::string SizeWord(const WorldData& world) {
    // Up to 15 significant digits without trailing zeros, so a size of 2.5 is written "2.5".
    return fmt::format("{:.15G}", world.Size);
}

std::string KindAndDescription(const Item& item) {
    return Word(Reported::GetItemType(item)) + " : " +
           item.GetDescription(Item::CustomItemDescriptionType::OneEnchantsInDescription);
}

void SendOfMinigame(const char* id, const std::string& team, int usersInTeam) {
    // CurrentGame and not PlayedGame, so the report doesn't need the game to be injected. With no
    // game at all nothing is sent.
    const GameData* game = Reported::CurrentGame();
    if (game) Send(id, {Word(game->WorldData.MultiplayerType), team, Word(usersInTeam)});
}
}  // namespace

// --- Start, menus and settings

void GameAnalyticsController::SendNotificationInfo(const Text& notificationType) {
    // Every system language but Russian is reported as English.
    const bool russian =
        IServiceLocator::Current().LocalizationController()->SystemLanguage() == SystemLanguage::Russian;
    Send("NotificationType: {0} Language: {1}", {notificationType, russian ? "Russian" : "English"});
}

void GameAnalyticsController::SendSettings(const Text& group, const Text& key, const Text& value) {
    // An empty value picks the shorter id, which has no place for {2}, so the report doesn't end
    // in an empty part.
    Send(value.empty() ? "Settings Changes : {0} : {1}" : "Settings Changes : {0} : {1} : {2}", {group, key, value});
}

void GameAnalyticsController::SendWindowOpen(const Text& rootName, const Text& windowName) {
    Send("WindowOpen : {0} : {1} : {2}",
         {IsFirstSession() ? "First Session" : "After First Session", rootName, windowName});
}

// --- Worlds

void GameAnalyticsController::SendWorldCreated(const GameData& world) {
    Send("World (actions) : World created: World type - {0} : Game type - {1}",
         {Word(world.WorldData.WorldType), Word(world)});
    Send("Mode Selected : {0} : First World", {Word(world)});
}

void GameAnalyticsController::SendWorldLoaded(const GameData& world) {
    const Text loaded = "World (actions) : World loaded: World type - {0} : Game type - {1}";
    const MultiplayerType mode = world.WorldData.MultiplayerType;
    const Text id = CatalogueIdOrZero(world.WorldData);
    const bool spectates = mode == MultiplayerType::Spectator;
    // The world's id is among the arguments in both cases; the shorter text has no {2} to put it
    // in.
    Send(spectates ? loaded + " : WorldId - {2}" : loaded, {Word(world.WorldData.WorldType), Word(world), id});

    // Here the ways part: spectating reports the world's id, an ordinary world its game type, and
    // a minigame goes on to mode and id together.
    if (spectates) return Send("Mode Selected : Worlds : {0}", {id});
    if (!Orbweave::Utils::IsMinigameWorld(mode)) return Send("Mode Selected : {0} : New World", {Word(world)});
    Send("Mode Selected : Modes : {0} : {1}", {Word(mode), id});
    // The empty result selects the rows of a chosen mode, so this goes out at most once in 24
    // hours for each mode, whichever world was loaded.
    if (ClaimDay(mode, {})) Send("Distinct Mode Selected : Modes : {0} : {1}", {Word(mode), id});
}

void GameAnalyticsController::SendWorldDownloaded(const GameData& world) {
    // The id is sent as it stands, without the 0 that SendWorldLoaded puts in for worlds that
    // aren't shared.
    Send("World (actions) : World downloaded: World id - {0} : World size - {1}",
         {world.WorldData.SharedInfo.UniqeId, SizeWord(world.WorldData)});
}

void GameAnalyticsController::SendWorldDeleted(const GameData& world) {
    Send("World (actions) : World deleted: World type - {0} : Game type - {1} : World size - {2}",
         {Word(world.WorldData.WorldType), Word(world), SizeWord(world.WorldData)});
}

void GameAnalyticsController::SendGameTypeChanged(const GameData& world) {
    Send("Game type changed : ever was creative - {0} : Current - {1}",
         {Word(world.WorldData.WasCreative), Word(world)});
}

void GameAnalyticsController::SendWorldReview(const GameData& world, bool liked) {
    const bool isMinigame = Orbweave::Utils::IsMinigameWorld(world.WorldData.MultiplayerType);
    Send("Rate Worlds : {0} : {1} : {2}",
         {isMinigame ? "Modes" : "Worlds", liked ? "Yes" : "No", world.WorldData.SharedInfo.UniqeId});
}

// --- Shared worlds and blueprints

void GameAnalyticsController::SendSharedWorldsInfoWindowWorldIdCopied(bool success) {
    const WorldSubEvent outcome = success ? WorldSubEvent::Success : WorldSubEvent::Failure;
    SharedWorldMetric{WorldCategory::WorldInfo, WorldEvent::CopyId, outcome}();
}

void GameAnalyticsController::SendSharedWorldUploadButton(UploadSteps steps) {
    // Sharing wins if both flags are set. With worldSelection and shareWorld the id reads "Shared
    // world : UploadButton : WorldSelection : Share"; with no flag it ends at UploadButton.
    const char* action = steps.shareWorld ? " : Share" : steps.loadWorld ? " : Load" : "";
    Send("Shared world : UploadButton{0}{1}", {steps.worldSelection ? " : WorldSelection" : "", action});
}

void GameAnalyticsController::SendSharedBlueprintsRequest(const Text& category) {
    DesignReports::SendBlueprintMetric(BpCategory::Reqest, category);
}

void GameAnalyticsController::SendSharedBlueprintPurchased(const Text& category, bool success, const Text& id) {
    // A failure is reported without category and id, which are used on success alone.
    if (!success) return BlueprintMetric{BpCategory::PurchaseUnlock, BpEvent::Failed, {}}();
    DesignReports::SendBlueprintMetric(BpCategory::PurchaseUnlock, category, id);
}

// --- Play

void GameAnalyticsController::SendMobKill(const Text& mobName, const Text& weapon, const Chunk* chunk) {
    const GameData* game = Reported::CurrentGame();
    if (!game) return;
    const Text gameType = Word(*game);
    Send("Killed mob: {0} : {1} : {2}", {gameType, weapon, mobName});
    // A kill without a chunk is still counted, with None as its biome.
    Send("Killed mob: {0} : {1}", {gameType, chunk ? Word(chunk->Biome().BiomeId()) : "None"});
    // The game type is tested first because ClaimDay uses up the day: a kill in another mode
    // mustn't take it from Survival.
    if (gameType == Word(GameTypeExt::Survival) && ClaimDay(&PrefsManager::GameAnalyticsDistinctMobKilledSentDate)) {
        Send("Distinct Killed mob : {0} : {1}", {weapon, mobName});
    }
}

void GameAnalyticsController::SendMiniMapEvent(MiniMapAnalyticsEvent event) {
    const GameData* game = Reported::CurrentGame();
    if (!game) return;
    const WorldData& world = game->WorldData;
    const bool named = world.SharedInfo.SharingType == SharedWorldSortType(0);
    // The event's word runs straight into InGameType, and into InWorld below, so one event is
    // counted twice: by game type and by world.
    Send("MiniMap : {0}InGameType : {1}", {Word(event), Word(world.GameType)});
    Send("MiniMap : {0}InWorld : {1}", {Word(event), named ? PureWorldNameHelper::GetPureWorldName(world) : "Custom"});
}

// --- Coins

void GameAnalyticsController::SendCoinsCountIsChanged(int diff) {
    // The direction goes into the id and the size into the value: -50 sends Spent with 50. Turning
    // the number into a float before abs also covers the lowest int, whose positive counterpart
    // doesn't fit an int.
    if (diff != 0) Send("Coins amount changed SUM: {0}", {diff < 0 ? "Spent" : "Obtained"}, std::abs(float(diff)));
}

void GameAnalyticsController::SendCoinsSpendItem(const Item* item) {
    if (item) Send("Coins Spend : {0}", {KindAndDescription(*item)});
}

// Both overloads build an id of the same form; an item is named by its ItemId and a skin by its
// Name.
void GameAnalyticsController::SendPurchase(const ShopItem& purchase, bool successful) {
    Send("Purchase - InGame : Result - {0} : Type - Item : Name - {1} : Amount - {2}",
         {Word(successful), Word(purchase.ItemId), Word(purchase.Price)});
}

void GameAnalyticsController::SendPurchase(const ShopSkin& purchase, bool successful) {
    Send("Purchase - InGame : Result - {0} : Type - Skin : Name - {1} : Amount - {2}",
         {Word(successful), purchase.Name, Word(purchase.Price)});
}

void GameAnalyticsController::SendDailyReward(const DailyRewardViewModel& reward) {
    constexpr int DaysOfARound = 5;
    // Rewards repeat in rounds of five, so day 7 reads index 2, while the report still names day
    // 7. A negative remainder becomes a huge size_t and, like a list that is too short, fails the
    // test below and gives an amount of 0.
    const size_t day = size_t(reward.CurrentDay % DaysOfARound);
    Send("Daily Reward : Current Day - {0} : Reward Type - 0 : Amount - {1}",
         {Word(reward.CurrentDay), Word(day < reward.Rewards.size() ? reward.Rewards[day] : 0)});
}

// --- Team games

void GameAnalyticsController::SendMinigameEnter(const Text& team, int usersInTeam) {
    // The id is all that tells this from SendMinigameStart, so both are counted by mode, team and
    // team size in the same way.
    SendOfMinigame("{0} Start : {1} : {2}", team, usersInTeam);
}

void GameAnalyticsController::SendMinigameStart(const Text& team, int usersInTeam) {
    SendOfMinigame("{0} Match Start : {1} : {2}", team, usersInTeam);
}

void GameAnalyticsController::SendSnowballResult(const GameData& world, MinigameResult result, const Text& team,
                                                 int snowBallsUsed, int hits, int usersInTeam) {
    // Four reports under one prefix. They go out for each result, and once more with the distinct
    // prefix when the day can be claimed, which makes eight.
    auto sendAll = [&](const Text& prefix, const Text& outcome) {
        Send("{0} : {1} : {2}", {prefix, outcome, PureWorldNameHelper::GetPureWorldName(world.WorldData)});
        Send("{0} : SnowBall used : {1} : {2}", {prefix, team, Word(snowBallsUsed)});
        Send("{0} : Users : {1} : {2}", {prefix, team, Word(usersInTeam)});
        Send("{0} : Number of hits : {1} : {2}", {prefix, team, Word(hits)});
    };
    sendAll("SnowballFight Result", Word(result));
    // Each outcome has its own date, so a win and a defeat on the same day both count as distinct.
    if (ClaimDay(MultiplayerType::SnowballFight, result)) sendAll("Distinct Snowball Fight result", DailyWord(result));
}

void GameAnalyticsController::SendWarsResult(const GameData& world, MinigameResult result, const Text& team,
                                             int usersInTeam, int iron, int gold, int diamonds, MultiplayerType type) {
    // The mode's word is split for the id, the way "EggWars" becomes "Egg Wars". SendWarsBuy
    // splits it too, so both name a mode alike.
    const Text mode = Helper::SplitCamelCase(Word(type));
    const Text name = PureWorldNameHelper::GetPureWorldName(world.WorldData);
    auto send = [&](const Text& what, const Text& how) { Send("{0} Result : {1} : {2}", {mode, what, how}); };
    send("Users : " + team, Word(usersInTeam));
    send(Word(result), name);
    send("Collect : Iron", Word(iron));
    send("Collect : Gold", Word(gold));
    send("Collect : Diamond", Word(diamonds));
    // SnowballFight is tested before ClaimDay because its rows are in the same table, and a claim
    // here would take the day from SendSnowballResult. Left has no row for the wars, so it returns
    // here as well.
    if (type == MultiplayerType::SnowballFight || !ClaimDay(type, result)) return;
    send(DailyWord(result), name);
    send("Users : " + team, Word(usersInTeam));
}

void GameAnalyticsController::SendWarsBuy(const Item& item, MultiplayerType type) {
    Send("{0} Buy : {1}", {Helper::SplitCamelCase(Word(type)), KindAndDescription(item)});
}

}  // namespace Vantor::Cubora
