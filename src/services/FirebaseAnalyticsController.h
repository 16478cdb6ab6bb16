#pragma once
#include <string>

#include "services/LoadingStage.h"

namespace Vantor::Cubora {

struct GameData;

// Reports what happens in the game to the mobile analytics service. Any thread.
class FirebaseAnalyticsController {
public:
    static FirebaseAnalyticsController& Instance();

    void SendLoadingStageLoading(LoadingType type, LoadingStepName step);
    void SendSkinExport(int skinId, bool isGirl, bool result);
    void SendDeviceMemory(int megabytes);
    // Loading a world begins, unless it began already.
    void SetWorldLoadedStartTime();
    void SendWorldDeleted(const GameData& world);
    void SendWorldLoaded(int chunksCount, const std::string& result);
    void SendWindowOpened(const std::string& windowName);
};

}  // namespace Vantor::Cubora
