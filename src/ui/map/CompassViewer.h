#pragma once
#include "engine/ui/Canvas.h"
#include "ui/map/CompassModel.h"

namespace Vantor::Cubora {

// The compass strip at the top of the HUD. Its model moves the letters and markers.
class CompassViewer : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnUpdate() override { _model.Update(); }

    void Init(IClientPlayerController& player) { _model.Init(player); }
    void Activate(bool active);

private:
    Engine::Ref<Engine::Canvas> _canvas;
    CompassStrip _strip;
    CompassModel _model{_strip};
};

}  // namespace Vantor::Cubora
