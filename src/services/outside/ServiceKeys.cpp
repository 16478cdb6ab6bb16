/*
 * Binds the keys' names in the data asset to the fields and hands out one shared object holding
 * them.
 */
#include "services/outside/ServiceKeys.h"

#include "services/OncePerRun.h"

namespace Vantor::Cubora {

void ServiceKeys::Fields(Engine::FieldList& fields) {
    fields("gameKey", GameKey)("secretKey", SecretKey)("appodealKey", AppodealKey)("yandexKey", YandexKey);
    fields("mobileBannerId", MobileBannerId)("tabletBannerId", TabletBannerId)("interstitialId", InterstitialId);
    fields("deepLinkPrefix", DeepLinkPrefix)("dynamicLinkDomain", DynamicLinkDomain);
    fields("androidAchievements", AndroidAchievements)("appleAchievements", AppleAchievements);
    fields("androidLeaderboards", AndroidLeaderboards)("appleLeaderboards", AppleLeaderboards);
}

ServiceKeys& ServiceKeys::Get() {
    struct Read : ServiceKeys {
        Read() { Engine::Assets::ReadData(*this, "ServiceKeys"); }
    };
    // Read fills itself in its constructor, so whoever gets the object finds the asset already
    // read.
    return OncePerRun::Get<Read>();
}

}  // namespace Vantor::Cubora
