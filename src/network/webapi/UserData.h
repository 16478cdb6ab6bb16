#pragma once
#include <mutex>

#include "network/webapi/IUserData.h"

namespace Vantor::Cubora {

// Keeps keys and nickname in the preferences.
class UserData : public IUserData {
public:
    static UserData& Instance();

    std::string PlayerPublicKey() const override;
    void SetPlayerPublicKey(const std::string& value) override;
    std::string PlayerPrivateKey() const override;
    void SetPlayerPrivateKey(const std::string& value) override;
    std::string NickName() const override;
    void SetNickName(const std::string& value) override;
    const std::string& Role() const override { return _role; }
    void SetRole(const std::string& value) override { _role = value; }

    bool PlayerRegistered() const override;
    void ClearJavaPlayerDataPrefs() override;

    // --- Who the player is in worlds and sessions. Any thread.
    // The public key, or without an account this device's own id. In a friend's world it stays the one of the first
    // visit.
    std::string PlayerId() const;
    void BeginVisit(const std::string& room);
    void EndVisit();
    // Drawn once; in the form that Helper's coding of player ids gives back unchanged.
    std::string DeviceId() const;
    // This device's player was saved under it: without an id, before the account came, in an older form, or with an
    // account that another has replaced.
    bool IsFormerId(const std::string& id) const;
    // How the owner of a creature is called now.
    std::string RenamedOwner(const std::string& id) const;

private:
    mutable std::mutex _drawing, _visiting;
    std::string _visitorsId;  // empty outside of visits
    std::string _role;
};

}  // namespace Vantor::Cubora
