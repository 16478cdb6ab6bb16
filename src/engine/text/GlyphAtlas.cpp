/*
 * Keeps drawn glyphs on shared texture pages. Get rounds the look to a key, returns the entry if
 * it is known, and otherwise draws the glyph and has Place put it in rows on the last page. When
 * the pages become too many, all are dropped together and the canvases repaint, since entries
 * point into them.
 */
#include "engine/text/GlyphAtlas.h"

#include "engine/core/Engine.h"
#include "engine/ui/Canvas.h"

namespace Engine {

namespace {

constexpr int Side = 1024;
constexpr size_t MostPages = 6;

struct Key {
    const FontFace* face;
    uint32_t glyph;
    uint16_t pixels, weight, outline, shift;  // in quarters and eighths of a pixel
    bool operator==(const Key&) const = default;
};
struct KeyHash {
    size_t operator()(const Key& key) const {
        uint64_t rest = static_cast<uint64_t>(key.pixels) << 48 | static_cast<uint64_t>(key.weight) << 32 |
                        key.outline << 8 | key.shift;
        return (reinterpret_cast<uintptr_t>(key.face) + key.glyph) * 0x9E3779B97F4A7C15 ^ rest * 0xC2B2AE3D27D4EB4F;
    }
};

struct Pages {
    std::vector<Ref<Texture>> textures;
    std::unordered_map<Key, GlyphAtlas::Entry, KeyHash> entries;
    int x = 1, y = 1, rowHeight = 0;  // the next free place on the last page
};
std::unique_ptr<Pages> pages;

void DropTooMany() {
    // Pages beyond the sixth can exist until this runs: dropping them in Get would leave callers
    // with dead entries.
    if (!pages || pages->textures.size() <= MostPages) return;
    pages.reset();
    Canvas::RepaintAll();
}
[[maybe_unused]] const bool GlyphAtlasRegistered =
    RegisterSystem({Phase::Render, -15, nullptr, DropTooMany, [] { pages.reset(); }});

GlyphAtlas::Entry Place(const FontFace::Drawn& drawn) {
    // A blank glyph, such as a space, or one beyond 1022 pixels gets an empty entry; a pixel stays
    // free around each of the others.
    if (!drawn.width || !drawn.height || drawn.width + 2 > Side || drawn.height + 2 > Side) return {};
    // At x = 1000 a glyph 30 wide would need 1031, so it starts a new row past the tallest glyph
    // of this one.
    if (pages->x + drawn.width + 1 > Side) {
        pages->x = 1;
        pages->y += pages->rowHeight + 1;
        pages->rowHeight = 0;
    }
    if (pages->textures.empty() || pages->y + drawn.height + 1 > Side) {
        // White all over: only the alpha tells the letters, so that smoothed edges don't darken.
        pages->textures.push_back(Make<Texture>(Picture(Side, Side, {255, 255, 255, 0})));
        pages->x = pages->y = 1;
        pages->rowHeight = 0;
    }
    Texture& texture = *pages->textures.back();
    Picture part(drawn.width, drawn.height);
    for (size_t i = 0; i < part.pixels.size(); i++) part.pixels[i] = {255, 255, 255, drawn.coverage[i]};
    texture.SetPixels(pages->x, pages->y, part);
    texture.Apply();
    Vector2 corner{static_cast<float>(drawn.left), static_cast<float>(drawn.bottom)};
    Vector2 size{static_cast<float>(drawn.width), static_cast<float>(drawn.height)};
    Rect uv{static_cast<float>(pages->x) / Side, static_cast<float>(pages->y) / Side, size.x / Side, size.y / Side};
    pages->x += drawn.width + 1;
    pages->rowHeight = std::max(pages->rowHeight, drawn.height);
    return {&texture, uv, corner, size};
}

}  // namespace

const GlyphAtlas::Entry& GlyphAtlas::Get(const FontFace& face, uint32_t glyph, const Look& look) {
    if (!pages) pages = std::make_unique<Pages>();
    auto steps = [](float value, float per) {
        // Rounds to the nearest step: 20.1 pixels are 80.4 quarters, so 80.
        return static_cast<uint16_t>(Clamp(value * per + 0.5f, 0.0f, 65535.0f));
    };
    Key key{&face, glyph, steps(look.pixels, 4), steps(look.weight, 8), steps(look.outline, 8), steps(look.shift, 8)};
    auto known = pages->entries.find(key);
    if (known != pages->entries.end()) return known->second;
    // Drawn from the rounded key, not from look, so that the picture is the same for every look
    // that shares the entry. Blank ones are stored too.
    return pages->entries[key] =
               Place(face.Draw(glyph, key.pixels / 4.0f, key.weight / 8.0f, key.outline / 8.0f, key.shift / 8.0f));
}

}  // namespace Engine
