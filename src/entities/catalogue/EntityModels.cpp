/*
 * Builds an entity object from its kind, by way of two constant tables of factory functions.
 * CreateEntityModel first looks among the things, which have an entity class of their own;
 * whatever isn't there becomes a LivingCreature, whose behaviour comes from the brains
 * CreateBrainsOfKind finds in the second table. For a guest's copy, a thing may use a separate
 * factory, while a creature has its brains wrapped in DummyBrains. The caller owns the result and
 * still has to initialise it, as nothing here calls Init.
 */
#include "entities/catalogue/EntityModels.h"

#include "blueprints/BlueprintEntity.h"
#include "entities/LivingCreature.h"
#include "entities/ai/DummyBrains.h"
#include "entities/catalogue/PrimedTNT.h"
#include "entities/catalogue/Rocket.h"
#include "entities/catalogue/Vehicles.h"
#include "entities/catalogue/animals/Birds.h"
#include "entities/catalogue/animals/Chicken.h"
#include "entities/catalogue/animals/Cow.h"
#include "entities/catalogue/animals/Fish.h"
#include "entities/catalogue/animals/Horse.h"
#include "entities/catalogue/animals/Ocelot.h"
#include "entities/catalogue/animals/Pig.h"
#include "entities/catalogue/animals/Rabbit.h"
#include "entities/catalogue/animals/Sheep.h"
#include "entities/catalogue/animals/Slime.h"
#include "entities/catalogue/animals/Wolf.h"
#include "entities/catalogue/humans/IronGolem.h"
#include "entities/catalogue/humans/SeasonTraders.h"
#include "entities/catalogue/humans/StillHumans.h"
#include "entities/catalogue/humans/Villager.h"
#include "entities/catalogue/monsters/Creeper.h"
#include "entities/catalogue/monsters/Enderman.h"
#include "entities/catalogue/monsters/Fireball.h"
#include "entities/catalogue/monsters/Ghast.h"
#include "entities/catalogue/monsters/Skeleton.h"
#include "entities/catalogue/monsters/Spider.h"
#include "entities/catalogue/monsters/Spooks.h"
#include "entities/catalogue/monsters/Witch.h"
#include "entities/catalogue/monsters/ZombieTrader.h"
#include "network/minigames/Spectator.h"

