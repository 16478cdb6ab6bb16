#include "network/webapi/UserData.h"

#include "engine/platform/Preferences.h"
#include "frame/settings/PrefsManager.h"

namespace Vantor::Cubora {

static PrefsManager& Prefs() {
    return PrefsManager::I();
}

static void SetIfNew(StringPrefComponent& pref, const std::string& value) {
    if (pref.Get() != value) pref.Set(value);
}

// An account that another replaces can still be brought back by hand.
static void KeepKeysAside() {
    const std::string key = "FormerKeys";
    Engine::Preferences::Protect(key);
    const std::string pair = Prefs().PublicKey.Get() + " " + Prefs().PrivateKey.Get() + "\n";
    Engine::Preferences::SetText(key, Engine::Preferences::GetText(key) + pair);
}

UserData& UserData::Instance() {
    static UserData instance;
    return instance;
}

std::string UserData::PlayerPublicKey() const {
    return Prefs().PublicKey.Get();
}
void UserData::SetPlayerPublicKey(const std::string& value) {
    if (!PlayerPublicKey().empty() && PlayerPublicKey() != value) KeepKeysAside();
    SetIfNew(Prefs().PublicKey, value);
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

}  // namespace Vantor::Cubora
