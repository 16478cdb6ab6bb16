#pragma once
#include <string>

#include "engine/resources/Assets.h"

namespace Vantor::Cubora {

// What the build knows of itself; the asset "BuildSettings".
class BuildSettings : public Engine::DataAsset {
public:
    static BuildSettings& Instance();

    std::string BuildVersion;
    std::string BuildNumber;

    void Fields(Engine::FieldList& fields) override;
    // As the settings show it.
    std::string FormattedVersion() const;
};

}  // namespace Vantor::Cubora
