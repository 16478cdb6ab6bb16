#include "engine/graphics/Mesh.h"

#include <epoxy/gl.h>

#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/core/Log.h"
#include "engine/graphics/ShaderKinds.h"
#include "engine/resources/Assets.h"

namespace Engine {

// Each channel is one stretch of the vertex buffer, so that colours can be replaced alone.
struct ChannelLayout {
    int size;  // bytes a vertex
    int parts;
    unsigned type;
    bool normalised;
};
static constexpr ChannelLayout Layouts[] = {
    {12, 3, GL_FLOAT, false},        {4, 4, GL_UNSIGNED_BYTE, true}, {8, 2, GL_FLOAT, false},
    {4, 4, GL_UNSIGNED_BYTE, false}, {4, 4, GL_UNSIGNED_BYTE, true},
};

static constexpr size_t MostFacingOrders = 2;

// Assigning {} would keep the memory.
template <class T>
static void Free(std::vector<T>& list) {
    std::vector<T>().swap(list);
}

void Mesh::Clear(bool keepLayout) {
    _vertices.clear();
    _normals.clear();
    _uv.clear();
    _colors.clear();
    _weights.clear();
    _subMeshes.clear();
    _solids.clear();
    if (!_readable) DropData();
    _bounds = {};
    _vertexCount = 0;
    _channels = _stale = 0;
    if (!keepLayout) _buffers = {};
}

template <class T>
void Mesh::Take(std::vector<T>& channel, std::span<const T> values, unsigned channels, const char* what) {
    const bool isOwn = values.data() == channel.data() && values.size() == channel.size();
    if (!isOwn) channel.clear();
    _channels &= ~channels;
    if (values.empty()) return;
    if (static_cast<int>(values.size()) != _vertexCount) {
        Log::Error("The mesh " + name + " has " + std::to_string(_vertexCount) + " vertices, but got " +
                   std::to_string(values.size()) + " " + what);
        return channel.clear();
    }
    _channels |= channels;
    _stale |= channels;
    if (isOwn || (!_readable && !Gpu::Context())) return;
    channel.assign(values.begin(), values.end());
}

void Mesh::SetVertices(std::span<const Vector3> vertices) {
    if (static_cast<int>(vertices.size()) != _vertexCount)
        _channels = 0;  // the other channels are those of old vertices
    _vertexCount = static_cast<int>(vertices.size());
    Take(_vertices, vertices, 1u << Positions, "positions");
    _bounds = {};
    if (vertices.empty()) return;
    Vector3 low = vertices[0], high = vertices[0];
    for (Vector3 v : vertices) {
        low = Min(low, v);
        high = Max(high, v);
    }
    _bounds = Box::FromMinMax(low, high);
}

void Mesh::SetUv(std::span<const Vector2> uv) {
    Take(_uv, uv, 1u << Uvs, "texture coordinates");
}
void Mesh::SetColors(std::span<const Color32> colours) {
    Take(_colors, colours, 1u << Colours, "colours");
}
void Mesh::SetNormals(std::span<const Vector3> normals) {
    Take(_normals, normals, 0, "normals");
}
void Mesh::SetBoneWeights(std::span<const BoneWeights> weights) {
    Take(_weights, weights, 1u << Bones | 1u << Weighting, "weights");
}

void Mesh::SetColors(std::span<const Color> colours) {
    std::vector<Color32> bytes(colours.begin(), colours.end());
    SetColors(bytes);
}

void Mesh::SetSubMeshCount(int count) {
    _subMeshes.resize(std::max(count, 0));
    _staleIndices = true;
}

void Mesh::SetTriangles(std::span<const int> indices, int subMesh) {
    if (subMesh < 0) throw std::out_of_range("Sub-meshes count from 0");
    if (subMesh >= SubMeshCount()) SetSubMeshCount(subMesh + 1);
    SubMesh& target = _subMeshes[subMesh];
    target = {};
    _staleIndices = true;
    CheckTriangles(target, indices);
    if (target.count && (_readable || Gpu::Context())) target.indices.assign(indices.begin(), indices.end());
}

// Counts them for the sub-mesh if they are sound.
void Mesh::CheckTriangles(SubMesh& target, std::span<const int> indices) {
    if (indices.empty()) return;
    unsigned highest = 0;  // a negative one is higher than any
    for (int index : indices) highest = std::max(highest, static_cast<unsigned>(index));
    if (highest >= static_cast<unsigned>(_vertexCount) || indices.size() % 3 != 0) {
        Log::Error("The mesh " + name + " got triangles without vertices");
        return;
    }
    target.highest = static_cast<int>(highest);
    target.count = static_cast<int>(indices.size());
}

int Mesh::IndexCount(int subMesh) const {
    if (subMesh < 0 || subMesh >= SubMeshCount()) return 0;
    const SubMesh& part = _subMeshes[subMesh];
    return part.highest < _vertexCount ? std::min(part.count, part.limit) : 0;
}

void Mesh::SetIndexLimit(int subMesh, int count) {
    _subMeshes.at(subMesh).limit = count;
}

void Mesh::SetContent(MeshContent content) {
    Clear(true);
    SetVertices(_vertices = std::move(content.vertices));
    SetColors(_colors = std::move(content.colors));
    SetUv(_uv = std::move(content.uv));
    SetSubMeshCount(static_cast<int>(content.subMeshes.size()));
    for (size_t i = 0; i < _subMeshes.size(); i++) {
        MeshContent::Part& part = content.subMeshes[i];
        if (part.orders.size() > MostFacingOrders) throw std::out_of_range("A sub-mesh in too many runs");
        CheckTriangles(_subMeshes[i], part.triangles);
        if (!_subMeshes[i].count) continue;
        _subMeshes[i].indices = std::move(part.triangles);
        _subMeshes[i].orders = std::move(part.orders);
    }
    _solids = std::move(content.solids);
    if (!_readable && !Gpu::Context()) DropData();
}

void Mesh::RecalculateNormals() {
    std::vector<Vector3> normals(_vertices.size());
    for (int part = 0; part < SubMeshCount(); part++) {
        const auto& indices = _subMeshes[part].indices;
        if (!IndexCount(part)) continue;
        for (size_t i = 0; i + 2 < indices.size(); i += 3) {
            Vector3 a = _vertices[indices[i]], b = _vertices[indices[i + 1]], c = _vertices[indices[i + 2]];
            Vector3 outwards = Cross(b - a, c - a);  // as long as the triangle is large
            for (size_t k = 0; k < 3; k++) normals[indices[i + k]] += outwards;
        }
    }
    for (Vector3& normal : normals) normal = normal.Normalised();
    SetNormals(normals);
}

void Mesh::Upload() const {
    Buffers& buffers = _buffers;
    if (!buffers.array.Exists()) {
        buffers = {};
        _stale = _channels;
        _staleIndices = true;
    }
    glBindVertexArray(buffers.array.Get());
    if (_stale) UploadVertices();
    for (unsigned channel = 0; channel < ChannelCount; channel++) {
        if (_channels & 1u << channel) {
            glEnableVertexAttribArray(channel);
        } else {
            glDisableVertexAttribArray(channel);
        }
    }
    if (_staleIndices) UploadIndices();
    if (!_readable) DropData();
}

void Mesh::UploadVertices() const {
    Buffers& buffers = _buffers;
    glBindBuffer(GL_ARRAY_BUFFER, buffers.vertices.Get());
    const unsigned channels = HasBoneWeights() ? ChannelCount : Bones;
    // New content gets new storage of its own size: the old may still be read for the last frame.
    if ((_stale & _channels) == _channels || _vertexCount != buffers.vertexCount || channels > buffers.channels) {
        buffers.vertexCount = _vertexCount;
        buffers.channels = channels;
        ptrdiff_t size = 0;
        for (unsigned channel = 0; channel < channels; channel++) size += Layouts[channel].size;
        glBufferData(GL_ARRAY_BUFFER, size * _vertexCount, nullptr, GL_DYNAMIC_DRAW);
        _stale = _channels;
    }
    std::vector<uint8_t> bones, weights;
    if (_stale & 1u << Bones) {
        for (const BoneWeights& weight : _weights) {
            for (int i = 0; i < 4; i++) {
                bones.push_back(static_cast<uint8_t>(std::min<int>(weight.bones[i], MaxBones - 1)));
                weights.push_back(static_cast<uint8_t>(RoundToInt(Clamp01(weight.weights[i]) * 255)));
            }
        }
    }
    const void* data[] = {_vertices.data(), _colors.data(), _uv.data(), bones.data(), weights.data()};
    ptrdiff_t offset = 0;
    for (unsigned channel = 0; channel < channels; channel++) {
        const ChannelLayout& layout = Layouts[channel];
        if (_stale & 1u << channel && data[channel]) {
            glBufferSubData(GL_ARRAY_BUFFER, offset, static_cast<ptrdiff_t>(layout.size) * _vertexCount, data[channel]);
        }
        const auto* start = reinterpret_cast<const void*>(offset);
        if (channel == Bones) {
            glVertexAttribIPointer(channel, layout.parts, layout.type, layout.size, start);
        } else {
            glVertexAttribPointer(channel, layout.parts, layout.type, layout.normalised, layout.size, start);
        }
        offset += static_cast<ptrdiff_t>(layout.size) * _vertexCount;
    }
    _stale = 0;
}

void Mesh::UploadIndices() const {
    int total = 0;
    for (SubMesh& part : _subMeshes) {
        part.first = total;
        total += part.count;
    }
    _staleIndices = false;
    if (!total) return;
    _buffers.longIndices = _vertexCount > 0x10000;
    auto send = [&](auto all) {
        all.reserve(static_cast<size_t>(total));
        for (const SubMesh& part : _subMeshes) all.insert(all.end(), part.indices.begin(), part.indices.end());
        all.resize(static_cast<size_t>(total));
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, std::ssize(std::as_bytes(std::span(all))), all.data(), GL_DYNAMIC_DRAW);
    };
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _buffers.indices.Get());
    _buffers.longIndices ? send(std::vector<uint32_t>()) : send(std::vector<uint16_t>());
}

