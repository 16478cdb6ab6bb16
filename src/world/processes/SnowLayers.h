#pragma once

#include "shared/types/BlockDatas.h"

namespace Vantor::Cubora {

constexpr int LayersInASnowBlock = 8;

// The cell of so many layers of snow, a whole block at most.
constexpr Orbweave::BlockData SnowLayers(int count) {
    if (count >= LayersInASnowBlock) return Orbweave::BlockDatas::SnowBlock;
    return Orbweave::BlockData(
        {.ItemId = Orbweave::ItemId::Snow, .Height = 2 * count, .AdditionalData = uint8_t(count)});
}

}  // namespace Vantor::Cubora
