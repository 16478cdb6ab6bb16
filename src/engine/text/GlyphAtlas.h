#pragma once
#include "engine/graphics/Texture.h"
#include "engine/text/Font.h"

namespace Engine {

// Letters as they are drawn, gathered in textures.
class GlyphAtlas {
public:
    struct Look {
        float pixels = 0;  // size of the text
        float weight = 0, outline = 0;
        float shift = 0;  // part of a pixel to the right
    };
    struct Entry {
        Texture* texture = nullptr;  // null: nothing to draw
        Rect uv;
        Vector2 corner, size;  // in pixels, from the glyph's origin
    };
    static const Entry& Get(const FontFace& face, uint32_t glyph, const Look& look);
};

}  // namespace Engine
