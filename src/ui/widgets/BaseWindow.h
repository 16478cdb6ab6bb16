#pragma once
#include "engine/core/Component.h"

namespace Vantor::Cubora {

// A view that its owner shows and hides, past the panel manager and its history.
class BaseWindow : public Engine::Component {
public:
    bool IsOpen() const { return _isOpen; }
    virtual void Show();
    virtual void Hide();

private:
    void SetIsOpen(bool open);

    bool _isOpen = false;
};

}  // namespace Vantor::Cubora
