/*
 * Keeps the table of shader kinds and builds the GLSL text of each from shared pieces. A kind is a
 * set of feature bits with a queue, a blend and a use of depth; its features become defines that
 * switch on blocks in one vertex and one fragment text, and they add the material values those
 * blocks read. Both stages have to be built from the same kind, since their outputs and inputs
 * hang on the same defines. IsGoneAt repeats the fog and cloud limits of the fragment text outside
 * the shader, so a change to one needs a change to the other.
 */
#include "engine/graphics/ShaderKinds.h"

namespace Engine {

namespace {

// Along the ground. There a cloud has almost the colour of the air behind it.
constexpr int FarthestCloud = 236;

// Ties a feature bit to the name that the shader texts test and to the values that its blocks
// read. The names of the values must match the uniforms in the texts letter for letter.
struct FeatureInfo {
    unsigned feature;
    const char* define;
    std::vector<ShaderKind::Value> values;
};

// Built on the first call, so it is ready whenever ShaderKinds needs it. A feature without a row
// here would get neither define nor values, and its blocks would stay switched off.
const std::vector<FeatureInfo>& Features() {
    using V = ShaderKind::Value;
    constexpr Vector4 White{1, 1, 1, 1}, Whole{0, 0, 1, 1};
    // As they stand, these values leave the picture alone: white multiplies by one, a black
    // `_EnchantTex` adds no sheen, `_Fade` at 1 skips the fading edge, and a zero `_AreaSize`
    // makes AlongMask return t unchanged. Lit, Tinted and Cloud each bring `_Color`, which the
    // shared text declares once, so a kind should hold only one of the three, or the value would
    // be listed twice.
    static const std::vector<FeatureInfo> features{
        {Cutout, "CUTOUT", {}},
        {Fogged, "FOGGED", {}},
        {Lit, "LIT", {{"_Color", White, V::Vector}}},
        {Tinted, "TINTED", {{"_Color", White, V::Vector}}},
        {Shaded, "SHADED", {}},
        {Extra, "EXTRA", {{"_Color2", White, V::Vector}}},
        {Coloured, "COLOURED", {{"_ColorizerColor", White, V::Vector}}},
        {Glint, "GLINT", {{"_EnchantTex", {0, 0, 0, 1}, V::Texture}}},
        {Scroll, "SCROLL", {}},
        {Ripple, "RIPPLE", {}},
        {Murky, "MURKY", {}},
        {Dome, "DOME", {}},
        {Heavenly, "HEAVENLY", {}},
        {Daylit, "DAYLIT", {}},
        {Foliage, "FOLIAGE", {}},
        {Lamplit, "LAMPLIT", {}},
        {Dyed, "DYED", {}},
        {Flame, "FLAME", {}},
        {Ghost, "GHOST", {{"_Fade", {1}, V::Number}, {"_Height", {}, V::Number}, {"_Offset", {}, V::Number}}},
        {Cloud, "CLOUD", {{"_Color", White, V::Vector}}},
        {Vertex, "VERTEX", {}},
        {Clipped, "CLIPPED", {}},
        {Mask,
         "MASK",
         {{"_MaskTex", White, V::Texture},
          {"_MainTexUV", Whole, V::Vector},
          {"_MaskTexUV", Whole, V::Vector},
          {"_AreaSize", {}, V::Vector}}},
        {Blob, "BLOB", {}},
        {Circle, "CIRCLE", {}},
        {Bars, "BARS", {{"_FpsData", {}, V::Numbers}}},
    };
    return features;
}

// What the camera, the fog and the global values give to all; Scenery.cpp fills it in this order. Positions are taken
// from the camera, which keeps them exact far from the world's origin.
constexpr const char* Common = R"(
precision highp float;
precision highp int;
layout(std140) uniform Frame {
    mat4 toScreen;
    vec4 fogColour;     // a: on
    vec4 fogRange;      // start and 1 / length, of squared distances; whether gloom is shaded
    vec4 daylight;      // sky light, night vision, liquid scroll, seconds
    vec4 lamp;          // place, intensity
    vec4 fireOffset;
    vec4 airTint;       // a: overcast
    vec4 airZenith;     // a: the nadir's brightness
    vec4 airGlow;
    vec4 airSun;        // direction, halo
    vec4 airMood;
    vec4 palette[16];
    vec4 waterPalette[16];
};
#if defined(LIT) || defined(TINTED) || defined(CLOUD)
uniform vec4 _Color;
#endif
#if defined(LIT) || defined(LAMPLIT)
// What the player brings along: night vision, and the lamp in his hand.
float OwnLight(vec3 way) {
    return max(daylight.y, clamp((lamp.w - distance(way, lamp.xyz)) / 15.0, 0.0, 1.0));
}

// Whoever is in the dark still makes out what surrounds him.
vec3 Discerned(vec3 light) {
    return light + 0.08 * (1.0 - smoothstep(0.0, 0.35, max(light.r, max(light.g, light.b))));
}
#endif
#if defined(FOGGED) || defined(DOME) || defined(CLOUD) || defined(HEAVENLY)
#define IN_AIR
float TowardsSun(vec3 look) {
    float towards = 0.5 + 0.5 * dot(look, airSun.xyz);
    return 0.2 + 0.8 * towards * towards * towards;
}

vec3 Air(vec3 look) {
    float low = 1.0 - abs(look.y);
    vec3 colour = fogColour.rgb * mix(look.y > 0.0 ? airZenith.rgb : vec3(airZenith.a), vec3(1.0), low * low * low);
    float towards = TowardsSun(look);
    colour = mix(colour, airGlow.rgb, min(airGlow.a * towards * exp((low - 1.0) * (7.0 - 4.0 * towards)), 1.0));
    colour += airSun.w * airGlow.rgb * exp(14.0 * (dot(look, airSun.xyz) - 1.0));
    return mix(colour, vec3(dot(colour, vec3(0.3, 0.55, 0.2))), 0.72 * airTint.a) * airTint.rgb;
}
#endif
)";

// `way` is the vertex as seen from the camera, in the world's axes. `toScreen` holds no eye
// position, so `toWorld` and `boneRows` must come with the eye already subtracted; the dome uses
// its bare position and so travels with the camera. In lit meshes without SHADED, green is light
// from blocks and blue light from the sky, scaled by `daylight.x`: 0.2 and 1.0 at half daylight
// give max(0.2, 0.5) = 0.5. Red from 1 to 15 picks a dye, while 0 and 255 pick none; at 136 the
// exponent is 0, which leaves the tint white.
constexpr const char* VertexMain = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 colour;
layout(location = 2) in vec2 uv;
layout(location = 3) in uvec4 bones;
layout(location = 4) in vec4 weights;
uniform mat4 toWorld[COPIES];
uniform vec4 mainArea;  // scale and offset of the main texture
#ifdef SKINNED
uniform vec4 boneRows[3 * 48];
#endif
out vec2 textureUv;
out vec4 tint;
out vec3 place;
out vec3 way;
#ifdef FOLIAGE
out float whole;
#endif
#ifdef LIT
out float light;
out vec3 lightColour;
#endif
#ifdef IN_AIR
out vec3 air;
#endif

void main() {
    vec4 model = vec4(position, 1.0);
#ifdef SKINNED
    vec3 posed = vec3(0.0);
    for (int i = 0; i < 4; i++) {
        int row = int(bones[i]) * 3;
        posed += weights[i] * vec3(dot(boneRows[row], model), dot(boneRows[row + 1], model), dot(boneRows[row + 2], model));
    }
    way = posed;
#elif defined(DOME)
    way = position;
#else
    way = (toWorld[COPIES > 1 ? gl_InstanceID : 0] * model).xyz;
#endif
    gl_Position = toScreen * vec4(way, 1.0);
    place = position;
#ifdef IN_AIR
    vec3 look = way / max(length(way), 0.0001);
    air = Air(look);
#endif
    textureUv = uv * mainArea.xy + mainArea.zw;
#ifdef SCROLL
    textureUv.x += daylight.z;
#endif
#ifdef RIPPLE
    // Whole waves fit into a section and into a round of the scroll, so there are no seams and no jumps.
    textureUv += 0.05 * sin(6.2831853 * (4.0 * daylight.z + position.zx / 8.0 + position.xz / 16.0));
#endif
#ifdef FLAME
    textureUv += fireOffset.xy;
#endif
    tint = vec4(1.0);
#ifdef LIT
    float fromBlocks = colour.g, fromSky = colour.b;
    light = 1.0;
#ifdef SHADED
    light = max(colour.g, colour.b);
    fromBlocks = _Color.g;
    fromSky = _Color.b;
#endif
    light *= max(fromBlocks, fromSky * daylight.x);
    lightColour = mix(vec3(1.0), airMood.rgb, fromSky * clamp(4.0 * (fromSky * daylight.x - fromBlocks), 0.0, 1.0));
#ifdef FOLIAGE
    whole = colour.r;
#endif
    int dye = int(colour.r * 255.0 + 0.5);
#if !defined(FOLIAGE) && !defined(SHADED)
    // Where two surfaces meet, one takes on the other's colour: by 1 the whole way there, by -1 back.
    if (dye > 15 && dye < 255) tint.rgb = pow(palette[0].rgb, vec3((colour.r * 255.0 - 136.0) / 119.0));
#endif
    if (dye > 15) dye = 0;
#ifdef DYED
    tint = vec4(waterPalette[dye].rgb, dye > 0 ? 1.0 : 0.0);
#else
    if (dye > 0) tint.rgb = palette[dye].rgb;
#endif
#endif
#if defined(SHADED) && !defined(LIT)
    tint.rgb = vec3(max(colour.g, colour.b));
#endif
#ifdef CLOUD
    // A low sun paints the clouds, and their sides most.
    float painted = airGlow.a * (1.0 - smoothstep(0.05, 0.4, airSun.y)) * (0.3 + 0.6 * TowardsSun(look));
    vec3 own = max(_Color.rgb * (colour.r + 0.1 * max(airSun.y, 0.0) * (1.0 - 2.0 * airTint.a)), 0.9 * air * (1.0 - airTint.a));
    tint.rgb = mix(own, airGlow.rgb * vec3(1.1, 0.95, 1.4), painted * (2.2 - 1.5 * colour.r));
#endif
#ifdef VERTEX
    tint = colour;
#endif
#if defined(TINTED)
    vec4 own = _Color;
#ifdef LAMPLIT
    float most = max(own.r, max(own.g, own.b));
    vec3 hue = most > 0.0 ? own.rgb / most : vec3(1.0);
    own = vec4(Discerned(max(own.rgb * mix(airMood.rgb, vec3(1.0), own.a), hue * OwnLight(way))), 1.0);
#endif
    tint *= own;
#endif
#ifdef DAYLIT
    tint.rgb *= 0.3 + 0.7 * daylight.x;
    tint.a *= smoothstep(0.5, 3.0, length(way.xz));  // a drop before the eye would be a beam
#endif
}
)";

