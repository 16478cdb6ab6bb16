#pragma once
#include <span>

#include "engine/core/Fields.h"
#include "engine/graphics/Texture.h"

namespace Engine {

// The number of a shader value's name. Made from the text on the spot, or kept in a constant where it is set often.
class ValueId {
public:
    ValueId(const char* name) : ValueId(std::string(name)) {}
    ValueId(const std::string& name);
    bool operator==(const ValueId&) const = default;
    const std::string& Text() const;
    int Number() const { return _number; }

private:
    int _number;
};

constexpr int OpaqueQueue = 2000, TransparentQueue = 3000;

struct ShaderKind;

// How surfaces are drawn. The set is built in (ShaderKinds.cpp tells each one's look); find them by name.
class Shader final : public Asset {
public:
    // Null for an unknown name.
    static Ref<Shader> Find(const std::string& name);
    int RenderQueue() const;
    bool Has(ValueId value) const;
    const ShaderKind& Kind() const { return _kind; }

    // Values that every shader reads: "_GlobalSkyLight", "_palette" ...
    static void SetGlobalFloat(ValueId value, float number) { SetGlobalVector(value, {number, 0, 0, 0}); }
    static void SetGlobalVector(ValueId value, Vector4 vector) { SetGlobalVectors(value, {&vector, 1}); }
    static void SetGlobalVectors(ValueId value, std::span<const Vector4> vectors);
    static float GlobalFloat(ValueId value) { return GlobalVector(value).x; }
    static Vector4 GlobalVector(ValueId value);
    static std::span<const Vector4> GlobalVectors(ValueId value);

    explicit Shader(const ShaderKind& kind);

private:
    const ShaderKind& _kind;
};

template <>
Ref<Shader> Detail::LoadAssetField<Shader>(const std::string& name);

// A shader with its values. Whoever holds it sees its changes; `Copy` makes an independent one of the same name.
// Files "X.material":
// {"shader": "Blocks", "queue": 3000, "values": {"_MainTex": "Art/Stone", "_Color": [1, 1, 1, 1], "_Fade": 1},
//  "scale": [1, 0.25], "offset": [0, 0]}; only the shader is needed.
class Material final : public Asset {
public:
    explicit Material(Ref<Shader> shader);
    explicit Material(const std::string& shaderName) : Material(Shader::Find(shaderName)) {}
    Ref<Material> Copy() const;
    // All values of another; name, shader and queue stay.
    void TakeOver(const Material& other);

    const Ref<Shader>& GetShader() const { return _shader; }
    // The values stay; so does the queue when it was set.
    void SetShader(Ref<Shader> shader);
    // The shader's own until set.
    int RenderQueue() const;
    void SetRenderQueue(int queue) { _queue = queue; }

    // "_Color".
    Color GetColor() const;
    void SetColor(Color colour);
    // "_MainTex", with the part of it that is shown.
    Ref<Texture> MainTexture() const;
    void SetMainTexture(Ref<Texture> texture);
    Vector2 MainTextureOffset() const { return _offset; }
    void SetMainTextureOffset(Vector2 offset) { _offset = offset; }
    Vector2 MainTextureScale() const { return _scale; }
    void SetMainTextureScale(Vector2 scale) { _scale = scale; }

    // Whether the shader knows the value. Others can be set too, for a later shader.
    bool Has(ValueId value) const { return _shader && _shader->Has(value); }
    float Float(ValueId value) const { return Vector(value).x; }  // for tests
    void SetFloat(ValueId value, float number) { SetVector(value, {number, 0, 0, 0}); }
    // What was never set has the shader's default.
    Vector4 Vector(ValueId value) const;
    void SetVector(ValueId value, Vector4 vector) { At(value).vector = vector; }
    Color GetColor(ValueId value) const;
    void SetColor(ValueId value, Color colour);
    void SetFloats(ValueId value, std::span<const float> numbers);
    Ref<Texture> GetTexture(ValueId value) const;
    void SetTexture(ValueId value, Ref<Texture> texture) { At(value).texture = std::move(texture); }

    // The interface's, for images and texts without a material of their own.
    static const Ref<Material>& DefaultUI();

    struct Value {
        ValueId id;
        Vector4 vector;
        std::vector<float> numbers;
        Ref<Texture> texture;
    };
    const Value* Find(ValueId value) const;
    // Of creation: draws with the same material stand together.
    uint32_t Number() const { return _number; }

private:
    Value& At(ValueId value);

    Ref<Shader> _shader;
    int _queue = -1;
    Vector2 _offset, _scale{1, 1};
    std::vector<Value> _values;
    uint32_t _number;
};

}  // namespace Engine
