/*
 * Turns images into coloured, textured vertices for a canvas's draw list. Canvas::Paint hands each
 * graphic a Painter that holds its place, clip and colour; the graphic then describes shapes in
 * its own rectangle's coordinates, and the Painter moves them onto the canvas. Setters don't draw:
 * they store the value and call Changed, which has the canvas paint again later.
 */
#include "engine/ui/Graphic.h"

#include "engine/graphics/Sprite.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Theme.h"
#include "engine/ui/Tween.h"

namespace Engine {

REGISTER_COMPONENT(Image);
REGISTER_COMPONENT(RawImage);

DrawList::Vertex Painter::Vertex(Vector2 point, Vector2 uv, Color32 color) const {
    return {_place.Point(Vector3(point)), color, uv};
}

Color32 Painter::Shade(Color color) const {
    if (_tinted) return _color * color;
    // Untinted shapes keep their own colours but still take the alpha, so fades and groups work on
    // them: 0.8 under 0.5 gives 0.4.
    color.a *= _color.a;
    return color;
}

void Painter::Quad(const Vector2 (&corners)[4], const Vector2 (&uv)[4], Color color) {
    Color32 shade = Shade(color);
    DrawList::Vertex vertices[4];
    for (int i = 0; i < 4; i++) vertices[i] = Vertex(corners[i], uv[i], shade);
    _list.Add(vertices, _state);
}

void Painter::Quad(Rect area, Rect uv, Color color) {
    // Corners run from the lower left by way of the upper left to the lower right; the texture
    // coordinates must keep the same order.
    Quad({{area.x, area.y}, {area.x, area.YMax()}, {area.XMax(), area.YMax()}, {area.XMax(), area.y}},
         {{uv.x, uv.y}, {uv.x, uv.YMax()}, {uv.XMax(), uv.YMax()}, {uv.XMax(), uv.y}}, color);
}

// Each triangle starts at the first point: five points give 0-1-2, 0-2-3 and 0-3-4. `uv` needs an
// entry for every point, and indices have 16 bits.
void Painter::Fan(std::span<const Vector2> points, std::span<const Vector2> uv, Color color) {
    Color32 shade = Shade(color);
    std::vector<DrawList::Vertex> vertices;
    std::vector<uint16_t> triangles;
    for (size_t i = 0; i < points.size(); i++) {
        vertices.push_back(Vertex(points[i], uv[i], shade));
        if (i >= 2) triangles.insert(triangles.end(), {0, static_cast<uint16_t>(i - 1), static_cast<uint16_t>(i)});
    }
    _list.Add(vertices, triangles, _state);
}

float Painter::PixelScale() const {
    // Measured along the placed x axis, so a turn doesn't matter; a height scaled differently
    // isn't seen. A node scaled by 1.5 on a canvas of scale 2 has 3 pixels per unit.
    return Vector2(_place.m[0], _place.m[1]).Length() * _scale;
}

bool Painter::Square() const {
    // A small tolerance absorbs rounding; a mirrored x axis doesn't count as square.
    return std::abs(_place.m[1]) < 1e-4f && std::abs(_place.m[4]) < 1e-4f && _place.m[0] > 0;
}

Vector2 Painter::Snap(Vector2 point) const {
    // Canvas coordinates start in the middle of the screen, which lies half a pixel off the grid
    // when the size is odd. With a width of 1921 and scale 1, 10.2 becomes 10.7, rounds to 11 and
    // returns as 10.5, which is pixel 971. The offset goes back unturned, so this suits only
    // places that are Square.
    Vector2 place = _place.Point(Vector3(point)).XY() * _scale + _middle;
    Vector2 off = Vector2(std::round(place.x), std::round(place.y)) - place;
    return point + off / PixelScale();
}

void Graphic::Fields(FieldList& fields) {
    fields("color", _color)("tint", _tint)("catchesPointer", _catchesPointer);
    fields.Optional("material", _material);
}

void Graphic::OnCreate() {
    // A tint replaces the stored colour; without one that colour stays.
    if (!_tint.empty()) _color = Theme::ColorOf(_tint);
}

void Graphic::OnEnable() {
    // Canvases collect only running graphics, so switching one changes their nodes.
    RectTransform::NoteTreeChange();
}
void Graphic::OnDisable() {
    RectTransform::NoteTreeChange();
}

void Graphic::Changed() {
    // Null until a canvas has collected this graphic, and until then there is no painting to
    // renew.
    if (Canvas* canvas = _canvas.Get()) canvas->Repaint();
}

void Graphic::SetColor(Color color) {
    if (_color == color) return;
    _color = color;
    Changed();
}

Ref<Material> Graphic::GetMaterial() const {
    return _material ? _material : Material::DefaultUI();
}

void Graphic::SetMaterial(Ref<Material> material) {
    _material = std::move(material);
    Changed();
}

// Changes `_fade`, which the canvas multiplies with the colour, so `_color` itself survives. A new
// fade ends the running one and starts from wherever that had got to, without a jump. With no time
// given, or while not running, the end is set at once.
void Graphic::FadeTo(Color fade, float seconds) {
    auto set = [this](Color color) {
        _fade = color;
        Changed();
    };
    _fading.Kill();
    if (seconds <= 0 || !Running()) return set(fade);
    Color from = _fade;
    _fading =
        Tween::Value(this, seconds, [=](float at) { set(Lerp(from, fade, at)); }).SetEase(Ease::Linear).SetRealTime();
}

Rect Graphic::Area() const {
    auto* rect = GetRectTransform();
    return rect ? rect->GetRect() : Rect{};
}

void Image::Fields(FieldList& fields) {
    Graphic::Fields(fields);
    fields("kind", _kind)("fill", _fill)("fillAmount", _fillAmount);
    fields("keepAspect", _keepAspect)("borderScale", _borderScale);
    fields.Optional("sprite", _sprite);
}

void Image::SetSprite(Ref<Sprite> sprite) {
    if (_sprite == sprite) return;
    _sprite = std::move(sprite);
    Changed();
}
void Image::SetKind(Kind kind) {
    _kind = kind;
    Changed();
}
void Image::SetFillAmount(float amount) {
    amount = Clamp01(amount);
    if (_fillAmount == amount) return;
    _fillAmount = amount;
    Changed();
}

// Canvas units per pixel of a sprite: one for those of 100 pixels a unit.
static float UnitsPerPixel(const Sprite& sprite) {
    return sprite.PixelsPerUnit() > 0 ? 100 / sprite.PixelsPerUnit() : 1;
}

void Image::SetNativeSize() {
    auto* rect = GetRectTransform();
    if (!_sprite || !rect) return;
    // Brings the anchors together so that the size delta is the whole size: 64x32 pixels at 50 per
    // unit become 128x64.
    rect->SetAnchors(rect->AnchorMin(), rect->AnchorMin());
    rect->SetSizeDelta(_sprite->Pixels().Size() * UnitsPerPixel(*_sprite));
}

void Image::Paint(Painter& painter) {
    Rect area = Area();
    if (area.width <= 0 || area.height <= 0) return;
    if (!_sprite) return painter.Quad(area, {0, 0, 1, 1});
    painter.SetTexture(_sprite->GetTexture().Get());
    if (_keepAspect) {
        Vector2 size = _sprite->Pixels().Size();
        // The smaller ratio fits the whole sprite in: a 64x64 one in 200x100 is scaled by 1.5625
        // to 100x100 and centred.
        float scale = std::min(area.width / size.x, area.height / size.y);
        Vector2 centre = area.Centre();
        area = {centre.x - size.x * scale / 2, centre.y - size.y * scale / 2, size.x * scale, size.y * scale};
    }
    if (_kind == Kind::Tiled) return PaintTiled(painter, area);
    Rect window = area;
    if (_kind == Kind::Filled) {
        if (_fillAmount <= 0) return;
        // These comparisons rest on the order of Fill: sideways kinds up to Right, then upright
        // ones, then round ones from Clockwise on.
        if (_fill >= Fill::Clockwise) return PaintRound(painter, area);
        if (_fill <= Fill::Right) {
            // Only the window shrinks, so the picture is cut off and not squashed. From the right,
            // a quarter of 0 to 100 shows 75 to 100.
            window.width *= _fillAmount;
            if (_fill == Fill::Right) window.x = area.XMax() - window.width;
        } else {
            window.height *= _fillAmount;
            if (_fill == Fill::Top) window.y = area.YMax() - window.height;
        }
    }
    PaintSliced(painter, area, window);
}

// Up to nine pieces, as far as the window shows them.
void Image::PaintSliced(Painter& painter, Rect area, Rect window) const {
    // Border holds left, right, bottom and top. A simple image has none, which leaves the middle
    // piece alone to cover everything.
    Vector4 border = _kind == Kind::Simple ? Vector4{} : _sprite->Border();
    Rect pixels = _sprite->Pixels(), uv = _sprite->UvRect();
    float unit = UnitsPerPixel(*_sprite) * _borderScale;
    // Borders shrink together when the rectangle is smaller than they are.
    float across = (border.x + border.y) * unit, upwards = (border.z + border.w) * unit;
    // Borders of 20 and 20 in a width of 30 shrink by 0.75 to 15 each, and nothing remains between
    // them.
    unit *= std::min({1.0f, across > 0 ? area.width / across : 1.0f, upwards > 0 ? area.height / upwards : 1.0f});
    float x[]{area.x, area.x + border.x * unit, area.XMax() - border.y * unit, area.XMax()};
    float y[]{area.y, area.y + border.z * unit, area.YMax() - border.w * unit, area.YMax()};
    float u[]{uv.x, uv.x + uv.width * border.x / pixels.width, uv.XMax() - uv.width * border.y / pixels.width,
              uv.XMax()};
    float v[]{uv.y, uv.y + uv.height * border.z / pixels.height, uv.YMax() - uv.height * border.w / pixels.height,
              uv.YMax()};
    for (int row = 0; row < 3; row++) {
        for (int column = 0; column < 3; column++) {
            float left = std::max(x[column], window.x), right = std::min(x[column + 1], window.XMax());
            float bottom = std::max(y[row], window.y), top = std::min(y[row + 1], window.YMax());
            // Also drops columns and rows without a size, which would divide by zero just below.
            if (left >= right || bottom >= top) continue;
            // Texture per canvas unit within this piece, so a piece cut by the window shows the
            // matching part of the sprite.
            float perX = (u[column + 1] - u[column]) / (x[column + 1] - x[column]);
            float perY = (v[row + 1] - v[row]) / (y[row + 1] - y[row]);
            painter.Quad({left, bottom, right - left, top - bottom},
                         {u[column] + (left - x[column]) * perX, v[row] + (bottom - y[row]) * perY,
                          (right - left) * perX, (top - bottom) * perY});
        }
    }
}

void Image::PaintTiled(Painter& painter, Rect area) const {
    Rect uv = _sprite->UvRect();
    Vector2 tile = _sprite->Pixels().Size() * UnitsPerPixel(*_sprite) * _borderScale;
    constexpr float MostTiles = 4000;
    if (tile.x <= 0 || tile.y <= 0) return;
    // Too many tiles would flood the list, so the sprite is stretched once over the whole area
    // instead.
    if (area.width / tile.x * (area.height / tile.y) > MostTiles) return painter.Quad(area, uv);
    // The last tile of a row or column is cut: a width of 250 with tiles of 100 gives 100, 100 and
    // 50 with half the texture. The 0.01 keeps rounding from adding a sliver.
    for (float y = 0; y < area.height - 0.01f; y += tile.y) {
        for (float x = 0; x < area.width - 0.01f; x += tile.x) {
            float width = std::min(tile.x, area.width - x), height = std::min(tile.y, area.height - y);
            painter.Quad({area.x + x, area.y + y, width, height},
                         {uv.x, uv.y, uv.width * width / tile.x, uv.height * height / tile.y});
        }
    }
}

// A pie from the top.
void Image::PaintRound(Painter& painter, Rect area) const {
    Rect uv = _sprite->UvRect();
    // Built in a unit square: the centre, the top, each corner the pie has passed, then its end.
    // Without the corners, straight edges would cut them off. Half a turn gives (0.5, 0.5), (0.5,
    // 1), (1, 1), (1, 0) and (0.5, 0).
    std::vector<Vector2> points{{0.5f, 0.5f}};
    auto edge = [](float turn) {
        float angle = turn * 2 * Pi;
        Vector2 way{std::sin(angle), std::cos(angle)};
        // Stretches the direction until its longer side reaches the square's edge: an eighth of a
        // turn lands on (1, 1).
        float reach = 0.5f / std::max(std::abs(way.x), std::abs(way.y));
        return Vector2(0.5f, 0.5f) + way * reach;
    };
    points.push_back(edge(0));
    for (float corner : {0.125f, 0.375f, 0.625f, 0.875f}) {
        if (corner < _fillAmount) points.push_back(edge(corner));
    }
    points.push_back(edge(_fillAmount));
    std::vector<Vector2> places, coordinates;
    for (Vector2 point : points) {
        // Mirrored before both uses, so the pie runs the other way while the picture stays
        // unflipped.
        if (_fill == Fill::Counterclockwise) point.x = 1 - point.x;
        places.push_back(Vector2(area.x, area.y) + point * area.Size());
        coordinates.push_back(Vector2(uv.x, uv.y) + point * uv.Size());
    }
    painter.Fan(places, coordinates);
}

void RawImage::Fields(FieldList& fields) {
    Graphic::Fields(fields);
    fields("uvRect", _uv);
    fields.Optional("texture", _texture);
}
void RawImage::SetTexture(Ref<Texture> texture) {
    _texture = std::move(texture);
    Changed();
}
void RawImage::SetUvRect(Rect uv) {
    _uv = uv;
    Changed();
}
void RawImage::Paint(Painter& painter) {
    painter.SetTexture(_texture.Get());
    // The rectangle goes through as it is, so a width of 0.5 from 0 shows the left half of the
    // texture stretched over the area.
    painter.Quad(Area(), _uv);
}

}  // namespace Engine
