#pragma once

#include <string_view>

#include "entities/ai/CreatureBrains.h"

namespace Vantor::Cubora {

// A creature that walks up to its target and strikes it. The kinds that do no more than that stand below.
class Fighter : public CreatureBrains {
public:
    Fighter(IServiceLocator* container, DamageType blow) : CreatureBrains(container), _blow(blow) {}

    void Attack(LivingCreature& target) override;

protected:
    // Of what the model plays now.
    float AnimationSeconds() const;
    // The part of the model with this name; null without one.
    Engine::Ref<Engine::Renderer> FindPart(std::string_view name) const;
    // Lights a part that has materials of its own; it may be missing.
    static void LightPart(const Engine::Ref<Engine::Renderer>& part, const ModelLight& light);
    // Where creatures of the night come into being. Any thread.
    static bool IsDark(const Cubora::Chunk& chunk, Vector3i localPos);

private:
    const DamageType _blow;
};

template <DamageType Blow>
class PlainFighter : public Fighter {
public:
    explicit PlainFighter(IServiceLocator* container) : Fighter(container, Blow) {}
};

// It also goes for the guards of villages.
template <DamageType Blow>
class GolemFighter : public PlainFighter<Blow> {
public:
    using PlainFighter<Blow>::PlainFighter;

protected:
    bool WillAttack(const LivingCreature& who) const override {
        return Fighter::WillAttack(who) || who.Id() == EntityId::IronGolem;
    }
};

using Lion = PlainFighter<DamageType::Lion>;
using Scorpion = PlainFighter<DamageType::Scorpion>;
using PolarBear = PlainFighter<DamageType::PolarBear>;
using GrizzlyBear = PlainFighter<DamageType::GrizzlyBear>;
using BlackSkeleton = PlainFighter<DamageType::BlackSkeleton>;
using Mummy = GolemFighter<DamageType::Mummy>;
using Mantis = GolemFighter<DamageType::Mantis>;

}  // namespace Vantor::Cubora
