/*
 * Turns the tests' hex notation into bytes and back, so that expected messages can be written
 * compactly and compared as readable text.
 */
#pragma once

#include <cstdint>
#include <cstdio>
#include <string>
#include <string_view>
#include <vector>

using Bytes = std::vector<uint8_t>;

// "01 FF" as bytes. A text in quotes stands for its characters, "x12" after a byte for twelve of it.
inline Bytes FromHex(std::string_view text) {
    Bytes bytes;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == ' ') continue;
        if (text[i] == '\'') {
            while (text.at(++i) != '\'') bytes.push_back(static_cast<uint8_t>(text[i]));
        } else if (text[i] == 'x') {
            size_t digits = 0;
            int times = std::stoi(std::string(text.substr(i + 1)), &digits);
            // One copy is there already, so 00x8 adds seven. A byte has to come first.
            bytes.insert(bytes.end(), static_cast<size_t>(times) - 1, uint8_t{bytes.back()});
            // Stops on the last digit; the loop steps past it.
            i += digits;
        } else {
            bytes.push_back(static_cast<uint8_t>(std::stoi(std::string(text.substr(i, 2)), nullptr, 16)));
            ++i;
        }
    }
    return bytes;
}

// The space after the last byte lets results be joined with more notation.
inline std::string ToHex(const Bytes& bytes) {
    std::string text;
    for (uint8_t byte : bytes) {
        char digits[4];
        std::snprintf(digits, sizeof digits, "%02X ", byte);
        text += digits;
    }
    return text;
}
