#pragma once
#include "engine/core/Component.h"
#include "engine/ui/Selectable.h"

namespace Vantor::Cubora {

// Offers a video for coins. The button's parent is shown only while there is one to watch.
class FreeCoinsButton : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override { fields("button", _button); }
    void OnStart() override;

private:
    void Init();
    void DetachEvents();
    void ActivateRewardedVideoButton();

    Engine::Ref<Engine::Button> _button;
    Engine::Subscriber _offers;  // follows advertising and network while a scene's services are there
};

}  // namespace Vantor::Cubora
