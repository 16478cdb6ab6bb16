#include "engine/graphics/Material.h"

#include <deque>

#include <nlohmann/json.hpp>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/graphics/ShaderKinds.h"
#include "engine/resources/Assets.h"

namespace Engine {

namespace {

struct ValueNames {
    std::mutex mutex;
    std::unordered_map<std::string, int> numbers;
    std::deque<std::string> texts;
};
ValueNames& Names() {
    static ValueNames names;
    return names;
}

std::vector<std::vector<Vector4>>& Globals() {
    static std::vector<std::vector<Vector4>> globals;
    return globals;
}

}  // namespace

ValueId::ValueId(const std::string& name) {
    ValueNames& names = Names();
    std::lock_guard lock(names.mutex);
    auto [entry, added] = names.numbers.emplace(name, static_cast<int>(names.texts.size()));
    if (added) names.texts.push_back(name);
    _number = entry->second;
}

const std::string& ValueId::Text() const {
    std::lock_guard lock(Names().mutex);
    return Names().texts[_number];
}

Shader::Shader(const ShaderKind& kind) : _kind(kind) {
    name = kind.name;
}

Ref<Shader> Shader::Find(const std::string& name) {
    static const std::unordered_map<std::string, Ref<Shader>> shaders = [] {
        std::unordered_map<std::string, Ref<Shader>> made;
        for (const ShaderKind& kind : ShaderKinds()) made[kind.name] = Make<Shader>(kind);
        return made;
    }();
    auto found = shaders.find(name);
    return found == shaders.end() ? nullptr : found->second;
}

int Shader::RenderQueue() const {
    return _kind.queue;
}

bool Shader::Has(ValueId value) const {
    for (const auto& known : _kind.values) {
        if (known.id == value) return true;
    }
    return false;
}

void Shader::SetGlobalVectors(ValueId value, std::span<const Vector4> vectors) {
    AssertMainThread();
    auto& all = Globals();
    if (value.Number() >= static_cast<int>(all.size())) all.resize(value.Number() + 1);
    all[value.Number()].assign(vectors.begin(), vectors.end());
}

std::span<const Vector4> Shader::GlobalVectors(ValueId value) {
    auto& all = Globals();
    if (value.Number() >= static_cast<int>(all.size())) return {};
    return all[value.Number()];
}

Vector4 Shader::GlobalVector(ValueId value) {
    auto vectors = GlobalVectors(value);
    return vectors.empty() ? Vector4{} : vectors[0];
}

template <>
Ref<Shader> Detail::LoadAssetField<Shader>(const std::string& name) {
    return Shader::Find(name);
}

Material::Material(Ref<Shader> shader) : _shader(std::move(shader)) {
    static std::atomic<uint32_t> count{0};
    _number = ++count;
}

Ref<Material> Material::Copy() const {
    auto copy = Make<Material>(_shader);
    copy->name = name;
    copy->_queue = _queue;
    copy->TakeOver(*this);
    return copy;
}

void Material::TakeOver(const Material& other) {
    _offset = other._offset;
    _scale = other._scale;
    _values = other._values;
}

void Material::SetShader(Ref<Shader> shader) {
    _shader = std::move(shader);
}

int Material::RenderQueue() const {
    return _queue >= 0 ? _queue : _shader ? _shader->RenderQueue() : OpaqueQueue;
}

static const ValueId MainColor = "_Color", MainTex = "_MainTex";

Color Material::GetColor() const {
    return GetColor(MainColor);
}
void Material::SetColor(Color colour) {
    SetColor(MainColor, colour);
}
Ref<Texture> Material::MainTexture() const {
    return GetTexture(MainTex);
}
void Material::SetMainTexture(Ref<Texture> texture) {
    SetTexture(MainTex, std::move(texture));
}

const Material::Value* Material::Find(ValueId value) const {
    for (const Value& known : _values) {
        if (known.id == value) return &known;
    }
    return nullptr;
}

Material::Value& Material::At(ValueId value) {
    for (Value& known : _values) {
        if (known.id == value) return known;
    }
    return _values.emplace_back(Value{value, {}, {}, nullptr});
}

Vector4 Material::Vector(ValueId value) const {
    if (const Value* own = Find(value)) return own->vector;
    if (!_shader) return {};
    for (const auto& known : _shader->Kind().values) {
        if (known.id == value) return known.fallback;
    }
    return {};
}

Color Material::GetColor(ValueId value) const {
    Vector4 v = Vector(value);
    return {v.x, v.y, v.z, v.w};
}

void Material::SetColor(ValueId value, Color c) {
    SetVector(value, {c.r, c.g, c.b, c.a});
}

void Material::SetFloats(ValueId value, std::span<const float> numbers) {
    At(value).numbers.assign(numbers.begin(), numbers.end());
}

Ref<Texture> Material::GetTexture(ValueId value) const {
    const Value* own = Find(value);
    return own ? own->texture : nullptr;
}

const Ref<Material>& Material::DefaultUI() {
    static const Ref<Material> material = [] {
        auto made = Make<Material>("UI");
        made->name = "Default UI";
        return made;
    }();
    return material;
}

static Vector2 PairOf(const nlohmann::json& json) {
    return {json.at(0).get<float>(), json.at(1).get<float>()};
}

static Ref<Asset> LoadMaterial(const FileSource& source, const std::string& path) {
    auto text = source.Read(path);
    if (!text) return nullptr;
    auto json = nlohmann::json::parse(*text);
    std::string shader = json.at("shader");
    auto material = Make<Material>(shader);
    if (!material->GetShader()) Log::Error(path + ": there is no shader " + shader);
    if (json.contains("queue")) material->SetRenderQueue(json["queue"]);
    if (json.contains("offset")) material->SetMainTextureOffset(PairOf(json["offset"]));
    if (json.contains("scale")) material->SetMainTextureScale(PairOf(json["scale"]));
    auto values = json.value("values", nlohmann::json::object());
    for (auto& [name, value] : values.items()) {
        if (value.is_string()) {
            auto texture = Assets::Load<Texture>(value);
            if (!texture) Log::Error(path + ": there is no texture " + value.get<std::string>());
            material->SetTexture(name, texture);
        } else if (value.is_array()) {
            float numbers[4] = {0, 0, 0, 1};
            for (size_t i = 0; i < std::min<size_t>(value.size(), 4); i++) numbers[i] = value[i];
            material->SetVector(name, {numbers[0], numbers[1], numbers[2], numbers[3]});
        } else {
            material->SetFloat(name, value);
        }
    }
    return material;
}
[[maybe_unused]] static const bool MaterialRegistered =
    Assets::RegisterLoader(typeid(Material), {{".material"}, LoadMaterial});

// For fields of components that only know the type.
template Ref<Material> Detail::LoadAssetField(const std::string&);

}  // namespace Engine
