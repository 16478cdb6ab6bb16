/*
 * Moves a group a little each frame until a second has passed, then calls the callback; a slide
 * that is interrupted does not call its own.
 */
#include "ui/hud/HudSlide.h"

#include "engine/core/Engine.h"

namespace Vantor::Cubora {

void HudSlide::Start(Engine::Component& owner, Engine::RectTransform& group, Engine::Vector2 from, Engine::Vector2 to,
                     std::function<void()> ended) {
    const bool reverses = _running && !_running.Done();
    if (reverses) owner.StopRoutine(_running);
    // Interrupted at 0.3, the next slide starts at 0.7 and needs 0.3 seconds to return.
    _step = reverses ? 1 - _step : 0;
    _running = owner.StartRoutine(Move(&group, from, to, std::move(ended)));
}

Engine::Routine HudSlide::Move(Engine::Ref<Engine::RectTransform> group, Engine::Vector2 from, Engine::Vector2 to,
                               std::function<void()> ended) {
    while (_step < 1) {
        _step += Engine::Clock::Delta();
        group->SetAnchoredPosition(Lerp(from, to, _step * _speed));
        co_yield Engine::NextFrame;
    }
    ended();
}

}  // namespace Vantor::Cubora
