#pragma once
#include <string>

#include "engine/core/Event.h"

namespace Vantor::Cubora {

// Who the player is towards the servers: the key pair is the web API's login and password.
class UserData {
public:
    static UserData& Instance();

    Engine::Event<const std::string&> OnNickNameChange;

    std::string PlayerPublicKey() const;
    void SetPlayerPublicKey(const std::string& value);
    std::string PlayerPrivateKey() const;
    void SetPlayerPrivateKey(const std::string& value);
    std::string NickName() const;
    void SetNickName(const std::string& value);
    const std::string& Role() const { return _role; }  // granted by the server; not kept
    void SetRole(const std::string& value) { _role = value; }

    // Both keys are there.
    bool PlayerRegistered() const;
    // Forgets the keys; the nickname stays.
    void ClearJavaPlayerDataPrefs();

private:
    std::string _role;
};

}  // namespace Vantor::Cubora
