#pragma once
#include "engine/core/Component.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Tween.h"

namespace Vantor::Cubora {

// A row of hearts, bites, shields or bubbles. It twitches at a change, and throbs while the value is low.
class StatBar : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override { fields("bar", _bar); }
    void OnUpdate() override;

    void Fill(float share) { _bar->SetFillAmount(share); }
    // The value changed: to one that is low, or not.
    void React(bool low);
    void SetLimit(bool limit);
    bool InLimit() const { return _limit; }

private:
    Engine::Ref<Engine::Image> _bar;
    Engine::Tween _twitch;
    bool _limit = false;
};

}  // namespace Vantor::Cubora
