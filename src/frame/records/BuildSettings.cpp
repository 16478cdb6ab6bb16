/*
 * Loads the build's settings asset on first use, maps its entries to members and formats the
 * version text.
 */
#include "frame/records/BuildSettings.h"

#include <fmt/format.h>

#include "frame/records/Constants.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

BuildSettings& BuildSettings::Instance() {
    static Engine::Ref<BuildSettings> settings;
    // Each step runs only while the pointer is null, so after a failed load the default object
    // stays and later calls don't load again.
    if (!settings) settings = Engine::Assets::Load<BuildSettings>("BuildSettings");
    if (!settings) settings = Engine::Make<BuildSettings>();
    return *settings;
}

void BuildSettings::Fields(Engine::FieldList& fields) {
    fields("ItemsToShow", ItemsToShow)("TextureArray", TextureArray);
    fields("AppleIdList", AppleIdList)("CloneMap", CloneMap)("EntityMap", EntityMap)("CloneId", CloneId);
    fields("BuildVersion", BuildVersion)("BuildNamber", BuildNamber)("ServerBrannIpList", ServerBrannIpList);
}

std::string BuildSettings::FormattedVersion(Orbweave::Provider store) const {
    // BuildVersion "1.2" and BuildNamber "34" begin the text with "[1.2(34)]; [5.0.5]".
    return fmt::format("[{}({})]; [{}]; [{}]; [RELEASE]", BuildVersion, BuildNamber, Constants::ProtocolVersion,
                       NameOf(store));
}

}  // namespace Vantor::Cubora