void Mesh::DropData() const {
    Free(_vertices);
    Free(_normals);
    Free(_uv);
    Free(_colors);
    Free(_weights);
    for (SubMesh& part : _subMeshes) Free(part.indices);
}

unsigned Mesh::IndexType() const {
    return _buffers.longIndices ? GL_UNSIGNED_INT : GL_UNSIGNED_SHORT;
}

const void* Mesh::IndexAddress(int index) const {
    return reinterpret_cast<const void*>(static_cast<size_t>(index) * (_buffers.longIndices ? 4 : 2));
}

int Mesh::DrawFacing(const SubMesh& part, Vector3 eye) const {
    int counts[3 * MostFacingOrders], stretches = 0, total = 0;
    const void* starts[3 * MostFacingOrders];
    for (const FacingOrder& order : part.orders) {
        for (auto [first, count] : order.SeenFrom(eye)) {
            count = std::min(count, part.limit - first);
            if (count <= 0) continue;
            starts[stretches] = IndexAddress(part.first + first);
            total += counts[stretches++] = count;
        }
    }
    glMultiDrawElementsEXT(GL_TRIANGLES, counts, IndexType(), starts, stretches);
    return total;
}

int Mesh::Draw(int subMesh, int copies, std::optional<Vector3> eye) const {
    int count = IndexCount(subMesh);
    if (!count) return 0;
    if (_stale || _staleIndices || !_buffers.array.Exists()) {
        Upload();
    } else {
        glBindVertexArray(_buffers.array.Get());
    }
    // Without it, a call for each stretch would cost more than it saves.
    static const bool drawsStretches = epoxy_has_gl_extension("GL_EXT_multi_draw_arrays");
    const SubMesh& part = _subMeshes[subMesh];
    if (eye && drawsStretches && !part.orders.empty()) return DrawFacing(part, *eye);
    glDrawElementsInstanced(GL_TRIANGLES, count, IndexType(), IndexAddress(part.first), copies);
    return count * copies;
}

