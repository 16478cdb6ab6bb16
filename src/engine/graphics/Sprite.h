#pragma once
#include <array>
#include <unordered_map>

#include "engine/core/Fields.h"
#include "engine/graphics/Texture.h"

namespace Engine {

// A named rectangle of a texture. Fields of templates name a whole picture ("UI/Frame") or a sprite of an atlas
// ("Art/Atlases/ItemsAtlas:Apple").
class Sprite : public Asset {
public:
    // Over the whole texture, or a rectangle in pixels from its lower left. The pivot is a fraction of the rectangle.
    explicit Sprite(Ref<Texture> texture);
    Sprite(Ref<Texture> texture, Rect pixels, Vector2 pivot = {0.5f, 0.5f}, float pixelsPerUnit = 100);

    const Ref<Texture>& GetTexture() const { return _texture; }
    Rect Pixels() const { return _pixels; }
    Vector2 Pivot() const { return _pivot; }
    float PixelsPerUnit() const { return _pixelsPerUnit; }
    // Left, right, bottom, top: widths in pixels of what keeps its size when the sprite is stretched.
    Vector4 Border() const { return _border; }
    void SetBorder(Vector4 border) { _border = border; }
    // Its place in the texture: (smallest u, smallest v, width, height).
    Rect UvRect() const;
    // Lower left, upper left, upper right, lower right.
    std::array<Vector2, 4> Uv() const;

private:
    Ref<Texture> _texture;
    Rect _pixels;
    Vector2 _pivot;
    float _pixelsPerUnit;
    Vector4 _border;
};

// Sprites that share a texture. "X.atlas" or "X.json" beside "X.png":
// {"texture": "X.png", "sprites": [{"name", "x", "y", "w", "h", "pivot": [0.5, 0.5], "border": [l, r, b, t]}]}
// with x and y from the picture's bottom left; pivot and border may be left out.
class Atlas : public Asset {
public:
    explicit Atlas(std::vector<Ref<Sprite>> sprites);
    const std::vector<Ref<Sprite>>& Sprites() const { return _sprites; }
    // Null without one.
    Ref<Sprite> Find(const std::string& name) const;

private:
    std::vector<Ref<Sprite>> _sprites;
    std::unordered_map<std::string, size_t> _byName;
};

template <>
Ref<Sprite> Detail::LoadAssetField<Sprite>(const std::string& name);

}  // namespace Engine
