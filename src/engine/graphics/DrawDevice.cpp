/*
 * Turns views, materials and places into OpenGL state for the draws that follow. SetView fills one
 * uniform buffer that the programs share; Use then picks a program, building it on first need, and
 * sets the material's values; SetPlaces, SetBones and SetClip write into the program that Use left
 * bound, so they must come after it. Places are sent relative to the eye, which SetView has to set
 * beforehand. The last program and material are remembered to skip repeated work, and SetView and
 * Blur make the device forget the program.
 */
#include "engine/graphics/DrawDevice.h"

#include <epoxy/gl.h>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"

namespace Engine {

namespace {

// As the shaders' block "Frame" has it.
struct FrameBlock {
    // Copied to the buffer byte for byte, so the order of the members counts. Matrices and
    // four-part vectors leave no gaps; a smaller member could be padded differently on the two
    // sides.
    Matrix4 toScreen;
    Vector4 fogColour, fogRange, daylight, lamp, fireOffset;
    Vector4 airTint, airZenith, airGlow, airSun, airMood;
    Vector4 palette[PaletteSize], waterPalette[PaletteSize];
};

// The caller owns the returned shader. A failure throws with the driver's log, cut to fit 2000
// bytes.
unsigned Compile(unsigned stage, const std::string& source, const std::string& name) {
    unsigned shader = glCreateShader(stage);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (done) return shader;
    char problem[2000] = "";
    glGetShaderInfoLog(shader, sizeof problem, nullptr, problem);
    throw std::runtime_error("The shader " + name + " can't be compiled: " + problem);
}

unsigned Link(const std::string& vertex, const std::string& fragment, const std::string& name) {
    unsigned program = glCreateProgram();
    for (unsigned shader : {Compile(GL_VERTEX_SHADER, vertex, name), Compile(GL_FRAGMENT_SHADER, fragment, name)}) {
        glAttachShader(program, shader);
        // An attached shader is only marked here; it goes away together with the program.
        glDeleteShader(shader);
    }
    glLinkProgram(program);
    int done = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &done);
    if (done) return program;
    char problem[2000] = "";
    glGetProgramInfoLog(program, sizeof problem, nullptr, problem);
    throw std::runtime_error("The shader " + name + " can't be linked: " + problem);
}

// Takes at most PaletteSize vectors. If there are fewer, the rest of the target keeps what it had,
// which is zero in SetView's block.
void CopyVectors(Vector4* to, ValueId global) {
    auto values = Shader::GlobalVectors(global);
    std::copy_n(values.begin(), std::min<size_t>(values.size(), PaletteSize), to);
}

// Makes one triangle out of the vertex number alone: corners (-1, -1), (3, -1) and (-1, 3) cover
// the whole picture, with uv running from 0 to 1 across the visible part.
constexpr const char* BlurVertex = R"(#version 300 es
out vec2 uv;
void main() {
    uv = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
    gl_Position = vec4(uv * 2.0 - 1.0, 0.0, 1.0);
}
)";
// The weights add up to 1 (0.2270 + 2 * 0.3865), so blurring keeps the brightness. `way` is the
// distance between samples in uv units, along one axis for each pass.
constexpr const char* BlurFragment = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
uniform vec2 way;
in vec2 uv;
out vec4 result;
void main() {
    result = texture(picture, uv) * 0.2270;
    result += (texture(picture, uv + way) + texture(picture, uv - way)) * 0.1946;
    result += (texture(picture, uv + way * 2.0) + texture(picture, uv - way * 2.0)) * 0.1216;
    result += (texture(picture, uv + way * 3.0) + texture(picture, uv - way * 3.0)) * 0.0541;
    result += (texture(picture, uv + way * 4.0) + texture(picture, uv - way * 4.0)) * 0.0162;
    result.a = 1.0;
}
)";

}  // namespace

// Needs a current context. The frame buffer gets its storage here without content, and stays at
// binding point 0, where ProgramFor directs each program's block.
DrawDevice::DrawDevice() : _programs(ShaderKinds().size() * 2), _black(Make<Texture>(Picture(1, 1, {0, 0, 0, 255}))) {
    glBindBuffer(GL_UNIFORM_BUFFER, _frameBlock.Get());
    glBufferData(GL_UNIFORM_BUFFER, sizeof(FrameBlock), nullptr, GL_DYNAMIC_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, _frameBlock.Get());
    glFrontFace(GL_CW);
    // Pulls surfaces slightly towards the eye, but only while SetState has the offset enabled.
    glPolygonOffset(-1, -1);
    // Rows of pixels are taken as tightly packed; with the default of 4, rows whose byte length
    // isn't a multiple of four would be read with padding.
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    // What a mesh without the channel has.
    glVertexAttrib4f(1, 1, 1, 1, 1);
    glVertexAttrib4f(2, 0, 0, 0, 1);
}

