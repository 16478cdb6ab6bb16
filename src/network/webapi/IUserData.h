#pragma once
#include <string>

#include "engine/core/Event.h"
#include "network/webapi/records/SettingsRecords.h"

namespace Vantor::Cubora {

// Who the player is towards the servers: the key pair is the web API's login and password.
class IUserData {
public:
    virtual ~IUserData() = default;

    // Also when it stays the same.
    Engine::Event<const std::string&> OnNickNameChange;

    virtual std::string PlayerPublicKey() const = 0;
    virtual void SetPlayerPublicKey(const std::string& value) = 0;
    virtual std::string PlayerPrivateKey() const = 0;
    virtual void SetPlayerPrivateKey(const std::string& value) = 0;
    virtual std::string NickName() const = 0;
    virtual void SetNickName(const std::string& value) = 0;
    // Granted by the server; not kept.
    virtual const std::string& Role() const = 0;  // spare
    virtual void SetRole(const std::string& value) = 0;

    // Both keys are there.
    virtual bool PlayerRegistered() const = 0;
    // Forgets the keys; the nickname stays.
    virtual void ClearJavaPlayerDataPrefs() = 0;  // spare

    MultiplayerVisibilityViewModel MultiplayerModes{.SpectatorEnabled = true};
    bool IsMultiplayerSpectatorEnabled() const { return MultiplayerModes.SpectatorEnabled; }  // spare
};

}  // namespace Vantor::Cubora
