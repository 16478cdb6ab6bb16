#include "RenderGame.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Renderer.h"
#include "shared/util/EnumNames.h"
#include "world/render/BlockTextureMaterials.h"
#include "world/render/MeshBuilder.h"
#include "world/render/Particle.h"
#include "world/render/ParticleManager.h"

namespace Vantor::Cubora {

using Tests::GeneratedWorld;

namespace {

Engine::Options Pictures() {
    Engine::Options options;
#ifndef SANITIZED
    options.mode = Engine::RunMode::Offscreen;
#endif
    const int scale = std::getenv("PICTURES") ? 4 : 1;
    options.width = 240 * scale;
    options.height = 135 * scale;
    return options;
}

}  // namespace

// Draws a generated world. With PICTURES set to a folder, larger pictures stay there to be looked at.
class RenderTest : public GameTest {
protected:
    RenderTest() : GameTest(Pictures()) {
        Camera = Engine::SceneObject::Create("Camera")->AddComponent<Engine::Camera>();
        SetDay(1);
    }
    void SetDay(float light) {
        Engine::Shader::SetGlobalFloat("_GlobalSkyLight", light);
        Camera->SetBackground({0.55f * light, 0.72f * light, 0.95f * light});
    }
    void Load(GeneratedWorld::Dimension dimension, int64_t seed, Vector3i place, int radius) {
        Game.Terrain.World = std::make_unique<GeneratedWorld>(seed, dimension);
        Game.Player.Corner = {place.x & ~15, 0, place.z & ~15};
        Game.LoadSquare(Chunk2i(place.x & ~15, place.z & ~15, int16_t(dimension)), radius);
    }
    void Look(Vector3i eye, Engine::Vector3 angles) {
        Camera->GetTransform().SetPosition(Utils::ToV3(eye));
        Camera->GetTransform().SetEulerAngles(angles);
    }
    void Set(Vector3i from, Vector3i to, const BlockData& cell) {
        for (int x = from.x; x <= to.x; x++)
            for (int y = from.y; y <= to.y; y++)
                for (int z = from.z; z <= to.z; z++) Game.Blocks.SetBlock({x, y, z}, cell, true, true);
    }
    // A hall in the rock with all that shines, flows and lets light through.
    void DigHall() {
        Set({0, 20, 0}, {12, 25, 12}, BlockDatas::AirBlock);
        Set({0, 19, 0}, {12, 19, 12}, BlockData(ItemId::Cobblestone));
        Set({2, 20, 12}, {4, 22, 12}, BlockData(ItemId::Glass));
        Set({9, 19, 8}, {11, 19, 10}, BlockData(ItemId::Flowing_Lava));
        Set({1, 19, 8}, {4, 19, 10}, BlockData(ItemId::Flowing_Water));
        Set({6, 20, 11}, {6, 20, 11}, BlockData(ItemId::Fire));
        Set({6, 19, 11}, {6, 19, 11}, BlockData(ItemId::Netherrack));
        Set({7, 20, 5}, {7, 20, 5}, BlockData({.ItemId = ItemId::Torch, .Height = 9, .Width = 1}));
        Set({11, 20, 5}, {11, 20, 6}, BlockData(ItemId::Bookshelf));
        Game.Show();
    }
    static int Differences(const Engine::Picture& a, const Engine::Picture& b) {
        int count = 0;
        for (size_t i = 0; i < a.pixels.size(); i++) count += !(a.pixels[i] == b.pixels[i]);
        return count;
    }
    int SectionsOnShow() const {
        int count = 0;
        for (const auto& view : Engine::Scenes::FindAll<ChunkletGO>()) count += view->RendererEnabled();
        return count;
    }
    Engine::Picture Draw(const std::string& name) {
        Engine::Step(0);
        if (const char* folder = std::getenv("PICTURES"))
            Engine::SaveScreenshot(std::string(folder) + "/" + name + ".png");
        return Engine::ReadFrame();
    }

    // Columns to each side.
    static int Far() { return std::getenv("PICTURES") ? 5 : 2; }
    static bool HasPictures() { return Engine::Mode() == Engine::RunMode::Offscreen; }

