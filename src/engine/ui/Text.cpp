/*
 * Shapes a text once, fits it into its rectangle and paints it from glyph pictures in an atlas.
 * Setters that change the look drop the cached layout through Restart; Shaped builds it again when
 * it is next needed, and Arranged breaks, shrinks, shortens and aligns it for the present room.
 * Measuring for the layout system uses the same cached object, so PreferredSize has to mark the
 * arrangement as outdated. Paint works from the arranged result, with the size that fitting
 * arrived at.
 */
#include "engine/ui/Text.h"

#include "engine/graphics/Sprite.h"
#include "engine/text/BrokenWords.h"
#include "engine/text/GlyphAtlas.h"

namespace Engine {

REGISTER_COMPONENT(Text);

void Text::Fields(FieldList& fields) {
    Graphic::Fields(fields);
    fields("text", _text)("style", _style)("fontSize", _fontSize)("minFontSize", _minFontSize);
    fields("alignment", _alignment)("overflow", _overflow)("rich", _rich)("wraps", _wraps);
}

Text::Text() {
    // An impossible alpha marks a colour that nobody has set; OnCreate replaces it with the
    // style's if the fields brought none.
    _color.a = -1;
}

void Text::OnCreate() {
    Graphic::OnCreate();
    if (_color.a < 0) _color = GetStyle().color;
    Restart();
}

void Text::OnEnable() {
    Graphic::OnEnable();
    Layout::Changed(*this);
}

void Text::Restart() {
    _layout.reset();
    _arrangedFor = {-1, -1};
    // A text that isn't running tells nobody; OnEnable reports it to the layout later.
    if (!Running()) return;
    Layout::Changed(*this);
    Changed();
}

void Text::SetText(const std::string& text) {
    if (_text == text) return;
    _text = text;
    Restart();
}
void Text::SetStyle(const std::string& style) {
    if (_style == style) return;
    // The colour follows the style only if it was still the old style's. This has to come before
    // _style changes, because GetStyle reads it.
    if (_color == GetStyle().color) _color = Theme::StyleOf(style).color;
    _style = style;
    Restart();
}
void Text::SetAlignment(Alignment alignment) {
    _alignment = alignment;
    Restart();
}
void Text::SetRich(bool rich) {
    _rich = rich;
    Restart();
}
void Text::SetWraps(bool wraps) {
    _wraps = wraps;
    Restart();
}

const TextStyle& Text::GetStyle() const {
    return Theme::StyleOf(_style);
}
float Text::FontSize() const {
    return _fontSize > 0 ? _fontSize : GetStyle().size;
}

TextLayout& Text::Shaped() const {
    if (!_layout) {
        _layout = std::make_unique<TextLayout>();
        _layout->SetText(_rich ? RichText::Parse(_text) : RichText::Plain(_text), GetStyle().font);
    }
    return *_layout;
}

Vector2 Text::PreferredSize(float width) const {
    // The layout is about to be arranged for another width, so Arranged must not take it for the
    // one that fits the rectangle.
    _arrangedFor = {-1, -1};
    if (_overflow == Overflow::Ellipsis) _layout.reset();
    TextLayout& layout = Shaped();
    layout.Arrange(FontSize(), width, GetStyle().lineSpacing);
    return layout.Size();
}

LayoutWish Text::WidthWish() const {
    // Rounded up, as a room narrower than the text by a fraction could wrap its last word.
    return {-1, std::ceil(PreferredSize().x), -1};
}
LayoutWish Text::HeightWish(float width) const {
    return {-1, std::ceil(PreferredSize(_wraps ? width : 0).y), -1};
}

const TextLayout& Text::Arranged() const {
    Vector2 room = Area().Size();
    if (_layout && room == _arrangedFor) return *_layout;
    // A shortened text has lost its end.
    if (_overflow == Overflow::Ellipsis) _layout.reset();
    TextLayout& layout = Shaped();
    const TextStyle& style = GetStyle();
    // A width of 0 means no wrapping, so a wrapped text in an empty rectangle gets at least 1.
    float width = _wraps ? std::max(room.x, 1.0f) : 0, size = FontSize();
    // Half a unit of tolerance keeps rounding from shrinking or cutting a text that really fits.
    auto fits = [&] { return layout.Size().x <= room.x + 0.5f && layout.Size().y <= room.y + 0.5f; };
    layout.Arrange(size, width, style.lineSpacing);
    // Goes down by 6 percent a step and ends exactly at the smallest size: from 20 with a minimum
    // of 18 it tries 18.8, then 18. A word broken across lines counts as not fitting, even if the
    // size is right.
    while (_minFontSize > 0 && size > _minFontSize && (!fits() || BreaksAWord(layout))) {
        size = std::max(size * 0.94f, _minFontSize);
        layout.Arrange(size, width, style.lineSpacing);
    }
    if (_overflow == Overflow::Ellipsis && !fits()) {
        // As many whole lines as the height holds: a room of 50 with lines of 20 keeps 2.
        layout.Shorten(room.x, _wraps ? static_cast<int>((room.y + 0.5f) / layout.LineHeight()) : 1);
    }
    // Left means where the script starts.
    float side = PointOf(_alignment).x;
    layout.Align(room.x, side == 0 ? std::nullopt : std::optional(side));
    _arrangedFor = room;
    return layout;
}

Vector2 Text::Origin() const {
    Rect area = Area();
    float rest = area.height - Arranged().Size().y;
    // The spare height is shared out by the alignment: a text of 40 in an area of 100, centred,
    // starts 30 below the upper edge.
    return {area.x, area.YMax() - rest * (1 - PointOf(_alignment).y)};
}

// A line that is longer than its rectangle runs over it, to the side that the alignment leaves free.
Rect Text::PaintedArea() const {
    Rect area = Area();
    if (_wraps || _overflow != Overflow::Show) return area;
    const float length = Arranged().Size().x;
    // Widened by the full length on both sides, which covers the overrun whichever way the text is
    // aligned.
    return {area.x - length, area.y, area.width + 2 * length, area.height};
}

void Text::Paint(Painter& painter) {
    if (_text.empty()) return;
    const TextStyle& style = GetStyle();
    float size = Arranged().FontSize();
    // From back to front: shadow, outline, letters. The shadow gets the outline's width as well,
    // so it matches the outlined shape, and its shift grows with the font size.
    if (style.shadowColor.a > 0) PaintGlyphs(painter, style.outline, style.shadow * size, &style.shadowColor);
    if (style.outline > 0) PaintGlyphs(painter, style.outline, {}, &style.outlineColor);
    PaintGlyphs(painter, 0, {}, nullptr);
}

// All letters in one colour, for shadow and outline, or each in its own.
void Text::PaintGlyphs(Painter& painter, float outline, Vector2 shift, const Color* only) const {
    const TextLayout& layout = Arranged();
    const RichText& text = layout.Text();
    Vector2 origin = Origin() + shift;
    float size = layout.FontSize(), scale = painter.PixelScale();
    if (size * scale < 1) return;
    // Letters are drawn at a few sizes only and stretched to those between, as when something grows for a moment. Huge
    // ones are always stretched.
    constexpr float LargestPixels = 160;
    // Rounds the zoom to the nearest half power of two: 1.1 times the canvas scale is drawn at 1,
    // 1.3 times at about 1.41. A running animation thus needs only a few sizes in the atlas.
    float drawn = painter.CanvasScale() * std::exp2(std::round(std::log2(scale / painter.CanvasScale()) * 2) / 2);
    drawn = std::min(drawn, LargestPixels / size);
    // Snapping pays only if a drawn pixel meets a screen pixel, so stretched letters keep their
    // exact place.
    bool crisp = painter.Square() && std::abs(drawn / scale - 1) < 0.001f;
    float pixels = size * drawn, unit = 1 / drawn;
    // Small letters stand between pixels, so that their distances stay even.
    float parts = pixels <= 24 ? 4 : pixels <= 48 ? 2 : 1;
    for (const TextLayout::Glyph& glyph : layout.Glyphs()) {
        Vector2 place{origin.x + glyph.place.x, origin.y - glyph.place.y};
        if (glyph.face == TextLayout::Picture) {
            // Pictures have no shadow or outline; they come in the last pass, untinted.
            if (only) continue;
            painter.SetTinted(false);
            for (const auto& picture : text.pictures) {
                if (picture.at != glyph.character || !picture.sprite) continue;
                painter.SetTexture(picture.sprite->GetTexture().Get());
                painter.Quad({place.x + size * 0.03f, place.y - size * 0.25f, size * 1.19f, size * 1.19f},
                             picture.sprite->UvRect());
            }
            continue;
        }
        FontFace* face = layout.Font().Face(glyph.face);
        if (!face) continue;
        GlyphAtlas::Look look{pixels, layout.Font().Weight() * pixels, outline * pixels, 0};
        if (crisp) {
            Vector2 snapped = painter.Snap(place);
            float off = (place.x - snapped.x) * scale;  // -0.5 to 0.5 pixels
            // Rounds to the steps that this size is drawn at: with 4 parts, 0.3 pixels become
            // 0.25.
            float shiftBy = std::round(off * parts) / parts;
            // The shift has to be positive, so -0.25 turns into 0.75 counted from one pixel
            // further left.
            if (shiftBy < 0) {
                shiftBy += 1;
                snapped.x -= 1 / scale;
            }
            look.shift = shiftBy;
            place = snapped;
        }
        const GlyphAtlas::Entry& entry = GlyphAtlas::Get(*face, glyph.id, look);
        if (!entry.texture) continue;
        const Color* color = only;
        // Runs through all spans without stopping, so where they overlap the later one wins.
        for (size_t i = 0; i < text.colors.size() && !only; i++) {
            if (glyph.character >= text.colors[i].start && glyph.character < text.colors[i].end)
                color = &text.colors[i].color;
        }
        painter.SetTexture(entry.texture);
        // Letters without a colour of their own go out white and tinted; those with one, and all
        // of shadow and outline, go out untinted.
        painter.SetTinted(!color);
        // The atlas measures in drawn pixels; unit turns them back into the text's own units.
        painter.Quad({place.x + entry.corner.x * unit, place.y + entry.corner.y * unit, entry.size.x * unit,
                      entry.size.y * unit},
                     entry.uv, color ? *color : Color::White);
    }
}

}  // namespace Engine
