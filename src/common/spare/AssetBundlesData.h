#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <optional>

#include "network/spare/BaseData.h"

namespace Vantor::Cubora {

// Where a bundle is to be fetched from, as a server would tell it.
struct AssetBundlesData : BaseData {
    AssetBundlesData();

    std::optional<std::string> Url, Hash;
    uint32_t CRC = 0;
    int64_t MaxCacheSize = 0;

    std::string ToString() const override;
};

}  // namespace Vantor::Cubora
