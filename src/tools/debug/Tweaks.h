#pragma once
#include <functional>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/core/Transform.h"
#include "engine/ui/Graphic.h"

namespace Vantor::Cubora {

// Moves a widget from one value towards another over some seconds; the end value itself is never written. Every start
// is a run of its own, which keeps the direction that it began with.
class BaseTweak : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override { fields("inverse", Inverse); }
    virtual void ProcessTweak(bool inverse) { Inverse = inverse; }

    bool Inverse = false;
    Engine::Event<> TweakCompleted;

protected:
    Engine::Routine TweakAlpha(Engine::Ref<Engine::Image> image, float duration, float startAlpha, float finalAlpha);
    Engine::Routine TweakScale(Engine::Ref<Engine::Transform> transform, float duration, Engine::Vector3 startScale,
                               Engine::Vector3 finalScale);

private:
    // `apply` is told the place between start and end, 0 to 1.
    Engine::Routine Run(float duration, std::function<void(float)> apply);
};

// An animation starts it by the event "Alpha".
class AlphaTweak : public BaseTweak {
public:
    void Fields(Engine::FieldList& fields) override;
    void ProcessTweak(bool inverse) override;
    void Alpha();

private:
    float _startAlpha = 0, _targetAlpha = 1, _duration = 5;
    Engine::Ref<Engine::Image> _target;
};

// An animation starts it by the event "Scale".
class ScaleTweak : public BaseTweak {
public:
    void Fields(Engine::FieldList& fields) override;
    void ProcessTweak(bool inverse) override;
    void Scale();

private:
    Engine::Vector3 _startScale{1, 1, 1}, _targetScale{1, 1, 1};
    float _duration = 5;
    Engine::Ref<Engine::Transform> _target;
};

// Starts a group of tweaks together.
class TweakController : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override { fields("tweakGroup", _tweakGroup); }
    void OnCreate() override;
    void Tweak(bool inverse);  // spare

    // Once in its life, when the first of them has ended.
    Engine::Event<> TweakCompleted;

private:
    void OnTweakCompleted();

    std::vector<Engine::Ref<BaseTweak>> _tweakGroup;
};

}  // namespace Vantor::Cubora
