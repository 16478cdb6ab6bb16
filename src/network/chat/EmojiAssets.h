#pragma once
#include <string>
#include <utility>
#include <vector>

#include "shared/types/Emoji.h"

namespace Vantor::Cubora {

// The emojis of the chat: what is typed for them, and the names of their pictures.
struct EmojiAssets {
    using Pairs = std::vector<std::pair<std::string, std::string>>;

    std::vector<Orbweave::Emoji> Emojis;

    // Without those that lack their picture. What is wrong is logged, and leaves the chat without emojis.
    static EmojiAssets Load();

    // In the list's order; the first emoji to claim a shortcut keeps it.
    Pairs ToShortcutResourceDictionary() const;
    // Each picture with the first shortcut of its first emoji.
    Pairs ToResourceShortcutDictionary() const;
};

// Puts pictures, as marks of rich text, where a shortcut stands. The text must be harmless already.
std::string ReplaceEmoji(const std::string& text);

}  // namespace Vantor::Cubora
