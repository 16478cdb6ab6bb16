/*
 * Decides under which id the player is known, and stores the keys and nickname behind it. PlayerId
 * prefers the id of a running visit, then the public key, then the device's own id, which is drawn
 * when no well-formed one is stored. Ids that were replaced are remembered, so that IsFormerId and
 * RenamedOwner can still match old saves to this player. Two separate locks guard the visit and
 * the drawing.
 */
#include "network/webapi/UserData.h"

#include <random>

#include "engine/platform/Preferences.h"
#include "frame/settings/PrefsManager.h"
#include "network/PlayerCodes.h"

namespace Vantor::Cubora {

static PrefsManager& Prefs() {
    return PrefsManager::I();
}

// Worlds are saved under it at once, and a worker's Set comes to the disk a frame later.
static void StoreNow(StringPrefComponent& pref, const std::string& value) {
    PrefStore::Write(pref.GetKey(), value);
    PrefStore::Save();
    pref.Set(value);
}

static void SetIfNew(StringPrefComponent& pref, const std::string& value) {
    if (pref.Get() != value) pref.Set(value);
}

constexpr size_t ShortestId = 6, LongestId = 12;
// 36 to the 6th is 2,176,782,336: too big for a signed int, hence 36u, but it fits in 32 unsigned
// bits.
constexpr uint32_t ShortIds = 36u * 36 * 36 * 36 * 36 * 36;
// Stands in the records of creatures for a player who had no id.
constexpr std::string_view WithoutId = "local";

static bool IsWellFormed(const std::string& id) {
    int64_t number = 0;
    // The number is thrown away; it only matters that CodePlayerId accepts the id. Lengths 6 and
    // 12 pass, 5 and 13 don't.
    return id.size() >= ShortestId && id.size() <= LongestId && !id.ends_with('a') && Helper::CodePlayerId(id, number);
}

// Unlike what a test plays, it must differ from device to device.
static std::string DrawId() {
    std::random_device dice;
    // Empty is not well formed, so at least one id is drawn.
    std::string id;
    while (!IsWellFormed(id)) id = Helper::DecodePlayerId(dice() % ShortIds);
    return id;
}

// The accounts that others replaced, a line each. They can be brought back by hand, and worlds know the player by them.
constexpr const char* FormerKeys = "FormerKeys";

static void KeepKeysAside() {
    const std::string key = FormerKeys;
    Engine::Preferences::Protect(key);
    const std::string pair = Prefs().PublicKey.Get() + " " + Prefs().PrivateKey.Get() + "\n";
    Engine::Preferences::SetText(key, Engine::Preferences::GetText(key) + pair);
}

static bool IsReplacedAccount(const std::string& id) {
    // The added line break lets the first line match like the others, and the space after the id
    // keeps "ab" from matching "abc".
    return ("\n" + Engine::Preferences::GetText(FormerKeys)).find("\n" + id + " ") != std::string::npos;
}

UserData& UserData::Instance() {
    static UserData instance;
    return instance;
}

std::string UserData::PlayerPublicKey() const {
    return Prefs().PublicKey.Get();
}
void UserData::SetPlayerPublicKey(const std::string& value) {
    // Both old keys are read from the preferences here, so set a new public key before its private
    // key; otherwise the old public key is put aside with the new private one.
    if (!PlayerPublicKey().empty() && PlayerPublicKey() != value) KeepKeysAside();
    if (PlayerPublicKey() != value) StoreNow(Prefs().PublicKey, value);
}
std::string UserData::PlayerPrivateKey() const {
    return Prefs().PrivateKey.Get();
}
void UserData::SetPlayerPrivateKey(const std::string& value) {
    SetIfNew(Prefs().PrivateKey, value);
}

std::string UserData::NickName() const {
    return Prefs().NickName.Get();
}
void UserData::SetNickName(const std::string& value) {
    Prefs().NickName.Set(value);
    OnNickNameChange.Raise(value);
}

bool UserData::PlayerRegistered() const {
    return !PlayerPublicKey().empty() && !PlayerPrivateKey().empty();
}

void UserData::ClearJavaPlayerDataPrefs() {
    Prefs().PrivateKey.Delete();
    Prefs().PublicKey.Delete();
    PrefStore::Save();
}

// --- The player in worlds and sessions

void UserData::BeginVisit(const std::string& room) {
    // The first visit to a room stores the current id, and later visits get that one back even if
    // the account has changed since. PlayerId locks _visiting itself, so it must be called before
    // the lock below.
    const std::string key = "VisitorOf " + room, id = Engine::Preferences::GetText(key, PlayerId());
    Engine::Preferences::SetText(key, id);
    std::lock_guard lock(_visiting);
    _visitorsId = id;
}

void UserData::EndVisit() {
    std::lock_guard lock(_visiting);
    _visitorsId.clear();
}

std::string UserData::PlayerId() const {
    {
        std::lock_guard lock(_visiting);
        if (!_visitorsId.empty()) return _visitorsId;
    }
    const std::string key = PlayerPublicKey();
    return key.empty() ? DeviceId() : key;
}

std::string UserData::DeviceId() const {
    // Without the lock, two threads could each draw an id at the first start and go on with
    // different ones.
    std::lock_guard lock(_drawing);
    const std::string stored = Prefs().PlayerOfflineId.Get();
    if (IsWellFormed(stored)) return stored;
    // The old id is put away before it is overwritten; if the program stops in between, the next
    // call simply does both again.
    if (!stored.empty()) StoreNow(Prefs().FormerOfflineId, stored);
    const std::string id = DrawId();
    StoreNow(Prefs().PlayerOfflineId, id);
    return id;
}

bool UserData::IsFormerId(const std::string& id) const {
    // RenamedOwner turns the older device id into the present one, so this comparison covers both.
    return id.empty() || id == WithoutId || RenamedOwner(id) == DeviceId() || IsReplacedAccount(id);
}

std::string UserData::RenamedOwner(const std::string& id) const {
    // Without an earlier id the preference is empty, and an empty owner would otherwise match it.
    return !id.empty() && id == Prefs().FormerOfflineId.Get() ? DeviceId() : id;
}

}  // namespace Vantor::Cubora
