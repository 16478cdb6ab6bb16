#pragma once
#include <unordered_map>

#include "common/Utils.h"
#include "engine/core/Transform.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Material.h"
#include "shared/types/BlockDatas.h"
#include "support/GameSession.h"
#include "support/Pictures.h"
#include "tools/debug/DebugContainer.h"
#include "ui/UIManager.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"
#include "world/render/ChunkletGO.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

// What sky and fog look like where the camera is.
struct Ambience {
    Engine::Color32 Colour;
    float SkyLight;
    float Sight = 0;  // in blocks; 0: as far as the world is loaded

    static const Ambience Day, Dusk, Night, Water, Nether;
};
inline const Ambience Ambience::Day{{162, 195, 206, 255}, 1};
inline const Ambience Ambience::Dusk{{81, 108, 125, 255}, 0.6f};
inline const Ambience Ambience::Night{{0, 21, 45, 255}, 0.2f};
inline const Ambience Ambience::Water{{0, 16, 141, 255}, 1, 16};
inline const Ambience Ambience::Nether{{15, 2, 0, 255}, 1};

// A session whose player travels, builds and takes pictures; only those frames are drawn. The sky stands still for
// them, in a light of their choice.
class Journey : public GameSession {
protected:
    using Vector3 = Engine::Vector3;
    static constexpr float Tick = IEngineEvents::TickInterval, Speed = 20;
    static constexpr Vector3 EyesOverFeet{0, 1.1f, 0};

    // Nothing grows, burns or walks, so that cells and pictures can be compared.
    Journey() : GameSession(Frame()) { DebugContainer::EvolutionDisabled = DebugContainer::SpawnDisabled = true; }
    ~Journey() override { DebugContainer::EvolutionDisabled = DebugContainer::SpawnDisabled = false; }
    static Engine::Options Frame() { return Pictures::Options(1280, 720); }
    static int RenderDistance() { return Pictures::Folder() ? 25 : 11; }

    // --- Travelling; places are those of the eyes.
    static Vector3 Eyes() { return Player().TrPosition() + EyesOverFeet; }
    static void Place(Vector3 eyes, float yaw, float pitch) { GameSession::Place(eyes - EyesOverFeet, yaw, pitch); }
    void Enter() {
        EnterWorld();
        SetDrawing(false);
        Until([] { return World().IsWorldBuilded(); });
        Play(40);
        UIManager::Instance().Show(PanelType::EmptyPanel);
        Locator().EventManager()->RaiseDisableUiRequested(true);
        Place({Eyes().x, 90, Eyes().z}, 0, 0);
    }
    static void Play(int ticks) {
        for (int i = 0; i < ticks; i++) {
            Engine::Step(Tick);
            Engine::Settle();
        }
    }
    // Straight there, looking ahead. Returns the way's length.
    float FlyTo(Vector3 goal) {
        const Vector3 start = Eyes(), way = goal - start;
        const float yaw = std::atan2(way.x, way.z) / Engine::DegreesToRadians;
        for (float done = 0; done < way.Length(); done += Speed * Tick) {
            Place(start + way.Normalised() * done, yaw, 20);
            Move(Speed, Tick);
            Play(1);
        }
        return way.Length();
    }
    // Until all around it is there, and the culler has had its say.
    void Stand(Vector3 place, float yaw, float pitch) {
        Place(place, yaw, pitch);
        Until([&] { return MissingChunks() == 0; });
        Play(ChunkletGO::HideDelay + 10);
    }
    void GoTo(DimensionType dimension, Vector3 place) {
        Player().PlayerData()->DimensionType = dimension;
        Stand(place, 0, 0);
        Until([&] {
            return std::ranges::all_of(World().GetAllChunksPos(),
                                       [&](Chunk2i chunk) { return chunk.Dimension == int16_t(dimension); });
        });
    }
    // The cell above the ground.
    static Vector3i Ground(int x, int z) {
        return {x, Engine::Need(World().GetChunk(Vector3i(x, 0, z))).GetHeight(x & 15, z & 15) + 1, z};
    }

    // --- Building
    void Fill(Vector3i from, Vector3i to, const BlockData& cell) {
        EvolvedBlocks batch;
        for (int x = from.x; x <= to.x; x++)
            for (int y = from.y; y <= to.y; y++)
                for (int z = from.z; z <= to.z; z++) {
                    World().AddUpdatedBlock(batch, {x, y, z}, cell);
                    _changes[Player().PlayerData()->DimensionType][{x, y, z}] = cell;
                }
        EXPECT_TRUE(World().UpdateBlockWithRender(batch));
    }
    void Set(Vector3i place, const BlockData& cell) {
        World().SetBlock(place, cell, {.Render = true});
        _changes[Player().PlayerData()->DimensionType][place] = cell;
    }
    // Goes to see every cell that was changed.
    int LostCells() {
        int lost = 0;
        for (const auto& [dimension, cells] : _changes) {
            GoTo(dimension, Utils::ToV3(cells.begin()->first));
            for (const auto& [place, cell] : cells) {
                if (!World().GetChunk(place)) Stand(Utils::ToV3(place), 0, 0);
                const BlockData found = World().GetBlockData(place);
                const bool isFlooded = cell.ItemId() == ItemId::Air && Is::Liquid(found.ItemId());
                lost += found != cell && !isFlooded;
            }
        }
        return lost;
    }

    // --- Pictures; those without a name aren't kept.
    Engine::Picture Take(const std::string& name, const Ambience& ambience = Ambience::Day) {
        // The fog ends two chunks before the loaded area does.
        const float reach = float(Player().SideSize() - 2) * 16;
        const float end = ambience.Sight ? ambience.Sight : reach, start = ambience.Sight ? 0 : reach - 16;
        Engine::Graphics::Fog() = {true, Engine::Color(ambience.Colour), start * start, end * end};
        Player().Camera()->MainCamera()->SetBackground(Engine::Color(ambience.Colour));
        Engine::Shader::SetGlobalFloat("_GlobalSkyLight", ambience.SkyLight);
        for (const auto& view : Engine::Scenes::FindAll<ChunkletGO>()) view->RefreshMaterials();
        SetDrawing(true);
        Locator().EngineEvents()->Pause(true);
        Engine::Picture picture = Pictures::Take(name);
        Locator().EngineEvents()->Pause(false);
        SetDrawing(false);
        return picture;
    }
    // Without graphics all pictures are black.
    static void ExpectSeen(bool seen, const std::string& what) {
        EXPECT_TRUE(seen || !Engine::Graphics::Active()) << what;
    }

private:
    void SetDrawing(bool draws) {
        Player().Camera()->MainCamera()->SetEnabled(draws);
        Engine::Graphics::Resize(draws ? Frame().width : 16, draws ? Frame().height : 9);
    }

    std::map<DimensionType, std::unordered_map<Vector3i, BlockData>> _changes;
};

}  // namespace Vantor::Cubora