// The order of the blocks matters. Cutout tests alpha before the tint can change it, and fog is
// mixed in after the light, or darkness would dim the air too. Fog counts in squared distances:
// from 900 to 2500, a point 40 away gets (1600 - 900) / 1600 = 0.44. MURKY divides by the end
// instead, 1600 / 2500 = 0.64, and is opaque there in full fog. At the end, kinds without blending
// get alpha 1, and those that blend and write depth drop nearly clear pixels, which would
// otherwise hide what is drawn behind them later.
constexpr const char* FragmentMain = R"(
in vec2 textureUv;
in vec4 tint;
in vec3 place;
in vec3 way;
#ifdef FOLIAGE
in float whole;
#endif
#ifdef LIT
in float light;
in vec3 lightColour;
#endif
#ifdef IN_AIR
in vec3 air;
#endif
out vec4 result;
uniform sampler2D _MainTex;
#ifdef EXTRA
uniform vec4 _Color2;
#endif
#ifdef COLOURED
uniform vec4 _ColorizerColor;
#endif
#ifdef GLINT
uniform sampler2D _EnchantTex;
#endif
#ifdef GHOST
uniform float _Fade, _Height, _Offset;
#endif
#ifdef MASK
uniform sampler2D _MaskTex;
uniform vec4 _MainTexUV, _MaskTexUV, _AreaSize;
#endif
#ifdef BARS
uniform float _FpsData[30];
#endif
#ifdef CLIPPED
uniform vec4 clip;  // smallest and largest x and y
#endif

