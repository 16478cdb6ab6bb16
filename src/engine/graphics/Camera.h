#pragma once
#include <functional>

#include "engine/core/Component.h"
#include "engine/core/LayerMask.h"
#include "engine/graphics/Texture.h"

namespace Engine {

// Draws what its mask picks, each frame while enabled, in order of its number. Screen points are pixels from the lower
// left of the camera's picture, viewport points 0 to 1; their z is the distance in front of the camera.
class Camera final : public Component {
public:
    enum class ClearMode { Color, Depth };  // colour and depth, or depth only

    void Fields(FieldList& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    // The enabled camera whose template says so; null without one.
    static Ref<Camera> Main();
    bool IsMain() const { return _main; }
    void SetMain(bool main) { _main = main; }

    float FieldOfView() const { return _fieldOfView; }  // vertical, degrees
    void SetFieldOfView(float degrees) { _fieldOfView = degrees; }
    bool Orthographic() const { return _orthographic; }
    void SetOrthographic(bool orthographic) { _orthographic = orthographic; }
    float OrthographicSize() const { return _orthographicSize; }  // half the picture's height
    void SetOrthographicSize(float size) { _orthographicSize = size; }
    float Near() const { return _near; }
    void SetNear(float distance) { _near = distance; }
    float Far() const { return _far; }
    void SetFar(float distance) { _far = distance; }
    int Order() const { return _order; }
    void SetOrder(int order) { _order = order; }
    // Bit n is render layer n.
    uint32_t Mask() const { return _mask; }
    void SetMask(uint32_t mask) { _mask = mask; }
    Color Background() const { return _background; }
    void SetBackground(Color colour) { _background = colour; }
    ClearMode GetClearMode() const { return _clear; }
    void SetClearMode(ClearMode mode) { _clear = mode; }

    // Null: the frame itself.
    const Ref<RenderTarget>& Target() const { return _target; }
    void SetTarget(Ref<RenderTarget> target) { _target = std::move(target); }
    // Draws at once, even while disabled.
    void Render();

    int PixelWidth() const;
    int PixelHeight() const;
    float Aspect() const { return static_cast<float>(PixelWidth()) / static_cast<float>(PixelHeight()); }

    Matrix4 Projection() const;
    Ray ViewportRay(Vector2 point) const;
    Ray ScreenRay(Vector2 point) const;
    Vector3 WorldToViewport(Vector3 point) const;
    Vector3 WorldToScreen(Vector3 point) const;

private:
    Vector2 HalfView(float distance) const;
    Vector3 FromEye(Vector3 viewportPoint) const;

    float _fieldOfView = 60, _near = 0.1f, _far = 1000, _orthographicSize = 5;
    bool _orthographic = false, _main = false;
    int _order = 0;
    LayerMask _mask;
    Color _background = Color::Black;
    ClearMode _clear = ClearMode::Color;
    Ref<RenderTarget> _target;
};

// Blurs all that was drawn up to its object's camera, that camera's picture included.
class BlurEffect final : public Component {
public:
    void Fields(FieldList& fields) override;
    // The next frame hands its blurred picture to `ready`, once; the picture ends with the call.
    void Enable(std::function<void(const Ref<RenderTarget>& picture)> ready);
    void Disable();
    bool Active() const { return _active; }

private:
    friend class Scenery;
    float _size = 30;     // of the blur, for a screen whose width and height add up to 3000 pixels
    int _downsample = 2;  // each step halves the picture
    int _iterations = 3;
    bool _active = false;
    std::function<void(const Ref<RenderTarget>&)> _ready;
};

constexpr const char* MembersText(Camera::ClearMode) {
    return "Color, Depth";
}

}  // namespace Engine
