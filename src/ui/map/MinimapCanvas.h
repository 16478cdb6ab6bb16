#pragma once
#include "engine/ui/RectTransform.h"

namespace Vantor::Cubora {

// What lies over the map. It is a canvas of its own, since the map is drawn after the panels.
class MinimapCanvas : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

private:
    void AdjustForBanner();

    Engine::Ref<Engine::RectTransform> _parent;
};

}  // namespace Vantor::Cubora