namespace Vantor::Cubora {

namespace {

using Create = std::unique_ptr<Entity> (*)(IServiceLocator* container, EntityId id);

// Drops the id, since the model's constructor isn't given one; the parameter is there only to fit
// the Create signature.
template <class Model>
std::unique_ptr<Entity> Thing(IServiceLocator* container, EntityId) {
    return std::make_unique<Model>(container);
}

// Passes the id on, unlike Thing, because both spectator kinds share one class and would otherwise
// be indistinguishable to it.
std::unique_ptr<Entity> RemotePlayer(IServiceLocator* container, EntityId id) {
    return std::make_unique<Spectator>(container, id);
}

// Gives every brains class a plain function of the same signature, which the table can hold as a
// pointer.
template <class Brains>
std::unique_ptr<ICreatureController> Make(IServiceLocator* container) {
    return std::make_unique<Brains>(container);
}

// A kind's factories for the host's entity and for a guest's copy. The second also decides whether
// MakeDummy is called on the copy.
struct ThingKind {
    EntityId id;
    Create create;
    // Null for what is the same for a guest: it flies by itself, or somebody else moves it.
    Create createDummy = nullptr;
};

// Needs no factory for guests, because CreateCreature turns any brains into a guest's by wrapping
// them.
struct CreatureKind {
    EntityId id;
    std::unique_ptr<ICreatureController> (*createBrains)(IServiceLocator* container);
};

// Vehicles name the same class twice on purpose: a guest's Boat is an ordinary Boat on which
// MakeDummy is called. A Fireball has no second entry, so a guest gets just what the host would,
// without that call. PrimedTNT alone has a separate class for guests.
constexpr ThingKind ThingKinds[] = {
    {EntityId::PrimedTNT, Thing<PrimedTNT>, Thing<PrimedTNTDummy>},
    {EntityId::Blueprint, Thing<BlueprintEntity>},
    {EntityId::Boat, Thing<Boat>, Thing<Boat>},
    {EntityId::Cart, Thing<Cart>, Thing<Cart>},
    {EntityId::CartChest, Thing<CartChest>, Thing<CartChest>},
    {EntityId::CartHopper, Thing<CartHopper>, Thing<CartHopper>},
    {EntityId::CartTNT, Thing<CartTNT>, Thing<CartTNT>},
    {EntityId::Fireball, Thing<Fireball>},
    {EntityId::Rocket, Thing<Rocket>},
    {EntityId::SpectatorBoy, RemotePlayer},
    {EntityId::SpectatorGirl, RemotePlayer},
};

// Kinds may share brains, as Zombie and ZombieBaby do; the id isn't handed to the brains, only to
// the LivingCreature. Keep each id to one row, since the search stops at the first match.
constexpr CreatureKind CreatureKinds[] = {
    {EntityId::Trader, Make<Villager>},
    {EntityId::Distributor, Make<Distributor>},
    {EntityId::Shopkeeper, Make<Shopkeeper>},
    {EntityId::TraderBaby, Make<Villager>},
    {EntityId::ZombieBaby, Make<Zombie>},
    {EntityId::ZombieTraderBaby, Make<ZombieTrader>},
    {EntityId::Zombie, Make<Zombie>},
    {EntityId::Pig, Make<Pig>},
    {EntityId::Chicken, Make<Chicken>},
    {EntityId::Cow, Make<Cow>},
    {EntityId::Rabbit, Make<Rabbit>},
    {EntityId::Sheep, Make<Sheep>},
    {EntityId::Spider, Make<Spider>},
    {EntityId::Skeleton, Make<Skeleton>},
    {EntityId::Creeper, Make<Creeper>},
    {EntityId::Lion, Make<Lion>},
    {EntityId::Scorpion, Make<Scorpion>},
    {EntityId::PolarBear, Make<PolarBear>},
    {EntityId::GrizzlyBear, Make<GrizzlyBear>},
    {EntityId::PeacefulFish, Make<PeacefulFish>},
    {EntityId::AggressiveFish, Make<AggressiveFish>},
    {EntityId::Mummy, Make<Mummy>},
    {EntityId::BlackSkeleton, Make<BlackSkeleton>},
    {EntityId::Mantis, Make<Mantis>},
    {EntityId::Horse, Make<Horse>},
    {EntityId::Wolf, Make<Wolf>},
    {EntityId::Ocelot, Make<Ocelot>},
    {EntityId::Bird, Make<Bird>},
    {EntityId::Witch, Make<Witch>},
    {EntityId::IronGolem, Make<IronGolem>},
    {EntityId::Enderman, Make<Enderman>},
    {EntityId::Eagle, Make<Eagle>},
    {EntityId::Ghast, Make<Ghast>},
    {EntityId::Slime, Make<Slime>},
    {EntityId::ZombieTrader, Make<ZombieTrader>},
    {EntityId::Elephant, Make<Elephant>},
    {EntityId::CursedFrank, Make<CursedFrank>},
    {EntityId::Ghost, Make<Ghost>},
    {EntityId::PumpkinJack, Make<PumpkinJack>},
    {EntityId::CookieGood, Make<CookieGood>},
    {EntityId::CookieAngry, Make<CookieAngry>},
    {EntityId::Creebez, Make<Creebez>},
};

// Joins a LivingCreature with its brains, so that it has a controller in every case, even for a
// kind missing from the table.
std::unique_ptr<Entity> CreateCreature(IServiceLocator* container, EntityId id, bool dummy) {
    auto creature = std::make_unique<LivingCreature>(container, id);
    if (dummy) creature->MakeDummy();
    auto brains = CreateBrainsOfKind(container, id);
    // This test must come first, as there would be nothing to wrap otherwise. A kind without
    // brains gets plain CreatureBrains inside DummyBrains, for the host as well as for a guest.
    if (!brains)
        brains = std::make_unique<DummyBrains>(Make<CreatureBrains>(container));
    else if (dummy)
        brains = std::make_unique<DummyBrains>(std::move(brains));
    creature->SetController(std::move(brains));
    return creature;
}

}  // namespace

std::unique_ptr<Entity> CreateEntityModel(IServiceLocator* container, EntityId id, bool dummy) {
    const auto* thing = std::ranges::find(ThingKinds, id, &ThingKind::id);
    // Anything not listed as a thing is taken for a creature, so a new kind with its own entity
    // class must be entered in ThingKinds or it will silently become a LivingCreature.
    if (thing == std::end(ThingKinds)) return CreateCreature(container, id, dummy);
    // Serves the host, and also guests for kinds whose second factory is null.
    if (!dummy || !thing->createDummy) return thing->create(container, id);
    auto copy = thing->createDummy(container, id);
    copy->MakeDummy();
    return copy;
}

// Also used by CreateCreature, which relies on null to tell that a kind has no row. The brains
// come unwrapped; making them a guest's is up to the caller.
std::unique_ptr<ICreatureController> CreateBrainsOfKind(IServiceLocator* container, EntityId id) {
    const auto* kind = std::ranges::find(CreatureKinds, id, &CreatureKind::id);
    return kind == std::end(CreatureKinds) ? nullptr : kind->createBrains(container);
}

}  // namespace Vantor::Cubora
