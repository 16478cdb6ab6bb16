#pragma once

#include "entities/catalogue/WetSpell.h"
#include "entities/catalogue/humans/Trader.h"
#include "frame/texts/UIElement.h"

namespace Vantor::Cubora {

// Trades for what a season's event lets the player collect. It has no place in the world: a button opens its panel.
class EventTraderBrains : public Trader {
public:
    EventTraderBrains(IServiceLocator* container, SeasonEventType season) : Trader(container), _season(season) {}

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    UIElement GetUsableActionCore(Item*, IPlayerController&) override { return UIElement::None; }
    void DoUsableActionCore(Item*, IPlayerController&) override {}

private:
    const SeasonEventType _season;
};

// Its body, without settings, movement or view.
class EventTraderLivingCreature : public LivingCreature {
public:
    using LivingCreature::LivingCreature;

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) override;
};

// A trader of the winter season that wanders anywhere, and softens in water.
class CookieGood : public Trader {
public:
    using Trader::Trader;

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnTick(int64_t tick) override;
    void PlanAction() override;
    // The young leave their loot too.
    void OnDead() override;

private:
    void CheckWater(int64_t tick);

    WetSpell _wetSpell;
};

}  // namespace Vantor::Cubora
