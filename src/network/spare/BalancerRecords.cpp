/*
 * Holds a ban record to the two ban actions, and writes a cache record as one log line that begins
 * with the base's own.
 */
#include "network/spare/BalancerRecords.h"

#include <fmt/format.h>

#include "shared/util/EnumNames.h"

namespace Vantor::Network {

BanData::BanData(Actions action, std::string worldId) : BaseData(action), Id(std::move(worldId)) {
    // The base is already built here, but a throw leaves no BanData behind.
    if (action != Actions::BanSharedWorld && action != Actions::BanUserForSharedWorld) {
        throw std::invalid_argument("Invalid action!");
    }
}

std::string CacheInfoData::ToString() const {
    // An empty text appears as null, while an unset CacheVersion shows as a plain 0.
    auto shown = [](const std::string& text) { return text.empty() ? "null" : text; };
    return fmt::format(
        "{0} DataType={1} CacheVersion={2} CacheDigest={3} CacheUrl={4} DisabledCategoryTabs={5} "
        "EnabledCategoryTabs={6}",
        BaseData::ToString(), Orbweave::ToString(DataType), CacheVersion, shown(CacheDigest), shown(CacheUrl),
        shown(DisabledCategoryTabs), shown(EnabledCategoryTabs));
}

}  // namespace Vantor::Network
