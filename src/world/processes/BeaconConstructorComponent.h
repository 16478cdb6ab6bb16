#pragma once

namespace Vantor::Cubora {

// Tells which blocks a beacon can stand on.
class BeaconConstructorComponent {
public:
    BeaconConstructorComponent();
};

}  // namespace Vantor::Cubora
