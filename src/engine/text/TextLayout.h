#pragma once
#include <memory>

#include "engine/text/Font.h"
#include "engine/text/RichText.h"

namespace Engine {

// A text broken into lines of placed glyphs: any script, either direction. Letters are shaped once; measuring and
// breaking again for another width or size is cheap. Places are in units of the interface, from the upper left, y down.
class TextLayout {
public:
    static constexpr int Picture = -2;  // in place of a face
    struct Glyph {
        int face;
        uint32_t id;
        Vector2 place;  // of its origin on the baseline
        int character;  // index in the text
    };
    struct Line {
        int first, end;   // glyphs
        int start, stop;  // characters, the line break left out
        float width;
        float baseline;
        float left = 0;
    };

    void SetText(RichText text, const std::string& font);
    const RichText& Text() const { return _text; }
    Engine::Font& Font() const { return *_font; }

    // Wraps at `width`; 0 keeps the text's own lines. The result's size is exact, with graphics or without.
    void Arrange(float size, float width, float lineSpacing = 1);
    const std::vector<Glyph>& Glyphs() const { return _glyphs; }
    const std::vector<Line>& Lines() const { return _lines; }
    Vector2 Size() const { return _bounds; }
    float FontSize() const { return _size; }
    float LineHeight() const { return _lineHeight; }
    // Moves each line to its place between left (0) and right (1). Without a side, lines start where their script does.
    void Align(float width, std::optional<float> side);
    // Whether its first letters run from right to left.
    bool RightToLeft() const { return _rightToLeft; }
    // Ends the text with "…" where it doesn't fit into so many lines of this width.
    void Shorten(float width, int lines);

    // For carets: the place of a character's start, and the character nearest to a place.
    Vector2 CaretAt(int character) const;
    int CharacterAt(Vector2 place) const;
    // The next place for a caret: whole letters with their marks.
    int Step(int character, int direction) const;

private:
    struct Shaped {
        int face;
        uint32_t id;
        float advance;  // lengths as fractions of the size
        Vector2 offset;
        int character;
    };
    struct Run {
        int start, end;   // characters
        int first, last;  // shaped glyphs, in the order in which they are seen
        bool rightToLeft;
    };
    void Shape();
    void ShapeRun(int start, int end, int face, uint32_t script, bool rightToLeft);
    void FindBreaks();
    void AddLine(int start, int end);
    float WidthOf(int start, int end) const;

    RichText _text;
    std::string _fontName;
    Engine::Font* _font = nullptr;
    struct Order;
    std::shared_ptr<Order> _order;  // of directions; null when all run from left to right
    std::vector<Shaped> _shaped;
    std::vector<Run> _runs;
    std::vector<float> _advances;  // sum up to each character
    std::vector<uint8_t> _breaks;  // by character: may break before it, must break before it
    bool _rightToLeft = false;

    float _size = 0, _lineHeight = 0;
    Vector2 _bounds;
    std::vector<Glyph> _glyphs;
    std::vector<Line> _lines;
};

}  // namespace Engine
