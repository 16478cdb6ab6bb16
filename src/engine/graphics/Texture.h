#pragma once
#include <span>

#include "engine/core/Object.h"
#include "engine/graphics/Gpu.h"
#include "engine/graphics/Picture.h"

namespace Engine {

class RenderTarget;

// A picture that can be drawn. Pixel row 0 and v = 0 are at the bottom. Loaded by name from PNG and JPEG files; a file
// "X.png.settings" beside one may say {"filter": "bilinear", "wrap": "repeat", "mips": 5, "readable": false}.
class Texture : public Asset {
public:
    enum class Format { Rgba, Rgb };  // Rgb keeps alpha at 255
    enum class Filter { Point, Bilinear };
    enum class Wrap { Clamp, Repeat };

    // Transparent black.
    explicit Texture(int width = 2, int height = 2, Format format = Format::Rgba);
    explicit Texture(Picture picture);

    int Width() const { return _width; }
    int Height() const { return _height; }
    Vector2 Size() const { return {static_cast<float>(_width), static_cast<float>(_height)}; }
    void SetFilterMode(Filter filter);
    void SetWrapMode(Wrap wrap);
    // Halved copies for the distance. An atlas takes as many as its tiles can be halved.
    void SetMipLevels(int levels);

    // Only readable textures give, take and copy pixels; others hold them on the graphics side alone.
    bool Readable() const { return _readable; }
    void MakeUnreadable();
    // Null for an unreadable one: share that instead.
    Ref<Texture> Copy() const;

    const Picture& Pixels() const { return _picture; }
    // Pixels outside the texture are transparent.
    Picture Pixels(int x, int y, int width, int height) const;
    Color32 Pixel(int x, int y) const;
    // Shown after `Apply`. What lies outside is left out.
    void SetPixel(int x, int y, Color32 colour);  // spare
    void SetPixels(std::span<const Color32> all);
    void SetPixels(int x, int y, const Picture& part);
    void Apply();
    // The old content goes.
    void Resize(int width, int height);
    // Takes the size of the PNG or JPEG; false and unchanged when it can't be read.
    bool LoadImage(const std::vector<uint8_t>& file);
    // Copies what `source` shows, or the frame drawn so far, into the texture from its lower left on and applies it.
    // Without graphics the pixels become black.
    void ReadPixels(Rect area, const RenderTarget* source = nullptr);

    // One white pixel.
    static const Ref<Texture>& White();

    // For drawing: brought up to date first; 0 without graphics.
    unsigned GraphicsName() const;

protected:
    struct GraphicsOnly {};
    Texture(GraphicsOnly, int width, int height);
    void OnRelease() override;

    int _width, _height;
    Format _format = Format::Rgba;
    Filter _filter = Filter::Point;
    Wrap _wrap = Wrap::Clamp;
    bool _readable = true;
    mutable Gpu::Texture _name;

private:
    void SetPixels(int x, int y, int width, int height, const Color32* pixels);
    void Touch(int x, int y, int width, int height);
    void Upload() const;
    void ApplySettings() const;

    mutable Picture _picture;
    int _mips = 0;
    mutable bool _settingsStale = true;
    // What changed since the last `Apply`, and what that marked for upload.
    struct Area {
        int left = 1 << 30, bottom = 1 << 30, right = 0, top = 0;
        bool Empty() const { return left >= right || bottom >= top; }
        void Include(const Area& o);
    };
    Area _changed;
    mutable Area _applied;
};

// A picture that cameras draw into, with a 24-bit depth buffer. `Release` it when done.
class RenderTarget final : public Texture {
public:
    RenderTarget(int width, int height);
    unsigned Framebuffer() const;
    Picture Read(int x, int y, int width, int height) const;

private:
    void OnRelease() override;
    mutable Gpu::Framebuffer _framebuffer;
    mutable Gpu::Renderbuffer _depth;
};

}  // namespace Engine
