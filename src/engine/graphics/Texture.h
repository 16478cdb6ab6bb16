#pragma once
#include "engine/core/Object.h"
#include "engine/graphics/Picture.h"

namespace Engine {

// A picture that can be drawn. Pixel row 0 and v = 0 are at the bottom. Loaded by name from PNG and JPEG files.
class Texture : public Asset {
public:
    enum class Format { Rgba, Rgb };  // Rgb keeps alpha at 255
    enum class Filter { Point, Bilinear };
    enum class Wrap { Clamp, Repeat };

    // Transparent black.
    explicit Texture(int width = 2, int height = 2, Format format = Format::Rgba);
    explicit Texture(Picture picture);
    ~Texture() override;

    int Width() const { return _width; }
    int Height() const { return _height; }
    Vector2 Size() const { return {static_cast<float>(_width), static_cast<float>(_height)}; }
    Filter FilterMode() const { return _filter; }
    void SetFilterMode(Filter filter);
    Wrap WrapMode() const { return _wrap; }
    void SetWrapMode(Wrap wrap);

    // Only readable textures give, take and copy pixels; others are shared, and hold them on the graphics side alone.
    bool Readable() const { return _readable; }
    void MakeUnreadable();
    Ref<Texture> Copy() const;

    const Picture& Pixels() const { return _picture; }
    Picture Pixels(int x, int y, int width, int height) const;
    Color32 Pixel(int x, int y) const;
    // Shown after `Apply`.
    void SetPixel(int x, int y, Color32 colour);
    void SetPixels(const std::vector<Color32>& all);
    void SetPixels(int x, int y, const Picture& part);
    void Apply();
    // The old content goes.
    void Resize(int width, int height);
    // Takes the size of the PNG or JPEG; false and unchanged when it can't be read.
    bool LoadImage(const std::vector<uint8_t>& file);

    // Copies what `source` shows, or the frame drawn so far, into the texture's lower left corner. Without graphics the
    // pixels become black.
    void ReadPixels(Rect area, const class RenderTarget* source = nullptr);

    // One white pixel.
    static const Ref<Texture>& White();

    // The graphics side's number, uploaded first when stale; 0 without graphics.
    unsigned GraphicsName() const;

protected:
    struct TargetTag {};
    Texture(TargetTag, int width, int height);
    void OnRelease() override;
    void TouchArea(int x, int y, int width, int height);

    int _width, _height;
    Format _format = Format::Rgba;
    Filter _filter = Filter::Bilinear;
    Wrap _wrap = Wrap::Clamp;
    bool _readable = true;
    Picture _picture;
    mutable unsigned _name = 0;
    mutable bool _stateStale = true;
    mutable struct { int left, bottom, right, top; } _dirty{};  // awaits upload

private:
    void Upload() const;
};

// A picture that cameras draw into, with a 24-bit depth buffer. `Release` it when done.
class RenderTarget final : public Texture {
public:
    RenderTarget(int width, int height);
    ~RenderTarget() override;
    unsigned Framebuffer() const;

private:
    void OnRelease() override;
    mutable unsigned _framebuffer = 0, _depth = 0;
};

}  // namespace Engine
