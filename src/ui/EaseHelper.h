#pragma once
#include <cstdint>

namespace Vantor::Cubora {

enum class EaseType : int32_t {
    Linear = 0,
    Sqrt = 1,
    Sqr = 2,
    Qubic = 3,
    Quad = 4,
    QubicInQubicOut = 5,
    SqrInSqrOut = 6,
    LinearInverse = 7,  // the same as Linear
    NormalDistribution5 = 8,
};

namespace EaseHelper {
// `t` from 0 to 1.
float EaseFunc(float t, EaseType type);
}  // namespace EaseHelper

}  // namespace Vantor::Cubora
