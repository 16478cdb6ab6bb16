#pragma once

#include "engine/core/Component.h"

namespace Vantor::Cubora {

class Lightning;
class Precipitation;

// Holds what shows the weather, among the world objects.
class Weather : public Engine::Component {
public:
    // Throws without one.
    static Weather& OfWorldObjects();

    Engine::Ref<Cubora::Lightning> Lightning;
    Engine::Ref<Precipitation> Snow, Rain;

    void Fields(Engine::FieldList& fields) override;
};

}  // namespace Vantor::Cubora