    RenderGame Game;
    Engine::Ref<Engine::Camera> Camera;
};

TEST_F(RenderTest, TheWorldFollowsTheLightOfTheDay) {
    Load(GeneratedWorld::Upper, 6, {-200, 0, 250}, Far());
    Look({-200, 100, 250}, {25, 100, 0});
    auto brightness = [](const Engine::Picture& picture) {
        int64_t sum = 0;
        for (const Engine::Color32& pixel : picture.pixels) sum += pixel.r + pixel.g + pixel.b;
        return double(sum) / double(picture.pixels.size()) / 3;
    };
    const double day = brightness(Draw("day"));
    SetDay(0.45f);
    const double dusk = brightness(Draw("dusk"));
    SetDay(0.12f);
    const double night = brightness(Draw("night"));
    if (!HasPictures()) return;
    EXPECT_GT(day, 1.5 * dusk);
    EXPECT_GT(dusk, 1.5 * night);
    EXPECT_GT(night, 3);
}

TEST_F(RenderTest, TheNether) {
    Load(GeneratedWorld::Nether, 2, {40, 0, -200}, Far());
    Look({40, 60, -200}, {15, 90, 0});
    Camera->SetBackground({0.2f, 0.03f, 0.03f});
    Draw("nether");
}

TEST_F(RenderTest, CullingHidesNothingThatIsSeen) {
    Load(GeneratedWorld::Upper, 6, {8, 0, 8}, Far());
    DigHall();
    const int all = SectionsOnShow();
    struct Case {
        const char* Name;
        Vector3i Eye;
        Engine::Vector3 Angles;
    };
    const Case cases[] = {{"hall", {1, 23, 1}, {15, 40, 0}},
                          {"above", {8, 110, 8}, {50, 200, 0}},
                          {"valley", {-20, 85, 30}, {5, 300, 0}}};
    for (const Case& testCase : cases) {
        Look(testCase.Eye, testCase.Angles);
        Game.WorldCuller()->SetCullingIsOn(false);
        Frames(2, 0.05f);
        EXPECT_EQ(SectionsOnShow(), all);
        const Engine::Picture whole = Draw(testCase.Name);
        Game.WorldCuller()->SetCullingIsOn(true);
        Game.WorldCuller()->UpdatePosition(Utils::ToV3(testCase.Eye), true);
        Engine::Settle();
        Frames(45, 0.05f);
        EXPECT_LT(SectionsOnShow(), all) << testCase.Name;
        EXPECT_EQ(Differences(Draw(std::string(testCase.Name) + " culled"), whole), 0) << testCase.Name;
    }
}

TEST_F(RenderTest, SectionsComeAndGoWithTheirBlocks) {
    Load(GeneratedWorld::Upper, 6, {8, 0, 8}, 1);
    const int before = SectionsOnShow();
    const Vector3i high{8, 120, 8};
    Set(high, high, BlockData(ItemId::Stone));
    Game.Show();
    EXPECT_EQ(SectionsOnShow(), before + 1);
    Set(high, high, BlockDatas::AirBlock);
    Game.Show();
    EXPECT_EQ(SectionsOnShow(), before);

    Game.Blocks.DestroyAllChunk({});
    Game.Show();
    EXPECT_EQ(SectionsOnShow(), 0);
    Load(GeneratedWorld::Upper, 6, {8, 0, 8}, 1);
    EXPECT_EQ(SectionsOnShow(), before);
}

TEST_F(RenderTest, TheLastChangeIsAlwaysShown) {
    Load(GeneratedWorld::Upper, 6, {8, 0, 8}, 1);
    // Builds of both priorities overtake each other while the cells go on changing.
    for (int i = 0; i < 150; i++) {
        const Vector3i cell{i * 7 % 16, 100 + i % 12, i * 5 % 16};
        Game.Blocks.SetBlock(cell, BlockData(i % 3 ? ItemId::Stone : ItemId::Glass), true, i % 2);
        if (i % 4 == 0) Engine::Step(0);
    }
    Game.Show();
    for (const auto& section : Game.Blocks.GetChunk(0, 0, 0)->Chunklets()) {
        const auto view = section->ChunkletGo();
        MeshData* mesh = MeshBuilder::CreateChunkletMesh(section->Chunk, section->Index);
        EXPECT_EQ(view ? view->GetComponent<Engine::MeshRenderer>()->GetMesh()->VertexCount() : 0, mesh->VertexCount())
            << section->Index;
        mesh->Dispose();
    }
}

TEST_F(RenderTest, EffectsComeAndGoAndAreUsedAgain) {
    Load(GeneratedWorld::Upper, 6, {8, 0, 8}, 1);
    DigHall();
    Look({1, 23, 1}, {15, 40, 0});
    IParticleManager& effects = *Game.ParticleManager();
    auto count = [] { return Engine::Scenes::FindAll<Particle>().size(); };

    effects.ShowTorchEffect({7, 20, 5}, ItemId::Torch, {0, 0.2f, 0});
    effects.ShowBurningFurnace({11, 20, 5}, Direction::West);
    effects.ShowBurningFurnace({11, 20, 5}, Direction::West);
    effects.ShowEnchantmentTableEffect({11, 20, 6});
    effects.ShowPotion({4, 20, 6}, 9);
    effects.ShowBeaconBeam({9, 20, 11}, {{{90, 220, 255, 255}, Vector3i(9, 20, 11), 5, true}});
    effects.ShowBlockDigParticles({9, 20, 2}, BlockData(ItemId::Bookshelf), false);
    Frames(12, 0.05f);
    Draw("effects");
    EXPECT_EQ(count(), 5u) << "one furnace burns once";
    Frames(80, 0.05f);
    effects.ShowPotion({3, 20, 3}, 5);
    effects.HideBurningFurnace({11, 20, 5});
    effects.ShowBurningFurnace({11, 20, 5}, Direction::West);
    Frames(2, 0.05f);
    EXPECT_EQ(count(), 5u) << "the first potion's cloud was over";

    effects.ShowTNT({5, 21, 5});
    effects.ShowBlockDigParticles({8, 20, 2}, BlockData(ItemId::Stone), true);
    effects.ShowFireworks({9, 23, 9}, Engine::Color{1, 0.4f, 0.8f});
    Frames(7, 0.05f);
    Draw("explosion");
    EXPECT_EQ(count(), 7u);
}

TEST_F(RenderTest, EveryEffectIsSeen) {
    Load(GeneratedWorld::Upper, 6, {8, 0, 8}, 1);
    Set({0, 20, 0}, {8, 25, 8}, BlockDatas::AirBlock);
    Set({0, 26, 0}, {8, 26, 8}, BlockData(ItemId::Glowstone));
    Game.Show();
    Look({4, 22, 0}, {10, 0, 0});
    const Engine::Picture empty = Draw("effect none");
    IParticleManager& effects = *Game.ParticleManager();
    auto check = [&](const std::string& name) {
        int seen = 0;
        for (int wait = 0; wait < 5 && !seen; wait++) {
            Frames(7, 0.05f);
            seen = Differences(Draw("effect " + name), empty);
        }
        if (HasPictures()) {
            EXPECT_GT(seen, 0) << name;
        }
    };
    const Vector3i place{4, 21, 4};
    for (ParticleType type : ValuesOf<ParticleType>()) {
        if (type == ParticleType::BeaconBeam)
            effects.ShowBeaconBeam(place, {{{90, 220, 255, 255}, place, 5, true}});
        else if (type == ParticleType::PlayerDeath || type == ParticleType::PlayerDeathInWater)
            effects.ShowPlayerDeath(Utils::ToV3(place), {true, 3, type == ParticleType::PlayerDeathInWater});
        else
            effects.ShowParticles(Utils::ToV3(place), type, 0);
        check(ToString(type));
        effects.RemoveParticleFromActive(place, type);
        for (int wait = 0; wait < 40 && Differences(Draw("effect none"), empty); wait++) Frames(10, 0.05f);
    }
    Set(place, place, BlockData(ItemId::Bookshelf));
    Game.Show();
    effects.ShowBlockHitParticles(place, BlockData(ItemId::Bookshelf));
    check("Hit");
    effects.ShowBlockDigParticles(place, BlockData(ItemId::Bookshelf), true);
    Set(place, place, BlockDatas::AirBlock);
    check("Dig");
}

TEST_F(RenderTest, AnotherTextureSetShowsAtOnceAndGoesAgain) {
    Load(GeneratedWorld::Upper, 6, {8, 0, 8}, 1);
    DigHall();
    Look({1, 23, 1}, {15, 40, 0});
    WorldObjects& objects = *Game.WorldObjects();
    const Engine::Picture before = Draw("usual textures");
    const auto fire = objects.ChunkletMaterial(int(SubmeshID::Fire), false)->MainTexture();

    // A set with a single texture and no materials of its own.
    auto other = Engine::SceneObject::Create("Set")->AddComponent<BlockTextureMaterials>();
    other->Id = "chalk";
    other->BlockTexture = Engine::Make<Engine::Texture>(Engine::Picture(32, 32, {240, 235, 220, 255}));
    objects.ApplyBlocksTextureChanges(other);
    EXPECT_EQ(objects.BlockTextureMaterialsCurrent()->Id, "chalk");
    EXPECT_TRUE(objects.ChunkletMaterial(int(SubmeshID::Fire), false)->MainTexture() == fire);
    if (HasPictures()) EXPECT_GT(Differences(Draw("other textures"), before), int(before.pixels.size()) / 2);
    objects.ResetToDefaultBlocksTexture();
    EXPECT_EQ(Differences(Draw("usual textures"), before), 0);

    const int leaves = int(SubmeshID::Leaves), blocks = int(SubmeshID::Blocks);
    EXPECT_TRUE(objects.ChunkletMaterial(leaves, true) == objects.ChunkletMaterial(blocks, true));
    EXPECT_FALSE(objects.ChunkletMaterial(leaves, false) == objects.ChunkletMaterial(blocks, false));
}

}  // namespace Vantor::Cubora
