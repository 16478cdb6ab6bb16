/*
 * Draws generated worlds and checks what is shown by counting enabled sections, comparing vertex
 * counts and comparing pictures. Load makes the terrain for a seed, Set and DigHall change cells,
 * and Game.Show lets the new meshes arrive before anything is measured. Pictures are compared with
 * others from the same run, so a test takes its reference picture before the change it checks.
 * Timed behaviour is driven by Frames with fixed steps.
 */
#include "RenderGame.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "support/Pictures.h"
#include "world/render/BlockTextureMaterials.h"
#include "world/render/MeshBuilder.h"
#include "world/render/TextureAnimator.h"

namespace Vantor::Cubora {

using Tests::GeneratedWorld;

using Pictures::Differences;

// Draws a generated world.
class RenderTest : public GameTest {
protected:
    RenderTest() : GameTest(Pictures::Options(960, 540)) {
        Camera = Engine::SceneObject::Create("Camera")->AddComponent<Engine::Camera>();
        Camera->SetBackground({0.55f, 0.72f, 0.95f});
        Engine::Shader::SetGlobalFloat("_GlobalSkyLight", 1);
    }
    void Load(GeneratedWorld::Dimension dimension, int64_t seed, Vector3i place, int radius) {
        // The generator has to be in place before LoadSquare asks for the first chunk.
        Game.Terrain.World = std::make_unique<GeneratedWorld>(seed, dimension);
        // The mask rounds down to a chunk corner for negative numbers too: -20 becomes -32.
        Game.Player.Corner = {place.x & ~15, 0, place.z & ~15};
        Game.LoadSquare(Chunk2i(place.x & ~15, place.z & ~15, int16_t(dimension)), radius);
    }
    void Look(Vector3i eye, Engine::Vector3 angles) {
        Camera->GetTransform().SetPosition(Utils::ToV3(eye));
        Camera->GetTransform().SetEulerAngles(angles);
    }
    // Both corners are included. The meshes are built later, so a caller needs Game.Show before
    // looking.
    void Set(Vector3i from, Vector3i to, const BlockData& cell) {
        for (int x = from.x; x <= to.x; x++)
            for (int y = from.y; y <= to.y; y++)
                for (int z = from.z; z <= to.z; z++)
                    Game.Blocks.SetBlock({x, y, z}, cell, {.Render = true, .Deferred = true});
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
    // Counts the views that are drawn, not those that exist, so a culled section drops out.
    int SectionsOnShow() const {
        int count = 0;
        for (const auto& view : Engine::Scenes::FindAll<ChunkletGO>()) count += view->RendererEnabled();
        return count;
    }
    Engine::Ref<ChunkletGO> ViewAt(Vector3i cell) {
        // Sections are 16 cells high, so height 60 is in section 3. The chunk must be loaded.
        return Game.Blocks.GetChunk(cell)->Chunklets()[size_t(cell.y / 16)]->ChunkletGo();
    }

    RenderGame Game;
    Engine::Ref<Engine::Camera> Camera;
};

TEST_F(RenderTest, CullingHidesNothingThatIsSeen) {
    Load(GeneratedWorld::Upper, 6, {8, 0, 8}, 2);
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
        // The picture without culling is the reference for the same eye and angles.
        Game.WorldCuller()->SetCullingIsOn(false);
        Frames(2, 0.05f);
        EXPECT_EQ(SectionsOnShow(), all);
        const Engine::Picture whole = Pictures::Take(testCase.Name);
        Game.WorldCuller()->SetCullingIsOn(true);
        Game.WorldCuller()->UpdatePosition(Utils::ToV3(testCase.Eye), true);
        Engine::Settle();
        // These frames last 2.25 seconds. Hiding waits for 2 seconds, so a shorter run would
        // compare pictures with nothing hidden yet.
        Frames(45, 0.05f);
        // Some sections must really be gone, or equal pictures would prove nothing.
        EXPECT_LT(SectionsOnShow(), all) << testCase.Name;
        EXPECT_EQ(Differences(Pictures::Take(std::string(testCase.Name) + " culled"), whole), 0) << testCase.Name;
    }
}

TEST_F(RenderTest, SectionsComeAndGoWithTheirBlocks) {
    Load(GeneratedWorld::Upper, 6, {8, 0, 8}, 1);
    const int before = SectionsOnShow();
    // Height 120 is in a section that has nothing to show before, so one block adds exactly one
    // view, and removing it takes that view away.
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
        // Heights 100 to 111 all lie in section 6, so the builds compete for the same mesh. Odd
        // turns are deferred and even ones are not, while frames run only now and then.
        const Vector3i cell{i * 7 % 16, 100 + i % 12, i * 5 % 16};
        Game.Blocks.SetBlock(cell, BlockData(i % 3 ? ItemId::Stone : ItemId::Glass),
                             {.Render = true, .Deferred = i % 2 == 1});
        if (i % 4 == 0) Engine::Step(0);
    }
    Game.Show();
    for (const auto& section : Game.Blocks.GetChunk(0, 0, 0)->Chunklets()) {
        const auto view = section->ChunkletGo();
        // A mesh built now from the present cells is the measure for the one on show. A section
        // without a view must give an empty mesh. The caller has to dispose of the mesh.
        MeshData* mesh = MeshBuilder::CreateChunkletMesh(section->Chunk, section->Index);
        EXPECT_EQ(view ? view->GetComponent<Engine::MeshRenderer>()->GetMesh()->VertexCount() : 0, mesh->VertexCount())
            << section->Index;
        mesh->Dispose();
    }
}

