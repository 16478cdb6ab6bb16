#pragma once

#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

// Names and values of one enumeration that was declared with NAMED_ENUM.
class EnumNames {
public:
    struct Member {
        std::string_view Name;
        int64_t Value;
    };

    explicit EnumNames(std::string_view membersText);

    // In order of declaration.
    const std::vector<Member>& Members() const { return _members; }
    // Empty when no member has the value.
    std::string_view Name(int64_t value) const;
    // A member's name, or digits.
    std::optional<int64_t> Value(std::string_view text) const;
    // The name, or the digits of a value that has none.
    std::string Text(int64_t value) const;

private:
    std::vector<Member> _members;
    std::unordered_map<std::string_view, int64_t> _values;
    std::unordered_map<int64_t, std::string_view> _names;
};

template <class E>
const EnumNames& NamesOf() {
    static const EnumNames names(MembersText(E{}));
    return names;
}

template <class E>
requires std::is_enum_v<E> std::string_view NameOf(E value) {
    return NamesOf<E>().Name(static_cast<int64_t>(value));
}

template <class E>
requires std::is_enum_v<E> std::string ToString(E value) {
    return NamesOf<E>().Text(static_cast<int64_t>(value));
}

// Reads what ToString writes; nothing for an unknown name or a number beyond the enumeration's width.
template <class E>
std::optional<E> ParseEnum(std::string_view text) {
    using Limits = std::numeric_limits<std::underlying_type_t<E>>;
    std::optional<int64_t> value = NamesOf<E>().Value(text);
    if (!value || *value < int64_t{Limits::min()} || *value > int64_t{Limits::max()}) return std::nullopt;
    return static_cast<E>(*value);
}

// Every member's value in order of declaration.
template <class E>
std::vector<E> ValuesOf() {
    std::vector<E> values;
    for (const EnumNames::Member& member : NamesOf<E>().Members()) values.push_back(static_cast<E>(member.Value));
    return values;
}

}  // namespace Vantor::Orbweave
