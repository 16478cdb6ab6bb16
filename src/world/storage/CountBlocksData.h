#pragma once

#include <string>
#include <unordered_map>

#include "items/RichItemId.h"

namespace Vantor::Cubora {

// How far a blueprint is built.
struct CountBlocksData {
    std::string Name;
    std::string BpId;
    int32_t InitialBlockCount = 0;
    // Still to place.
    int32_t Count = 0;
    std::unordered_map<RichItemId, int32_t> Blocks;
    bool BuildAll = false;

    bool Completed() const { return Count == 0; }  // spare

    // Stands for no blueprint; never completed.
    static const CountBlocksData Empty;
};
inline const CountBlocksData CountBlocksData::Empty{"Empty", "", 0, INT32_MAX, {}, false};

}  // namespace Vantor::Cubora
