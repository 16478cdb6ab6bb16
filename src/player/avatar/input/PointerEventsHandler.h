#pragma once
#include "engine/ui/Pointer.h"

namespace Vantor::Cubora {

// Tells when its widget is pressed and let go. Sliding off lets go too.
class PointerEventsHandler : public Engine::Component,
                             public Engine::IPointerDownHandler,
                             public Engine::IPointerUpHandler,
                             public Engine::IPointerExitHandler {
public:
    Engine::Event<> PointerDown, PointerUp;

    void OnPointerDown(Engine::PointerEvent& event) override { PointerDown.Raise(); }
    void OnPointerUp(Engine::PointerEvent& event) override { PointerUp.Raise(); }
    void OnPointerExit(Engine::PointerEvent& event) override { PointerUp.Raise(); }
};

}  // namespace Vantor::Cubora
