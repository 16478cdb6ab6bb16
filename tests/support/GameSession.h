#pragma once
#include "engine/core/Scenes.h"
#include "engine/platform/Folders.h"
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "native/NativePlugin.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/avatar/CameraController.h"
#include "support/GameTest.h"
#include "world/StorageGame.h"
#include "world/generation/IGenerator.h"
#include "world/generation/OvalHelper.h"
#include "world/generation/WorldHelper.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// Flies through the world without a body, and takes the camera of the game's own player along.
class Flyer : public StoragePlayer {
public:
    void Place(Engine::Vector3 position, float yaw, float pitch = 0) {
        _position = position;
        _rotation = Engine::Quat::Euler(pitch, yaw, 0);
        _chunkX = int(std::floor(position.x / 16)) * 16;
        _chunkZ = int(std::floor(position.z / 16)) * 16;
        if (Eyes) Eyes->GetTransform().SetPosition(_position);
        if (Eyes) Eyes->GetTransform().SetRotation(_rotation);
    }
    // For so many seconds, straight ahead.
    void Move(float speed, float seconds) {
        _velocity = _rotation * Engine::Vector3::Forward * speed;
        _velocity.y = 0;
        Engine::Vector3 angles = _rotation.EulerAngles();
        Place(_position + _velocity * seconds, angles.y, angles.x);
    }
    std::string PlayerId() const override { return "flyer"; }
    Vector3i CurrentPosChunk() const override { return {_chunkX, 0, _chunkZ}; }
    Engine::Vector3 TrPosition() const override { return _position; }
    Engine::Quat TrRotation() const override { return _rotation; }
    float FieldOfView() const override { return 60; }
    int SideSize() const override { return Side; }
    Engine::Vector3 PrevVelocity() const override { return _velocity; }

    std::atomic<int> Side{4};
    Engine::Ref<CameraController> Eyes;

private:
    Engine::Vector3 _position, _velocity;
    Engine::Quat _rotation = Engine::Quat::Identity;
    std::atomic<int> _chunkX{0}, _chunkZ{0};  // workers ask
};

// The program from its start scene on, with a Flyer as its player.
class GameSession : public GameTest {
protected:
    explicit GameSession(Engine::Options options = {}) : GameTest(options), _options(options) {}

    static IServiceLocator& Locator() { return IServiceLocator::Current(); }
    static IWorld& World() { return *Locator().World(); }

    template <class Condition>
    void Until(Condition reached, float frame = 0.05f) {
        for (int i = 0; i < 3000 && !reached(); i++) {
            Engine::Step(frame);
            Engine::Settle();
        }
        ASSERT_TRUE(reached()) << "in scene " << Engine::Scenes::ActiveName();
    }
    void StartProgram(int renderDistance = 9) {
        Engine::Scenes::Load(0);
        Until([] { return IServiceLocator::Instance() && Locator().MenuInjected(); });
        Locator().GameSettings()->SetRenderDistance(renderDistance);
        Player.Side = OvalHelper::WorldSizeToSideSize(Locator().GameSettings()->RenderDistance());
    }
    // As the menu does it. Returns the world's id.
    int CreateWorld(int64_t seed, GameType type = GameType::Creative, WorldType land = WorldType::Endless) {
        GameData& game = WorldHelper::CreateRandomWorld(type, false, Locator(), "Test");
        game.WorldData.WorldType = land;
        game.WorldData.RandomSeed = seed;
        Prepare(game);
        Locator().SaveManager()->SerializeWorld(game);
        return game.WorldData.WorldId;
    }
    void OpenWorld(int id) {
        Locator().SaveManager()->DeserializeWorld("", id, *Locator().GameData(), false);
        Prepare(*Locator().GameData());
    }
    // Into the prepared world, where the player looks from above its spawn position.
    void EnterWorld() {
        Locator().LoadGame();
        Until([] { return Locator().GameInjected(); });
        AddPlayer();
    }
    void AddPlayer() {
        Vector3i spawn = Locator().GameData()->WorldData.WorldSpawnPosition;
        Player.Eyes = Engine::Scenes::FindFirst<CameraController>();
        Player.Place(Engine::Vector3(float(spawn.x), 90, float(spawn.z)), 0);
        Locator().Network()->PlayerManager()->AddLocalPlayer(&Player);
        Locator().EventManager()->RaisePlayerRegistered(&Player);
    }
    void LeaveWorld() {
        Locator().LeaveWorldRequest();
        Until([] { return Locator().MenuInjected(); });
    }
    void Close() {
        Engine::Quit();
        Until([] { return Engine::Exited(); });
    }
    // The next start of the program, with what the last one left on the disk.
    void StartAgain() {
        Engine::Options options = _options;
        options.assets = SOURCE_ASSETS;
        options.data = Engine::Folders::Persistent();
        Engine::Stop();
        Engine::Start(options);
        StartProgram();
    }

    // Of the loaded area around the player, those that have their light.
    int MissingChunks() const {
        int side = Player.Side, missing = 0;
        for (int x = -side; x <= side; x++)
            for (int z = -side; z <= side; z++) {
                if (x * x + z * z > side * side) continue;
                Vector3i corner = Player.CurrentPosChunk() + Vector3i(16 * x, 0, 16 * z);
                Chunk* chunk = World().GetChunk(corner.x, corner.z, int16_t(Player.Record.DimensionType));
                missing += !chunk || !chunk->State().IsHasLight();
            }
        return missing;
    }

    Flyer Player;

private:
    static void Prepare(GameData& game) {
        WorldData& world = game.WorldData;
        NativePlugin::nInitServer(world.RandomSeed, 0, int32_t(world.WorldType), "", WorldHelper::Version);
        WorldHelper::GetSpawnPosition(world.WorldSpawnPosition);
    }

    Engine::Options _options;
};

}  // namespace Vantor::Cubora
