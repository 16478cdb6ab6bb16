/*
 * Turns marked UTF-8 text into plain UTF-16 with lists of colored spans and pictures beside it.
 * Parse goes from one '<' to the next and copies the text between the marks it understands; a mark
 * it can't use stays in the text. Positions in the lists count UTF-16 units of the finished text,
 * not bytes of the input. Escape works the other way and breaks up what Parse would take for a
 * mark.
 */
#include "engine/text/RichText.h"

#include <unicode/ustring.h>

#include "engine/graphics/Sprite.h"
#include "engine/resources/Assets.h"
#include "engine/text/LowerCase.h"

namespace Engine {

namespace {

// Escape looks for these, so they must cover the marks that Parse knows.
const char* const tagNames[]{"<color=", "</color>", "<sprite="};

std::optional<Color> ParseColor(std::string text) {
    static const std::unordered_map<std::string, Color32> names{
        {"black", {0, 0, 0}},       {"blue", {64, 128, 255}},   {"brown", {165, 82, 42}},  {"cyan", {0, 255, 255}},
        {"green", {64, 208, 64}},   {"grey", {128, 128, 128}},  {"gray", {128, 128, 128}}, {"lime", {0, 255, 0}},
        {"magenta", {255, 0, 255}}, {"orange", {255, 165, 0}},  {"pink", {255, 160, 200}}, {"purple", {160, 64, 208}},
        {"red", {255, 64, 64}},     {"white", {255, 255, 255}}, {"yellow", {255, 235, 4}}};
    std::erase(text, '"');
    text = LowerCase(std::move(text));
    if (auto named = names.find(text); named != names.end()) return Color(named->second);
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return std::nullopt;
    // Checked before stoul, which would throw without a digit and stop quietly at a wrong letter.
    if (text.find_first_not_of("0123456789abcdef", 1) != std::string::npos) return std::nullopt;
    auto value = static_cast<uint32_t>(std::stoul(text.substr(1), nullptr, 16));
    // "#ff8000" is 0xFF8000 and becomes 0xFF8000FF, which splits into 255, 128, 0 and 255.
    if (text.size() == 7) value = value << 8 | 255;
    return Color(Color32(value >> 24, value >> 16 & 255, value >> 8 & 255, value & 255));
}

// Only the text is put in lower case, so the tag must be given that way.
bool StartsWith(const std::string& text, size_t at, const char* tag) {
    for (; *tag; tag++, at++) {
        if (at >= text.size() || std::tolower(static_cast<unsigned char>(text[at])) != *tag) return false;
    }
    return true;
}

}  // namespace

std::u16string ToUtf16(const std::string& text) {
    // No UTF-8 sequence has more UTF-16 units than bytes: four bytes make two units, shorter ones
    // make one.
    std::u16string out(text.size(), 0);
    int32_t length = 0;
    UErrorCode status = U_ZERO_ERROR;
    u_strFromUTF8WithSub(out.data(), static_cast<int32_t>(out.size()), &length, text.data(),
                         static_cast<int32_t>(text.size()), 0xFFFD, nullptr, &status);
    out.resize(U_SUCCESS(status) ? length : 0);
    return out;
}

std::string ToUtf8(std::u16string_view text) {
    // One unit needs at most three bytes; a pair of surrogates needs four for its two.
    std::string out(text.size() * 3, 0);
    int32_t length = 0;
    UErrorCode status = U_ZERO_ERROR;
    u_strToUTF8WithSub(out.data(), static_cast<int32_t>(out.size()), &length, text.data(),
                       static_cast<int32_t>(text.size()), 0xFFFD, nullptr, &status);
    out.resize(U_SUCCESS(status) ? length : 0);
    return out;
}

RichText RichText::Plain(const std::string& text) {
    return {ToUtf16(text), {}, {}};
}

RichText RichText::Parse(const std::string& marked) {
    RichText rich;
    std::vector<size_t> open;  // spans that wait for their end
    size_t from = 0;
    // Moves the pending text up to `to` into the result and returns the new length, which is the
    // position of whatever comes next. Pieces are cut at brackets, so no character is split.
    auto take = [&](size_t to) {
        rich.text += ToUtf16(marked.substr(from, to - from));
        return static_cast<int>(rich.text.size());
    };
    for (size_t at = marked.find('<'); at != std::string::npos; at = marked.find('<', at + 1)) {
        size_t end = marked.find('>', at);
        if (end == std::string::npos) break;
        // In a short mark such as <b> the end comes before at + 7; without the limit, end - start
        // would wrap around.
        size_t start = std::min(at + std::strlen("<color="), end);
        std::string value = marked.substr(start, end - start);
        if (StartsWith(marked, at, "</color>")) {
            if (open.empty()) continue;
            // Closes the span opened last, so colors can be nested. "a<color=red>b</color>" gives
            // "ab" with a span from 1 to 2.
            rich.colors[open.back()].end = take(at);
            open.pop_back();
        } else if (StartsWith(marked, at, "<color=")) {
            auto color = ParseColor(value);
            if (!color) continue;
            open.push_back(rich.colors.size());
            rich.colors.push_back({take(at), -1, *color});
        } else if (StartsWith(marked, at, "<sprite=")) {
            std::string number = marked.substr(at + 8, end - at - 8);
            auto atlas = Assets::Load<Atlas>("Emoji/EmojiOne");
            auto sprite = atlas ? atlas->Find("EmojiOne_" + number) : nullptr;
            if (!sprite) continue;
            // The position must be taken before the placeholder is added, as it is the
            // placeholder's own.
            rich.pictures.push_back({take(at), sprite});
            rich.text += PictureMark;
        } else {
            continue;
        }
        // Reached only by marks that were understood. After a `continue`, `from` stays behind and
        // the mark is copied as text.
        from = end + 1;
        at = end;
    }
    int length = take(marked.size());
    // Colors that were never closed last to the end of the text.
    for (size_t span : open) rich.colors[span].end = length;
    return rich;
}

// An invisible character behind the bracket keeps a mark from being one.
std::string Escape(const std::string& text) {
    std::string safe;
    for (size_t i = 0; i < text.size(); i++) {
        safe += text[i];
        if (text[i] != '<') continue;
        for (const char* tag : tagNames) {
            if (StartsWith(text, i, tag)) {
                safe += "\u2060";
                break;
            }
        }
    }
    return safe;
}

}  // namespace Engine
