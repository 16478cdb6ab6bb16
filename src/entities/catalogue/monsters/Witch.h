#pragma once

#include <optional>

#include "entities/catalogue/monsters/Fighter.h"

namespace Vantor::Cubora {

// Throws the potion that suits its target's state, and drinks those that help itself.
class Witch : public Fighter {
public:
    // In seconds, whatever the distance.
    static constexpr float POTION_FLY_TIME = 0.2f;

    explicit Witch(IServiceLocator* container);
    static bool CanSpawn(const Cubora::Chunk& chunk, Vector3i localPos) { return IsDark(chunk, localPos); }

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnTick(int64_t tick) override;
    void Dispose() override;
    void Attack(LivingCreature& target) override;
    bool ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) override;
    void DoDeathDrop(bool isBurning) override;

    // Meanwhile it stands still and fights nobody.
    bool IsDrinking() const { return _potionToDrink.has_value(); }

protected:
    bool WillAttack(const LivingCreature& who) const override;
    bool WillHitBack(const IPlayerController&) const override { return !IsDrinking(); }

private:
    std::optional<PotionType> ChooseDrink() const;
    bool IsBurning() const;
    void Drink(PotionType potion);
    Engine::Routine DrinkRoutine();
    PotionType ChooseThrow(const LivingCreature& target) const;
    void ShootPotion(PotionType potion, const LivingCreature& target);

    std::optional<PotionType> _potionToDrink;
    TaskContainer<> _drinking;
};

}  // namespace Vantor::Cubora
