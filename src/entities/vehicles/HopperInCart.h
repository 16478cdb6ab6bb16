#pragma once

#include "engine/maths/Maths.h"
#include "tileentities/Hopper.h"

namespace Vantor::Cubora {

// The hopper of a cart: it never waits, and hands nothing on by itself.
class HopperInCart : public Hopper {
public:
    HopperInCart(IServiceLocator& container, Vector3i position, std::string blockName = "",
                 Direction face = Direction::Down);

    UIElement DefaultUIElement() const override;
    int HopperDelay() const override { return 0; }

    // Its cart is there now; it connects to the container above.
    void Update(Engine::Vector3 realPos);
    // As much as fits, of an item that lies in the cart or on the block above it.
    void Suck(DropableItem& item);

private:
    IServiceLocator& _locator;
    Engine::Vector3 _realPos;
};

}  // namespace Vantor::Cubora
