/*
 * A game for drawing tests, in which generated columns replace saved ones and real services mesh
 * them, cull them and put them on show. A test sets the generator in Terrain first, because
 * loading a chunk goes through it. LoadSquare then creates the chunks, and Show runs the engine
 * until their meshes have arrived. Later block changes need another Show before they can be seen.
 */
#pragma once
#include "StorageGame.h"
#include "engine/resources/Assets.h"
#include "start/pools/PoolManager.h"
#include "support/FixedSettings.h"
#include "support/GeneratedWorld.h"
#include "world/render/MeshBuilderUpdateController.h"
#include "world/render/ParticleManager.h"
#include "world/render/WorldCuller.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

// Every column comes from the terrain generator.
class GeneratedSaves : public MemorySaves {
public:
    using MemorySaves::MemorySaves;
    std::unique_ptr<Tests::GeneratedWorld> World;

    bool DeserializeChunk(Chunk& chunk) override {
        std::unique_ptr<Tests::GeneratedWorld::Column> column;
        {
            // The lock covers only the generation. The column is declared outside this scope, so
            // copying it can go on after the lock is released.
            NativeLock lock;
            column = World->Generate(chunk.WorldPos().Pos.x, chunk.WorldPos().Pos.z);
        }
        // Both arrays use the same order of cells, so one index serves for both.
        for (size_t i = 0; i < Chunk::BLOCKS_COUNT; i++) StoreCell(chunk.Blocks()[i], column->cells[i]);
        chunk.HeightMap = column->heights;
        chunk.LiquidHeightMap = column->liquidHeights;
        chunk.HeightMapReverse = column->lowest;
        // This follows the cells and height maps, so that it works on the new values.
        chunk.UpdateMaxHeight();
        chunk.BiomeInitedCounter = Chunk::CompleteBiome;
        chunk.Init({}, {});
        return true;
    }
};

// A world whose sections are meshed and put on show as in the game.
class RenderGame : public StorageGame {
    struct Settings : FixedSettings {
        int Distance = 9;
        int RenderDistance() const override { return Distance; }
        DevicePerformance Device = DevicePerformance::High;
        DevicePerformance Performance() const override { return Device; }
        float Volume = 1;
        float SoundVolume() const override { return Volume; }
        int View = 0;
        int CamType() const override { return View; }
    };
    Engine::Ref<Engine::SceneObject> _objects;
    Engine::Ref<Cubora::ParticleManager> _effects;
    std::unique_ptr<Cubora::PoolManager> _pools;
    // These two get the game before the members below them exist. Their constructors must not use
    // the terrain or the settings yet.
    MeshBuilderUpdateController _updater{this};
    Cubora::WorldCuller _culler{this};

public:
    GeneratedSaves Terrain{this};
    Settings ViewSettings;

    RenderGame() {
        // The instance is set first, so that whatever is created below can find the game's
        // services.
        SetInstance(this);
        _objects = Engine::Instantiate(*Engine::Assets::LoadTemplate("World/WorldObjects"));
        WorldObjects()->LoadMaterials();
        auto scene = Engine::Assets::LoadTemplate("Scenes/Main");
        _effects = Engine::Instantiate(scene->GetComponentInChildren<Cubora::ParticleManager>(true));
        _pools = std::make_unique<Cubora::PoolManager>(this);
        _pools->InitializeGame();
    }
    ~RenderGame() override {
        // Work still under way is finished before its chunks go. Chunks are destroyed while the
        // pools and scene objects still exist, and the instance is cleared last.
        Engine::Settle();
        Blocks.DestroyAllChunk({});
        Engine::Settle();
        EjectedGame().Fire();
        _pools->CleanGameElements();
        Engine::DestroyNow(&_effects->GetObject());
        Engine::DestroyNow(_objects.Get());
        SetInstance(nullptr);
    }

    // As the game scene has it.
    ServicePtr<IParticleManager> ParticleManager() const override { return _effects.Get(); }

    // A square of columns around a place, on show.
    void LoadSquare(Chunk2i centre, int radius) {
        for (int x = -radius; x <= radius; x++)
            for (int z = -radius; z <= radius; z++)
                Blocks.CreateChunk(Chunk2i(centre.Pos.x + 16 * x, centre.Pos.z + 16 * z, centre.Dimension), false);
        Show();
    }
    void Show() {
        // One round isn't enough when finished work leads to more work, so settling and stepping
        // take turns. A step of 0 runs a frame without moving the clock.
        for (int i = 0; i < 4; i++) {
            Engine::Settle();
            Engine::Step(0);
        }
        Engine::Settle();
    }

    ServicePtr<Cubora::WorldObjects> WorldObjects() const override {
        return _objects->GetComponent<Cubora::WorldObjects>().Get();
    }
    // The accessors are const but hand out services that can be changed, hence the casts.
    ServicePtr<IMeshBuilderUpdater> MeshUpdater() const override {
        return const_cast<MeshBuilderUpdateController*>(&_updater);
    }
    ServicePtr<Cubora::WorldCuller> WorldCuller() const override { return const_cast<Cubora::WorldCuller*>(&_culler); }
    ServicePtr<ISaveManager> SaveManager() const override { return const_cast<GeneratedSaves*>(&Terrain); }
    ServicePtr<IGameSettings> GameSettings() const override { return const_cast<Settings*>(&ViewSettings); }
    ServicePtr<IPoolManager> PoolManager() const override { return _pools.get(); }
};

}  // namespace Vantor::Cubora