TEST_F(RenderTest, RequestsOfAFrameBecomeOneBuildUntilTheWorldIsLeft) {
    Load(GeneratedWorld::Upper, 6, {8, 0, 8}, 1);
    Chunk* chunk = Game.Blocks.GetChunk(0, 0, 0);
    auto builds = [&] {
        // The version rises with each build, so the difference counts the builds that three
        // requests for one section have led to.
        const int before = MeshBuilder::VisibilityMaskVersion;
        for (bool isHighPriority : {false, true, false})
            Game.MeshUpdater()->AddChunkletToRender(chunk, 3, isHighPriority);
        Game.Show();
        return MeshBuilder::VisibilityMaskVersion - before;
    };
    EXPECT_EQ(builds(), 1);
    // From here on requests are accepted but lead to no build.
    Game.MeshUpdater()->StopRunning();
    EXPECT_EQ(builds(), 0);
}

TEST_F(RenderTest, HidingWaitsAndShowingDoesNot) {
    Load(GeneratedWorld::Upper, 6, {8, 0, 8}, 1);
    ChunkletGO& view = *ViewAt({8, 60, 8});
    // At 0.05 seconds a tick, 39 ticks are 1.95 seconds and the view is still drawn, while 40
    // ticks make 2 seconds and hide it. A wish to show takes effect within one tick and also
    // cancels a wait that has begun.
    auto wish = [&](bool hidden, int ticks) {
        view.SetDesiredCullingState(hidden, Game.EngineEvents()->Time());
        Frames(ticks, 0.05f);
        return view.RendererEnabled();
    };
    EXPECT_TRUE(wish(true, 39));
    EXPECT_TRUE(wish(false, 10)) << "taken back in time";
    EXPECT_FALSE(wish(true, 40));
    EXPECT_TRUE(wish(false, 1));
}

TEST_F(RenderTest, AViewThatIsHeldWronglyIsNoticed) {
    Load(GeneratedWorld::Upper, 6, {8, 0, 8}, 1);
    // This view is set up for section 3, but the section doesn't hold it, so after a few frames it
    // must have switched itself off.
    const auto stray = Game.PoolManager()->GetChunkletGo();
    stray->Init({}, Game.Blocks.GetChunk(0, 0, 0)->Chunklets()[3].get());
    stray->SetRendererEnabled(true);
    Frames(5, 0.05f);
    EXPECT_TRUE(stray->Disabled() && !stray->RendererEnabled()) << "no section holds it";

    stray->Init({}, Game.Blocks.GetChunk(0, 0, 0)->Chunklets()[3].get());
    // The first link already makes the view report that its section refers to another one. The
    // count of 2 can arise only in the second round.
    for (int links = 1; links <= 2; links++) {
        stray->Attach();
        Frames(1, 0.05f);
    }
    ExpectErrors(2);
    EXPECT_EQ(errors, (std::vector<std::string>{"Incorrect chunklet ref", "ChunkletLinkCount = 2"}));
    stray->Detach();
}

TEST_F(RenderTest, TheCullerShowsWhatItKnowsWhenAsked) {
    Load(GeneratedWorld::Upper, 6, {8, 0, 8}, 1);
    const Vector3i eye{8, 90, -10};
    Look(eye, {30, 10, 0});
    auto look = [&](bool enabled) {
        CullerGizmo::Enabled = CullerGizmo::BoxesEnabled = enabled;
        CullerGizmo::FilterAll = !enabled;
        Game.WorldCuller()->UpdatePosition(Utils::ToV3(eye), true);
        Engine::Settle();
        return Pictures::Take(enabled ? "culler" : "");
    };
    const Engine::Picture plain = look(false);
    // Without active graphics there is nothing to tell the pictures apart, so a difference is
    // expected only when something is really drawn.
    EXPECT_EQ(Differences(look(true), plain) > 0, Engine::Graphics::Active());
    constexpr uint8_t Visible = 0x80, EnteredFromTheBack = 0x01;
    // Section 5 spans heights 80 to 95 and the eye is at 90. It stands at z = -10, in front of a
    // chunk that begins at z = 0, so the section is entered from its back side.
    EXPECT_EQ(Game.Blocks.GetChunk(0, 0, 0)->Chunklets()[5]->WaveMask, Visible | EnteredFromTheBack);
    EXPECT_EQ(Differences(look(false), plain), 0);
}

