#pragma once
#include "shared/types/MultiplayerType.h"
#include "services/MenuReports.h"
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

    // --- The menu
    void SendButtonType(MainButtons button);
    void SendWorldCreated(const GameData& world, CreateWorldSource source);
    void SendWorldDownload(const GameData& world, const std::string& category, int sizeBytes, float timeSpent, const std::string& result, int onlinePlayers);
    void SendWorldTypeChanged(const std::string& category, const std::string& preValue, const std::string& postValue, int itemsCount);
    void SendSettingsChange(const std::string& name, int oldValue, int newValue, const std::string& section);
    void SendWarsQuit(WarsQuitStatus status, int64_t seconds, Orbweave::MultiplayerType type);
};

}  // namespace Vantor::Cubora
