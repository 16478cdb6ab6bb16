#pragma once

#include "engine/maths/Maths.h"
#include "shared/types/ColorId.h"
#include "shared/types/Vector3f.h"
#include "shared/types/Vector3iD.h"
#include "shared/util/Utils.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// The shared library's helpers and the game's own. Other headers add theirs.
namespace Utils {

using namespace Orbweave::Utils;
using Orbweave::Utils::ToV2i;
using Orbweave::Utils::ToV3i;

// A cell's place in the flat arrays of a chunk column: y·256 + x·16 + z. Nothing here checks the range.
constexpr int32_t XyzToIndex(int32_t x, int32_t y, int32_t z) {
    return z + 16 * x + 256 * y;
}
constexpr int32_t XyzToIndex(Vector3i cell) {
    return XyzToIndex(cell.x, cell.y, cell.z);
}
constexpr int32_t ToIndex(Vector3i cell) {
    return XyzToIndex(cell);
}
constexpr Vector3i ToV3i(int32_t index) {
    return {index >> 4 & 15, index >> 8, index & 15};
}

// The same within one layer.
constexpr int32_t XzToIndex(int32_t x, int32_t z) {
    return XyzToIndex(x, 0, z);
}
constexpr Vector2i ToXz(int32_t index) {
    return {index >> 4, index & 15};
}
constexpr Vector2i ToXz(uint8_t index) {
    return {index >> 4, index & 15};
}

// One step in the direction; none for Default and None.
constexpr Vector3i ToV3i(Direction direction) {
    constexpr Vector3i Steps[] = {Vector3i::Back, Vector3i::Right, Vector3i::Forward,
                                  Vector3i::Left, Vector3i::Up,    Vector3i::Down};
    size_t index = static_cast<size_t>(direction);
    return index < std::size(Steps) ? Steps[index] : Vector3i::Zero;
}

// The face that a step in this direction runs into.
inline Direction ToLightTileDir(Vector3i step) {  // spare
    return ToDirrection(-step);
}

// The brightness of a face that looks this way, of 255.
constexpr uint8_t ToLuminance(Direction direction) {
    constexpr uint8_t Luminances[] = {220, 190, 220, 190, 255, 95};
    size_t index = static_cast<size_t>(direction);
    return index < std::size(Luminances) ? Luminances[index] : 240;
}

// Between the engine's float vectors and the game's records.
constexpr Engine::Vector3 ToV3(Vector3i v) {
    return {static_cast<float>(v.x), static_cast<float>(v.y), static_cast<float>(v.z)};
}
constexpr Engine::Vector3 ToV3(Vector3f v) {
    return {v.x, v.y, v.z};
}
constexpr Engine::Vector3 ToV3(Vector2i v, int32_t y) {
    return ToV3(ToV3i(v, y));
}
constexpr Engine::Vector3 ToV3(Direction direction) {
    return ToV3(ToV3i(direction));
}
constexpr Vector3f ToV3f(Engine::Vector3 v) {
    return {v.x, v.y, v.z};
}
constexpr Engine::Vector2 ToV2(Engine::Vector3 v) {
    return {v.x, v.z};
}
// The cell around the point: to the nearest, halves to even.
constexpr Vector3i ToV3i(Engine::Vector3 v) {
    return {v.x, v.y, v.z};
}
// Whole-numbered vectors of the engine are the game's own.
constexpr Vector3i ToV3Int(Engine::Vector3 v) {  // spare
    return ToV3i(v);
}
// Cuts the fractions off, unlike ToV3i.
constexpr Vector2i ToV2i(Engine::Vector3 v) {
    return {v.x, v.z};
}

constexpr Engine::Vector3 Abs(Engine::Vector3 v) {
    return {v.x < 0 ? -v.x : v.x, v.y < 0 ? -v.y : v.y, v.z < 0 ? -v.z : v.z};
}
constexpr Vector3i Scale(Vector3i a, Vector3i b) {
    return {Wrapping::Multiply(a.x, b.x), Wrapping::Multiply(a.y, b.y), Wrapping::Multiply(a.z, b.z)};
}

constexpr ColorId ToColorId(uint8_t decorId) {
    return static_cast<ColorId>(decorId);
}

constexpr Vector3iD WithDim(Vector3i position, int16_t dimension) {  // spare
    return {position, dimension};
}

}  // namespace Utils

}  // namespace Vantor::Cubora