void Mesh::OnRelease() {
    Clear();
}

namespace {

// A flat list of numbers as records of them.
template <class T, class Number>
std::vector<T> ListOf(const nlohmann::json& json, const char* name) {
    constexpr size_t Parts = sizeof(T) / sizeof(Number);
    std::vector<Number> numbers = json.value(name, std::vector<Number>());
    if (numbers.size() % Parts) throw std::runtime_error(std::string("The list of ") + name + " is cut off");
    std::vector<T> values(numbers.size() / Parts);
    if (!values.empty())
        std::memcpy(static_cast<void*>(values.data()), numbers.data(), numbers.size() * sizeof(Number));
    return values;
}

Ref<Asset> LoadMesh(const FileSource& source, const std::string& path) {
    auto text = source.Read(path);
    if (!text) return nullptr;
    auto json = nlohmann::json::parse(*text);
    auto mesh = Make<Mesh>();
    mesh->name = std::filesystem::path(path).stem().string();
    mesh->SetVertices(ListOf<Vector3, float>(json, "vertices"));
    mesh->SetUv(ListOf<Vector2, float>(json, "uv"));
    mesh->SetColors(std::span<const Color32>(ListOf<Color32, uint8_t>(json, "colors")));
    auto bones = ListOf<std::array<uint8_t, 4>, uint8_t>(json, "bones");
    auto shares = ListOf<std::array<float, 4>, float>(json, "weights");
    std::vector<BoneWeights> weights(std::min(bones.size(), shares.size()));
    for (size_t i = 0; i < weights.size(); i++) {
        std::copy_n(bones[i].begin(), 4, weights[i].bones);
        std::copy_n(shares[i].begin(), 4, weights[i].weights);
    }
    mesh->SetBoneWeights(weights);
    int part = 0;
    for (const auto& triangles : json.at("triangles")) mesh->SetTriangles(triangles.get<std::vector<int>>(), part++);
    std::vector<Matrix4> poses;
    for (const auto& numbers : json.value("bindPoses", nlohmann::json::array())) {
        Matrix4& pose = poses.emplace_back();
        for (size_t i = 0; i < 16; i++) pose.m[i] = numbers.at(i);
    }
    mesh->SetBindPoses(std::move(poses));
    mesh->RecalculateNormals();
    return mesh;
}
[[maybe_unused]] const bool MeshRegistered = Assets::RegisterLoader(typeid(Mesh), {{".mesh"}, LoadMesh});

}  // namespace
// For fields of components that only know the type.
template Ref<Mesh> Detail::LoadAssetField(const std::string&);

}  // namespace Engine
