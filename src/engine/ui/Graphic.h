#pragma once
#include <span>

#include "engine/core/Component.h"
#include "engine/graphics/DrawList.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Tween.h"

namespace Engine {

class Canvas;
class Sprite;

// Takes a graphic's triangles, in the graphic's own space.
class Painter {
public:
    Painter(DrawList& list, const Matrix4& place, DrawList::State state, Color color, float scale, Vector2 middle)
        : _list(list), _place(place), _state(state), _color(color), _scale(scale), _middle(middle) {}

    void SetTexture(Texture* texture) { _state.texture = texture; }
    // Whether the graphic's colour counts, or its transparency alone.
    void SetTinted(bool tinted) { _tinted = tinted; }
    void Quad(Rect area, Rect uv, Color color = Color::White);
    void Quad(const Vector2 (&corners)[4], const Vector2 (&uv)[4], Color color = Color::White);
    void Fan(std::span<const Vector2> points, std::span<const Vector2> uv, Color color = Color::White);

    // Pixels per unit of the graphic, and whether it lies square on the canvas, so that pixels can be met.
    float PixelScale() const;
    float CanvasScale() const { return _scale; }
    bool Square() const;
    // The nearest point that meets a pixel of the canvas.
    Vector2 Snap(Vector2 point) const;

private:
    Color32 Shade(Color color) const;
    DrawList::Vertex Vertex(Vector2 point, Vector2 uv, Color32 color) const;

    DrawList& _list;
    const Matrix4& _place;
    DrawList::State _state;
    Color _color;
    float _scale;
    Vector2 _middle;  // of the screen, within its pixel
    bool _tinted = true;
};

// What a canvas shows: images and texts.
class Graphic : public Component {
public:
    void Fields(FieldList& fields) override;
    void OnCreate() override;  // call these from overrides
    void OnEnable() override;
    void OnDisable() override;

    Color GetColor() const { return _color; }
    void SetColor(Color color);
    void SetAlpha(float alpha) { SetColor({_color.r, _color.g, _color.b, alpha}); }
    // The interface's default until set.
    Ref<Material> GetMaterial() const;
    void SetMaterial(Ref<Material> material);
    bool CatchesPointer() const { return _catchesPointer; }
    void SetCatchesPointer(bool catches) { _catchesPointer = catches; }
    // Multiplies the colour, reached over real time, whatever the game's clock does.
    void FadeTo(Color fade, float seconds);
    Color Fade() const { return _fade; }

    virtual void Paint(Painter& painter) = 0;
    // Beyond it nothing shows.
    virtual Rect PaintedArea() const { return Area(); }
    // The canvas draws it anew.
    void Changed();

protected:
    Rect Area() const;
    Color _color = Color::White;

private:
    friend class Canvas;
    Color _fade = Color::White;
    Tween _fading;
    std::string _tint;  // a colour of the theme, taken when the object is made
    Ref<Material> _material;
    bool _catchesPointer = true;
    Ref<Canvas> _canvas;  // that shows it now
};

class Image final : public Graphic {
public:
    enum class Kind {
        Simple,
        Sliced,  // the sprite's border keeps its size
        Tiled,
        Filled,  // only the part that the fill amount says; with a border, sliced
    };
    // Where it starts; the round ones do at the top.
    enum class Fill { Left, Right, Bottom, Top, Clockwise, Counterclockwise };

    void Fields(FieldList& fields) override;
    const Ref<Sprite>& GetSprite() const { return _sprite; }
    void SetSprite(Ref<Sprite> sprite);
    Kind GetKind() const { return _kind; }
    void SetKind(Kind kind);  // for tests
    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount);
    // The rectangle takes the sprite's size.
    void SetNativeSize();
    void Paint(Painter& painter) override;

private:
    void PaintSliced(Painter& painter, Rect area, Rect window) const;
    void PaintTiled(Painter& painter, Rect area) const;
    void PaintRound(Painter& painter, Rect area) const;

    Ref<Sprite> _sprite;
    Kind _kind = Kind::Simple;
    Fill _fill = Fill::Left;
    float _fillAmount = 1;
    bool _keepAspect = false;
    float _borderScale = 1;
};

// Any texture, live camera pictures too.
class RawImage final : public Graphic {
public:
    void Fields(FieldList& fields) override;
    const Ref<Texture>& GetTexture() const { return _texture; }
    void SetTexture(Ref<Texture> texture);
    Rect UvRect() const { return _uv; }
    void SetUvRect(Rect uv);
    void Paint(Painter& painter) override;

private:
    Ref<Texture> _texture;
    Rect _uv{0, 0, 1, 1};
};

constexpr const char* MembersText(Image::Kind) {
    return "Simple, Sliced, Tiled, Filled";
}
constexpr const char* MembersText(Image::Fill) {
    return "Left, Right, Bottom, Top, Clockwise, Counterclockwise";
}

}  // namespace Engine
