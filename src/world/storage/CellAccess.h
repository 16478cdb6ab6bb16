#pragma once
#include "shared/types/BlockData.h"
#include "shared/types/LightData.h"
#include "shared/types/Vector3iD.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct BlockDataPosition;
class IServiceLocator;
class IWorld;

namespace Utils {

// Whether the cell's column is there, and filled. What is away counts as it was.
bool Stands(const BlockDataPosition& position);
// The same for all columns within a reach, which is less than a column.
bool StandsAllAround(const BlockDataPosition& position, int reach);

BlockDataPosition GetBlockDataPosition(IWorld& world, const Vector3iD& position, bool fillPositions);  // spare
BlockData GetBlockData(IWorld& world, const Vector3iD& position);                                      // spare
// Without a chunk: dark, and 0.
LightData GetLightData(const BlockDataPosition& position);
int GetHeight(const BlockDataPosition& position);                       // of the cell's column
bool LessThen(LightData light, int value, IServiceLocator& container);  // spare
bool LessOrEqual(LightData light, int value, IServiceLocator& container);
bool Equal(LightData light, int value, IServiceLocator& container);     // spare
bool MoreThen(LightData light, int value, IServiceLocator& container);  // spare
bool MoreOrEqual(LightData light, int value, IServiceLocator& container);

}  // namespace Utils

}  // namespace Vantor::Cubora
