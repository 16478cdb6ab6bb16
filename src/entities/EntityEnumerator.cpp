/*
 * Gathers entities once per round: the first Set raises _inited, and until Reset lowers it,
 * further calls leave the list alone, even if the first found nothing. The list holds plain
 * pointers and doesn't keep its entities alive.
 */
#include "entities/EntityEnumerator.h"

#include "common/Utils.h"
#include "entities/Entity.h"
#include "entities/EntityFamilies.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

void EntityEnumerator::Reset() {
    _inited = false;
    _entities.clear();
}

void EntityEnumerator::Set(Entity& entity) {
    // The single entity is taken as given, without the IsTarget test.
    if (!std::exchange(_inited, true)) _entities.push_back(&entity);
}

void EntityEnumerator::Set(Vector3i pos) {
    if (std::exchange(_inited, true)) return;
    for (int x = -1; x <= 1; x++) {
        for (int z = -1; z <= 1; z++) {
            Chunk* chunk = _container->World()->GetChunk(pos + Vector2i(x, z) * Chunk::SIZE_X);
            // Columns that aren't stable add nothing.
            if (!IsStable(chunk)) continue;
            for (Entity* entity : chunk->Entities().Items())
                if (IsTarget(*entity)) _entities.push_back(entity);
        }
    }
}

bool EntityEnumerator::IsTarget(const Entity& entity) const {
    if (!entity.View() || entity.Id() == EntityId::Player) return false;
    // Spectators count only in minigame worlds.
    return !Helper::IsSpectator(entity.Id()) ||
           Utils::IsMinigameWorld(_container->GameData()->WorldData.MultiplayerType);
}

}  // namespace Vantor::Cubora
