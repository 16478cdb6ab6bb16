/*
 * Divides the screen's width by its height and picks the listed shape whose ratio differs least
 * from it.
 */
#include "ui/AspectRatioHelper.h"

#include <cmath>
#include <iterator>

#include "engine/platform/Device.h"

namespace Vantor::Cubora {

double AspectRatioHelper::GetAspectRatioRaw() {
    return static_cast<double>(Engine::Device::ScreenWidth()) / Engine::Device::ScreenHeight();
}

AspectRatioHelper::AspectRatio AspectRatioHelper::GetAspectRatio() {
    return NearestTo(GetAspectRatioRaw());
}

AspectRatioHelper::AspectRatio AspectRatioHelper::NearestTo(double ratio) {
    constexpr double Ratios[] = {1.333, 1.777, 1.6, 1.5, 2, 1.666, 2.111};  // in the order of their names
    size_t nearest = 0;
    for (size_t i = 1; i < std::size(Ratios); i++) {
        // At 1.7 the differences are 0.077 for 1.777, 0.1 for 1.6 and 0.034 for 1.666, so index 5
        // wins. On a tie the earlier one stays.
        if (std::fabs(Ratios[i] - ratio) < std::fabs(Ratios[nearest] - ratio)) nearest = i;
    }
    // The enum has Undefined at 0, so index 5 becomes 6, AspectRatio_5_3.
    return static_cast<AspectRatio>(nearest + 1);
}

}  // namespace Vantor::Cubora
