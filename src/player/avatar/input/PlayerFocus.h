#pragma once
#include "engine/core/Routine.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"

namespace Vantor::Cubora {

class IInputController;

// A mark that grows under the finger that digs. It stands on a canvas of its own, which is on while the mark shows.
class PlayerFocus : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnStart() override;

    // For a dig of so many seconds.
    void StartDig(float duration);
    void StopDig();
    // Also lets go of the finger.
    void ForceStopDig();

private:
    using Vector2 = Engine::Vector2;

    void OnInjectedGame();
    void OnEjectedGame();
    void OnFingerDown(int finger, Vector2 position);
    void OnFingerDragMove(int finger, Vector2 position, Vector2 delta);
    void OnFingerUp(int finger, Vector2 position, float held);
    bool CatchUp(int finger, Vector2 position);
    void ResetFocus();

    Engine::Routine Grow(float duration);
    void Hide();
    void MoveTo(Vector2 screenPoint);

    Engine::Ref<Engine::RectTransform> _indicatorContainer;
    Engine::Ref<Engine::Image> _indicator;
    float _blockDestructionDelay = 0.25f;

    IInputController* _input = nullptr;  // while a world is loaded
    int _currentDigId = -1;
    bool _isTouched = false, _digging = false;
    Engine::Vector3 _startSize;
};

}  // namespace Vantor::Cubora
