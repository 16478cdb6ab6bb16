#pragma once

#include <stack>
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

// False, and the default value, for an empty stack.
template <class T, class Container>
bool TryPeek(const std::stack<T, Container>& stack, T& value) {
    value = stack.empty() ? T{} : stack.top();
    return !stack.empty();
}
template <class T, class Container>
bool TryPop(std::stack<T, Container>& stack, T& value) {
    if (!TryPeek(stack, value)) return false;
    stack.pop();
    return true;
}

// Any of them; there must be one.
template <class List>
auto& GetRandom(List& list) {
    return list.at(static_cast<size_t>(RandomManager::Next(static_cast<int32_t>(list.size()))));
}

}  // namespace Vantor::Cubora
