/*
 * Everything about a slime follows from its size: kind, health, scale, damage and what it leaves
 * behind. Init settles the size, from stored data or by chance, and the other methods read it. A
 * death above size 1 spawns smaller slimes that get their size through the additional data, so
 * they come back through the same Init.
 */
#include "entities/catalogue/animals/Slime.h"

#include <algorithm>
#include "common/ResourceManager.h"
#include "entities/EntityData.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/views/EntityGo.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/ItemSet.h"
#include "world/blocks/LootData.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {
constexpr int SlimeSizes = 3, FewestHalves = 2, MostHalves = 4, MostSlimeballs = 2;
// Beyond it a stored size would flood the world with its halves.
constexpr int LargestSlime = 8;
constexpr float ScalePerSize = 0.51f;
constexpr std::pair<int, EntityId> SettingsOfSlimes[] = {
    {1, EntityId::SlimeTiny}, {2, EntityId::Slime}, {4, EntityId::SlimeBig}};
}  // namespace

void Slime::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    // A new slime gets 1 << 0, 1 or 2, so 1, 2 or 4. A stored size is only clamped to 1 to 8, not
    // rounded to one of these.
    _size = AdditionalData().empty() ? 1 << RandomManager::Next(SlimeSizes)
                                     : std::clamp(AdditionalData()[0], 1, LargestSlime);
    AdditionalData() = {_size};
    // A size outside the table, such as 3, keeps the info it has.
    for (const auto& [size, kind] : SettingsOfSlimes)
        if (size == _size) Body().SetInfo(Container->ResourceManager()->GetInfo(kind));
    // Needs _size, as MaxHealth is its square: a stored 20 becomes 16 at size 4. Stored health of
    // 0 or less means full health.
    SetCurHealth(entityData.HealF > 0 ? std::min(entityData.HealF, MaxHealth()) : MaxHealth());
    CreatureBrains::Init(chunk, entityData, loaded);
}

void Slime::InitView() {
    if (View()) View()->SetScale(float(_size) * ScalePerSize);
}

bool Slime::WillAttack(const LivingCreature& who) const {
    return who.Id() == EntityId::IronGolem || CreatureBrains::WillAttack(who);
}

void Slime::Attack(LivingCreature& target) {
    CreatureBrains::Attack(target);
    // The smallest does no damage, but the impact is still produced.
    target.ProduceImpact(_size == 1 ? 0 : float(_size), target.Position() - Position(), nullptr, DamageType::Slime,
                         &Body());
}

void Slime::DoDeathDrop(bool isBurning) {
    if (_size == 1) {
        const LootData loot{{LootItem::Of(ItemSet::GetItem(ItemId::Slimeball, 0), 0, MostSlimeballs)}};
        Container->DropManager()->DropItemEquiped(VoxelPosition(), loot);
    } else {
        // Two to four halves; size 4 leaves slimes of 2, those leave slimes of 1, and there the
        // splitting ends. They carry the parent's id until their own Init picks the kind by size.
        for (int left = RandomManager::Next(FewestHalves, MostHalves + 1); left > 0; left--)
            Container->SpawnManager()->ObligateSpawn(
                Container->World()->GetChunk(VoxelPosition()),
                {.Id = Id(), .Pos = VoxelPosition(), .AdditionalData = {_size / 2}});
    }
    CreatureBrains::DoDeathDrop(isBurning);
}

}  // namespace Vantor::Cubora
