#pragma once
#include <string>
#include <string_view>

namespace Vantor::Cubora {

// A text as a value in an address or a form: all but letters, digits and !'()*-._~ is written as its bytes, "%20".
inline std::string EscapeUriData(std::string_view text) {
    constexpr std::string_view Marks = "!'()*-._~", Digits = "0123456789ABCDEF";
    std::string escaped;
    for (const unsigned char c : text) {
        const bool plain = (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') ||
                           Marks.find(char(c)) != Marks.npos;
        escaped += plain ? std::string(1, char(c)) : std::string{'%', Digits[c / 16], Digits[c % 16]};
    }
    return escaped;
}

}  // namespace Vantor::Cubora