#ifdef MASK
// Across the mask from 0 to 1, with corners that keep their shape on a long area.
float AlongMask(float t, float size, float shorter) {
    if (shorter <= 0.0) return t;
    float half_ = shorter / 2.0;
    return t < 0.5 ? 0.5 * min(t * size / half_, 1.0) : 1.0 - 0.5 * min((1.0 - t) * size / half_, 1.0);
}
#endif

void main() {
#ifdef CLIPPED
    if (any(lessThan(place.xy, clip.xy)) || any(greaterThan(place.xy, clip.zw))) discard;
#endif
#ifdef DOME
    // Some grain, or the slow changes would show as bands.
    vec4 colour = vec4(air + (fract(dot(gl_FragCoord.xy, vec2(0.7549, 0.5698))) - 0.5) / 255.0, 1.0);
#elif defined(CLOUD) || defined(CIRCLE)
    vec4 colour = vec4(1.0);
#else
    vec4 colour = texture(_MainTex, textureUv);
#endif
#ifdef FOLIAGE
    colour.a = max(colour.a, whole);
#endif
#ifdef CUTOUT
    if (colour.a < 0.5) discard;
#endif
#ifdef BLOB
    colour.rgb = vec3(0.0);
#endif
#ifdef CIRCLE
    colour = vec4(0.0, 0.0, 0.0, 0.5 * (1.0 - smoothstep(0.3, 1.0, 2.0 * length(textureUv - 0.5))));
#endif
#ifdef BARS
    float bar = _FpsData[int(clamp(textureUv.x, 0.0, 0.999) * 30.0)];
    colour = textureUv.y <= bar ? vec4(1.0 - bar, bar, 0.2, 0.9) : vec4(0.0, 0.0, 0.0, 0.4);
#endif
#ifdef COLOURED
    float most = max(colour.r, max(colour.g, colour.b)), least = min(colour.r, min(colour.g, colour.b));
    colour.rgb = mix(colour.rgb * _ColorizerColor.rgb, colour.rgb, smoothstep(0.05, 0.2, most - least));
#endif
#ifdef DYED
    if (tint.a > 0.5) colour.rgb = tint.rgb * min(dot(colour.rgb, vec3(0.6, 1.2, 0.2)), 1.0);
#else
    colour *= tint;
#endif
#ifdef EXTRA
    colour.rgb *= _Color2.rgb;
#endif
#ifdef LIT
    float level = light;
    if (fogRange.z > 0.0) {
        vec3 side = normalize(cross(dFdx(way), dFdy(way)));
        side = faceforward(side, way, side);
        level *= mix(dot(side * side, vec3(0.85, 1.1, 1.1)) + 0.35 * side.y, 1.0, smoothstep(0.33, 0.7, light));
    }
    vec3 lit = level * lightColour;
    if (daylight.y > 0.0 || lamp.w > 0.0) {
        // With the shades that sides have in any light.
        vec3 out_ = normalize(cross(dFdx(way), dFdy(way)));
        lit = max(lit, vec3(OwnLight(way) * dot(out_ * out_, vec3(0.75, 1.0, 0.86))));
    }
    colour.rgb *= Discerned(lit);
#endif
#ifdef GLINT
#ifdef CLIPPED
    vec2 sheen = place.xy * 0.01;
#else
    vec2 sheen = place.xy + place.z;
#endif
    colour.rgb += 0.6 * texture(_EnchantTex, sheen + vec2(daylight.w * 0.13, daylight.w * 0.05)).rgb;
#endif
#ifdef GHOST
#ifdef LIT
    // A planned block keeps its pattern and a hint of its colour, and glows a little in the dark.
    colour.rgb = mix(colour.rgb, _Color.rgb * (0.45 + dot(colour.rgb, vec3(0.3, 0.55, 0.15))), 0.55);
    colour.a *= _Color.a;
#endif
    if (_Fade < 1.0) {
        float below = mix(-_Offset, _Height, _Fade) - place.y;
        colour.a *= clamp(below * 2.0, 0.0, 1.0);
        colour.rgb = mix(vec3(0.8, 0.95, 1.0), colour.rgb, clamp(below, 0.0, 1.0));
    }
#endif
#ifdef MASK
    vec2 t = (textureUv - _MainTexUV.xy) / max(_MainTexUV.zw - _MainTexUV.xy, vec2(0.00001));
    float shorter = min(_AreaSize.x, _AreaSize.y);
    t = vec2(AlongMask(t.x, _AreaSize.x, shorter), AlongMask(t.y, _AreaSize.y, shorter));
    colour.a *= texture(_MaskTex, mix(_MaskTexUV.xy, _MaskTexUV.zw, t)).a;
#endif
#ifdef MURKY
    // What lies behind is in the fog before the surface is, and would shine through as a pale band.
    float towardsEnd = dot(way, way) * fogRange.y / (1.0 + fogRange.x * fogRange.y);
    colour.a = mix(colour.a, 1.0, smoothstep(0.05, 0.45, towardsEnd) * fogColour.a);
#endif
#ifdef HEAVENLY
    colour.rgb = max(colour.rgb, Air(normalize(way)));
    colour.a *= smoothstep(-0.005, 0.02, way.y / length(way)) * (1.0 - airTint.a);
#endif
#ifdef CLOUD
    float far = length(way.xz);
    if (far > FARTHEST_CLOUD) discard;
    colour.rgb = mix(colour.rgb, air, mix(0.1 + 0.3 * airTint.a, 1.0, smoothstep(90.0, 250.0, far)));
#endif
#ifdef FOGGED
    float fog = clamp((dot(way, way) - fogRange.x) * fogRange.y, 0.0, 1.0);
    // Fog that begins at the eye is a liquid, which colours near things too.
    if (fogRange.x <= 0.0) fog = sqrt(fog);
    colour.rgb = mix(colour.rgb, air, fog * fogColour.a);
#endif
#ifndef BLENDED
    colour.a = 1.0;
#elif defined(WRITES_DEPTH)
    if (colour.a < 0.01) discard;
#endif
    result = colour;
}
)";

