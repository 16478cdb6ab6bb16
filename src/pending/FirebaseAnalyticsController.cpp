/*
 * Offers one process-wide object whose methods accept game events and name themselves to Pending.
 * Arguments are not read and no member is written in these bodies, so calls are independent and
 * may come in any order. Each name is a hand-written literal, so renaming a method means changing
 * its text too.
 */
#include "services/FirebaseAnalyticsController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

FirebaseAnalyticsController& FirebaseAnalyticsController::Instance() {
    // Sits outside the static's initialiser, so it runs on each access and not just the first. A
    // call such as Instance().SendDeviceMemory(2) therefore names two methods, the accessor first.
    Pending("FirebaseAnalyticsController::Instance");
    // Built once, on first use, with the thread-safe initialisation C++11 gives function-local
    // statics.
    static FirebaseAnalyticsController instance;
    return instance;
}
void FirebaseAnalyticsController::SendLoadingStageLoading(LoadingType, LoadingStepName) {
    Pending("FirebaseAnalyticsController::SendLoadingStageLoading");
}
// The item pointer is not dereferenced and the optional is not opened, so null and nullopt are
// both accepted. Code that starts using them has to test each first.
void FirebaseAnalyticsController::SendCraft(const Item*, CraftType, int, std::optional<Orbweave::ItemId>,
                                            const std::string&) {
    Pending("FirebaseAnalyticsController::SendCraft");
}
void FirebaseAnalyticsController::SendSkinExport(int, bool, bool) {
    Pending("FirebaseAnalyticsController::SendSkinExport");
}
void FirebaseAnalyticsController::SendDeviceMemory(int) {
    Pending("FirebaseAnalyticsController::SendDeviceMemory");
}
// Takes no time argument and stores none, so SendWorldLoaded does not depend on this having run
// before it.
void FirebaseAnalyticsController::SetWorldLoadedStartTime() {
    Pending("FirebaseAnalyticsController::SetWorldLoadedStartTime");
}
void FirebaseAnalyticsController::SendWorldLoaded(int, const std::string&) {
    Pending("FirebaseAnalyticsController::SendWorldLoaded");
}
void FirebaseAnalyticsController::SendWorldDeleted(const GameData&) {
    Pending("FirebaseAnalyticsController::SendWorldDeleted");
}
void FirebaseAnalyticsController::SendButtonType(MainButtons) {
    Pending("FirebaseAnalyticsController::SendButtonType");
}
void FirebaseAnalyticsController::SendWorldCreated(const GameData&, CreateWorldSource) {
    Pending("FirebaseAnalyticsController::SendWorldCreated");
}
// The int and float sit side by side and convert to each other implicitly. Swapped arguments would
// compile, and a float such as 2.7 would arrive as 2.
void FirebaseAnalyticsController::SendWorldDownload(const GameData&, const std::string&, int, float, const std::string&,
                                                    int) {
    Pending("FirebaseAnalyticsController::SendWorldDownload");
}
// Three strings in a row carry their meaning by position alone, so the compiler can't catch a
// wrong order.
void FirebaseAnalyticsController::SendWorldTypeChanged(const std::string&, const std::string&, const std::string&,
                                                       int) {
    Pending("FirebaseAnalyticsController::SendWorldTypeChanged");
}
void FirebaseAnalyticsController::SendSettingsChange(const std::string&, int, int, const std::string&) {
    Pending("FirebaseAnalyticsController::SendSettingsChange");
}
// The 64-bit argument is not checked, so zero and negative values pass.
void FirebaseAnalyticsController::SendWarsQuit(WarsQuitStatus, int64_t, Orbweave::MultiplayerType) {
    Pending("FirebaseAnalyticsController::SendWarsQuit");
}

