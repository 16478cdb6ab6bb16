#pragma once
#include <cstdint>

namespace Vantor::Cubora {

// The shapes of screens, for panels that are laid out differently on some.
namespace AspectRatioHelper {
enum class AspectRatio : int32_t {
    Undefined = 0,
    AspectRatio_4_3 = 1,
    AspectRatio_16_9 = 2,
    AspectRatio_16_10 = 3,
    AspectRatio_3_2 = 4,
    AspectRatio_18_9 = 5,
    AspectRatio_5_3 = 6,
    AspectRatio_19_9 = 7,
};
double GetAspectRatioRaw();
// The nearest to the screen's.
AspectRatio GetAspectRatio();
AspectRatio NearestTo(double ratio);
}  // namespace AspectRatioHelper

}  // namespace Vantor::Cubora
