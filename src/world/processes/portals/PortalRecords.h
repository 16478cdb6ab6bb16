/*
 * Declares the conversions for portal records with forward declarations only; whoever calls
 * ToPortalData needs the full PortalData, as it is returned by value.
 */
#pragma once
#include <string>

#include "shared/types/DimensionType.h"

namespace Vantor::Orbweave {
struct PortalData;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {

using namespace Orbweave;

class PortalPatternSettings;

namespace Utils {

PortalData ToPortalData(const PortalPatternSettings& pattern, DimensionType dimension);
std::string AsString(const PortalData& portal);

}  // namespace Utils

}  // namespace Vantor::Cubora