void FirebaseAnalyticsController::SendWindowOpened(const std::string&) {
    Pending("FirebaseAnalyticsController::SendWindowOpened");
}
void FirebaseAnalyticsController::SendFurnitureUse(const Item&) {
    Pending("FirebaseAnalyticsController::SendFurnitureUse");
}
void FirebaseAnalyticsController::SendMobKill(const std::string&, const std::string&) {
    Pending("FirebaseAnalyticsController::SendMobKill");
}
// Leaves no count behind, so repeated calls for one EntityId don't add up and ResetSpawnCounters
// has nothing to clear here.
void FirebaseAnalyticsController::UpdateSpawnCounter(Orbweave::EntityId) {
    Pending("FirebaseAnalyticsController::UpdateSpawnCounter");
}
void FirebaseAnalyticsController::ResetSpawnCounters() {
    Pending("FirebaseAnalyticsController::ResetSpawnCounters");
}

// The armor pointer may be null here, since it is never followed.
void FirebaseAnalyticsController::SendPlayerDeath(Orbweave::DamageType, const std::string&, const IArmor*) {
    Pending("FirebaseAnalyticsController::SendPlayerDeath");
}
// Works like the spawn pair: the item is not read, and the matching reset touches no member.
void FirebaseAnalyticsController::UpdatePickItemCounter(const Item*) {
    Pending("FirebaseAnalyticsController::UpdatePickItemCounter");
}
void FirebaseAnalyticsController::ResetPickItemCounters() {
    Pending("FirebaseAnalyticsController::ResetPickItemCounters");
}
void FirebaseAnalyticsController::ResetMobTameCounter() {
    Pending("FirebaseAnalyticsController::ResetMobTameCounter");
}
void FirebaseAnalyticsController::SendEyedropperUse(Orbweave::ItemId) {
    Pending("FirebaseAnalyticsController::SendEyedropperUse");
}
// ResultType and FishingLootType arrive as separate arguments, and no check ties one to the other.
void FirebaseAnalyticsController::SendFishing(const Item*, ResultType, int, FishingLootType) {
    Pending("FirebaseAnalyticsController::SendFishing");
}
void FirebaseAnalyticsController::ResetFishingCounter() {
    Pending("FirebaseAnalyticsController::ResetFishingCounter");
}
void FirebaseAnalyticsController::SendUserFlyStart(int, const std::string&) {
    Pending("FirebaseAnalyticsController::SendUserFlyStart");
}
void FirebaseAnalyticsController::SendTransport(Orbweave::EntityId, TransportType) {
    Pending("FirebaseAnalyticsController::SendTransport");
}
void FirebaseAnalyticsController::SendRewardCollect(const std::string&, RewardSource, int) {
    Pending("FirebaseAnalyticsController::SendRewardCollect");
}
void FirebaseAnalyticsController::SendMobBreeding(Orbweave::EntityId) {
    Pending("FirebaseAnalyticsController::SendMobBreeding");
}
// The item pointer is unread, so a call without an item can pass null.
void FirebaseAnalyticsController::SendMobTame(Orbweave::EntityId, const Item*, bool) {
    Pending("FirebaseAnalyticsController::SendMobTame");
}

// Both items have the same type, so only their position tells them apart. SendTradeBuy instead
// takes a vector first, which makes a swap there a compile error.
void FirebaseAnalyticsController::SendTradeSell(Orbweave::EntityId, const Item&, const Item&, int) {
    Pending("FirebaseAnalyticsController::SendTradeSell");
}

// The vector is borrowed for the call only; no shared_ptr is copied, so item lifetimes don't
// change. An empty vector is accepted.
void FirebaseAnalyticsController::SendTradeBuy(Orbweave::EntityId, const std::vector<std::shared_ptr<const Item>>&,
                                               const Item&, int) {
    Pending("FirebaseAnalyticsController::SendTradeBuy");
}

void FirebaseAnalyticsController::SendEventItemSpent(int, const Item&) {
    Pending("FirebaseAnalyticsController::SendEventItemSpent");
}

void FirebaseAnalyticsController::SendPortalEnter(Orbweave::DimensionType) {
    Pending("FirebaseAnalyticsController::SendPortalEnter");
}

}  // namespace Vantor::Cubora
