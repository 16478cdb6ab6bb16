/*
 * Answers questions about a cell's light, height and column, with a fixed answer where the
 * position has no chunk. The light comparisons share Brightness, so they agree with each other as
 * long as the sky doesn't change in between.
 */
#include "world/storage/CellAccess.h"

#include <algorithm>

#include "engine/maths/Maths.h"
#include "environment/DayNightTimeManager.h"
#include "frame/services/IServiceLocator.h"
#include "world/storage/BlockDataPosition.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// The brighter of the cell's two lights. Until there is a sky, it is day.
int Brightness(LightData light, IServiceLocator& container) {
    const DayNightTimeManager* sky = container.DayNightTime();
    const float level = sky ? sky->SkyLightLevelNormalized() : 1;
    // Only sky light fades with the time of day: sky 15 at a level of 0.4 counts as 6, so block
    // light 9 wins.
    return std::max<int>(light.BlockLight(), Engine::RoundToInt(level * static_cast<float>(light.SkyLight())));
}

}  // namespace

bool Utils::Stands(const BlockDataPosition& position) {
    return position.Chunk && position.Chunk->State().IsBiomeInited();
}

bool Utils::StandsAllAround(const BlockDataPosition& position, int reach) {
    // The corners keep the cell's height, so no shift leaves the world at its top or bottom. A
    // corner that can't be reached comes back without a chunk and makes the answer false.
    constexpr Vector3i Corners[] = {{-1, 0, -1}, {-1, 0, 1}, {1, 0, -1}, {1, 0, 1}};
    return std::ranges::all_of(Corners, [&](Vector3i corner) { return Stands(position.Shift(corner * reach)); });
}

BlockDataPosition Utils::GetBlockDataPosition(IWorld& world, const Vector3iD& position, bool fillPositions) {
    return world.GetBlockDataPosition(position.Pos, fillPositions);
}

BlockData Utils::GetBlockData(IWorld& world, const Vector3iD& position) {
    return world.GetBlockData(position.Pos);
}

LightData Utils::GetLightData(const BlockDataPosition& position) {
    return position.Chunk ? position.Chunk->GetLightData(position.InChunkPos) : LightData();
}

int Utils::GetHeight(const BlockDataPosition& position) {
    // An existing column without a collider gives -1 instead, so 0 doesn't tell a missing chunk
    // from a collider at the bottom.
    return position.Chunk ? position.Chunk->GetHeight(position.InChunkPos.x, position.InChunkPos.z) : 0;
}

bool Utils::LessThen(LightData light, int value, IServiceLocator& container) {
    return Brightness(light, container) < value;
}

bool Utils::LessOrEqual(LightData light, int value, IServiceLocator& container) {
    return Brightness(light, container) <= value;
}

bool Utils::Equal(LightData light, int value, IServiceLocator& container) {
    return Brightness(light, container) == value;
}

bool Utils::MoreThen(LightData light, int value, IServiceLocator& container) {
    return Brightness(light, container) > value;
}

bool Utils::MoreOrEqual(LightData light, int value, IServiceLocator& container) {
    return Brightness(light, container) >= value;
}

}  // namespace Vantor::Cubora
