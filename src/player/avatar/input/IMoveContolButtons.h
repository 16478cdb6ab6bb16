#pragma once

namespace Vantor::Cubora {

class MoveControlButtonsBase;

// Lets a panel lend its direction buttons to the input.
class IMoveContolButtons {
public:
    virtual ~IMoveContolButtons() = default;
    virtual void Subscribe(MoveControlButtonsBase& buttons) = 0;
    virtual void Unsubscribe(MoveControlButtonsBase& buttons) = 0;
};

}  // namespace Vantor::Cubora
