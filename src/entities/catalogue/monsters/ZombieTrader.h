#pragma once

#include "entities/catalogue/monsters/Zombie.h"

namespace Vantor::Cubora {

// A zombie that was a villager, and becomes one again when it is weakened and given a golden apple.
class ZombieTrader : public Zombie {
public:
    explicit ZombieTrader(IServiceLocator* container);

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnTick(int64_t tick) override;
    void Dispose() override;
    UIElement GetUsableActionCore(Item* item, IPlayerController& playerController) override;
    void DoUsableActionCore(Item* item, IPlayerController& playerController) override;

    // Both are stored with the creature. The time is 0 while no cure runs; a tick takes one frame's seconds off it.
    float TimeToCure() const;
    void SetTimeToCure(float seconds);
    EntityId Profession() const;
    void SetProfession(EntityId profession);

protected:
    bool WillAttack(const LivingCreature& who) const override { return !_isTransmutation && Zombie::WillAttack(who); }
    bool Lurk() override { return _isTransmutation || Zombie::Lurk(); }

private:
    Engine::Routine CureRoutine();

    bool _isTransmutation = false;
    TaskContainer<> _cure;
};

}  // namespace Vantor::Cubora
