#pragma once
#include "engine/text/TextLayout.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Theme.h"

namespace Engine {

// Whatever holds a text that can be read and written.
struct IHasText {
    virtual ~IHasText() = default;
    virtual const std::string& GetText() const = 0;
    virtual void SetText(const std::string& text) = 0;
};

// A label. Its looks come from a style of the theme; size and colour can be its own. Rich only on demand: names and
// chat come from strangers (see Escape). Prefers the room that its text takes.
class Text final : public Graphic, public ILayoutElement, public IHasText {
public:
    enum class Overflow { Show, Ellipsis };

    Text();
    void Fields(FieldList& fields) override;
    void OnCreate() override;
    void OnEnable() override;

    // Reads back exactly as it was written.
    const std::string& GetText() const override { return _text; }
    void SetText(const std::string& text) override;
    const std::string& Style() const { return _style; }
    void SetStyle(const std::string& style);
    float FontSize() const;
    void SetAlignment(Alignment alignment);
    void SetRich(bool rich);
    void SetWraps(bool wraps);

    // Of the whole text in lines as long as they are, or wrapped at a width.
    Vector2 PreferredSize(float width = 0) const;
    // As it stands in its rectangle now.
    const TextLayout& Arranged() const;
    // Of the arranged text's upper left corner, in the rectangle's space.
    Vector2 Origin() const;

    LayoutWish WidthWish() const override;
    LayoutWish HeightWish(float width) const override;
    void Paint(Painter& painter) override;
    Rect PaintedArea() const override;

private:
    void Restart();
    const TextStyle& GetStyle() const;
    TextLayout& Shaped() const;
    void PaintGlyphs(Painter& painter, float outline, Vector2 shift, const Color* only) const;

    std::string _text, _style = "Body";
    float _fontSize = 0;     // 0: the style's
    float _minFontSize = 0;  // shrinks down to this to fit; 0: never
    Alignment _alignment = Alignment::Left;
    Overflow _overflow = Overflow::Show;
    bool _rich = false, _wraps = true;

    mutable std::unique_ptr<TextLayout> _layout;
    mutable Vector2 _arrangedFor{-1, -1};
};
constexpr const char* MembersText(Text::Overflow) {
    return "Show, Ellipsis";
}

}  // namespace Engine
