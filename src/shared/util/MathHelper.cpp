/*
 * Limits a number to a range; not-a-number passes through as value, because comparisons with it
 * are false.
 */
#include "shared/util/MathHelper.h"

#include "shared/util/Errors.h"

namespace Vantor::Orbweave {

float MathHelper::Clamp(float value, float min, float max) {
    if (min > max) throw ArgumentError("<max> must be greater of <min>!");
    if (value > max) value = max;
    return value < min ? min : value;
}

}  // namespace Vantor::Orbweave
