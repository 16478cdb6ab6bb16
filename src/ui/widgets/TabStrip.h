#pragma once
#include "engine/ui/ScrollView.h"

namespace Vantor::Cubora {

// A bar of tabs that scrolls sideways, with arrows that hint at more to either side.
class TabStrip : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    void SetState(bool shown) { GetObject().SetActive(shown); }
    // Scrolls to the start.
    void Reset();

private:
    void ShowArrows(Engine::Vector2 position);

    Engine::Ref<Engine::SceneObject> _leftArrow, _rightArrow;
    Engine::Ref<Engine::ScrollView> _scrollRect;
};

}  // namespace Vantor::Cubora
