#pragma once

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// The way that an action has its creature walk.
class CreatureActionPathBlock {
public:
    Vector3i FinalPosition() const { return _finalPosition; }

private:
    Vector3i _finalPosition;
};

}  // namespace Vantor::Cubora
