/*
 * Prints a tree of memory holders as indented lines. Text writes one object and calls
 * ChildrensText, which calls Text again for each child that is large enough, four spaces deeper
 * each time.
 */
#include "tools/heap/StructOrClass.h"

#include <fmt/format.h>

#include <algorithm>

namespace Vantor::Cubora {

std::string StructOrClass::Text(const std::string& indent) const {
    // A group of three shows as "(Chunk:3)", a single object without a number.
    const std::string count = ArraySize ? fmt::format(":{}", ArraySize) : "";
    return fmt::format("{}{} ({}{}) : {}\n", indent, Identifier, ParsedType, count, Size) +
           ChildrensText(indent + "    ");
}

std::string StructOrClass::ChildrensText(const std::string& indent) const {
    std::vector<const StructOrClass*> large;
    for (const StructOrClass& child : Children)
        if (child.Size >= CHILD_MIN_SIZE) large.push_back(&child);
    std::ranges::stable_sort(large, std::greater(), &StructOrClass::Size);
    std::string text;
    for (const StructOrClass* child : large) text += child->Text(indent);
    return text;
}

}  // namespace Vantor::Cubora