// Lists the main texture first, then the values of the features in the order of their rows in
// Features, however the bits were joined. The table comes and goes by value, so it can be filled
// in before it becomes const.
std::vector<ShaderKind> WithValues(std::vector<ShaderKind> kinds) {
    for (ShaderKind& kind : kinds) {
        // These three make their colour without reading `_MainTex`, so they list no such value.
        // The fragment text still declares the uniform, which then stays unused.
        if (!(kind.features & (Cloud | Circle | Dome)))
            kind.values.push_back({"_MainTex", {1, 1, 1, 1}, ShaderKind::Value::Texture});
        for (const FeatureInfo& info : Features()) {
            if (!(kind.features & info.feature)) continue;
            kind.values.insert(kind.values.end(), info.values.begin(), info.values.end());
        }
    }
    return kinds;
}

// Joins the text of one stage in the order GLSL needs: the version line has to be the very first,
// the defines must precede the `#if` lines that test them, and the shared text comes before the
// main function that calls into it. Lava without skinning yields FOGGED, LIT, RIPPLE and
// WRITES_DEPTH, then the two numbers.
std::string Source(const ShaderKind& kind, bool skinned, const char* main) {
    std::string text = "#version 300 es\n";
    for (const FeatureInfo& info : Features()) {
        if (kind.features & info.feature) text += std::string("#define ") + info.define + "\n";
    }
    // Blend and depth are fields and not features, but the last step of the fragment text depends
    // on them. WRITES_DEPTH has an effect only together with BLENDED.
    if (kind.blend != Blend::Off) text += "#define BLENDED\n";
    if (kind.depth == DepthUse::Write) text += "#define WRITES_DEPTH\n";
    if (skinned) text += "#define SKINNED\n";
    // Sizes the `toWorld` array. CountAlike in Scenery takes its limit from the same Copies, so a
    // merged draw doesn't reach past the end. With 1, the text reads entry 0 and ignores the
    // instance number.
    text += "#define COPIES " + std::to_string(kind.Copies()) + "\n";
    // The added ending gives 236.0, since GLSL ES doesn't turn an int into a float by itself and
    // the text compares it with a float.
    text += "#define FARTHEST_CLOUD " + std::to_string(FarthestCloud) + ".0\n";
    return text + Common + main;
}

}  // namespace

