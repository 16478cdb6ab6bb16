/*
 * Computes ShellSort's gaps in ascending order, as the sort takes the widest from the back.
 */
#include "ui/shop/ShellSort.h"

namespace Vantor::Cubora {

std::vector<size_t> Helper::GenerateIntervals(size_t n) {
    if (n < 2) return {};
    std::vector<size_t> gaps{1};
    // For n = 30 only 27 fits, giving 1, 4; for n = 100 also 81, giving 1, 4, 13.
    for (size_t elements = 27; elements <= n; elements *= 3) gaps.push_back(3 * gaps.back() + 1);
    return gaps;
}

}  // namespace Vantor::Cubora
