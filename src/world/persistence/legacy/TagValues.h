#pragma once
#include "common/nbt/NbtTag.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Errors.h"

namespace Vantor::Cubora {

// The member of an enumeration that a text tag names. Throws FormatError without one.
template <class Enum>
Enum EnumOfTag(const NbtCompound& tags, std::string_view name) {
    const std::string& text = tags.At(name).StringValue();
    if (const auto value = Orbweave::ParseEnum<Enum>(text)) return *value;
    throw Orbweave::FormatError("\"" + text + "\" is no " + std::string(name));
}

// Nothing happens without the list.
void ForEachCompound(const NbtCompound& tags, std::string_view list, const auto& read) {
    if (const NbtTag* found = tags.Find(list))
        for (const NbtTag& element : found->AsList()) read(element.AsCompound());
}

}  // namespace Vantor::Cubora
