#pragma once

#include <string>

namespace Vantor::Cubora {

// What analytics know of a window.
class IWindow {
public:
    virtual ~IWindow() = default;

    virtual bool IsOpen() const = 0;
    virtual std::string WindowName() const = 0;
};

// Reports a window with a name that was closed and is open now.
void SendOpenWindowEvent(bool oldIsOpen, const IWindow& window);

}  // namespace Vantor::Cubora
