#pragma once
#include <string>

namespace Vantor::Cubora {

// Tells the makers how the game is used.
class FirebaseAnalyticsController {
public:
    static FirebaseAnalyticsController& Instance();

    // Loading a world begins, unless it began already.
    void SetWorldLoadedStartTime();
    void SendWorldLoaded(int chunksCount, const std::string& result);
};

}  // namespace Vantor::Cubora
