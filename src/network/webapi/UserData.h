#pragma once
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

private:
    std::string _role;
};

}  // namespace Vantor::Cubora
