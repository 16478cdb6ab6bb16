#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "engine/core/Routine.h"
#include "engine/ui/Text.h"
#include "ui/EaseHelper.h"
#include "ui/windows/BaseWindow.h"

namespace Vantor::Cubora {

// A gain or a loss, "+5", that drifts away from its parent, fades and is gone.
class FloatingView : public BaseWindow {
public:
    static Engine::Ref<FloatingView> Create(const Engine::Ref<FloatingView>& original, Engine::Transform& parent,
                                            int value);
    void Init(Engine::Transform& parent, int value);

    void Fields(Engine::FieldList& fields) override;
    void OnStart() override;
    void OnDisable() override { Engine::Destroy(&GetObject()); }

private:
    Engine::Routine Drift();

    Engine::Ref<Engine::Text> _text;
    Engine::Ref<Engine::Transform> _parent;
    float _timeScale = 3;  // seconds of the drift
    Engine::Color _positiveColor = Engine::Color::White, _negativeColor = Engine::Color::White;
    Engine::Vector2 _delta;
    EaseType _deltaxEase = EaseType::Linear, _deltayEase = EaseType::Linear, _deltaAlphaEase = EaseType::Linear;
};

}  // namespace Vantor::Cubora
