/*
 * Gives a chicken its egg timer, its food and its harmless falls. Init provides a random wait,
 * OnTick counts it down for adults where animals have habits, and LayEgg drops an egg and draws
 * the next wait. The timer fills the first data entry, so the flag helpers of Animal can't be used
 * here.
 */
#include "entities/catalogue/animals/Chicken.h"

#include "entities/views/AnimProp.h"
#include "frame/RandomManager.h"

namespace Vantor::Cubora {

namespace {
constexpr int MinEggLayTick = 6000, MaxEggLayTick = 12000;
}

bool Chicken::IsFood(ItemId id) const {
    return IsOneOf(id, {ItemId::Seeds, ItemId::Pumpkin_Seeds, ItemId::Melon_Seeds, ItemId::Beetroot_Seeds});
}

void Chicken::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    // Fills only a missing entry, so a stored countdown goes on where it was.
    SetDefaultData({RandomManager::Next(MinEggLayTick, MaxEggLayTick)});
    Animal::Init(chunk, entityData, loaded);
}

void Chicken::OnTick(int64_t tick) {
    Animal::OnTick(tick);
    if (!HasHabits() || !Chunk() || !IsAdult()) return;
    // A wait of 6000 reaches 1 after 5999 ticks, and the next tick lays the egg.
    EggLay() > 1 ? SetEggLay(EggLay() - 1) : LayEgg();
}

void Chicken::LayEgg() {
    DropOne(ItemId::Egg);
    SetEggLay(RandomManager::Next(MinEggLayTick, MaxEggLayTick));
}

bool Chicken::ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) {
    return damageType != DamageType::Falling && Animal::ProduceImpact(damage, dir, item, damageType, who);
}

void Chicken::PlayAnimationCore(AnimantionType type) {
    // Each frame of a fall is also one of walking or standing.
    const bool falls = type == AnimantionType::Fall || (!Body().IsGrounded() && !Body().InLiquid());
    Body().AnimatorUser.SetBool(AnimProp::WalkId, type == AnimantionType::Walk);
    Body().AnimatorUser.SetBool(AnimProp::WingsId, falls && !IsDead());
}

}  // namespace Vantor::Cubora
