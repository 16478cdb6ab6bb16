/*
 * Drives the whole program from a test: it loads the start scene, creates or opens a world, enters
 * it with a bodiless player and leaves it again. Things happen while frames are stepped, so nearly
 * every stage ends in a wait for a condition. StartProgram comes first; a world is then created or
 * opened, which also prepares the native generator, before EnterWorld loads it and registers the
 * player. The player is steered by hand, and its position and side size decide which chunks count
 * as missing.
 */
#pragma once
#include "engine/core/Scenes.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Material.h"
#include "engine/platform/Folders.h"
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "native/NativePlugin.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "support/GameTest.h"
#include "world/StorageGame.h"
#include "world/generation/IGenerator.h"
#include "world/generation/OvalHelper.h"
#include "world/generation/WorldHelper.h"
#include "world/render/WorldCuller.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// Flies through the world without a body.
class Flyer : public StoragePlayer {
public:
    void Place(Engine::Vector3 position, float yaw, float pitch = 0) {
        _position = position;
        _rotation = Engine::Quat::Euler(pitch, yaw, 0);
        // Rounding down keeps the corner right for negative positions: -5 / 16 is -0.3125, which
        // gives -1 and the corner -16, where a plain cast would give 0.
        _chunkX = int(std::floor(position.x / 16)) * 16;
        _chunkZ = int(std::floor(position.z / 16)) * 16;
    }
    // For so many seconds, straight ahead.
    void Move(float speed, float seconds) {
        _velocity = _rotation * Engine::Vector3::Forward * speed;
        // The height stays as it is. With the view tilted by 60 degrees, half the speed is left
        // for the ground. The velocity is kept after the move, so PrevVelocity goes on reporting
        // it.
        _velocity.y = 0;
        Engine::Vector3 angles = _rotation.EulerAngles();
        // Euler angles hold the pitch in x and the yaw in y, while Place takes the yaw first.
        Place(_position + _velocity * seconds, angles.y, angles.x);
    }
    std::string PlayerId() const override { return "flyer"; }
    Vector3i CurrentPosChunk() const override { return {_chunkX, 0, _chunkZ}; }
    Engine::Vector3 TrPosition() const override { return _position; }
    Engine::Quat TrRotation() const override { return _rotation; }
    float FieldOfView() const override { return 60; }
    int SideSize() const override { return Side; }
    Engine::Vector3 PrevVelocity() const override { return _velocity; }

    // The radius of the loaded circle, in chunks.
    std::atomic<int> Side{4};

private:
    Engine::Vector3 _position, _velocity;
    Engine::Quat _rotation = Engine::Quat::Identity;
    std::atomic<int> _chunkX{0}, _chunkZ{0};  // workers ask
};

// The program from its start scene on, with a Flyer as its player. With PICTURES set to a folder, it draws what the
// player sees there.
class GameSession : public GameTest {
protected:
    GameSession() : GameTest(Options()) {}

    static const char* PicturesFolder() { return std::getenv("PICTURES"); }
    static Engine::Options Options() {
        Engine::Options options;
        if (PicturesFolder()) options.mode = Engine::RunMode::Offscreen;
        options.width = 960;
        options.height = 540;
        return options;
    }
    void TakePicture(const std::string& name) {
        if (!PicturesFolder()) return;
        auto camera = Engine::SceneObject::Create("Camera")->AddComponent<Engine::Camera>();
        camera->GetTransform().SetPosition(Player.TrPosition());
        camera->GetTransform().SetRotation(Player.TrRotation());
        camera->SetBackground({0.55f, 0.72f, 0.95f});
        Engine::Shader::SetGlobalFloat("_GlobalSkyLight", 1);
        Locator().WorldCuller()->UpdatePosition(Player.TrPosition(), true);
        // Fifty frames of 0.05 make 2.5 seconds of game time for the surroundings to be built and
        // drawn.
        for (int i = 0; i < 50; i++) {
            Engine::Step(0.05f);
            Engine::Settle();
        }
        Engine::SaveScreenshot(std::string(PicturesFolder()) + "/" + name + ".png");
        // Each picture makes its own camera, so this one must not stay behind in the scene.
        Engine::Destroy(&camera->GetObject());
    }

    static IServiceLocator& Locator() { return Engine::Need(IServiceLocator::Instance()); }
    static IWorld& World() { return Engine::Need(Locator().World()); }

    // Asks before each frame and once more in the assertion, so a condition that counts its calls
    // gets one call after it has held. At the usual frame length, 3,000 frames are 150 seconds of
    // game time.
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
        // The settings read next come from the locator, which has to be there and filled first.
        Until([] { return IServiceLocator::Instance() && Locator().MenuInjected(); });
        Locator().GameSettings()->SetRenderDistance(renderDistance);
        Player.Side = OvalHelper::WorldSizeToSideSize(Locator().GameSettings()->RenderDistance());
    }
    // As the menu does it. Returns the world's id.
    int CreateWorld(int64_t seed) {
        GameData& game = WorldHelper::CreateRandomWorld(GameType::Creative, false, Locator(), "Test");
        // The seed must be in place before Prepare, which finds the spawn position with it. Saving
        // comes last, so the file holds both.
        game.WorldData.RandomSeed = seed;
        Prepare(game);
        Locator().SaveManager()->SerializeWorld(game);
        return game.WorldData.WorldId;
    }
    void OpenWorld(int id) {
        Locator().SaveManager()->DeserializeWorld("", id, *Locator().GameData(), false);
        // Needed for an opened world too, since the native generator may still have the seed of
        // another one.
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
        Player.Place(Engine::Vector3(float(spawn.x), 90, float(spawn.z)), 0);
        // Added to the manager before the event announces it, so listeners can already find the
        // player there.
        Locator().Network()->PlayerManager()->AddLocalPlayer(&Player);
        Locator().EventManager()->RaisePlayerRegistered(&Player);
    }
    void LeaveWorld() {
        // This is just a request; the world is gone when the menu is back.
        Locator().LeaveWorldRequest();
        Until([] { return Locator().MenuInjected(); });
    }
    void Close() {
        Engine::Quit();
        Until([] { return Engine::Exited(); });
    }
    // The next start of the program, with what the last one left on the disk.
    void StartAgain() {
        Engine::Options options = Options();
        options.assets = SOURCE_ASSETS;
        // Read while the engine still runs, for Stop follows. The new start thereby finds the same
        // data.
        options.data = Engine::Folders::Persistent();
        Engine::Stop();
        Engine::Start(options);
        StartProgram();
    }

    // Of the loaded area around the player, those that have their light.
    int MissingChunks() const {
        // The result counts chunks that are absent or still without light; 0 means the circle is
        // complete. A side of 4 covers the 49 positions with x * x + z * z up to 16.
        int side = Player.Side, missing = 0;
        for (int x = -side; x <= side; x++)
            for (int z = -side; z <= side; z++) {
                if (x * x + z * z > side * side) continue;
                Vector3i corner = Player.CurrentPosChunk() + Vector3i(16 * x, 0, 16 * z);
                Chunk* chunk = World().GetChunk(corner.x, corner.z, 0);
                missing += !chunk || !chunk->State().IsHasLight();
            }
        return missing;
    }

    Flyer Player;

private:
    static void Prepare(GameData& game) {
        WorldData& world = game.WorldData;
        // GetSpawnPosition gets no seed, so the native part has to know it beforehand.
        NativePlugin::nInitServer(world.RandomSeed, 0, int32_t(world.WorldType), "", WorldHelper::Version);
        WorldHelper::GetSpawnPosition(world.WorldSpawnPosition);
    }
};

}  // namespace Vantor::Cubora
