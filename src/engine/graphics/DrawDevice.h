#pragma once
#include <span>
#include <vector>

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/ShaderKinds.h"

namespace Engine {

// The graphics side's programs and state. Lives as long as the context. For the engine's own use.
class DrawDevice {
public:
    DrawDevice();
    ~DrawDevice();

    // From here on all draws go to this picture.
    void SetTarget(const RenderTarget& target);
    void Clear(const Color* colour);  // null: depth only
    // The way from the eye, without its position, to the picture.
    void SetView(const Matrix4& toScreen, Vector3 eye, const FogSettings& fog);

    // For the next draws. `mainTexture` takes the place of the material's own.
    void Use(const Material& material, bool skinned);
    void Use(const Material& material, const Texture* mainTexture, DepthUse depth);
    // One for each copy.
    void SetPlaces(std::span<const Matrix4> toWorld);
    void SetBones(std::span<const Matrix4> toWorld);
    void SetClip(Rect clip);

    // A small blurred copy of the picture.
    Ref<RenderTarget> Blur(const RenderTarget& picture, float size, int downsample, int iterations);
    void Copy(const RenderTarget& from, unsigned toFramebuffer, int width, int height);

private:
    struct Uniform {
        const ShaderKind::Value* value;
        int location;
        int unit;  // of a texture
    };
    struct Program {
        unsigned name = 0;
        int toWorld = -1, mainArea = -1, boneRows = -1, clip = -1;
        std::vector<Uniform> uniforms;
    };
    Program& ProgramFor(const ShaderKind& kind, bool skinned);
    void SetState(const ShaderKind& kind, DepthUse depth);
    void Apply(const Material& material, const Texture* mainTexture);

    std::vector<Program> _programs;  // two a kind: plain and skinned
    Program* _program = nullptr;
    const Material* _material = nullptr;  // whose values and state are set, unless changed for a list
    Vector3 _eye;
    std::vector<Matrix4> _fromEye;  // the places of the last draw
    Gpu::Buffer _frameBlock;
    Gpu::VertexArray _nothing;
    unsigned _blur = 0;
    Ref<Texture> _black;
};

}  // namespace Engine
