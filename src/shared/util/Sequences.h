#pragma once

#include <cstdint>
#include <ranges>
#include <vector>

namespace Vantor::Orbweave::Utils {

// The element n times, without storing it n times; never for n below 1.
template <class T>
auto RepN(T element, int32_t n) {
    return std::views::iota(0, n > 0 ? n : 0) | std::views::transform([element](int32_t) { return element; });
}

template <std::ranges::input_range Sequence>
auto ToList(Sequence&& sequence) {
    std::vector<std::ranges::range_value_t<Sequence>> list;
    for (auto&& element : sequence) list.push_back(element);
    return list;
}

template <class T>
std::vector<T> AsList(const T& element, int32_t n) {
    return ToList(RepN(element, n));
}
template <class T>
std::vector<T> AsArray(const T& element, int32_t n) {
    return AsList(element, n);
}

}  // namespace Vantor::Orbweave::Utils
