/*
 * A single shared object takes in gameplay, menu, shared-world and timing events, and the event
 * methods name themselves to Pending. It is separate from the Firebase controller: several method
 * names match, but the signatures can differ and neither class calls the other. No event is
 * remembered, so the Set, Update and Reset methods don't affect later Send calls.
 */
#include "services/GameAnalyticsController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

// Doesn't call Pending, unlike the Firebase accessor, so only the event method chained onto it is
// named. The object is created on first use and destroyed at exit, so destructors of other statics
// shouldn't count on it.
GameAnalyticsController& GameAnalyticsController::Instance() {
    static GameAnalyticsController instance;
    return instance;
}

void GameAnalyticsController::SetDifficulty(LevelDifficulty) {
    Pending("GameAnalyticsController::SetDifficulty");
}
// Accepts the full 64-bit range, negatives included, because no arithmetic is done on the tick.
void GameAnalyticsController::SetGameTick(int64_t) {
    Pending("GameAnalyticsController::SetGameTick");
}
// Pairs by name with SetPureStartGameTime further down. Neither reads a clock, so calling end
// before start makes no difference here.
void GameAnalyticsController::SetPureEndGameTime() {
    Pending("GameAnalyticsController::SetPureEndGameTime");
}
void GameAnalyticsController::SendWorldReview(const GameData&, bool) {
    Pending("GameAnalyticsController::SendWorldReview");
}
void GameAnalyticsController::SendLocationServiceStatus(bool) {
    Pending("GameAnalyticsController::SendLocationServiceStatus");
}
void GameAnalyticsController::SendNotificationInfo(const std::string&) {
    Pending("GameAnalyticsController::SendNotificationInfo");
}
void GameAnalyticsController::SendWorldCreated(const GameData&) {
    Pending("GameAnalyticsController::SendWorldCreated");
}
void GameAnalyticsController::SendFurnitureEvent(FurnitureAnalyticsEvent, int) {
    Pending("GameAnalyticsController::SendFurnitureEvent");
}

// Takes the same two arguments as the success event below. Nothing matches the two up, so a
// success without an earlier start is accepted.
void GameAnalyticsController::SendAssetBundleLoadingStarted(const AssetBundleVariantType&, AssetBundleSource) {
    Pending("GameAnalyticsController::SendAssetBundleLoadingStarted");
}
void GameAnalyticsController::SendAssetBundleLoadedSuccessfully(const AssetBundleVariantType&, AssetBundleSource) {
    Pending("GameAnalyticsController::SendAssetBundleLoadedSuccessfully");
}

void GameAnalyticsController::SkinExported(const std::string&, bool) {
    Pending("GameAnalyticsController::SkinExported");
}
void GameAnalyticsController::SkinExportedResult(bool) {
    Pending("GameAnalyticsController::SkinExportedResult");
}
// The last two ints are told apart only by position; swapping them compiles without complaint.
void GameAnalyticsController::SendEnchanting(const Item&, const std::string&, ItemActionType, int, int) {
    Pending("GameAnalyticsController::SendEnchanting");
}

// The count-sized second argument is a uint8_t, so a caller's larger int wraps before it gets
// here: 300 arrives as 44, since 300 - 256 = 44. SendCraft in the Firebase controller takes an int
// and would receive 300.
void GameAnalyticsController::SendItemIsCrafted(ItemId, uint8_t) {
    Pending("GameAnalyticsController::SendItemIsCrafted");
}
void GameAnalyticsController::SendWorldDeleted(const GameData&) {
    Pending("GameAnalyticsController::SendWorldDeleted");
}
// The one query among the events. It returns false on each call, so callers take their "not the
// first session" branch even on a first run.
bool GameAnalyticsController::IsFirstSession() const {
    Pending("GameAnalyticsController::IsFirstSession");
    return {};
}
void GameAnalyticsController::SendBigButtonClicked(BigButtonType) {
    Pending("GameAnalyticsController::SendBigButtonClicked");
}
// Separate from SendWorldCreated, and neither calls the other, so a caller that wants both events
// has to make both calls.
void GameAnalyticsController::SendBigButtonCreateWorld(const GameData&) {
    Pending("GameAnalyticsController::SendBigButtonCreateWorld");
}
void GameAnalyticsController::SendBigButtonLoadWorld(const GameData&) {
    Pending("GameAnalyticsController::SendBigButtonLoadWorld");
}
void GameAnalyticsController::SendWorldLoaded(const GameData&) {
    Pending("GameAnalyticsController::SendWorldLoaded");
}
void GameAnalyticsController::SendWorldDownloaded(const GameData&) {
    Pending("GameAnalyticsController::SendWorldDownloaded");
}
void GameAnalyticsController::SendGameTypeChanged(const GameData&) {
    Pending("GameAnalyticsController::SendGameTypeChanged");
}
// The string is a reference to std::string, so passing a null char pointer fails while the
// argument is built, before this body runs.
void GameAnalyticsController::SendSharedWorldRequest(const std::string&) {
    Pending("GameAnalyticsController::SendSharedWorldRequest");
}
void GameAnalyticsController::SendSharedWorldDownload(const std::string&) {
    Pending("GameAnalyticsController::SendSharedWorldDownload");
}
void GameAnalyticsController::SendSharedWorldsWindowSearchOpened() {
    Pending("GameAnalyticsController::SendSharedWorldsWindowSearchOpened");
}
void GameAnalyticsController::SendSharedWorldsWindowSearchClosed() {
    Pending("GameAnalyticsController::SendSharedWorldsWindowSearchClosed");
}
// Takes no argument, so the id searched for never reaches this class; the search by name below
// works the same way.
void GameAnalyticsController::SendSharedWorldsWindowSearchByWorldIdExecuted() {
    Pending("GameAnalyticsController::SendSharedWorldsWindowSearchByWorldIdExecuted");
}
void GameAnalyticsController::SendSharedWorldsWindowSearchByWorldNameExecuted() {
    Pending("GameAnalyticsController::SendSharedWorldsWindowSearchByWorldNameExecuted");
}
void GameAnalyticsController::SendSharedWorldsInfoWindowWorldIdCopied(bool) {
    Pending("GameAnalyticsController::SendSharedWorldsInfoWindowWorldIdCopied");
}
void GameAnalyticsController::SendUnpackingCanceled() {
    Pending("GameAnalyticsController::SendUnpackingCanceled");
}
void GameAnalyticsController::SendWatchComics(bool) {
    Pending("GameAnalyticsController::SendWatchComics");
}
// Three strings in a row, so their order is up to the caller and not checked by the compiler.
void GameAnalyticsController::SendSettings(const std::string&, const std::string&, const std::string&) {
    Pending("GameAnalyticsController::SendSettings");
}
void GameAnalyticsController::SendJoystickChanged(bool) {
    Pending("GameAnalyticsController::SendJoystickChanged");
}
void GameAnalyticsController::SendItemDurabilityChanged(bool) {
    Pending("GameAnalyticsController::SendItemDurabilityChanged");
}
// The size is passed on to nothing and not clamped, so zero and negative values are accepted.
void GameAnalyticsController::SendControlsSizeChanged(int) {
    Pending("GameAnalyticsController::SendControlsSizeChanged");
}

