/*
 * Finds the chunks of a stored world by the names of their files and loads them in one go. The
 * constructor lists the world's folder into `_chunks`, from which the header also answers its
 * counts. When pre-generation ends, the handler moves to the main thread, and BuildWorld queues
 * one load for each corner.
 */
#include "world/generation/GeneratorWholeWorld.h"

#include <charconv>
#include <filesystem>
#include <optional>

#include "common/PathHelper.h"
#include "engine/core/Object.h"
#include "frame/events/EventManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "player/IClientPlayerController.h"
#include "shared/types/PlayerData.h"
#include "shared/util/Errors.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

using Engine::Need;

// From "c.16.-32.scs", the name of a chunk's file in the upper world. The folder may have come from a stranger.
static std::optional<Vector2i> ChunkOfFile(std::string_view name) {
    constexpr int Farthest = 1 << 30;
    if (!name.starts_with("c.")) return {};
    Vector2i corner;
    const char* dot = std::from_chars(name.begin() + 2, name.end(), corner.x).ptr;
    // In "c.16.-32.scs" the first number ends at the dot before "-32". If nothing follows it, `dot
    // + 1` would lie past the end.
    if (dot != name.end()) std::from_chars(dot + 1, name.end(), corner.z);
    auto isCorner = [](int at) { return at % Chunk::SIZE_X == 0 && at > -Farthest && at < Farthest; };
    // The name is made again from the numbers and compared, so one that merely begins well, such
    // as "c.16.-32.scs.bak", is refused.
    bool isChunk = isCorner(corner.x) && isCorner(corner.z) && name == PathHelper::GetChunkName({corner, 0}) + ".scs";
    return isChunk ? std::optional(corner) : std::nullopt;
}

GeneratorWholeWorld::GeneratorWholeWorld(IServiceLocator* container) : _container(container) {
    const WorldData& world = container->GameData()->WorldData;
    // With an error code, a folder that can't be opened gives an empty listing instead of an
    // exception.
    std::error_code noFolder;
    for (auto& entry :
         std::filesystem::directory_iterator(PathHelper::WorldPath(world.WorldName, world.WorldId), noFolder))
        if (auto corner = ChunkOfFile(entry.path().filename().string())) _chunks.push_back(*corner);
    container->EventManager()->WorldPreGenerationFinished.Subscribe(this,
                                                                    &GeneratorWholeWorld::OnWorldPreGenerationFinished);
}

void GeneratorWholeWorld::OnWorldPreGenerationFinished() {
    // Half of the services are still to be made, and a chunk that comes before them never gets its light.
    ScheduleToMainThread([this] {
        // This runs later than the event, so game and player are looked up only now; without them
        // nothing is queued.
        if (!_container->GameInjected()) return;
        IPlayerController* player = _container->LocalPlayer();
        if (player && player->PlayerData()) BuildWorld(*player);
    });
}

void GeneratorWholeWorld::BuildWorld(IPlayerController& player) {
    // The corners in `_chunks` carry no dimension, so each gets the one in which the player is
    // now.
    auto dimension = int16_t(Need(player.PlayerData()).DimensionType);
    for (Vector2i corner : _chunks) {
        auto load = [container = _container, address = Chunk2i(corner, dimension)] {
            container->World()->CreateChunk(address, false);
        };
        Schedule(load, Priority::High);
    }
}

std::vector<Chunk2i> GeneratorWholeWorld::BuildOrKeepChunksInRadius(Chunk2i, int) {
    throw NotImplementedError("A world that is loaded whole isn't hosted.");
}
void GeneratorWholeWorld::ClearDontDestroyChunks(const std::vector<Chunk2i>&) {
    throw NotImplementedError("A world that is loaded whole isn't hosted.");
}

}  // namespace Vantor::Cubora