DrawDevice::~DrawDevice() {
    // Kinds that were never used still have name 0, which OpenGL ignores.
    for (const Program& program : _programs) glDeleteProgram(program.name);
    glDeleteProgram(_blur);
}

void DrawDevice::SetTarget(const RenderTarget& target) {
    glBindFramebuffer(GL_FRAMEBUFFER, target.Framebuffer());
    glViewport(0, 0, target.Width(), target.Height());
}

void DrawDevice::Clear(const Color* colour) {
    // glClear obeys the depth mask, and the last material may have switched depth writing off.
    glDepthMask(true);
    if (colour) glClearColor(colour->r, colour->g, colour->b, colour->a);
    glClear(GL_DEPTH_BUFFER_BIT | (colour ? GL_COLOR_BUFFER_BIT : 0));
}

// Call it for each view before Use, SetPlaces or SetBones: it sets the eye they subtract, and it
// clears the remembered program.
void DrawDevice::SetView(const Matrix4& toScreen, Vector3 eye, const FogSettings& fog) {
    static const ValueId SkyLight = "_GlobalSkyLight", NightVision = "_IlluminateBlockLight", Lamp = "_DynamicLighting",
                         LiquidScroll = "_WaterLavaOffset", FireOffset = "_FireOffset", Palette = "_palette",
                         WaterPalette = "_waterPalette";
    FrameBlock block{};
    block.toScreen = toScreen;
    block.fogColour = {fog.color.r, fog.color.g, fog.color.b, fog.enabled ? 1.0f : 0.0f};
    // The second part is the reciprocal of the fog's length: start 20 and end 60 give 0.025. The
    // lower limit keeps an end at or before the start from dividing by zero or turning the sign.
    block.fogRange = {fog.start, 1 / std::max(fog.end - fog.start, 1e-4f), fog.air.shadesGloom ? 1.0f : 0.0f};
    const AirSettings& air = fog.air;
    block.airTint = {air.tint.r, air.tint.g, air.tint.b, air.overcast};
    block.airZenith = {air.zenith.r, air.zenith.g, air.zenith.b, air.nadir};
    block.airGlow = {air.glow.r, air.glow.g, air.glow.b, air.glow.a};
    block.airSun = {air.sun.x, air.sun.y, air.sun.z, air.halo};
    block.airMood = {air.mood.r, air.mood.g, air.mood.b, 0};
    // The glint's wandering repeats after 100 s, where its picture does.
    block.daylight = {Graphics::SeenDaylight(Shader::GlobalFloat(SkyLight)), Shader::GlobalFloat(NightVision),
                      Shader::GlobalFloat(LiquidScroll), Repeat(Clock::Now(), 100)};
    Vector4 lamp = Shader::GlobalVector(Lamp);
    // Moved by the eye like the places in SetPlaces, so that both are in the same space; w is
    // passed on unchanged.
    block.lamp = {lamp.x - eye.x, lamp.y - eye.y, lamp.z - eye.z, lamp.w};
    block.fireOffset = Shader::GlobalVector(FireOffset);
    CopyVectors(block.palette, Palette);
    CopyVectors(block.waterPalette, WaterPalette);
    glBindBuffer(GL_UNIFORM_BUFFER, _frameBlock.Get());
    glBufferSubData(GL_UNIFORM_BUFFER, 0, sizeof block, &block);
    _eye = eye;
    // Use compares addresses and can't notice values changed inside a material. Forgetting both
    // makes the next Use set everything afresh.
    _program = nullptr;
    _material = nullptr;
}

