#pragma once
#include "engine/ui/Graphic.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Tween.h"

namespace Vantor::Cubora {

// A padlock over a picture that rattles and bursts, at a tap or soon by itself. Its object is inactive while closed.
class UnlockOverlay : public Engine::Component {
public:
    Engine::Event<> AnimationCompleted;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    void Open();
    void Close();
    bool IsOpen() const { return GetObject().ActiveSelf(); }

private:
    void Burst();

    Engine::Ref<Engine::Button> _startButton;
    Engine::Ref<Engine::Graphic> _veil, _padlock, _rays;
    Engine::Tween _animation;  // the wait, then the burst
};

}  // namespace Vantor::Cubora
