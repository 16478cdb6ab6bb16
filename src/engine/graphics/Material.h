#pragma once
#include <span>

#include "engine/core/Fields.h"
#include "engine/graphics/Texture.h"

namespace Engine {

// The number of a shader value's name. Made from the text on the spot, or kept in a constant where it is set often.
class ValueId {
public:
    ValueId(const char* name);
    ValueId(const std::string& name) : ValueId(name.c_str()) {}
    bool operator==(const ValueId&) const = default;
    int Number() const { return _number; }

private:
    int _number;
};

constexpr int OpaqueQueue = 2000, TransparentQueue = 3000;

// How surfaces are drawn. The set is built in (Shaders.cpp); find them by name.
class Shader final : public Asset {
public:
    // Null for an unknown name.
    static Ref<Shader> Find(const std::string& name);
    static std::vector<std::string> Names();
    int RenderQueue() const;
    bool Has(ValueId value) const;

    // Values that every shader reads: "_GlobalSkyLight", "_palette" ...
    static void SetGlobalFloat(ValueId value, float number);
    static void SetGlobalVector(ValueId value, Vector4 vector);
    static void SetGlobalVectors(ValueId value, std::span<const Vector4> vectors);
    static float GlobalFloat(ValueId value);
    static Vector4 GlobalVector(ValueId value);

    struct Program;
    explicit Shader(Program* program) : _program(program) {}
    Program& GetProgram() const { return *_program; }

private:
    Program* _program;
};

template <>
Ref<Shader> Detail::LoadAssetField<Shader>(const std::string& name);

// A shader with its values. Whoever holds it sees its changes; `Copy` makes an independent one of the same name.
// Files "X.material": {"shader": "…", "queue": 3000, "values": {"_MainTex": "Art/Stone", "_Color": [1, 1, 1, 1],
// "_Fade": 1}}
class Material final : public Asset {
public:
    explicit Material(Ref<Shader> shader);
    explicit Material(const std::string& shaderName) : Material(Shader::Find(shaderName)) {}
    Ref<Material> Copy() const;
    // Shader, queue and all values of another; the name stays.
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
    float Float(ValueId value) const;
    void SetFloat(ValueId value, float number);
    Vector4 Vector(ValueId value) const;
    void SetVector(ValueId value, Vector4 vector);
    Color GetColor(ValueId value) const;
    void SetColor(ValueId value, Color colour);
    void SetFloats(ValueId value, std::span<const float> numbers);
    Ref<Texture> GetTexture(ValueId value) const;
    void SetTexture(ValueId value, Ref<Texture> texture);

    // The interface's, for images and texts without a material of their own.
    static const Ref<Material>& DefaultUI();

    struct Value {
        ValueId id;
        Vector4 vector;
        std::vector<float> numbers;
        Ref<Texture> texture;
    };
    const Value* Find(ValueId value) const;

private:
    Value& At(ValueId value);

    Ref<Shader> _shader;
    int _queue = -1;
    Vector2 _offset, _scale{1, 1};
    std::vector<Value> _values;
};

}  // namespace Engine
