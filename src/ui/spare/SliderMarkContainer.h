#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/SceneObject.h"

namespace Vantor::Cubora {

// Shows the first of a row of tick marks.
class SliderMarkContainer : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override { fields("marks", _marks); }
    void SetCount(int count);

private:
    std::vector<Engine::Ref<Engine::SceneObject>> _marks;
};

}  // namespace Vantor::Cubora
