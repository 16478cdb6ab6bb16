#include "world/generation/GeneratorWholeWorld.h"

#include <charconv>
#include <filesystem>
#include <optional>

#include "common/PathHelper.h"
#include "engine/core/Object.h"
#include "frame/events/EventManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessor.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/IPlayerController.h"
#include "shared/types/PlayerData.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

using Engine::Need;

// From "c.16.-32.scs", the name of a chunk's file in the upper world.
static std::optional<Vector2i> ChunkOfFile(std::string_view name) {
    if (!name.starts_with("c.") || !name.ends_with(".scs")) return {};
    name = name.substr(2, name.size() - 6);
    Vector2i corner;
    auto [dot, noX] = std::from_chars(name.begin(), name.end(), corner.x);
    if (noX != std::errc() || dot == name.end() || *dot != '.') return {};
    auto [end, noZ] = std::from_chars(dot + 1, name.end(), corner.z);
    if (noZ != std::errc() || end != name.end()) return {};
    return corner;
}

GeneratorWholeWorld::GeneratorWholeWorld(IServiceLocator* container) : _container(container) {
    const WorldData& world = Need(container->GameData()).WorldData;
    std::error_code noFolder;
    for (auto& entry :
         std::filesystem::directory_iterator(PathHelper::WorldPath(world.WorldName, world.WorldId), noFolder))
        if (auto corner = ChunkOfFile(entry.path().filename().string())) _chunks.push_back(*corner);
    Need(container->EventManager())
        .WorldPreGenerationFinished.Subscribe(this, &GeneratorWholeWorld::OnWorldPreGenerationFinished);
}

void GeneratorWholeWorld::OnWorldPreGenerationFinished() {
    IPlayerController* player = Need(Need(_container->Network()).PlayerManager()).GetLocalPlayer();
    if (player && player->PlayerData()) BuildWorld(*player);
}

void GeneratorWholeWorld::BuildWorld(IPlayerController& player) {
    auto dimension = int16_t(Need(player.PlayerData()).DimensionType);
    for (Vector2i corner : _chunks) {
        auto load = [container = _container, address = Chunk2i(corner, dimension)] {
            Need(container->World()).CreateChunk(address, false);
        };
        ThreadProcessor::Instance().AddTask(load, Priority::High);
    }
}

std::vector<Chunk2i> GeneratorWholeWorld::BuildOrKeepChunksInRadius(Chunk2i, int) {
    throw std::logic_error("A world that is loaded whole isn't hosted.");
}
void GeneratorWholeWorld::ClearDontDestroyChunks(const std::vector<Chunk2i>&) {
    throw std::logic_error("A world that is loaded whole isn't hosted.");
}

}  // namespace Vantor::Cubora