// This and the timing methods after it take no arguments. Any duration they need must come from
// state in the object, not from the caller.
void GameAnalyticsController::SetEndTime() {
    Pending("GameAnalyticsController::SetEndTime");
}

void GameAnalyticsController::SendAdInSessions() {
    Pending("GameAnalyticsController::SendAdInSessions");
}

void GameAnalyticsController::SendTimeInMenu() {
    Pending("GameAnalyticsController::SendTimeInMenu");
}

void GameAnalyticsController::SendDayTimeInGame() {
    Pending("GameAnalyticsController::SendDayTimeInGame");
}

// Close in name to SetPlayAfterDeath and SetPlayerDeath below; the exact text given to Pending is
// what separates the three.
void GameAnalyticsController::SendPlayAfterDeath() {
    Pending("GameAnalyticsController::SendPlayAfterDeath");
}

void GameAnalyticsController::SendPureGameTime() {
    Pending("GameAnalyticsController::SendPureGameTime");
}

void GameAnalyticsController::SendDeathTime() {
    Pending("GameAnalyticsController::SendDeathTime");
}

void GameAnalyticsController::SetPureStartGameTime() {
    Pending("GameAnalyticsController::SetPureStartGameTime");
}

// Takes two strings, where the Firebase SendWindowOpened takes one, so the calls can't be swapped
// between controllers as they stand.
void GameAnalyticsController::SendWindowOpen(const std::string&, const std::string&) {
    Pending("GameAnalyticsController::SendWindowOpen");
}

void GameAnalyticsController::SendSocialButton(const std::string&) {
    Pending("GameAnalyticsController::SendSocialButton");
}

void GameAnalyticsController::SendForumWikiButtonPressed(const std::string&) {
    Pending("GameAnalyticsController::SendForumWikiButtonPressed");
}
void GameAnalyticsController::SendOreIsMined(ItemId) {
    Pending("GameAnalyticsController::SendOreIsMined");
}
// Adds a chunk pointer to the two strings the Firebase version takes. It is not dereferenced, so
// null is accepted.
void GameAnalyticsController::SendMobKill(const std::string&, const std::string&, const Chunk*) {
    Pending("GameAnalyticsController::SendMobKill");
}
void GameAnalyticsController::UpdateSpawnCounter(Orbweave::EntityId) {
    Pending("GameAnalyticsController::UpdateSpawnCounter");
}
void GameAnalyticsController::ResetSpawnCounters() {
    Pending("GameAnalyticsController::ResetSpawnCounters");
}

void GameAnalyticsController::SendPlayerDead(const std::string&) {
    Pending("GameAnalyticsController::SendPlayerDead");
}
// Does not forward to SendPlayerDead, so one death can be reported through either method without
// being named twice.
void GameAnalyticsController::SendPlayerDeadSuffocation(const std::string&, const std::string&) {
    Pending("GameAnalyticsController::SendPlayerDeadSuffocation");
}
// The only one of the death setters with a value, and the 64-bit number is not kept for
// SendDeathTime.
void GameAnalyticsController::SetPlayerDeath(int64_t) {
    Pending("GameAnalyticsController::SetPlayerDeath");
}
void GameAnalyticsController::SetPlayAfterDeath() {
    Pending("GameAnalyticsController::SetPlayAfterDeath");
}
void GameAnalyticsController::SendWorldSize(int) {
    Pending("GameAnalyticsController::SendWorldSize");
}
void GameAnalyticsController::SendCoinsCollect(const std::string&, int) {
    Pending("GameAnalyticsController::SendCoinsCollect");
}

// Entering a portal and arriving are two independent calls with the same arguments. A caller can
// make this one and never the next, for instance if a teleport doesn't finish.
void GameAnalyticsController::SendPortalEntered(DimensionType, const GameData&) {
    Pending("GameAnalyticsController::SendPortalEntered");
}

void GameAnalyticsController::SendSuccessfullyTeleported(DimensionType, const GameData&) {
    Pending("GameAnalyticsController::SendSuccessfullyTeleported");
}

}  // namespace Vantor::Cubora
