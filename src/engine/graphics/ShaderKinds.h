#pragma once
#include <string>
#include <vector>

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Material.h"

namespace Engine {

// What a shader does to its texture's colour; each adds its lines to the one source.
enum ShaderFeature : unsigned {
    Cutout = 1 << 0,  // no pixel where the texture is less than half opaque
    Fogged = 1 << 1,
    Lit = 1 << 2,        // by the vertices: g from blocks, b from the sky; r to 15 is a dye, above it a change of tint
    Tinted = 1 << 3,     // times _Color; alpha counts only where blended
    Shaded = 1 << 4,     // the vertices only shade the sides, _Color is the light; where Lit too, in those channels
    Extra = 1 << 5,      // times _Color2
    Coloured = 1 << 6,   // grey parts take _ColorizerColor
    Glint = 1 << 7,      // _EnchantTex wanders over it
    Scroll = 1 << 8,     // flows with _WaterLavaOffset
    Dyed = 1 << 9,       // vertices' r picks a dye from _waterPalette; 0 is the texture's own colour
    Flame = 1 << 10,     // shows the frame at _FireOffset
    Ghost = 1 << 11,     // appears from the ground up with _Fade
    Cloud = 1 << 12,     // _Color, shaded by the vertices' r; no texture
    Vertex = 1 << 13,    // times the vertices' colour
    Clipped = 1 << 14,   // of the interface: nothing outside the clip rectangle
    Mask = 1 << 15,      // times the alpha of _MaskTex
    Blob = 1 << 16,      // dark, with the texture's alpha
    Circle = 1 << 17,    // a round spot without a texture
    Bars = 1 << 18,      // _FpsData as a bar graph
    Ripple = 1 << 19,    // sways on the spot with _WaterLavaOffset
    Murky = 1 << 20,     // turns opaque on the way to the fog
    Dome = 1 << 21,      // the air's colours, around the eye wherever the object is; no texture
    Heavenly = 1 << 22,  // sets behind the horizon, and fades in an overcast sky
    Daylit = 1 << 23,    // dims with the sky's light
    Foliage = 1 << 24,   // with Cutout: vertices whose r is set keep all their pixels
    // With Tinted: _Color is the light, at least that of the lamp and of night vision. The less its alpha, the more of
    // it comes from the sky.
    Lamplit = 1 << 25,
};

enum class Blend { Off, Alpha };
enum class DepthUse { Write, Test, None };

// One shader of the set.
struct ShaderKind {
    const char* name;
    int queue;
    Blend blend;
    DepthUse depth;
    bool bothSides;
    unsigned features;

    struct Value {
        ValueId id;
        Vector4 fallback;  // for a texture its one colour, black or white
        enum Type { Number, Vector, Numbers, Texture } type;
    };
    std::vector<Value> values{};  // follow from the features

    // Whether a surface that is this way from the camera looks like the air behind it.
    bool IsGoneAt(Vector3 way, const FogSettings& fog) const;
    // How many places of one mesh it can draw in a call: more than one for what lies under each creature and item.
    int Copies() const { return features & (Blob | Circle) ? 32 : 1; }
};

const std::vector<ShaderKind>& ShaderKinds();
// The source for the graphics side, ready to compile.
std::string VertexSource(const ShaderKind& kind, bool skinned);
std::string FragmentSource(const ShaderKind& kind);

constexpr int BarCount = 30, PaletteSize = 16, MaxBones = 48;

}  // namespace Engine
