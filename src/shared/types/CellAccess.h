#pragma once
#include <atomic>
#include <cstdint>

#include "shared/types/BlockData.h"
#include "shared/types/LightData.h"

namespace Vantor::Orbweave {

/// Cells and light are read without a lock while other threads write them: each is loaded and stored as one unit.
inline BlockData LoadCell(const BlockData& cell) {
    return std::atomic_ref<BlockData>(const_cast<BlockData&>(cell)).load(std::memory_order_relaxed);
}

inline void StoreCell(BlockData& cell, BlockData value) {
    std::atomic_ref<BlockData>(cell).store(value, std::memory_order_relaxed);
}

inline LightData LoadLight(const LightData& cell) {
    return std::atomic_ref<LightData>(const_cast<LightData&>(cell)).load(std::memory_order_relaxed);
}

inline void StoreLight(LightData& cell, LightData value) {
    std::atomic_ref<LightData>(cell).store(value, std::memory_order_relaxed);
}

}  // namespace Vantor::Orbweave
