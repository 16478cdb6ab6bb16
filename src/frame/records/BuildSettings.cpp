#include "frame/records/BuildSettings.h"

#include <fmt/format.h>

#include "frame/records/Constants.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

BuildSettings& BuildSettings::Instance() {
    static Engine::Ref<BuildSettings> settings;
    if (!settings) settings = Engine::Assets::Load<BuildSettings>("BuildSettings");
    if (!settings) settings = Engine::Make<BuildSettings>();
    return *settings;
}

void BuildSettings::Fields(Engine::FieldList& fields) {
    fields("BuildVersion", BuildVersion)("BuildNumber", BuildNumber);
}

std::string BuildSettings::FormattedVersion() const {
    return fmt::format("[{}({})]; [{}]; [{}]; [RELEASE]", BuildVersion, BuildNumber, Constants::ProtocolVersion,
                       NameOf(Constants::PROVIDER));
}

}  // namespace Vantor::Cubora
