/*
 * Turns an entity id into a new entity object. The table Models pairs ids with small factory
 * functions of one signature, built from the templates Thing and Creature or from RemotePlayer,
 * and CreateEntityModel looks up the row and calls the factory that suits a real entity or a
 * dummy. A new kind needs a row here, or it gets only DummyBrains.
 */
#include "common/pools/EntityModels.h"

#include "blueprints/BlueprintEntity.h"
#include "entities/LivingCreature.h"
#include "entities/ai/DummyBrains.h"
#include "entities/catalogue/Animals.h"
#include "entities/catalogue/Fireball.h"
#include "entities/catalogue/Humans.h"
#include "entities/catalogue/Monsters.h"
#include "entities/catalogue/PrimedTNT.h"
#include "entities/catalogue/Rocket.h"
#include "entities/catalogue/Vehicles.h"
#include "network/minigames/Spectator.h"

namespace Vantor::Cubora {

namespace {

using Create = std::unique_ptr<Entity> (*)(IServiceLocator* container, EntityId id);

// For classes built from the container alone. The id is accepted only to fit the signature of
// Create, so such a class isn't told which id was asked for.
template <class Model>
std::unique_ptr<Entity> Thing(IServiceLocator* container, EntityId) {
    return std::make_unique<Model>(container);
}

// Two ids share this class, so the id is passed on.
std::unique_ptr<Entity> RemotePlayer(IServiceLocator* container, EntityId id) {
    return std::make_unique<Spectator>(container, id);
}

// The body is a LivingCreature for each kind, and only the controller differs. Kinds may share
// one: Zombie and ZombieBaby both get Zombie brains and are told apart by the id.
template <class Brains>
std::unique_ptr<Entity> Creature(IServiceLocator* container, EntityId id) {
    auto creature = std::make_unique<LivingCreature>(container, id);
    creature->SetController(std::make_unique<Brains>(container));
    return creature;
}

// For a kind whose dummies are like the others.
constexpr Create Same = nullptr;

struct Model {
    EntityId id;
    Create create;
    // A row that leaves this out gets a LivingCreature as its dummy. Things such as Boat must
    // therefore name Same, or their dummies would be creatures.
    Create createDummy = Creature<DummyBrains>;
};

// The search takes the first row with an id, so a second row for it would have no effect.
constexpr Model Models[] = {
    {EntityId::PrimedTNT, Thing<PrimedTNT>, Thing<PrimedTNTDummy>},
    {EntityId::Blueprint, Thing<BlueprintEntity>, Same},
    {EntityId::Boat, Thing<Boat>, Same},
    {EntityId::Cart, Thing<Cart>, Same},
    {EntityId::CartChest, Thing<CartChest>, Same},
    {EntityId::CartHopper, Thing<CartHopper>, Same},
    {EntityId::CartTNT, Thing<CartTNT>, Same},
    {EntityId::Fireball, Thing<Fireball>, Same},
    {EntityId::Rocket, Thing<Rocket>, Same},
    {EntityId::SpectatorBoy, RemotePlayer, Same},
    {EntityId::SpectatorGirl, RemotePlayer, Same},
    {EntityId::Trader, Creature<Villager>, Same},
    {EntityId::Distributor, Creature<Distributor>, Same},
    {EntityId::Shopkeeper, Creature<Shopkeeper>, Same},
    {EntityId::TraderBaby, Creature<Villager>},
    {EntityId::ZombieBaby, Creature<Zombie>},
    {EntityId::ZombieTraderBaby, Creature<ZombieTrader>},
    {EntityId::Zombie, Creature<Zombie>},
    {EntityId::Pig, Creature<Pig>},
    {EntityId::Chicken, Creature<Chicken>},
    {EntityId::Cow, Creature<Cow>},
    {EntityId::Rabbit, Creature<Rabbit>},
    {EntityId::Sheep, Creature<Sheep>},
    {EntityId::Spider, Creature<Spider>},
    {EntityId::Skeleton, Creature<Skeleton>},
    {EntityId::Creeper, Creature<Creeper>},
    {EntityId::Lion, Creature<Lion>},
    {EntityId::Scorpion, Creature<Scorpion>},
    {EntityId::PolarBear, Creature<PolarBear>},
    {EntityId::GrizzlyBear, Creature<GrizzlyBear>},
    {EntityId::PeacefulFish, Creature<PeacefulFish>},
    {EntityId::AggressiveFish, Creature<AggressiveFish>},
    {EntityId::Mummy, Creature<Mummy>},
    {EntityId::BlackSkeleton, Creature<BlackSkeleton>},
    {EntityId::Mantis, Creature<Mantis>},
    {EntityId::Horse, Creature<Horse>},
    {EntityId::Wolf, Creature<Wolf>},
    {EntityId::Ocelot, Creature<Ocelot>},
    {EntityId::Bird, Creature<Bird>},
    {EntityId::Witch, Creature<Witch>},
    {EntityId::IronGolem, Creature<IronGolem>},
    {EntityId::Enderman, Creature<Enderman>},
    {EntityId::Eagle, Creature<Eagle>},
    {EntityId::Ghast, Creature<Ghast>},
    {EntityId::Slime, Creature<Slime>},
    {EntityId::ZombieTrader, Creature<ZombieTrader>},
    {EntityId::Elephant, Creature<Elephant>},
    {EntityId::CursedFrank, Creature<CursedFrank>},
    {EntityId::Ghost, Creature<Ghost>},
    {EntityId::PumpkinJack, Creature<PumpkinJack>},
    {EntityId::CookieGood, Creature<CookieGood>},
    {EntityId::CookieAngry, Creature<CookieAngry>},
    {EntityId::Creebez, Creature<Creebez>},
};

}  // namespace

std::unique_ptr<Entity> CreateEntityModel(IServiceLocator* container, EntityId id, bool dummy) {
    const Model* model = std::ranges::find(Models, id, &Model::id);
    // An id without a row gives a creature with DummyBrains, whether a dummy was asked for or not.
    if (model == std::end(Models)) return Creature<DummyBrains>(container, id);
    // A dummy Pig comes from Creature<DummyBrains>, a dummy PrimedTNT from its own class, and a
    // dummy Boat, marked Same, from Thing<Boat> like a real one.
    return (dummy && model->createDummy != Same ? model->createDummy : model->create)(container, id);
}

}  // namespace Vantor::Cubora
