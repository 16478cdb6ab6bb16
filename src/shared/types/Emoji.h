#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Vantor::Orbweave {

// One chat emoji.
struct Emoji {
    using Texts = std::shared_ptr<const std::vector<std::string>>;

    std::string Key;         // its name
    Texts Shortcuts;         // what is typed to produce it
    std::string ResourceId;  // its picture

    // Equal are two with one name that share their shortcuts.
    friend bool operator==(const Emoji& a, const Emoji& b) { return a.Key == b.Key && a.Shortcuts == b.Shortcuts; }
};

}  // namespace Vantor::Orbweave

template <>
struct std::hash<Vantor::Orbweave::Emoji> {
    size_t operator()(const Vantor::Orbweave::Emoji& emoji) const {
        return std::hash<std::string>()(emoji.Key) * 397 ^ std::hash<const void*>()(emoji.Shortcuts.get());
    }
};
