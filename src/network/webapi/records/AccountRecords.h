#pragma once
#include <string>
#include <vector>

#include "network/webapi/records/CoinRecords.h"
#include "shared/types/CloneId.h"
#include "shared/types/Provider.h"

// The web API's records of signing in.
namespace Vantor::Cubora {

struct BaseAuthEditModel {
    std::string ClientId, ProtocolVersion;
};

struct RegisterEditModel : BaseAuthEditModel {
    Orbweave::CloneId Clone{};
    Orbweave::Provider Provider{};
};

struct LoginEditModel : BaseAuthEditModel {
    std::string Login, Password;  // the player's public and private key
};

struct UpdateAuthorizationEditModel : LoginEditModel {
    std::string ProviderKey;  // the player's id in the platform's game services
};

struct LoginViewModel {
    std::string Token, UserName;
    CoinsViewModel Coins;
    std::string Role;
};

struct RegisterViewModel : LoginViewModel {
    std::string Login, Password;
};

struct UserNameEditModel {
    std::string UserName;
};

struct UserInfoViewModel {
    std::string UserName;
};

struct NicknamesViewModel {
    std::vector<std::string> Nicknames;
};

}  // namespace Vantor::Cubora
