#pragma once

#include <string>

namespace Engine {

// Changes the letters A to Z only.
inline std::string LowerCase(std::string text) {
    for (char& c : text) {
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    }
    return text;
}

}  // namespace Engine
