/*
 * Takes requests to spawn, turns away those that may not come now, and hands the rest to the base
 * manager, which completes them on the main thread. Requests made before the templates are loaded
 * are put off until they are. What a player sets out is first turned, moved clear of the clicked
 * face and tested for room, and then either goes to the host or takes the same way as other
 * spawns.
 */
#include "entities/ai/SpawnManagerClient.h"

#include <algorithm>
#include <ranges>

#include "common/Vector3Extension.h"
#include "entities/EntityData.h"
#include "entities/TemplateManager.h"
#include "entities/ai/AwaitedEntities.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "network/p2p/EntityCallbacks.h"
#include "network/p2p/Peer2PeerManager.h"
#include "shared/util/EnumNames.h"
#include "world/persistence/LostRecords.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

SpawnManagerClient::SpawnManagerClient(IServiceLocator* container) : SpawnManagerBase(container) {
    Attach();
}

bool SpawnManagerClient::TrySpawnEntity(Chunk* chunk, Vector3i localPos, MobType mobType, RepeatableSpawnData data,
                                        bool sendAnalytics) {
    return !Stopped() && !DisableSpawn && data.IgnoreCountRestrictions &&
           AddEntityToChunk(chunk, localPos, mobType, data, sendAnalytics);
}

// True means that the request was taken, not that the entity is there: it arrives later and can
// still be refused then. A stopped manager goes on taking stored records.
bool SpawnManagerClient::SpawnEntity(Chunk* chunk, const EntityData& entityData, SpawnFlags flags) {
    if (Stopped() && !flags.stored) return false;
    if (!IsAdmitted(entityData.Id)) return false;
    if (!SpawnManagerExtentions::IsAllowedEntityId(entityData.Id)) {
        DebugVantor::LogError("Unexpected id +   " + ToString(entityData.Id));
        LostRecords::Note();
        return false;
    }
    // It fires once in a world, and ends with it.
    BufferedSignal& templatesLoaded = Container->TemplateManager()->LoadCompleted;
    // A stored record gets its ticket at once, so it is already held while the templates load.
    // Other requests are kept as copies in the closure.
    if (templatesLoaded.WasCalled())
        ObligateSpawn(chunk, entityData, flags);
    else if (flags.stored && chunk)
        templatesLoaded.Subscribe(this,
                                  [=, this, ticket = Awaited().Add({chunk->WorldPos(), entityData, flags.companion})] {
                                      Admit(ticket, flags);
                                  });
    else
        templatesLoaded.Subscribe(this, [=, this] { ObligateSpawn(chunk, entityData, flags); });
    return true;
}

// A refusal shows only in that the callback isn't run.
void SpawnManagerClient::SpawnEntityByPlayer(Chunk* chunk, EntityData entityData, Vector3i normal,
                                             const std::function<void()>& callback, PlayerSpawnFlags flags) {
    if (Stopped() || !IsAdmitted(entityData.Id) || !HasPlaceFor(entityData.Id)) return;
    IWorld& world = *Container->World();
    if (flags.checkEntityCap && !CheckGlobalCap(world.GetAllChunksCount(), chunk, entityData.Id, 1, true)) return;

    // The cells are given for an unturned creature, so they are turned with it before anything is
    // measured, and rounded back to whole cells.
    const Engine::Quat turn = Engine::Quat::Euler(0, entityData.Rotation, 0);
    std::vector<Vector3i> offsets = GetOccupiedBlocks(entityData.Id);
    for (Vector3i& offset : offsets) offset = RoundToV3i(turn * Utils::ToV3(offset));
    entityData.Pos += ClearanceFromFace(offsets, entityData.Pos, normal);
    if (!HasRoom(offsets, entityData.Pos) ||
        IsSolid(entityData.Pos + RoundToV3i(turn * GetHeadPosition(entityData.Id))))
        return;

    // Making room may have moved it over the border.
    if (Chunk* home = world.GetChunk(entityData.Pos)) chunk = home;
    const bool isGuest = Rules::IsGuest(*Container->GameData());
    // The guest reports success without waiting for an answer. The guid is set first, so that the
    // message carries one.
    if (isGuest && flags.sendToServer) {
        if (entityData.Guid == Guid::Empty) entityData.Guid = Guid::NewGuid();
        Peers().SendSpawnEntity(chunk, entityData, true);
        if (callback) callback();
        return;
    }
    if (SpawnEntity(chunk, entityData, {.dummy = isGuest, .sendAnalytics = flags.sendAnalytics}) && callback)
        callback();
}

Vector3i SpawnManagerClient::ClearanceFromFace(const std::vector<Vector3i>& offsets, Vector3i position,
                                               Vector3i normal) const {
    if (normal == Vector3i::Up) return IsSolid(position) ? Vector3i::Up : Vector3i::Zero;
    if (normal == Vector3i::Zero || offsets.empty()) return Vector3i::Zero;
    if (normal == Vector3i::Down) {
        // Cells at heights 0 and 1 move down by 1, which puts the highest where the lowest was.
        const auto [lowest, highest] = std::ranges::minmax(offsets, {}, &Vector3i::y);
        return IsSolid(position + Vector3i::Up) ? Vector3i::Down * (highest.y - lowest.y) : Vector3i::Zero;
    }
    auto depth = [normal](Vector3i offset) { return Utils::Scale(offset, normal).magnitude(); };
    // With depths 0 and 1 the least is 0, and the creature moves 1 cell out; with a least depth of
    // 1 it stays. An empty list has no least, hence the return above.
    return normal * (1 - std::ranges::min(offsets | std::views::transform(depth)));
}

}  // namespace Vantor::Cubora
