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

}  // namespace Vantor::Cubora
