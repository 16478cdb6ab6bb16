#pragma once
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/maths/Maths.h"

namespace Engine {

// Stands for a picture in a parsed text.
inline constexpr char16_t PictureMark = 0xFFFC;

class Sprite;

// A text with its marks taken out: <color=name>, <color=#RRGGBB>, </color>, and <sprite=7> for the emoji "EmojiOne_7".
// Other marks are text like any other.
struct RichText {
    struct Span {
        int start, end;  // in UTF-16 units
        Color color;
    };
    struct Picture {
        int at;  // of the placeholder in the text
        Ref<Sprite> sprite;
    };
    std::u16string text;
    std::vector<Span> colors;
    std::vector<Picture> pictures;

    static RichText Parse(const std::string& marked);
    static RichText Plain(const std::string& text);
};

// Makes foreign text harmless inside rich text: its marks are shown as they stand.
std::string Escape(const std::string& text);

// Damaged bytes become U+FFFD.
std::u16string ToUtf16(const std::string& text);
std::string ToUtf8(std::u16string_view text);
// Half of a character beyond U+FFFF, or such a character whole.
constexpr bool IsSurrogate(char32_t character) {
    return character > 0xFFFF || (character >= 0xD800 && character < 0xE000);
}

}  // namespace Engine
