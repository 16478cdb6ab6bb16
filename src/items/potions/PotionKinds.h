#pragma once

#include "engine/core/Event.h"
#include "items/potions/Potion.h"
#include "shared/types/ExhaustionType.h"

namespace Vantor::Cubora {

enum class UIElement : int32_t;
class IPlayerStats;

// Gives its share to the target's effects for as long as it lasts: speed, strength, invisibility and their like.
class DurablePotion : public Potion {
public:
    using Potion::Potion;
    void Apply(LivingCreature& target) override;

private:
    void Finish() override { Contribute(-1); }
    void Contribute(float sign);
};

// Heals or harms at once, the undead the other way round; or does nothing.
class PotionInstant : public Potion {
public:
    PotionInstant(const Dose& dose, int healing) : Potion(dose), _healing(healing) {}
    bool IsInstant() const override { return true; }
    void Apply(LivingCreature& target) override;

private:
    int _healing;  // below 0 it harms
};

// Heals or harms by one point at once and then at intervals. The undead feel nothing of it.
class PeriodicPotion : public Potion {
public:
    struct Pace {
        int interval, capacity;
    };
    PeriodicPotion(const Dose& dose, Pace pace) : Potion(dose), _left(pace) {}
    void Apply(LivingCreature& target) override;

private:
    void TickAction(int64_t tick) override;
    void Finish() override { SetDuration(0); }
    bool CanApplyEffect() const;
    void Pulse();

    Pace _left;
    int _countdown = 0;
};

// An effect of eating, which has a text of its own.
class Food : public Potion {
public:
    using Potion::Potion;
    virtual UIElement UiElement() const = 0;
};

// Tires the target each tick. Its level is the kind of exhaustion.
class FoodHunger : public Food {
public:
    using Food::Food;
    UIElement UiElement() const override;

private:
    void TickAction(int64_t tick) override;
    void Finish() override { SetDuration(0); }
};

// Extra health for a player, until it is used up or its time is over.
class Absorption : public Food, public Engine::Subscriber {
public:
    using Food::Food;
    UIElement UiElement() const override;
    void Apply(LivingCreature& target) override;

private:
    void TickAction(int64_t tick) override;
    void Finish() override;

    IPlayerStats* _stats = nullptr;
    bool _needToBeRemoved = false;
};

}  // namespace Vantor::Cubora
