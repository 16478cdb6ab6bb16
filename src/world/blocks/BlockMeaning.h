#pragma once
#include "engine/maths/Maths.h"
#include "shared/types/BlockData.h"
#include "shared/types/ColorId.h"
#include "shared/types/Direction.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// What the ids, decors and places of blocks stand for.
namespace Helper {

constexpr bool IsWaterId(ItemId blockId) {
    return blockId == ItemId::Flowing_Water;
}
constexpr bool IsLavaId(ItemId blockId) {
    return blockId == ItemId::Flowing_Lava;
}
// The plain block that a slope stands for.
ItemId ConvertSlopeIdToDefaultId(ItemId itemId, uint8_t& decorId);
ColorId ToColorId(const BlockData& cell);
constexpr ColorId ToColorId(uint8_t id) {
    return static_cast<ColorId>(id);
}
Engine::Color32 ToColor32(ColorId colorId);
// The same at every look at a place.
Direction GetLiliPadDirection(Vector3i worldPos);
// With the plant in a pot and the layers of snow, and however a door or a chest stands beside others.
bool IsSameKind(const BlockData& a, const BlockData& b);
// Whether what stands there gives way to a new block.
bool GivesWay(const BlockData& cell);

}  // namespace Helper

}  // namespace Vantor::Cubora
