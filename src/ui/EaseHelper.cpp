/*
 * Bends a progress t into an eased one; except for the bell curve, the results run from 0 to 1.
 */
#include "ui/EaseHelper.h"

#include <cmath>

namespace Vantor::Cubora {

float EaseHelper::EaseFunc(float t, EaseType type) {
    float back = t - 1;
    switch (type) {
        case EaseType::Sqrt: return std::sqrt(t);
        case EaseType::Sqr: return 1 - back * back;
        case EaseType::Qubic: return back * back * back + 1;
        case EaseType::Quad: return 1 - back * back * back * back;
        // Both halves give 0.5 at the middle, so there is no jump.
        case EaseType::QubicInQubicOut: return t < 0.5f ? 4 * t * t * t : 4 * back * back * back + 1;
        case EaseType::SqrInSqrOut: return t < 0.5f ? 2 * t * t : 1 - 2 * back * back;
        // Rises to about 0.4 at t 0.5 and is almost 0 at both ends.
        case EaseType::NormalDistribution5: {
            float x = (t - 0.5f) * 10;
            return std::exp(-x * x / 2) / 2.5066283f;
        }
        default: return t;
    }
}

}  // namespace Vantor::Cubora