// The table is made once and doesn't change afterwards, so references to its kinds stay valid
// while the program runs.
const std::vector<ShaderKind>& ShaderKinds() {
    constexpr int Opaque = OpaqueQueue, Clear = TransparentQueue;
    constexpr auto Off = Blend::Off, Alpha = Blend::Alpha;
    constexpr auto Write = DepthUse::Write, Test = DepthUse::Test, None = DepthUse::None;
    // Some features lean on others, which a new row has to respect: Lamplit works only inside the
    // TINTED block, and Dyed and Foliage get their vertex data only inside the LIT block. SkyDome
    // and Sky don't write depth, so they can't hide what is drawn after them. Sky is the one row
    // that blends in the opaque queue.
    static const std::vector<ShaderKind> kinds = WithValues({
        // Block meshes
        {"Blocks", Opaque, Off, Write, false, Lit | Cutout | Fogged},
        {"BlocksFoliage", Opaque, Off, Write, false, Lit | Cutout | Foliage | Fogged},
        {"BlocksTransparent", Clear, Alpha, Test, false, Lit | Fogged},
        {"Water", Clear, Alpha, Test, true, Lit | Dyed | Ripple | Murky | Fogged},
        {"WaterFlowing", Clear, Alpha, Test, true, Lit | Dyed | Scroll | Murky | Fogged},
        {"Lava", Opaque, Off, Write, true, Lit | Ripple | Fogged},
        {"LavaFlowing", Opaque, Off, Write, true, Lit | Scroll | Fogged},
        {"Fire", Opaque, Off, Write, true, Flame | Cutout | Fogged},
        {"Blueprint", Clear, Alpha, Write, false, Lit | Ghost | Fogged},
        {"BlueprintLiquid", Clear, Alpha, Write, true, Lit | Scroll | Ghost | Fogged},
        {"BlueprintFire", Clear, Alpha, Write, true, Flame | Tinted | Ghost | Fogged},
        {"BlueprintPreview", Clear, Alpha, Write, false, Tinted | Shaded | Ghost | Fogged},
        // Items, creatures and what else stands in the world
        {"UnlitColoredSkylighted", Opaque, Off, Write, false, Lit | Shaded | Cutout | Fogged},
        {"UnlitColoredTextured", Opaque, Off, Write, false, Tinted | Lamplit | Extra | Cutout | Fogged},
        {"UnlitColoredTextureColorizer", Opaque, Off, Write, false,
         Tinted | Lamplit | Shaded | Extra | Coloured | Cutout | Fogged},
        {"Hand", Opaque, Off, Write, false, Tinted | Lamplit | Shaded | Extra},
        {"HandItem", Opaque, Off, Write, false, Tinted | Lamplit | Shaded | Extra | Cutout | Fogged},
        {"HandItemOpaque", Opaque, Off, Write, false, Tinted | Lamplit | Shaded | Extra | Fogged},
        {"HandItemTransparent", Clear, Alpha, Write, false, Tinted | Lamplit | Shaded | Extra | Fogged},
        {"HandItemOpaqueEnchanted", Opaque, Off, Write, false, Tinted | Lamplit | Shaded | Extra | Glint | Fogged},
        {"ArmorEnchanted", Opaque, Off, Write, false, Tinted | Lamplit | Shaded | Extra | Cutout | Glint | Fogged},
        {"FireSelf", Clear, Alpha, None, true, Flame | Tinted},
        {"ShadowFast", Clear, Alpha, Test, true, Blob | Tinted | Fogged},
        {"ShadowCircle", Clear, Alpha, Test, true, Circle | Tinted | Fogged},
        {"Particles", Clear, Alpha, Test, true, Vertex | Tinted | Fogged},
        {"Precipitation", Clear, Alpha, Test, true, Vertex | Tinted | Daylit | Fogged},
        {"SkyDome", Opaque, Off, None, true, Dome},
        {"Sky", Opaque, Alpha, Test, true, Vertex | Tinted | Heavenly},
        {"Clouds", Opaque, Off, Write, false, Cloud},
        // Built in for whoever has no better one; without fog, so for stars too
        {"UnlitTextured", Opaque, Off, Write, false, 0},
        {"Sprite", Clear, Alpha, Test, true, Vertex | Tinted},
        // The interface
        {"UI", Clear, Alpha, None, true, Vertex | Tinted | Clipped},
        {"UIItem", Clear, Alpha, None, true, Vertex | Tinted | Clipped},
        {"UIItemEnchanted", Clear, Alpha, None, true, Vertex | Tinted | Glint | Clipped},
        {"UIMask", Clear, Alpha, None, true, Vertex | Tinted | Mask | Clipped},
        {"UIBars", Clear, Alpha, None, true, Vertex | Bars | Clipped},
    });
    return kinds;
}

