/*
 * Pairs an enchantment with its level; a default one is level 0 of None, and equality compares
 * both fields.
 */
#pragma once

#include "shared/types/EnchantmentType.h"

namespace Vantor::Orbweave {

struct EnchantElement {
    int32_t Level = 0;
    Orbweave::EnchantmentType EnchantmentType = Orbweave::EnchantmentType::None;

    friend constexpr bool operator==(const EnchantElement&, const EnchantElement&) = default;
};

}  // namespace Vantor::Orbweave