// `kind` has to be the element inside ShaderKinds() and not a copy, since its address gives the
// index: the kind at 3 has its plain program at 6 and its skinned one at 7. Linking happens once,
// at the first request.
DrawDevice::Program& DrawDevice::ProgramFor(const ShaderKind& kind, bool skinned) {
    Program& program = _programs[(&kind - ShaderKinds().data()) * 2 + (skinned ? 1 : 0)];
    if (program.name) return program;
    program.name = Link(VertexSource(kind, skinned), FragmentSource(kind), kind.name);
    glUniformBlockBinding(program.name, glGetUniformBlockIndex(program.name, "Frame"), 0);
    program.toWorld = glGetUniformLocation(program.name, "toWorld");
    program.mainArea = glGetUniformLocation(program.name, "mainArea");
    program.boneRows = glGetUniformLocation(program.name, "boneRows");
    program.clip = glGetUniformLocation(program.name, "clip");
    // glUniform1i below writes to the program in use, so this one must be bound first.
    glUseProgram(program.name);
    int unit = 0;
    for (const auto& value : kind.values) {
        int location = glGetUniformLocation(program.name, value.id.Text().c_str());
        // A uniform that the compiler dropped as unused has no location. It is passed over and
        // takes up no texture unit.
        if (location < 0) continue;
        bool texture = value.type == ShaderKind::Value::Texture;
        if (texture) glUniform1i(location, unit);
        // Textures get units 0, 1, 2 and so on in the order of the kind's values. The address of
        // the value is kept, so the kind's list must stay where it is.
        program.uniforms.push_back({&value, location, texture ? unit++ : -1});
    }
    return program;
}

void DrawDevice::SetState(const ShaderKind& kind, DepthUse depth) {
    auto set = [](unsigned what, bool on) { on ? glEnable(what) : glDisable(what); };
    set(GL_BLEND, kind.blend == Blend::Alpha);
    // The picture's own alpha tells how much of it is covered.
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    set(GL_CULL_FACE, !kind.bothSides);
    set(GL_DEPTH_TEST, depth != DepthUse::None);
    // Equal depth passes too, so a surface drawn again in the same place isn't rejected.
    glDepthFunc(GL_LEQUAL);
    glDepthMask(depth == DepthUse::Write);
    set(GL_POLYGON_OFFSET_FILL, kind.features & (Blob | Circle));
}

void DrawDevice::Use(const Material& material, bool skinned) {
    const ShaderKind& kind = material.GetShader()->Kind();
    Program& program = ProgramFor(kind, skinned);
    if (&program == _program && &material == _material) return;
    glUseProgram(program.name);
    // Has to be set before Apply, which writes through it.
    _program = &program;
    SetState(kind, kind.depth);
    Apply(material, nullptr);
    _material = &material;
}

void DrawDevice::Use(const Material& material, const Texture* mainTexture, DepthUse depth) {
    const ShaderKind& kind = material.GetShader()->Kind();
    Program& program = ProgramFor(kind, false);
    glUseProgram(program.name);
    _program = &program;
    SetState(kind, depth);
    Apply(material, mainTexture);
    // The depth use and main texture may differ from the material's own, so a later plain Use of
    // it mustn't take the shortcut.
    _material = nullptr;
}

// Goes through all uniforms the program has, not just those the material sets: uniforms keep their
// values between draws, and a skipped one would show the previous material's.
void DrawDevice::Apply(const Material& material, const Texture* mainTexture) {
    static const ValueId MainTex = "_MainTex";
    Vector2 scale = material.MainTextureScale(), offset = material.MainTextureOffset();
    glUniform4f(_program->mainArea, scale.x, scale.y, offset.x, offset.y);
    // Removes a clip area that an earlier draw left in this program.
    SetClip({});
    for (const Uniform& uniform : _program->uniforms) {
        const ShaderKind::Value& known = *uniform.value;
        const Material::Value* own = material.Find(known.id);
        Vector4 v = own ? own->vector : known.fallback;
        switch (known.type) {
            case ShaderKind::Value::Number: glUniform1f(uniform.location, v.x); break;
            case ShaderKind::Value::Vector: glUniform4f(uniform.location, v.x, v.y, v.z, v.w); break;
            case ShaderKind::Value::Numbers: {
                // The whole array is sent, with zeros after the material's own numbers.
                float numbers[BarCount] = {};
                if (own) std::copy_n(own->numbers.begin(), std::min<size_t>(own->numbers.size(), BarCount), numbers);
                glUniform1fv(uniform.location, BarCount, numbers);
                break;
            }
            case ShaderKind::Value::Texture: {
                // The caller's texture comes first, but only for "_MainTex", then the material's
                // own. If neither is there, the fallback's x chooses between white and black.
                const Texture* texture = known.id == MainTex && mainTexture ? mainTexture
                                         : own                              ? own->texture.Get()
                                                                            : nullptr;
                if (!texture) texture = known.fallback.x > 0 ? Texture::White().Get() : _black.Get();
                glActiveTexture(GL_TEXTURE0 + uniform.unit);
                glBindTexture(GL_TEXTURE_2D, texture->GraphicsName());
                break;
            }
        }
    }
}

