/*
 * Fills a GetAssetBundleInfo message with a newly made GUID, and prints its fields as one line,
 * with "null" for a missing address or hash.
 */
#include "common/spare/AssetBundlesData.h"

#include <fmt/format.h>

#include "shared/types/Guid.h"

namespace Vantor::Cubora {

AssetBundlesData::AssetBundlesData() : BaseData(Actions::GetAssetBundleInfo, Orbweave::Guid::NewGuid().ToString()) {}

std::string AssetBundlesData::ToString() const {
    return fmt::format("{0} BundleUrl={1} BundleHash={2} BundleCRC={3} MaxCacheSize={4}", BaseData::ToString(),
                       Url.value_or("null"), Hash.value_or("null"), CRC, MaxCacheSize);
}

}  // namespace Vantor::Cubora
