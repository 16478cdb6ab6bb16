#pragma once
#include <optional>

#include "network/balancer/BaseData.h"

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
