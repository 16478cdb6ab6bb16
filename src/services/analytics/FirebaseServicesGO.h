#pragma once
#include <optional>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Routine.h"

namespace Vantor::Cubora {

// Starts the mobile analytics platform, and then everything that stands on it.
class FirebaseServicesGO : public Engine::Component {
public:
    void OnStart() override;

private:
    Engine::Routine StartPlatform();

    std::optional<std::string> _missingDependencies;  // once they were checked
};

}  // namespace Vantor::Cubora
