#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <array>
#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "common/spare/GenericUtils.h"
#include "engine/maths/Maths.h"
#include "frame/tasks/Task.h"
#include "shared/types/BiomeId.h"
#include "shared/types/Chunk2i.h"
#include "shared/types/Vector2i.h"
#include "shared/types/Vector3i.h"
#include "shared/util/Ticks.h"
#include "world/blocks/BlockMeaning.h"

namespace Engine {
class Routine;
class Sprite;
}  // namespace Engine

namespace Vantor::Cubora {

using namespace Orbweave;

struct BlockDataPosition;
class Chunk;

// The rest of the editions' common toolbox. Nothing in this game calls these.
namespace Helper {

Vector3i WorldToMapPos(Engine::Vector3 position);
Vector3i GetPlayerWorldPosition(Engine::Vector3 position);
constexpr int FastFloor(float x) {
    return MathHelper::Floor(x);
}
constexpr Chunk2i Add(Chunk2i chunkPos, Vector2i val) {
    return {chunkPos.Pos + val, chunkPos.Dimension};
}
// The corners of the chunks within a circle of this diameter, in chunks, around the origin.
std::vector<Vector2i> CirclePointsEnumerator(int d);
// By the place in the chunk.
bool IsWater(const Chunk& chunk, int x, int z, int waterHeight);
bool IsLava(const Chunk& chunk, int x, int z, int waterHeight);
constexpr bool GetBit(uint8_t aByte, int pos) {
    return aByte >> pos & 1;
}
constexpr void SetBit(uint8_t& aByte, int pos, bool value) {
    aByte = static_cast<uint8_t>((aByte & ~(1 << pos)) | value << pos);
}
// Two values of four bits to a byte, the one of the even index in the high half, and written first.
constexpr uint8_t CodeByte(std::span<const uint8_t> arr, int index, uint8_t decorId) {
    return static_cast<uint8_t>(index % 2 == 0 ? decorId << 4 : arr[index / 2] | decorId);
}
constexpr uint8_t DecodeByte(uint8_t b, int index) {
    return index % 2 == 0 ? b >> 4 : b & 15;
}
int64_t MakeLong(int32_t left, int32_t right);
// The low half first, unlike the shared library's.
std::array<int32_t, 2> LongToDoubleInt(int64_t a);
std::vector<BiomeId> ToBiomeIdArray(std::span<const uint8_t> arr);
// Throws std::out_of_range for a number that is no byte.
std::vector<uint8_t> ToByteArray(std::span<const int32_t> arr);
// Row by row.
auto ToSingleArray(const auto& arr) {
    return Utils::ToOneDimArray(arr);
}
// How long ago, in the chosen language. Times in units of 100 ns since the year 1.
std::string GetLastPlayingTime(int64_t dateTime, int64_t now = UtcNowTicks());
std::string GetTotalMemory(const std::string& after);
// The kinds of blocks in the cell's section.
std::string LogBlocksInChunklet(const BlockDataPosition& data);
std::string ShowHeightmap(const Chunk& chunk, const std::string& custom);
std::string ShowHeightmap(std::span<const int32_t> heightmap, Chunk2i pos, const std::string& custom);
// As a pair of whole numbers: 1920 by 1080 is 16 by 9.
Engine::Vector2 GetAspectRatio(float x, float y);
// The sprite's place in its texture, from 0 to 1.
Engine::Rect GetUvRect(const Engine::Sprite& sprite);
bool CanShowVideoOnAndroidVersion();
Task WaitForSecondsRealtimeAndExecute(float toWait, std::function<void()> toExecute);
Engine::Routine WaitForSecondsRealtimeAndExecuteEnumerator(float toWait, std::function<void()> toExecute);

}  // namespace Helper

}  // namespace Vantor::Cubora
