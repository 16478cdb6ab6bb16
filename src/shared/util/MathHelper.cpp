#include "shared/util/MathHelper.h"

#include <cstdio>

#include "shared/util/Errors.h"

namespace Vantor::Orbweave {

float MathHelper::Clamp(float value, float min, float max) {
    if (min > max) {
        char message[96];
        std::snprintf(message, sizeof message, "%g must be greater of %g!", max, min);
        throw ArgumentError(message);
    }
    if (value > max) value = max;
    return value < min ? min : value;
}

}  // namespace Vantor::Orbweave
