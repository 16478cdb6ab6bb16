/*
 * Tutorial steps that end when the player presses a control or key, presses twice quickly, or
 * drags far enough. The click step looks up and hooks its targets in its late update, and a hooked
 * press reaches the virtual OnTargetPointerDown, which finishes the step or, in the double-click
 * step, first measures the time since the last press. What the click step has added to foreign
 * controls comes off again when it finishes or leaves the screen. The look step listens to the
 * player's input controller from its creation on.
 */
#include "ui/tutorial/TutorialSteps.h"

#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/IInputController.h"

namespace Vantor::Cubora::Tutorial {

REGISTER_COMPONENT(TutorialStepClick);
REGISTER_COMPONENT(TutorialStepDoubleClick);
REGISTER_COMPONENT(TutorialStepLook);

constexpr int AboveEverything = 32767;

// --- A press

void TutorialStepClick::Fields(Engine::FieldList& fields) {
    TutorialStepBase::Fields(fields);
    fields("targets", _targetPaths)("clickType", _clickType)("keys", _keys)("cursorDir", _cursorDir);
    fields.Optional("arrowIcon", _arrowIcon);
}

void TutorialStepClick::OnLateUpdate() {
    if (!IsOnScreen()) return ReleaseTargets();
    FindTargets();
    // The hooks are rebuilt only when the list differs from what is hooked, so an unchanged frame
    // adds no second set of components. The comparison also catches a list that was set from
    // outside.
    if (_hooked != TargetSelectables) {
        ReleaseTargets();
        _hooked = TargetSelectables;
        for (const auto& target : _hooked) Hook(*target);
        if (_arrowIcon && !_hooked.empty()) _arrowIcon->ShowMove(*_hooked.front()->GetRectTransform(), _cursorDir);
    }
    if (KeyPressed()) OnTargetPointerDown();
}

void TutorialStepClick::FindTargets() {
    // A list at least as long as the paths counts as complete, so a step without paths keeps the
    // targets that the stage gave it. With 2 paths and 1 control found, the search starts afresh
    // on the next call.
    if (TargetSelectables.size() >= _targetPaths.size()) return;
    TargetSelectables.clear();
    for (const std::string& path : _targetPaths) {
        const auto object = Engine::Scenes::Find(path);
        if (auto target = object ? object->GetComponent<Engine::Selectable>() : nullptr)
            TargetSelectables.push_back(std::move(target));
    }
}

bool TutorialStepClick::KeyPressed() const {
    using namespace Engine;
    switch (_keys) {
        case Keys::Walk: return Input::Axis("Horizontal") != 0 || Input::Axis("Vertical") != 0;
        case Keys::Jump: return Input::KeyDown(Key::Space);
        case Keys::Sink: return Input::KeyHeld(Key::LeftShift) || Input::KeyHeld(Key::RightShift);
        default: return false;
    }
}

void TutorialStepClick::Hook(Engine::Selectable& target) {
    const auto hook = target.AddComponent<TutorialPointerHandler>();
    auto& pressed = _clickType == ClickType::Click ? hook->onPointerClick : hook->onPointerDown;
    pressed.Add(this, [this](Engine::PointerEvent&, TutorialPointerHandler*) { OnTargetPointerDown(); });
    const auto canvas = target.AddComponent<Engine::Canvas>();
    canvas->SetOverridesSorting(true);
    canvas->SetSortingOrder(AboveEverything);
    const auto raycaster = target.AddComponent<Engine::GraphicRaycaster>();
    // The raycaster is listed before the canvas, though it was added after it, because
    // ReleaseTargets destroys them in this order.
    _addedToTargets.insert(_addedToTargets.end(), {raycaster.Get(), canvas.Get(), hook.Get()});
}

void TutorialStepClick::ReleaseTargets() {
    // Runs on each late update off screen, so it must cost nothing and leave the arrow alone once
    // the hooks are gone.
    if (_hooked.empty()) return;
    _hooked.clear();
    for (const auto& added : std::exchange(_addedToTargets, {})) Engine::Destroy(added);
    if (_arrowIcon) _arrowIcon->Hide();
}

void TutorialStepClick::Finish(Ending ending) {
    ReleaseTargets();
    TutorialStepBase::Finish(ending);
}

void TutorialStepClick::SetInteractable(bool interactable) {
    // The first late update may not have run yet, so the targets are looked up here too. Those not
    // found stay as they are.
    FindTargets();
    for (const auto& target : TargetSelectables) target->SetInteractable(interactable);
}

// --- Two presses

void TutorialStepDoubleClick::Fields(Engine::FieldList& fields) {
    TutorialStepClick::Fields(fields);
    fields("maxTimeBetweenClicks", _maxTimeBetweenClicks);
}

void TutorialStepDoubleClick::OnTargetPointerDown() {
    const float now = Engine::Clock::Now();
    // Each press is stored, whether or not it finishes the step, and is measured against the one
    // just before. With a limit of 0.2, presses at 1.0, 1.5 and 1.6 seconds finish at the third.
    const std::optional<float> before = std::exchange(_lastClickTime, now);
    if (before && now - *before <= _maxTimeBetweenClicks) Finish();
}

// --- Looking around

void TutorialStepLook::Fields(Engine::FieldList& fields) {
    TutorialStepBase::Fields(fields);
    fields("deltaSqr", _deltaSqr)("arrow", _arrow)("cursorDir", _cursorDir);
}

void TutorialStepLook::OnCreate() {
    TutorialStepBase::OnCreate();
    Player().InputController()->FingerDragMoveEvent.Add(this, [this](int, Engine::Vector2, Engine::Vector2 movement) {
        // The limit holds for the squared length of a single movement, not for a sum of them. At
        // 100, a movement of (6, 8) gives exactly 100 and isn't enough, while (8, 8) gives 128 and
        // finishes.
        if (movement.SqrLength() > _deltaSqr) Finish();
    });
}

void TutorialStepLook::Begin() {
    TutorialStepBase::Begin();
    _arrow->ShowResize(_cursorDir);
}

void TutorialStepLook::Finish(Ending ending) {
    // The drag handler is there from creation on, so this can run while the window is closed; the
    // arrow is then left alone.
    if (IsOpen()) _arrow->Hide();
    TutorialStepBase::Finish(ending);
}

}  // namespace Vantor::Cubora::Tutorial