// Takes the way to the nearest point of a thing, so a true answer holds for the rest of it as
// well. Only lengths are used, which is why WayTo in Scenery may drop the signs. Kinds with
// neither Cloud nor Fogged are never gone.
bool ShaderKind::IsGoneAt(Vector3 way, const FogSettings& fog) const {
    // Like the discard in the fragment text, this ignores height and doesn't ask whether fog is
    // on. A way of (200, 90, 100) gives 40000 + 10000 = 50000, less than 236 squared, 55696, so
    // the cloud stays.
    if (features & Cloud) return (way * Vector3(1, 0, 1)).SqrLength() > FarthestCloud * FarthestCloud;
    // Start and end are compared with a squared length, so they are squared distances themselves:
    // with 900 and 2500, a thing 51 away is gone, as 2601 is more. Past the end the fog factor is
    // 1 and a pixel takes the colour of the air, so leaving the thing out doesn't show.
    return features & Fogged && fog.enabled && way.SqrLength() > std::max(fog.start, fog.end);
}

// Skinning replaces `toWorld` by bone rows and touches this stage alone.
std::string VertexSource(const ShaderKind& kind, bool skinned) {
    return Source(kind, skinned, VertexMain);
}
// Skinning changes none of the values passed between the stages, so one fragment text serves both
// vertex texts of a kind.
std::string FragmentSource(const ShaderKind& kind) {
    return Source(kind, false, FragmentMain);
}

}  // namespace Engine
