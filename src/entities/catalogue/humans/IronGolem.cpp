/*
 * Builds a golem out of placed blocks, limits how many a village gets, and decides whom a golem
 * fights. A placed pumpkin queues a task for the main thread, which looks for the figure around
 * it, clears the blocks and spawns the entity with a player's id in its record. Init takes that id
 * over, and the targeting rules use it to spare the builder. Liquid changes much of the behaviour:
 * in it the golem attacks nobody, moves its limbs at half speed and doesn't suffocate.
 */
#include "entities/catalogue/humans/IronGolem.h"

#include <algorithm>
#include <array>
#include <optional>

#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "shared/types/BlockDatas.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int TradersPerGolem = 10;
constexpr float WadingAnimationSpeed = 0.5f;

// clang-format off
constexpr std::array GolemPattern{
    ItemId::Air,           ItemId::Pumpkin,       ItemId::Air,
    ItemId::Block_of_Iron, ItemId::Block_of_Iron, ItemId::Block_of_Iron,
    ItemId::Air,           ItemId::Block_of_Iron, ItemId::Air,
};
// clang-format on

struct GolemPose {
    // Unit steps from the pumpkin: one along the row of the arms, one from the head towards the
    // legs.
    Vector3i AlongArms, DownBody;

    // The index runs through GolemPattern row by row, three cells to a row, with the pumpkin at
    // index 1. Index 1 gives 0 and 0, the head itself; index 3 gives -1 and 1, an arm one step
    // down the body.
    Vector3i Cell(Vector3i head, int index) const {
        return head + AlongArms * (index % 3 - 1) + DownBody * (index / 3);
    }
};
// The pattern is the same from left and right, so one arm direction for each axis is enough. The
// body has to be tried both ways, as head and legs differ.
constexpr GolemPose GolemPoses[] = {
    {{1, 0, 0}, {0, -1, 0}}, {{0, 0, 1}, {0, -1, 0}},                                                   // standing
    {{1, 0, 0}, {0, 1, 0}},  {{0, 0, 1}, {0, 1, 0}},                                                    // on its head
    {{1, 0, 0}, {0, 0, 1}},  {{1, 0, 0}, {0, 0, -1}}, {{0, 0, 1}, {1, 0, 0}}, {{0, 0, 1}, {-1, 0, 0}},  // lying
};

// The air cells count too: a block beside the head or the legs spoils the figure.
bool TestPatternDir(IWorld& world, Vector3i head, const GolemPose& pose) {
    for (int i = 0; i < int(GolemPattern.size()); i++)
        if (world.GetBlockData(pose.Cell(head, i)).ItemId() != GolemPattern[i]) return false;
    return true;
}

// Runs later than the placing, so the figure is looked up in the world as it is now. When there is
// no room for another golem, it returns before any block is touched and the figure stays.
void BringToLife(IServiceLocator& container, Vector3i position) {
    IWorld& world = *container.World();
    const auto* pose = std::ranges::find_if(GolemPoses, std::bind_front(TestPatternDir, std::ref(world), position));
    if (pose == std::end(GolemPoses) || !container.SpawnManager()->HasPlaceFor(EntityId::IronGolem)) return;

    // The nine cells are gathered first and applied in one update.
    EvolvedBlocks figure;
    for (int i = 0; i < int(GolemPattern.size()); i++)
        world.AddUpdatedBlock(figure, pose->Cell(position, i), BlockDatas::AirBlock);
    world.UpdateBlockWithRender(figure);

    // StrData carries the player's id to Init, which keeps it as the builder.
    const EntityData golem{
        .Id = EntityId::IronGolem, .Pos = position + Vector3i::Down, .StrData = container.LocalPlayer()->PlayerId()};
    container.SpawnManager()->SpawnEntity(world.GetChunk(golem.Pos), golem);
}

}  // namespace

// The pumpkin has to be the last block placed, since no other block starts the search. The task
// holds the container by reference, so the container must outlive it.
void IronGolem::CheckAndSpawn(IServiceLocator& container, Vector3i position, const BlockData& block) {
    if (block.ItemId() != ItemId::Pumpkin || container.GameSettings()->Difficulty() == LevelDifficulty::Peaceful)
        return;
    // The host's own deed, also when a guest built it.
    ScheduleToMainThread([&container, position] { BringToLife(container, position); });
}

bool IronGolem::CanSpawn(IServiceLocator& container, const Cubora::Chunk& chunk, Vector3i) {
    if (chunk.HasVillage() < 1) return false;
    const SpawnManagerBase& spawner = *container.SpawnManager();
    const LockedEntities entities = spawner.Entities();  // also for the counter
    int golems = 0;
    for (const Entity* entity : entities) golems += entity->Id() == EntityId::IronGolem;
    return golems <= spawner.TraderCounter() / TradersPerGolem;
}

void IronGolem::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    _createdByPlayer = entityData.StrData;
    CreatureBrains::Init(chunk, entityData, loaded);
}

// A needed path may cross any chunk, even a null one; otherwise the golem keeps to chunks with a
// village.
bool IronGolem::CheckChunkForPath(Cubora::Chunk* chunk, bool need) {
    return need || (chunk && chunk->HasVillage() > 0);
}

// The speed is set anew whenever an animation is played, so the first one played on dry ground
// brings it back to 1. Dying runs at full speed even in liquid.
void IronGolem::PlayAnimationCore(AnimantionType type) {
    if (Animator()) Animator()->SetSpeed(Body().InLiquid() && type != AnimantionType::Dead ? WadingAnimationSpeed : 1);
}

// --- Fighting

bool IronGolem::IsBuilder(const IPlayerController* player) const {
    // The null check comes first, so a creature that isn't a player can't match a lookup that
    // found nobody.
    return player && Container->Network()->PlayerManager()->GetSavedPlayer(_createdByPlayer) == player;
}

// The order matters: the exceptions in the first test win over the test for hostile mobs. A wolf
// without an owner is left alone, while one with an owner goes on to the enemy test like others.
bool IronGolem::WillAttack(const LivingCreature& who) const {
    const EntityId id = who.Id();
    if (Body().InLiquid() || id == EntityId::Creeper || id == EntityId::Ghast || id == EntityId::IronGolem)
        return false;
    if (id == EntityId::Enderman || SpawnManagerExtentions::IsHostileMob(id)) return true;
    if (id == EntityId::Wolf && !who.HasOwner()) return false;
    return Body().IsEnemy(&who) && !IsBuilder(PlayerOf(&who));
}

// Being hit changes nothing in the rules, so a builder who strikes the golem is still spared.
bool IronGolem::WillHitBack(const IPlayerController& who) const {
    return WillAttack(who.PlayerMob());
}

void IronGolem::Attack(LivingCreature& target) {
    target.ProduceImpact(float(AttackDamage()), (target.Position() - Position()).Normalised(), nullptr,
                         DamageType::IronGolem, &Body());
    CreatureBrains::Attack(target);
}

// Falls never hurt it, and suffocation only does outside liquid; these cases end before the base
// class sees them.
bool IronGolem::ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) {
    if (damageType == DamageType::Falling || (damageType == DamageType::Suffocation && Body().InLiquid())) return false;
    return CreatureBrains::ProduceImpact(damage, dir, item, damageType, who);
}

}  // namespace Vantor::Cubora
