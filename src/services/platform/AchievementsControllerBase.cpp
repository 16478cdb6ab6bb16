/*
 * Looks up an achievement's ids for both platforms and passes them to the platform's Unlock. A
 * name beyond the end of a list gets an empty id.
 */
#include "services/platform/AchievementsControllerBase.h"

#include "services/outside/ServiceKeys.h"

namespace Vantor::Cubora {

void AchievementsControllerBase::UnlockAchievement(AchievementName name, bool isCreative, int increment) {
    if (isCreative || !_initialized) return;
    const ServiceKeys& keys = ServiceKeys::Get();
    Unlock({.AndroidId = ServiceKeys::IdOf(name, keys.AndroidAchievements),
            .AppleId = ServiceKeys::IdOf(name, keys.AppleAchievements)},
           increment);
}

}  // namespace Vantor::Cubora
