/*
 * Reads the chat's emoji table from a JSON text, checks each row against a picture atlas, and puts
 * sprite marks where shortcuts stand in a text. The rows keep their order on the way through the
 * two flattened lists, and that order decides which emoji wins. The replacing function builds its
 * own table on first use and keeps it for later calls.
 */
#include "network/chat/EmojiAssets.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/graphics/Sprite.h"
#include "engine/resources/Assets.h"
#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

constexpr std::string_view Prefix = "EmojiOne_";

// Drops a pair whose key is there already. The search is linear, since a vector keeps the order of
// the rows, which a map would lose.
static void AddNew(EmojiAssets::Pairs& pairs, const std::string& key, const std::string& value) {
    if (std::ranges::count(pairs, key, &EmojiAssets::Pairs::value_type::first) == 0) pairs.emplace_back(key, value);
}

EmojiAssets EmojiAssets::Load() {
    EmojiAssets assets;
    try {
        const auto pictures = Engine::Assets::Load<Engine::Atlas>("Emoji/EmojiOne");
        if (!pictures) throw std::runtime_error("Can't find emoji!");
        const auto table = nlohmann::json::parse(Engine::Assets::LoadText("Emoji/Emoji").value_or(""));
        for (const auto& row : table.at("Emojis")) {
            const std::string picture = row.at("ResourceId");
            if (!pictures->Find(picture)) {
                DebugVantor::LogError("Can't find resource for emoji " + picture);
                continue;
            }
            const auto shortcuts = std::make_shared<std::vector<std::string>>(row.at("Shortcuts"));
            assets.Emojis.push_back({row.at("Key"), shortcuts, picture});
        }
    } catch (const std::exception&) {
        // Rows read before the exception stay in the list; those after the broken one are lost.
        DebugVantor::LogException();
    }
    return assets;
}

EmojiAssets::Pairs EmojiAssets::ToShortcutResourceDictionary() const {
    Pairs pairs;
    for (const Orbweave::Emoji& emoji : Emojis)
        for (const std::string& shortcut : *emoji.Shortcuts) AddNew(pairs, shortcut, emoji.ResourceId);
    return pairs;
}

EmojiAssets::Pairs EmojiAssets::ToResourceShortcutDictionary() const {
    Pairs pairs;
    for (const Orbweave::Emoji& emoji : Emojis)
        if (!emoji.Shortcuts->empty()) AddNew(pairs, emoji.ResourceId, emoji.Shortcuts->front());
    return pairs;
}

std::string ReplaceEmoji(const std::string& text) {
    static EmojiAssets::Pairs marks;
    // An empty table counts as not loaded, so after a failed load the next call tries again.
    if (marks.empty()) {
        marks = EmojiAssets::Load().ToShortcutResourceDictionary();
        // Cuts by length, without comparing the letters: "EmojiOne_12" becomes "<sprite=12>". A
        // name shorter than the prefix makes substr throw.
        for (auto& [shortcut, mark] : marks) mark = "<sprite=" + mark.substr(Prefix.size()) + ">";
    }
    const auto isDigit = [&](size_t at) { return at < text.size() && text[at] >= '0' && text[at] <= '9'; };
    std::string replaced;
    for (size_t at = 0; at < text.size();) {
        // The first match in the table's order wins, not the longest. If ":)" is listed before
        // ":))", the text ":))" becomes a picture and a ")".
        const auto found = std::ranges::find_if(marks, [&](const auto& mark) {
            const size_t end = at + mark.first.size();
            // "12:30" is a time.
            return text.compare(at, mark.first.size(), mark.first) == 0 && !(isDigit(end - 1) && isDigit(end));
        });
        // A picture skips its whole shortcut, and the inserted mark isn't searched again. Other
        // text is copied byte by byte, which leaves UTF-8 intact.
        replaced += found == marks.end() ? text.substr(at, 1) : found->second;
        at += found == marks.end() ? 1 : found->first.size();
    }
    return replaced;
}

}  // namespace Vantor::Cubora
