#pragma once
#include "engine/core/Component.h"

namespace Vantor::Cubora {

class WorldObjects;

// Tells of holes among the world's objects when its scene starts.
class CheckMissingScripts : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnStart() override;

private:
    Engine::Ref<WorldObjects> _worldObjects;
};

}  // namespace Vantor::Cubora
