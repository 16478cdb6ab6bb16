/*
 * Keeps a texture's pixels in memory and brings them to OpenGL only when drawing asks for them.
 * Edits widen the area _changed, Apply moves that into _applied, and the next GraphicsName uploads
 * what _applied covers and then any stale filter or wrap settings. Until Apply, an edit to a
 * texture that is already uploaded isn't sent. Unreadable textures, render targets among them,
 * hold no pixels here and refuse edits. A render target adds a framebuffer and depth buffer, made
 * on first use, and reads its pixels back from there.
 */
#include "engine/graphics/Texture.h"

#include <epoxy/gl.h>

#include <nlohmann/json.hpp>

#include "engine/core/Log.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Scenery.h"
#include "engine/resources/Assets.h"

namespace Engine {

// Grows to the rectangle around both, gaps included: (2, 2, 4, 4) with (10, 0, 11, 1) gives (2, 0,
// 11, 4). The starting values of an empty area give way to whatever is included first.
void Texture::Area::Include(const Area& o) {
    if (o.Empty()) return;
    *this = {std::min(left, o.left), std::min(bottom, o.bottom), std::max(right, o.right), std::max(top, o.top)};
}

Texture::Texture(int width, int height, Format format)
    : _width(Clamp(width, 1, MaxPictureSide)),
      _height(Clamp(height, 1, MaxPictureSide)),
      _format(format),
      _picture(_width, _height, {0, 0, 0, static_cast<uint8_t>(format == Format::Rgb ? 255 : 0)}) {
    Apply();
}

Texture::Texture(Picture picture) : _width(picture.width), _height(picture.height), _picture(std::move(picture)) {
    Touch(0, 0, _width, _height);
    Apply();
}

// _picture stays empty, so the first Upload passes a null pointer and OpenGL only reserves the
// storage.
Texture::Texture(GraphicsOnly, int width, int height)
    : _width(Clamp(width, 1, MaxPictureSide)), _height(Clamp(height, 1, MaxPictureSide)), _readable(false) {}

void Texture::SetFilterMode(Filter filter) {
    _filter = filter;
    _settingsStale = true;
}

void Texture::SetWrapMode(Wrap wrap) {
    _wrap = wrap;
    _settingsStale = true;
}

void Texture::SetMipLevels(int levels) {
    _mips = levels;
    _settingsStale = true;
    // Marks everything so that Upload runs again and builds the copies, even when the pixels are
    // already there. For an unreadable texture it then sends no pixels and only builds the copies.
    Touch(0, 0, _width, _height);
    Apply();
}

void Texture::MakeUnreadable() {
    // Has to come before the pixels are dropped, as it uploads from them.
    GraphicsName();
    _readable = false;
    _picture = {};
}

Ref<Texture> Texture::Copy() const {
    if (!_readable) return nullptr;
    // The copy has its own pixels and its own graphics name. Its settings start out stale, so the
    // fields can be set directly below.
    auto copy = Make<Texture>(_picture);
    copy->name = name;
    copy->_format = _format;
    copy->_filter = _filter;
    copy->_wrap = _wrap;
    copy->_mips = _mips;
    return copy;
}

Picture Texture::Pixels(int x, int y, int width, int height) const {
    Picture part(std::max(width, 0), std::max(height, 0));
    for (int row = 0; row < part.height; row++) {
        for (int column = 0; column < part.width; column++) part.At(column, row) = Pixel(x + column, y + row);
    }
    return part;
}

Color32 Texture::Pixel(int x, int y) const {
    if (!_readable) throw std::logic_error("The texture " + name + " isn't readable");
    return x < 0 || y < 0 || x >= _width || y >= _height ? Color32{} : _picture.At(x, y);
}

void Texture::SetPixel(int x, int y, Color32 colour) {
    if (!_readable) throw std::logic_error("The texture " + name + " isn't readable");
    if (x < 0 || y < 0 || x >= _width || y >= _height) return;
    if (_format == Format::Rgb) colour.a = 255;
    _picture.At(x, y) = colour;
    Touch(x, y, 1, 1);
}

void Texture::SetPixels(std::span<const Color32> all) {
    if (all.size() != static_cast<size_t>(_width) * _height) {
        throw std::invalid_argument("The texture " + name + " has another number of pixels");
    }
    SetPixels(0, 0, _width, _height, all.data());
}

void Texture::SetPixels(int x, int y, const Picture& part) {
    SetPixels(x, y, part.width, part.height, part.pixels.data());
}

void Texture::SetPixels(int x, int y, int width, int height, const Color32* pixels) {
    if (!_readable) throw std::logic_error("The texture " + name + " isn't readable");
    // Clips to the texture but keeps the source's own row length. With x = -2 and width = 5, left
    // is 0 and right 3, and each row is read from its third pixel on, as left - x is 2.
    int left = std::max(x, 0), right = std::min(x + width, _width);
    int bottom = std::max(y, 0), top = std::min(y + height, _height);
    if (left >= right || bottom >= top) return;
    for (int row = bottom; row < top; row++) {
        Color32* to = &_picture.At(left, row);
        std::copy_n(pixels + static_cast<ptrdiff_t>(row - y) * width + (left - x), right - left, to);
        if (_format == Format::Rgb) {
            for (int i = 0; i < right - left; i++) to[i].a = 255;
        }
    }
    Touch(left, bottom, right - left, top - bottom);
}

void Texture::Touch(int x, int y, int width, int height) {
    _changed.Include({x, y, x + width, y + height});
}

void Texture::Apply() {
    // Adds to what earlier calls marked, since several may come before one upload. exchange leaves
    // _changed empty for the next edits.
    _applied.Include(std::exchange(_changed, {}));
}

void Texture::Resize(int width, int height) {
    _width = Clamp(width, 1, MaxPictureSide);
    _height = Clamp(height, 1, MaxPictureSide);
    _picture = Picture(_width, _height, {0, 0, 0, static_cast<uint8_t>(_format == Format::Rgb ? 255 : 0)});
    _changed = _applied = {};
    // OpenGL's storage has the old size, so the name goes and the next GraphicsName makes a new
    // one from the whole picture. Areas measured in the old size are cleared for the same reason.
    _name.Drop();
}

bool Texture::LoadImage(const std::vector<uint8_t>& file) {
    std::string problem;
    auto picture = DecodePicture(file, &problem);
    if (!picture) {
        Log::Error("The texture " + name + " got " + problem);
        return false;
    }
    Resize(picture->width, picture->height);
    // Before SetPixels, which throws on an unreadable texture; loading a file makes it readable
    // again.
    _readable = true;
    SetPixels(picture->pixels);
    Apply();
    return true;
}

void Texture::ReadPixels(Rect area, const RenderTarget* source) {
    const RenderTarget& from = source ? *source : Scenery::Get().Frame();
    // At most the texture's own size is read; a larger area loses its right and top parts.
    int width = std::min(static_cast<int>(area.width), _width),
        height = std::min(static_cast<int>(area.height), _height);
    SetPixels(0, 0, from.Read(static_cast<int>(area.x), static_cast<int>(area.y), width, height));
    Apply();
}

const Ref<Texture>& Texture::White() {
    static const Ref<Texture> white = Make<Texture>(Picture(1, 1, {255, 255, 255, 255}));
    return white;
}

unsigned Texture::GraphicsName() const {
    if (!Gpu::Context()) return 0;
    // Upload comes first because a new name marks the settings stale, which the next line then
    // sees.
    if (!_name.Exists() || !_applied.Empty()) Upload();
    if (_settingsStale) ApplySettings();
    return _name.Get();
}

void Texture::Upload() const {
    // Must be asked before _name.Get(), after which the name exists.
    bool fresh = !_name.Exists();
    glBindTexture(GL_TEXTURE_2D, _name.Get());
    if (fresh) {
        const void* pixels = _picture.pixels.empty() ? nullptr : _picture.pixels.data();
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, _width, _height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
        _settingsStale = true;
    } else if (_readable) {
        // The area is narrower than the picture's rows, so OpenGL must be told how far apart they
        // lie. In a picture 16 wide, an area from left 3, bottom 2 starts at pixel 2 * 16 + 3 =
        // 35. The setting is global to the context and goes back to 0, or later uploads would skip
        // wrongly.
        glPixelStorei(GL_UNPACK_ROW_LENGTH, _width);
        glTexSubImage2D(GL_TEXTURE_2D, 0, _applied.left, _applied.bottom, _applied.right - _applied.left,
                        _applied.top - _applied.bottom, GL_RGBA, GL_UNSIGNED_BYTE,
                        &_picture.pixels.at(static_cast<size_t>(_applied.bottom) * _width + _applied.left));
        glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
    }
    if (_mips > 0) {
        // Level 0 is the picture itself, so 5 allows five halvings, which take a 32 pixel tile
        // down to one pixel. Further levels would mix neighbouring tiles of an atlas.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, _mips);
        glGenerateMipmap(GL_TEXTURE_2D);
    }
    _applied = {};
}

void Texture::ApplySettings() const {
    bool point = _filter == Filter::Point;
    // OpenGL's default filter expects mipmaps, and a texture without them would be incomplete;
    // hence the plain filters when _mips is 0. With mipmaps, even Point blends between two levels,
    // though it takes the nearest pixel within each.
    int small =
        _mips > 0 ? (point ? GL_NEAREST_MIPMAP_LINEAR : GL_LINEAR_MIPMAP_LINEAR) : (point ? GL_NEAREST : GL_LINEAR);
    int wrap = _wrap == Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glBindTexture(GL_TEXTURE_2D, _name.Get());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, small);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, point ? GL_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    _settingsStale = false;
}

