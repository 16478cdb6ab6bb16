#pragma once

namespace Vantor::Cubora {

// Turns fingers and keys into what the player does.
class IInputController {
public:
    virtual ~IInputController() = default;
    virtual bool InGameplay() const = 0;
    virtual void SetInGameplay(bool value) = 0;
};

}  // namespace Vantor::Cubora
