/*
 * Turns player numbers into codes in base 36 and back. Both ways use the same symbol table, so
 * changing its order would make existing codes mean other players.
 */
#include "network/PlayerCodes.h"

#include <string_view>

namespace Vantor::Cubora {

namespace {

constexpr std::string_view Symbols = "abcdefghijklmnopqrstuvwxyz0123456789";

constexpr int64_t Radix = Symbols.size();

constexpr size_t CustomerKeyLength = 6;

}  // namespace

// "ab" is read from its end: 1, then 1 * 36 + 0 = 36. On failure `id` is 0; an empty key gives 0
// and true.
bool Helper::CodePlayerId(const std::string& key, int64_t& id) {
    id = 0;
    int64_t value = 0;
    // From the most significant digit, so that an overflow shows.
    for (size_t i = key.size(); i-- > 0;) {
        const int digit = ToInt(key[i]);
        bool valid = digit >= 0 && !__builtin_mul_overflow(value, Radix, &value) &&
                     !__builtin_add_overflow(value, digit, &value);
        if (!valid) return false;
    }
    id = value;
    return true;
}

std::string Helper::DecodePlayerId(int64_t id) {
    std::string key;
    auto rest = static_cast<uint64_t>(id);
    // Pads with "a", the zero digit: 36 becomes "abaaaa".
    while (key.size() < CustomerKeyLength || rest > 0) {
        key += ToChar(static_cast<int>(rest % Radix));
        rest /= Radix;
    }
    return key;
}

int Helper::ToInt(char c) {
    const size_t digit = Symbols.find(c);
    return digit == Symbols.npos ? -1 : static_cast<int>(digit);
}

char Helper::ToChar(int n) {
    return Symbols.at(static_cast<size_t>(n));
}

}  // namespace Vantor::Cubora
