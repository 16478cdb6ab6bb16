/*
 * Loads the interface's theme on first use and looks up its colors and styles by name. All lookups
 * go through Get, and an unknown name gives a usable default instead of a failure.
 */
#include "engine/ui/Theme.h"

#include "engine/core/Loop.h"

namespace Engine {

namespace {
Ref<Theme> theme;
// The system exists only for its last callback, which drops the theme; the next Get loads it
// again.
[[maybe_unused]] const bool ThemeRegistered =
    RegisterSystem({Phase::Render, -20, nullptr, nullptr, [] { theme = nullptr; }});
}  // namespace

void ThemeColor::Fields(FieldList& fields) {
    fields("name", name)("color", color);
}

void TextStyle::Fields(FieldList& fields) {
    fields("name", name)("font", font)("size", size)("color", color)("lineSpacing", lineSpacing);
    fields("outline", outline)("outlineColor", outlineColor)("shadow", shadow)("shadowColor", shadowColor);
}

void Theme::Font::Fields(FieldList& fields) {
    fields("name", name)("files", files)("weight", weight);
}

void Theme::Fields(FieldList& fields) {
    fields("colors", _colors)("styles", _styles)("fonts", _fonts)("fontFolders", _fontFolders);
}

const Theme& Theme::Get() {
    if (!theme) {
        theme = Assets::Load<Theme>("UI/Theme");
        if (!theme) {
            Log::Error("The interface's theme is missing");
            // An empty theme stands in, so the reference is valid and the loading isn't tried
            // again on each call.
            theme = Make<Theme>();
        }
    }
    return *theme;
}

template <class T>
static const T& Find(const std::vector<T>& entries, const std::string& name) {
    for (const T& entry : entries) {
        if (entry.name == name) return entry;
    }
    static const T none{};
    // Each entry type has its own set, so a name missing among both colors and styles is logged
    // once for each.
    static std::unordered_set<std::string> told;
    if (told.insert(name).second) Log::Error("The theme has no \"" + name + "\"");
    return none;
}

Color Theme::ColorOf(const std::string& name) {
    const ThemeColor& found = Find(Get()._colors, name);
    // The empty name marks the default entry.
    return found.name.empty() ? Color::White : found.color;
}
const TextStyle& Theme::StyleOf(const std::string& name) {
    return Find(Get()._styles, name);
}

}  // namespace Engine