// Needs at least one place. Small numbers keep the shader's arithmetic exact: near 100000 a float
// moves in steps of 1/128, while an object 2 away from the eye is sent as 2. The translation is in
// elements 12 to 14, as OpenGL's column order has it.
void DrawDevice::SetPlaces(std::span<const Matrix4> toWorld) {
    _fromEye.assign(toWorld.begin(), toWorld.end());
    for (Matrix4& place : _fromEye) {
        place.m[12] -= _eye.x;
        place.m[13] -= _eye.y;
        place.m[14] -= _eye.z;
    }
    glUniformMatrix4fv(_program->toWorld, static_cast<int>(_fromEye.size()), false, _fromEye.front().m);
}

// Sends three rows for each bone and leaves out the fourth, which is 0, 0, 0, 1 for an affine
// matrix; 40 bones take 120 vectors. Bones past MaxBones are dropped.
void DrawDevice::SetBones(std::span<const Matrix4> toWorld) {
    Vector4 rows[3 * MaxBones];
    size_t count = std::min<size_t>(toWorld.size(), MaxBones);
    for (size_t i = 0; i < count; i++) {
        const float* m = toWorld[i].m;
        rows[i * 3] = {m[0], m[4], m[8], m[12] - _eye.x};
        rows[i * 3 + 1] = {m[1], m[5], m[9], m[13] - _eye.y};
        rows[i * 3 + 2] = {m[2], m[6], m[10], m[14] - _eye.z};
    }
    glUniform4fv(_program->boneRows, static_cast<int>(count * 3), &rows[0].x);
}

void DrawDevice::SetClip(Rect clip) {
    constexpr float Far = 1e30f;
    if (_program->clip < 0) return;
    if (clip.width > 0) {
        glUniform4f(_program->clip, clip.x, clip.y, clip.XMax(), clip.YMax());
    } else {
        // Without a width the area is made so large that it cuts nothing, which also undoes an
        // earlier clip.
        glUniform4f(_program->clip, -Far, -Far, Far, Far);
    }
}

// Copies colour only, stretched to the given size. It leaves both framebuffer bindings changed, so
// call SetTarget before drawing on.
void DrawDevice::Copy(const RenderTarget& from, unsigned toFramebuffer, int width, int height) {
    unsigned source = from.Framebuffer();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, source);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, toFramebuffer);
    glBlitFramebuffer(0, 0, from.Width(), from.Height(), 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

// Works in ever smaller targets, then blurs back and forth between two of them. Afterwards the
// framebuffer, viewport and program are Blur's own: SetTarget and Use have to follow before the
// next draw.
Ref<RenderTarget> DrawDevice::Blur(const RenderTarget& picture, float size, int downsample, int iterations) {
    if (!_blur) _blur = Link(BlurVertex, BlurFragment, "blur");
    // Halved step by step, so that every pixel counts.
    Ref<RenderTarget> small;
    const RenderTarget* from = &picture;
    // Runs at least once, so `small` is never null below. With downsample 2, 800 x 600 becomes 400
    // x 300 and then 200 x 150; a side of 1 stays 1.
    for (int i = 0; i < std::max(downsample, 1); i++) {
        auto half = Make<RenderTarget>(std::max(from->Width() / 2, 1), std::max(from->Height() / 2, 1));
        Copy(*from, half->Framebuffer(), half->Width(), half->Height());
        // May free the previous step, so the copy out of it has to be done by now.
        small = half;
        from = small.Get();
    }
    auto other = Make<RenderTarget>(small->Width(), small->Height());
    for (unsigned state : {GL_BLEND, GL_DEPTH_TEST, GL_CULL_FACE, GL_POLYGON_OFFSET_FILL}) glDisable(state);
    glUseProgram(_blur);
    // The shader makes its own corners, so a vertex array without any buffers is enough.
    glBindVertexArray(_nothing.Get());
    glActiveTexture(GL_TEXTURE0);
    // Nine samples reach four steps far.
    float step = size / static_cast<float>(1 << std::max(downsample, 1)) / 4;
    // Each iteration is one pass across and one pass up. A target can't be read while it is drawn
    // to, so the two swap roles, and `small` holds the newest result after each swap.
    for (int i = 0; i < iterations * 2; i++) {
        SetTarget(*other);
        glBindTexture(GL_TEXTURE_2D, small->GraphicsName());
        Vector2 way = i % 2 ? Vector2{0, step / other->Size().y} : Vector2{step / other->Size().x, 0};
        glUniform2f(glGetUniformLocation(_blur, "way"), way.x, way.y);
        glDrawArrays(GL_TRIANGLES, 0, 3);
        std::swap(small, other);
    }
    other->Release();
    _program = nullptr;
    return small;
}

}  // namespace Engine
