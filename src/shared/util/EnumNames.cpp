/*
 * Splits an enumeration's member list, as text, into names and values and answers lookups both
 * ways. The constructor fills a list and two maps once, and the const lookups only read them.
 * Names are stored as views into the text given, so that text must outlive the object.
 */
#include "shared/util/EnumNames.h"

#include <charconv>

namespace Vantor::Orbweave {

namespace {

std::string_view Trimmed(std::string_view text) {
    size_t first = text.find_first_not_of(' ');
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(' ') - first + 1);
}

std::optional<int64_t> Number(std::string_view text) {
    int64_t value = 0;
    // The whole text must be one number in range: "12x" stops early and gives nothing, as does an
    // empty text.
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}

}  // namespace

EnumNames::EnumNames(std::string_view membersText) {
    int64_t next = 0;
    while (!membersText.empty()) {
        size_t comma = membersText.find(',');
        std::string_view member = Trimmed(membersText.substr(0, comma));
        membersText = comma == std::string_view::npos ? std::string_view() : membersText.substr(comma + 1);
        // A comma after the last member leaves an empty piece.
        if (member.empty()) continue;
        size_t sign = member.find('=');
        if (sign != std::string_view::npos) {
            std::optional<int64_t> value = Number(Trimmed(member.substr(sign + 1)));
            if (!value) throw std::logic_error("NAMED_ENUM takes decimal values only: " + std::string(member));
            next = *value;
        }
        std::string_view name = Trimmed(member.substr(0, sign));
        _members.push_back({name, next});
        // With "A = 1, B = 1" both names give 1, but Name(1) gives A, because emplace keeps the
        // first entry.
        _values.emplace(name, next);
        _names.emplace(next, name);
        // "A = 3, B" gives B the value 4.
        ++next;
    }
}

std::string_view EnumNames::Name(int64_t value) const {
    auto found = _names.find(value);
    return found == _names.end() ? std::string_view() : found->second;
}

std::optional<int64_t> EnumNames::Value(std::string_view text) const {
    auto found = _values.find(text);
    return found == _values.end() ? Number(text) : found->second;
}

std::string EnumNames::Text(int64_t value) const {
    std::string_view name = Name(value);
    return name.empty() ? std::to_string(value) : std::string(name);
}

}  // namespace Vantor::Orbweave
