#pragma once
#include <functional>

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/ui/RectTransform.h"

namespace Vantor::Cubora {

// Slides a group of the HUD in or out within a second. One that begins during another takes over from its mirror image.
class HudSlide {
public:
    // At a speed above 1 the group arrives before the second is over.
    explicit HudSlide(float speed = 1) : _speed(speed) {}

    void Start(Engine::Component& owner, Engine::RectTransform& group, Engine::Vector2 from, Engine::Vector2 to,
               std::function<void()> ended);
    // For an owner that was switched off, which ends its routines.
    void Forget() { *this = HudSlide(_speed); }

private:
    Engine::Routine Move(Engine::Ref<Engine::RectTransform> group, Engine::Vector2 from, Engine::Vector2 to,
                         std::function<void()> ended);

    float _speed, _step = 0;
    Engine::Routine _running;
};

}  // namespace Vantor::Cubora
