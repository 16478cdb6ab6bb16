#pragma once

#include <utility>

#include "frame/RandomManager.h"

namespace Vantor::Cubora {

// Puts the list into random order.
template <class List>
List& Shuffle(List& list) {
    for (size_t left = list.size(); left > 1; --left) {
        size_t chosen = static_cast<size_t>(RandomManager::Next(static_cast<int32_t>(left)));
        if (chosen != left - 1) std::swap(list[chosen], list[left - 1]);
    }
    return list;
}

// Any of them; there must be one.
template <class List>
auto& GetRandom(List& list) {
    return list.at(static_cast<size_t>(RandomManager::Next(static_cast<int32_t>(list.size()))));
}

}  // namespace Vantor::Cubora
