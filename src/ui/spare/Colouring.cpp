/*
 * Colours a graphic once, when its object is created, so later changes to the colour type aren't
 * picked up.
 */
#include "ui/spare/Colouring.h"

#include "engine/ui/Graphic.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(Colouring);

void Colouring::OnCreate() {
    if (auto graphic = GetComponent<Engine::Graphic>()) {
        return graphic->SetColor(IServiceLocator::Current().ColoursDatabase()->Find(_colourType));
    }
    // Reached only when the object has no graphic, as the branch above returns.
    DebugVantor::LogError("Could not find maskable graphic! " + GetObject().Name(), DebugVantor::LogCategory::Any,
                          this);
}

}  // namespace Vantor::Cubora
