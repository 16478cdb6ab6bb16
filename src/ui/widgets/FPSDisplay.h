#pragma once
#include "engine/core/Component.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Transform.h"

namespace Vantor::Cubora {

// A gauge of the frame rate, shown while the setting says so.
class FPSDisplay : public Engine::Component {
public:
    static constexpr float UnitsPerFramePerSecond = 116.0f / 30;

    void Fields(Engine::FieldList& fields) override { fields("fpsArrow", _fpsArrow)("fpsBack", _fpsBack); }
    void OnStart() override;
    void OnUpdate() override;

private:
    void OnFPSShowChanged(bool shown);

    Engine::Ref<Engine::Transform> _fpsArrow;
    Engine::Ref<Engine::SceneObject> _fpsBack;
    float _deltaTime = 0;  // smoothed
};

}  // namespace Vantor::Cubora