void Texture::OnRelease() {
    _name.Drop();
    _picture = {};
}

RenderTarget::RenderTarget(int width, int height) : Texture(GraphicsOnly{}, width, height) {
    _filter = Filter::Bilinear;
}

// Builds the framebuffer once and returns the kept name afterwards. Only the first call binds it,
// sets the viewport and clears, so callers bind the result themselves, as Read does.
unsigned RenderTarget::Framebuffer() const {
    if (!Gpu::Context()) return 0;
    if (_framebuffer.Exists()) return _framebuffer.Get();
    // Reserves the colour storage at this size, so that there is something to attach below.
    unsigned colour = GraphicsName();
    glBindRenderbuffer(GL_RENDERBUFFER, _depth.Get());
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, _width, _height);
    glBindFramebuffer(GL_FRAMEBUFFER, _framebuffer.Get());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, colour, 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, _depth.Get());
    glViewport(0, 0, _width, _height);
    glClearColor(0, 0, 0, 0);
    // New storage has undefined content; this makes it transparent black at the farthest depth.
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    return _framebuffer.Get();
}

Picture RenderTarget::Read(int x, int y, int width, int height) const {
    // Filled with opaque black, which is what callers get without graphics. Negative sizes become
    // 0 and return before OpenGL is asked.
    Picture picture(std::max(width, 0), std::max(height, 0), {0, 0, 0, 255});
    if (!Gpu::Context() || picture.pixels.empty()) return picture;
    glBindFramebuffer(GL_FRAMEBUFFER, Framebuffer());
    glReadPixels(x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    return picture;
}

void RenderTarget::OnRelease() {
    // The framebuffer goes before the depth buffer and the texture attached to it.
    _framebuffer.Drop();
    _depth.Drop();
    Texture::OnRelease();
}

static Ref<Asset> LoadTexture(const FileSource& source, const std::string& path) {
    auto file = source.Read(path);
    if (!file) return nullptr;
    std::string problem;
    auto picture = DecodePicture(*file, &problem);
    if (!picture) {
        Log::Error(path + " is " + problem);
        return nullptr;
    }
    auto texture = Make<Texture>(std::move(*picture));
    if (auto text = source.Read(path + ".settings")) {
        auto settings = nlohmann::json::parse(*text);
        if (settings.value("filter", "point") == "bilinear") texture->SetFilterMode(Texture::Filter::Bilinear);
        if (settings.value("wrap", "clamp") == "repeat") texture->SetWrapMode(Texture::Wrap::Repeat);
        if (settings.contains("mips")) texture->SetMipLevels(settings["mips"]);
        // Comes last because it uploads at once, and that upload should already have the filter,
        // wrap and mipmaps set above.
        if (!settings.value("readable", true)) texture->MakeUnreadable();
    }
    return texture;
}
[[maybe_unused]] static const bool TextureRegistered =
    Assets::RegisterLoader(typeid(Texture), {{".png", ".jpg", ".jpeg"}, LoadTexture});

// For fields of components that only know the type.
template Ref<Texture> Detail::LoadAssetField(const std::string&);

}  // namespace Engine
