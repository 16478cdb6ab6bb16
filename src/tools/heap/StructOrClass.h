#pragma once
#include <cstddef>
#include <string>
#include <typeinfo>
#include <vector>

namespace Vantor::Cubora {

// One object, or several of a class, in the tree of what holds the game's memory.
struct StructOrClass {
    static constexpr size_t CHILD_MIN_SIZE = 8192;

    std::string Identifier, ParsedType;
    size_t Size = 0;       // bytes, with its children
    size_t ArraySize = 0;  // how many there are; 0 for a single object
    std::vector<StructOrClass> Children;

    // Its lines and those of its larger children, the largest first.
    std::string Text(const std::string& indent = "") const;
    std::string ChildrensText(const std::string& indent) const;
};

}  // namespace Vantor::Cubora
