#pragma once
#include <string>
#include <vector>

#include "engine/resources/Assets.h"

namespace Vantor::Cubora {

// What the outside services know the game by: `assets/ServiceKeys.json`. The game ships with none of it.
class ServiceKeys : public Engine::DataAsset {
public:
    std::string GameKey, SecretKey;  // of game analytics
    std::string AppodealKey;
    std::string YandexKey, MobileBannerId, TabletBannerId, InterstitialId;
    std::string DeepLinkPrefix, DynamicLinkDomain;  // of invitations
    // In the order of AchievementName and of LeaderboardName.
    std::vector<std::string> AndroidAchievements, AppleAchievements, AndroidLeaderboards, AppleLeaderboards;

    static std::string IdOf(auto name, const std::vector<std::string>& ids) {
        return size_t(name) < ids.size() ? ids[size_t(name)] : "";
    }

    void Fields(Engine::FieldList& fields) override;

    static ServiceKeys& Get();
};

}  // namespace Vantor::Cubora
