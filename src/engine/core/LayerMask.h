#pragma once
#include "engine/core/Fields.h"

namespace Engine {

// Picks render layers; bit n is layer n. Templates give a number or names: ["Default", "Ground"] for these layers,
// ["all", "-UI"] for all but some.
struct LayerMask {
    uint32_t bits = ~0u;
    constexpr LayerMask(uint32_t bits = ~0u) : bits(bits) {}
    constexpr operator uint32_t() const { return bits; }
};

template <>
const FieldType& PlainFieldType<LayerMask>();

}  // namespace Engine
