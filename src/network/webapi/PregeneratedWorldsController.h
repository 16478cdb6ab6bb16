#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "network/webapi/IRESTApiRequest.h"
#include "network/webapi/IconsControllerWorlds.h"
#include "network/webapi/records/SettingsRecords.h"
#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {
struct SharedWorldInfo;
}

namespace Vantor::Cubora {

struct GameData;
class IRESTApiRequest;
class IServiceLocator;

namespace Catalogue {
NAMED_ENUM(DownloadResult, int32_t, None, Succeeded, Failed, Aborted, FailedNotEnoughFreeSpace)
}
enum class DownloadPriority : int32_t {
    None = 0,
    Player = 10,
    InfoViewer = 20,
    SelectedTabCaching = 50,
    Caching = 100
};

struct SortingData {
    std::string Category, SearchString;
};

// Packs and unpacks shared worlds.
class PackControllerWorlds {
public:
    std::string GetPakDirectoryPath(const GameData& data, bool caching) const;
};

// The catalogue of shared worlds.
class PregeneratedWorldsController {
public:
    using Worlds = std::vector<std::shared_ptr<GameData>>;
    // After a success with the saved record, else with null.
    using Downloaded = std::function<void(Catalogue::DownloadResult, std::shared_ptr<GameData>)>;

    void Init(IServiceLocator* container);
    void StopDownloading();
    void StopUploading();
    void StopUnpacking();
    IconsControllerWorlds& IconController() { return _icons; }
    PackControllerWorlds& PackController() { return _packs; }
    void ClearIconCache() { _icons.ClearIconCache(); }

    // One page, counted from 1 with both ends. The callbacks are told the status.
    std::shared_ptr<IRESTApiRequest> GetList(int pageStartIndex, int pageEndIndex, bool isMultiplayer,
                                             const SortingData& sorting, std::function<void(Worlds, int)> onComplete,
                                             WebFailure onFail);
    // Into the folder of the record's id. False when it is refused.
    bool Download(IServiceLocator& container, std::shared_ptr<GameData> data, const Orbweave::SharedWorldInfo& dataInfo,
                  Downloaded onComplete, bool caching, DownloadPriority priority);

private:
    IconsControllerWorlds _icons;
    PackControllerWorlds _packs;
};

}  // namespace Vantor::Cubora
