/*
 * Passes its name to Pending and returns an empty string.
 */
#include "network/webapi/BaseData.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::string BaseData::ToString() const {
    Pending("BaseData::ToString");
    return {};
}

}  // namespace Vantor::Cubora
