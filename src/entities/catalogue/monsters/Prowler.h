#pragma once

#include "entities/catalogue/monsters/Fighter.h"

namespace Vantor::Cubora {

// A fighter that knows only two things: it prowls about, or it hunts, and no hit turns it from its prey.
class Prowler : public Fighter {
public:
    using Fighter::Fighter;

    void OnTick(int64_t tick) override;
    void PlanAction() override;
    void OnHit(float damage, DamageType damageType, Vector3 dir, LivingCreature* attacker) override;
    // The young leave their loot too.
    void OnDead() override;

protected:
    // The kind's own share of a tick, but not in hosted worlds. True keeps an action other than those two.
    virtual bool Lurk() { return false; }
    bool IsChasing() const;
};

// A gingerbread man that fights.
class CookieAngry : public Prowler {
public:
    explicit CookieAngry(IServiceLocator* container) : Prowler(container, DamageType::CookieAngry) {}

    // Its young leave nothing.
    void OnDead() override { CreatureBrains::OnDead(); }
};

// A walking present.
class Creebez : public Prowler {
public:
    explicit Creebez(IServiceLocator* container) : Prowler(container, DamageType::Creebez) {}

    bool IsRunAnimationExist() const override { return true; }
};

}  // namespace Vantor::Cubora
