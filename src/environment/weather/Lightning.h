#pragma once
#include <functional>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Routine.h"

namespace Engine {
class LineRenderer;
class ParticleSystem;
}  // namespace Engine

namespace Vantor::Cubora {

// Draws bolts: a flash in the clouds, then a jagged line that grows by a point a frame.
class Lightning : public Engine::Component {
public:
    static constexpr int MaxLightnings = 10;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    // `onEnd` runs when the bolt has reached its target. One bolt too many is dropped, and `onEnd` with it.
    void ShowLightning(Engine::Vector3 target, Engine::Vector3 start, std::function<void()> onEnd);
    // All bolts vanish without arriving.
    void Clear();

    // The bolt jitters across the view of who looks along `forward`.
    static std::vector<Engine::Vector3> CalculatePoints(Engine::Vector3 start, Engine::Vector3 target,
                                                        Engine::Vector3 forward);

private:
    struct Bolt {
        Engine::Ref<Engine::ParticleSystem> Flash;
        Engine::Ref<Engine::LineRenderer> Line;
        bool IsBusy = false;
        void End();
    };
    static Engine::Routine Lighting(Bolt* bolt, std::vector<Engine::Vector3> points, std::function<void()> onEnd);

    Engine::Ref<Engine::ParticleSystem> _particlesTemplate;
    Engine::Ref<Engine::LineRenderer> _lineRendererTemplate;
    std::vector<Bolt> _bolts;
};

}  // namespace Vantor::Cubora
