#pragma once
#include <cstdint>

#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

namespace Catalogue {
NAMED_ENUM(DownloadResult, int32_t, None, Succeeded, Failed, Aborted, FailedNotEnoughFreeSpace)
}

// The smaller goes first. None stands for Caching in a download for the cache, else for Player.
enum class DownloadPriority : int32_t {
    None = 0,
    Player = 10,
    InfoViewer = 20,
    SelectedTabCaching = 50,
    Caching = 100
};

}  // namespace Vantor::Cubora
