/*
 * Gives every catalogue without an archive one shared record, made on the first call, and writes a
 * record as a log line in which an empty string shows as -null-. An empty record is cut short.
 */
#include "network/webapi/records/CacheInfo.h"

#include <fmt/format.h>

namespace Vantor::Cubora {

const std::shared_ptr<CacheInfo>& CacheInfo::Empty() {
    static const auto empty = std::make_shared<CacheInfo>();
    return empty;
}

std::string CacheInfo::ToString() const {
    if (_isEmpty) return "_isEmpty:True";
    auto shown = [](const std::string& text) { return text.empty() ? "-null-" : text; };
    return fmt::format("_digest:{} _url:{} _cacheFilePath:{} _disabledTabs:{} _enabledTabs:{} _upToDate:{}",
                       shown(_digest), shown(_url), shown(_cacheFilePath), shown(_disabledTabs), shown(_enabledTabs),
                       _isUpToDate ? "True" : "False");
}

}  // namespace Vantor::Cubora
