#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <string>
#include <vector>

#include "shared/util/Utils.h"
#include "world/processes/CollectionsExtension.h"

namespace Vantor::Cubora::Utils {

// Lists that may be missing: two missing ones are equal.
template <class List>
bool DoElementsEqual(const List* a, const List* b) {
    return a == b || (a && b && *a == *b);
}

// In their order, without the missing ones.
template <class Actions, class... Args>
void RaiseActions(const Actions& actions, const Args&... args) {
    for (const auto& action : actions) Orbweave::Utils::RaiseAction(action, args...);
}

template <class T>
void Swap(T& left, T& right) {
    std::swap(left, right);
}

// Any of them; an empty list throws.
template <class List>
auto& GetRandom(List& list) {
    return Cubora::GetRandom(list);
}

// Row by row.
template <class Rows>
auto ToOneDimArray(const Rows& rows) {
    std::vector<std::remove_cvref_t<decltype(rows[0][0])>> flat;
    for (const auto& row : rows) flat.insert(flat.end(), std::begin(row), std::end(row));
    return flat;
}

// For logs: "null" for what is missing.
template <class Pointer>
std::string ToStr(const Pointer& object) {
    return object ? object->ToString() : "null";
}

}  // namespace Vantor::Cubora::Utils
