/*
 * Gives a request a new GUID as its id, and writes a record's base fields as one log line.
 */
#include "network/spare/BaseData.h"

#include <fmt/format.h>

#include "common/TypeName.h"
#include "shared/types/Guid.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

BaseData BaseData::Create(Actions action) {
    return BaseData(action, Orbweave::Guid::NewGuid().ToString());
}

std::string BaseData::ToString() const {
    // typeid sees the actual record, so a derived one without an override still logs under its own
    // type name.
    return fmt::format("{0} ({6}), Action={1}, Error={2}, Description={3}, PackVersion={4}, PackData.Length={5}",
                       TypeName(typeid(*this)), Orbweave::ToString(Action), Error ? Orbweave::ToString(*Error) : "",
                       Description, PackVersion, PackData.size(), RequestId);
}

}  // namespace Vantor::Cubora
