#pragma once
#include "engine/resources/Assets.h"

namespace Engine {

// How a kind of text looks. Widths and shifts are fractions of the text's size.
struct TextStyle {
    std::string name, font;
    float size = 32;
    Color color = Color::White;
    float outline = 0;
    Color outlineColor = Color::Black;
    Vector2 shadow;
    Color shadowColor = Color::Clear;
    float lineSpacing = 1;
    void Fields(FieldList& fields);
};

struct ThemeColor {
    std::string name;
    Color color;
    void Fields(FieldList& fields);
};

// The interface's look: "UI/Theme.json".
class Theme final : public DataAsset {
public:
    void Fields(FieldList& fields) override;

    static const Theme& Get();
    // White, and an error in the log, for unknown names.
    static Color ColorOf(const std::string& name);
    static const TextStyle& StyleOf(const std::string& name);

    // Fonts of one look for all scripts; the first that has a character draws it. Looked up in the asset folder first.
    struct Font {
        std::string name;
        std::vector<std::string> files;  // "X.ttf", or "X.ttc#2" for the third font inside
        float weight = 0;                // thickens the letters, as a fraction of their size
        void Fields(FieldList& fields);
    };
    const std::vector<Font>& Fonts() const { return _fonts; }
    const std::vector<std::string>& FontFolders() const { return _fontFolders; }

private:
    std::vector<ThemeColor> _colors;
    std::vector<TextStyle> _styles;
    std::vector<Font> _fonts;
    std::vector<std::string> _fontFolders;
};

}  // namespace Engine
