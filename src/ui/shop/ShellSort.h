#pragma once
#include <concepts>
#include <cstddef>
#include <memory>
#include <vector>

namespace Vantor::Cubora {

// What Helper::ShellSort can sort: `CheckIfLessThen` tells whether it belongs before another.
template <class T>
concept ISortElement = requires(const T& a, const T& b) {
    { a.CheckIfLessThen(b) } -> std::convertible_to<bool>;
};

namespace Helper {

// The gaps for sorting n elements: 1, 4, 13 …
std::vector<size_t> GenerateIntervals(size_t n);
// In place. Equal ones change places, always alike.
template <ISortElement T>
std::vector<std::shared_ptr<T>>& ShellSort(std::vector<std::shared_ptr<T>>& list) {
    for (std::vector<size_t> gaps = GenerateIntervals(list.size()); !gaps.empty(); gaps.pop_back()) {
        const size_t gap = gaps.back();
        for (size_t start = 0; start < gap; start++) {
            for (size_t a = start + gap; a < list.size(); a += gap) {
                for (size_t b = a; b >= gap && list[b]->CheckIfLessThen(*list[b - gap]); b -= gap)
                    std::swap(list[b], list[b - gap]);
            }
        }
    }
    return list;
}

}  // namespace Helper

}  // namespace Vantor::Cubora
