#pragma once

namespace Vantor::Cubora {

// A part that is plugged into an entity, such as its flames.
class IVantorComponent {
public:
    virtual ~IVantorComponent() = default;
    virtual void Dispose() = 0;
};

}  // namespace Vantor::Cubora
