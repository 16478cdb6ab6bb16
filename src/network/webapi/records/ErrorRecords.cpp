/*
 * Searches the errors of a refused request by code and joins them into one log text, each in
 * brackets of its own and without a separator; no errors give an empty text.
 */
#include "network/webapi/records/ErrorRecords.h"

#include <fmt/format.h>

#include <algorithm>

#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

std::string ApiError::ToString() const {
    return fmt::format("[type: '{0}', ExtraMessage: '{1}']", Orbweave::ToString(ErrorCode), ExtraMessage);
}

bool ErrorViewModel::Has(ErrorCode code) const {
    return std::ranges::find(Errors, code, &ApiError::ErrorCode) != Errors.end();
}

std::string ErrorViewModel::ToString() const {
    std::string text;
    for (const ApiError& error : Errors) text += error.ToString();
    return text;
}

}  // namespace Vantor::Cubora
