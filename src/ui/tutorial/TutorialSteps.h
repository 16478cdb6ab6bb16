#pragma once
#include <vector>

#include "ui/tutorial/TutorialStepBase.h"
#include "ui/widgets/TutorialArrowIcon.h"

namespace Vantor::Cubora {

constexpr const char* MembersText(TutorialArrowIcon::ArrowCursorDir) {
    return "None, TopDown, RightLeft, DownTop, LeftRight";
}

}  // namespace Vantor::Cubora

namespace Vantor::Cubora::Tutorial {

// Waits for a press on one of its controls, or on the keys that do the same. The controls are lifted above the
// tutorial's shade, and the arrow points at the first.
class TutorialStepClick : public TutorialStepBase {
public:
    enum class ClickType { Click = 0, Down = 1 };
    enum class Keys { None, Walk, Jump, Sink };

    // Found by the template's paths once they show, since they belong to other panels; or set by the stage.
    std::vector<Engine::Ref<Engine::Selectable>> TargetSelectables;

    void Fields(Engine::FieldList& fields) override;
    // Late, so that the game has acted on a key before the step does.
    void OnLateUpdate() override;

    void Finish(Ending ending = {}) override;
    void SetInteractable(bool interactable);

protected:
    virtual void OnTargetPointerDown() { Finish(); }

private:
    void FindTargets();
    bool KeyPressed() const;
    void Hook(Engine::Selectable& target);
    void ReleaseTargets();

    std::vector<std::string> _targetPaths;
    ClickType _clickType = ClickType::Click;
    Keys _keys = Keys::None;
    TutorialArrowIcon::ArrowCursorDir _cursorDir = TutorialArrowIcon::ArrowCursorDir::TopDown;
    Engine::Ref<TutorialArrowIcon> _arrowIcon;

    std::vector<Engine::Ref<Engine::Selectable>> _hooked;
    std::vector<Engine::Ref<Engine::Component>> _addedToTargets;
};

constexpr const char* MembersText(TutorialStepClick::ClickType) {
    return "Click, Down";
}
constexpr const char* MembersText(TutorialStepClick::Keys) {
    return "None, Walk, Jump, Sink";
}

// Waits for two presses in quick succession.
class TutorialStepDoubleClick : public TutorialStepClick {
public:
    void Fields(Engine::FieldList& fields) override;

protected:
    void OnTargetPointerDown() override;

private:
    float _maxTimeBetweenClicks = 0.2f;
    std::optional<float> _lastClickTime;
};

// Waits for a drag that turns the view.
class TutorialStepLook : public TutorialStepBase {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    void Begin() override;
    void Finish(Ending ending = {}) override;

private:
    float _deltaSqr = 100;  // of one movement, in pixels
    Engine::Ref<TutorialArrowIcon> _arrow;
    TutorialArrowIcon::ArrowCursorDir _cursorDir = TutorialArrowIcon::ArrowCursorDir::TopDown;
};

}  // namespace Vantor::Cubora::Tutorial