TEST_F(RenderTest, AnotherTextureSetShowsAtOnceAndGoesAgain) {
    Load(GeneratedWorld::Upper, 6, {8, 0, 8}, 1);
    DigHall();
    Look({1, 23, 1}, {15, 40, 0});
    WorldObjects& objects = *Game.WorldObjects();
    const Engine::Picture before = Pictures::Take("usual textures");
    // Kept for comparison, because the set made below brings no fire texture and the usual one
    // must stay in use.
    const auto fire = objects.ChunkletMaterial(int(SubmeshID::Fire), false)->MainTexture();

    // A set with a single texture and no materials of its own.
    auto other = Engine::SceneObject::Create("Set")->AddComponent<BlockTextureMaterials>();
    other->Id = "chalk";
    other->BlockTexture = Engine::Make<Engine::Texture>(Engine::Picture(32, 32, {240, 235, 220, 255}));
    objects.ApplyBlocksTextureChanges(other);
    EXPECT_EQ(objects.BlockTextureMaterialsCurrent()->Id, "chalk");
    EXPECT_TRUE(objects.ChunkletMaterial(int(SubmeshID::Fire), false)->MainTexture() == fire);
    if (Engine::Graphics::Active()) {
        // The hall fills the view, so one plain texture on its blocks must change more than half
        // of the pixels.
        EXPECT_GT(Differences(Pictures::Take("other textures"), before), int(before.pixels.size()) / 2);
    }
    objects.ResetToDefaultBlocksTexture();
    EXPECT_EQ(Differences(Pictures::Take("usual textures"), before), 0);

    // While another set loads, a copy of the one in use stands in, and is destroyed by whoever made it.
    const auto copy = objects.BlockTextureMaterialsCurrent()->DeepCopy();
    objects.ApplyBlocksTextureChanges(copy);
    copy->DeepDestroy();
    // This cell has been air since DigHall, so writing it changes nothing that can be seen. The
    // picture must still match the first one although the copy is gone.
    Set({6, 24, 12}, {6, 24, 12}, BlockDatas::AirBlock);
    Game.Show();
    EXPECT_EQ(Differences(Pictures::Take(""), before), 0);

    const int leaves = int(SubmeshID::Leaves), blocks = int(SubmeshID::Blocks);
    // Leaves share the material of the blocks when the second argument is true and have their own
    // when it is false.
    EXPECT_TRUE(objects.ChunkletMaterial(leaves, true) == objects.ChunkletMaterial(blocks, true));
    EXPECT_FALSE(objects.ChunkletMaterial(leaves, false) == objects.ChunkletMaterial(blocks, false));
}

TEST_F(RenderTest, FireAndLiquidsMoveWithTheClock) {
    TextureAnimator animator(&Game);
    animator.Fire(13);
    EXPECT_EQ(Engine::Shader::GlobalVector("_FireOffset").x, 0);
    EXPECT_EQ(Engine::Shader::GlobalVector("_FireOffset").y, 0.5f);
    // Eighty frames of 0.25 are 20 seconds, in which the lava moves by 0.2.
    Frames(80, 0.25f);
    EXPECT_NEAR(Engine::Shader::GlobalFloat("_WaterLavaOffset"), 0.2f, 0.001f);
}

TEST_F(RenderTest, FireShowsOneWholeFrameOfItsPicture) {
    Load(GeneratedWorld::Upper, 6, {8, 0, 8}, 1);
    Set({8, 120, 8}, {8, 120, 8}, BlockData(ItemId::Netherrack));
    Set({8, 121, 8}, {8, 121, 8}, BlockData(ItemId::Fire));
    // Heights 120 and 121 are both in section 7, which spans 112 to 127.
    MeshData* section = MeshBuilder::CreateChunkletMesh(*Game.Blocks.GetChunk(0, 0, 0), 7);
    const int fire = int(SubmeshID::Fire);
    // The engine's mesh is made before the section data is disposed of, and only that mesh is read
    // afterwards.
    const auto shown = section->ToMesh();
    section->Dispose();
    Engine::Vector2 extent;
    // The fire is in the last submesh. The largest coordinates of its corners show how much of the
    // picture the mesh asks for before scaling.
    for (int index : shown->Triangles(shown->SubMeshCount() - 1))
        extent = {std::max(extent.x, shown->Uv()[size_t(index)].x), std::max(extent.y, shown->Uv()[size_t(index)].y)};
    const Engine::Vector2 scale = Game.WorldObjects()->ChunkletMaterial(fire, false)->MainTextureScale();
    // Mesh and material each hold part of the scale, so only their product counts. A quarter in
    // both directions is one frame of a picture with four by four.
    EXPECT_NEAR(extent.x * scale.x, 0.25f, 0.01f);
    EXPECT_NEAR(extent.y * scale.y, 0.25f, 0.01f);
}

}  // namespace Vantor::Cubora
