/*
 * Classifies item ids as shooting weapons or thrown things by comparing them with fixed values,
 * also usable in constant expressions.
 */
#pragma once
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

namespace ItemHelper {
constexpr bool IsRangedWeapons(Orbweave::ItemId id) {
    return id == Orbweave::ItemId::Bow || id == Orbweave::ItemId::Crossbow;
}
constexpr bool IsProjectile(Orbweave::ItemId id) {
    return id == Orbweave::ItemId::Egg || id == Orbweave::ItemId::Snowball;
}
}  // namespace ItemHelper

}  // namespace Vantor::Cubora
