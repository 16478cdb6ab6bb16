/*
 * Starts the game without a player at the controls, enters a world and leaves it again, by
 * stepping the engine frame by frame. Both public constructors pass a function to the private one,
 * which runs it between the menu and LoadGame, when the services exist but the world isn't entered
 * yet. Until then drives the frames up to a given state, for the start as for LoadAround. The
 * destructor quits the engine.
 */
#include "tools/commands/ToolWorld.h"

#include <filesystem>

#include "common/PathHelper.h"
#include "common/WholeNumber.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Scenes.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "native/NativePlugin.h"
#include "player/ClientPlayerController.h"
#include "player/PlayerTeleportationController.h"
#include "shared/types/PlayerData.h"
#include "tools/debug/DebugContainer.h"
#include "world/generation/WorldHelper.h"
#include "world/persistence/ISaveManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

ToolWorld::ToolWorld(const std::function<void()>& prepare) {
    Engine::Log::SetVerbose(false);  // what the game tells of its start isn't the tool's
    Engine::Scenes::Load(0);
    while (!IServiceLocator::Instance() || !IServiceLocator::Instance()->MenuInjected()) {
        Engine::Step(0.02f);
        Engine::Settle();
    }
    prepare();
    // Set before LoadGame, so that it holds from the world's first frame.
    DebugContainer::EvolutionDisabled = true;
    IServiceLocator::Current().LoadGame();
    Until([] {
        return IServiceLocator::Current().GameInjected() && IServiceLocator::Current().World()->IsWorldBuilded();
    });
}

// "12" gives 12; "-1" and "north" are refused.
int ToolWorld::IdFrom(const std::string& argument) {
    const std::optional<int> id = ParseWholeNumber<int>(argument);
    if (!id || *id < 0) throw std::invalid_argument("A world is named by the number of its folder, not by " + argument);
    return *id;
}

ToolWorld::ToolWorld(int worldId)
    : ToolWorld([worldId] {
          IServiceLocator& locator = IServiceLocator::Current();
          locator.SaveManager()->DeserializeWorld("", worldId, *locator.GameData(), false);
          WorldHelper::PrepareGenerator(locator.GameData()->WorldData);
      }) {}

ToolWorld::ToolWorld(Seed seed)
    : ToolWorld([seed] {
          IServiceLocator& locator = IServiceLocator::Current();
          GameData& game = WorldHelper::CreateRandomWorld(GameType::Creative, locator, "Tool");
          WorldData& world = game.WorldData;
          world.WorldType = WorldType::Endless;
          world.RandomSeed = seed.value;
          // Type and seed have to be set by now, and the spawn position is asked for only after
          // this, so that it belongs to the land of this seed.
          WorldHelper::PrepareGenerator(world);
          WorldHelper::GetSpawnPosition(world.WorldSpawnPosition);
          for (auto& player : game.GetPlayers())
              player->SpawnPosition = player->RespawnPosition = world.WorldSpawnPosition;
      }) {
    // A delegating constructor can't initialize members beside its target, so this is set once the
    // world is entered.
    _isNew = true;
}

ToolWorld::~ToolWorld() {
    // Taken while the services are still there; after Quit they may be gone.
    const std::string folder = PathHelper::WorldPath("", IServiceLocator::Current().GameData()->WorldData.WorldId);
    Engine::Quit();
    while (!Engine::Exited()) {
        Engine::Step(0.05f);
        Engine::Settle();
    }
    std::error_code ignored;
    // Only after the engine has exited, so that its last frames can't write into the folder again.
    // The error code keeps the destructor from throwing.
    if (_isNew) std::filesystem::remove_all(folder, ignored);  // entering it made one
}

void ToolWorld::LoadAround(Vector3i from, Vector3i to) const {
    auto& player = dynamic_cast<ClientPlayerController&>(*IServiceLocator::Current().LocalPlayer());
    player.EnableFly(true);
    player.Teleportation().TeleportTo(Vector3i((from.x + to.x) / 2, 127, (from.z + to.z) / 2));
    Until([&] {
        // Columns are 16 wide, and the mask rounds down for negative places too: from -20 to 20 it
        // visits -32, -16, 0 and 16. The first corner must hold the smaller x and z, or no column
        // is waited for.
        for (int x = from.x & ~15; x <= to.x; x += 16)
            for (int z = from.z & ~15; z <= to.z; z += 16)
                if (!IsStable(IServiceLocator::Current().World()->GetChunk(Vector3i(x, 0, z)))) return false;
        return IServiceLocator::Current().World()->IsWorldBuilded();
    });
}

// Asks before each step, so a state that is already reached costs no frame. After 20,000 frames of
// 0.05 seconds, which is 1,000 seconds of game time, it gives up.
void ToolWorld::Until(const std::function<bool()>& reached) {
    constexpr int Patience = 20'000;  // frames
    for (int frame = 0; !reached(); frame++) {
        if (frame == Patience) throw std::runtime_error("The land doesn't come");
        IServiceLocator::Current().SaveManager()->SetSaveSettings({});  // entering a world switches it on
        Engine::Step(0.05f);
        Engine::Settle();
    }
}

}  // namespace Vantor::Cubora
