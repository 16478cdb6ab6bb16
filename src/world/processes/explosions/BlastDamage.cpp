/*
 * Works out what a blast does to the living and to loose items, from the distance and from the
 * blocks in between. Everything within twice the power is gathered from the chunks around, then
 * hit one by one, and the players here follow in a loop of their own. Blocks are only read, so the
 * shielding is that of the world at the moment of the call.
 */
#include "world/processes/explosions/BlastDamage.h"

#include "common/Utils.h"
#include "frame/services/IServiceLocator.h"
#include "items/DropableItem.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr float DamageMultiplier = 0.5f;
constexpr float ExposureBehindABlock = 0.85f;
constexpr Engine::Vector3 FeetToTarget{0, 0.5f, 0};

struct BlastHit {
    float Damage;
    Engine::Vector3 Push;
};

// With power 4, distance 4 and a clear way, exposure is 1 - 4 / 8 = 0.5 and damage ((0.5 + 0.25) *
// 28 + 1) * 0.5 = 11. One sample in a collider lowers exposure to 0.425 and damage to about 9.
// Even at exposure 0 the damage is 0.5.
BlastHit EntityExposure(IWorld& world, Engine::Vector3 feet, Engine::Vector3 centre, float power) {
    const Engine::Vector3 way = feet + FeetToTarget - centre;
    const float distance = way.Length();
    float exposure = 1;
    // Samples lie one unit apart, starting in the cell of the centre. At distance 0 the loop
    // doesn't run, so nothing is divided by 0.
    for (float walked = 0; walked < distance; walked++) {
        const Vector3i cell = Utils::ToV3i(centre + way * (walked / distance));
        if (BlockOf(world.GetBlockDataPosition(cell, false).BlockData()).IsCollider()) exposure *= ExposureBehindABlock;
    }
    // At the very rim the middle of a body lies outside, where the blast would heal and pull.
    exposure *= std::max(1 - distance / (2 * power), 0.0f);
    // The push grows with the length of the way, and by the power as well once exposure is over
    // 0.5.
    return {((exposure + exposure * exposure) * 7 * power + 1) * DamageMultiplier,
            way * (exposure > 0.5f ? exposure * power : exposure)};
}

std::vector<Chunk*> ChunksAround(IWorld& world, Engine::Vector3 centre, float radius) {
    const Engine::Vector3 reach{radius, 0, radius};
    const Vector3i first = Utils::ToV3i(centre - reach), last = Utils::ToV3i(centre + reach);
    std::vector<Chunk*> chunks;
    // Clearing the low four bits rounds down to a chunk border, below zero too: from -5 to 20 the
    // loop visits -16, 0 and 16.
    for (int x = first.x & ~15; x <= last.x; x += Chunk::SIZE_X)
        for (int z = first.z & ~15; z <= last.z; z += Chunk::SIZE_Z)
            if (Chunk* chunk = world.GetChunk(Vector2i(x, z)); IsStable(chunk)) chunks.push_back(chunk);
    return chunks;
}

}  // namespace

void DealBlastDamage(IServiceLocator& container, Engine::Vector3 centre, float power, Entity* attacker) {
    IWorld& world = *container.World();
    const float radius = 2 * power;
    // Compares squares, which saves the root: negative inside the radius, 0 on the rim.
    auto beyondRim = [&](Engine::Vector3 point) { return (point - centre).SqrLength() - radius * radius; };

    // Collected first: a push may carry one into the next chunk.
    std::vector<Entity*> entities;
    for (Chunk* chunk : ChunksAround(world, centre, radius)) {
        // Player bodies are left out here, since the loop over the players would hit them a second
        // time.
        for (Entity* entity : chunk->Entities().Items())
            if (!dynamic_cast<PlayerMob*>(entity) && beyondRim(entity->Position()) < 0) entities.push_back(entity);
        for (const auto& item : chunk->ChunkItems().Items())
            if (!item->ItemGO && beyondRim(item->ItemPosition()) < 0) item->Dispose();
    }
    for (Entity* entity : entities) {
        // An earlier impact in this loop may have disposed of it.
        if (entity->IsDisposed()) continue;
        const BlastHit hit = EntityExposure(world, entity->Position(), centre, power);
        entity->ProduceImpact(hit.Damage, hit.Push, nullptr, DamageType::Blast, attacker);
    }
    for (const INetworkPlayer* player : container.Network()->PlayerManager()->GetPlayersHere()) {
        LivingCreature* body = player->Creature();
        if (!body || beyondRim(Utils::ToV3(player->CurrentPosWorld())) > 0) continue;
        const BlastHit hit = EntityExposure(world, player->TrPosition(), centre, power);
        body->ProduceImpact(hit.Damage, hit.Push, nullptr, DamageType::Blast, attacker);
    }
}

}  // namespace Vantor::Cubora
