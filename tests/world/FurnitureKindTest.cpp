/*
 * Builds a piece of furniture into a section whose mesh is already large, and checks that the
 * limit on vertices decides between a placed block and an alert.
 */
#include "RenderGame.h"
#include "support/TestPanels.h"
#include "ui/AlertPanelOptions.h"
#include "world/render/ChunkletGO.h"
#include "world/render/MeshData.h"
#include "world/storage/Chunklet.h"

namespace Vantor::Cubora {

using FurnitureKindTest = GameTest;

TEST_F(FurnitureKindTest, IsRefusedInASectionWhoseMeshIsFull) {
    RenderGame game;
    TestGame services;
    TestPanels panels;
    game.Terrain.World = std::make_unique<Tests::GeneratedWorld>(1);
    game.LoadSquare(Chunk2i(0, 0, 0), 1);
    const BlockDataPosition place = game.Blocks.GetBlockDataPosition({8, 100, 8}, false);
    Chunklet& section = place.Chunk->GetChunklet(100);
    // The mesh is handed to the section's ChunkletGO below, so one has to be attached first.
    if (!section.ChunkletGo()) section.AttachGo();

    // 50,000 vertices still fit and one more does not. The refused case runs first, so the cell
    // does not yet hold the piece when the second build begins.
    for (auto [vertices, fits] : {std::pair{50'001, false}, {50'000, true}}) {
        MeshData mesh;
        for (int i = 0; i < vertices; ++i) mesh.AddVertex({});
        mesh.AddQuadTriangles(false, SubmeshID::Blocks);
        section.ChunkletGo()->RenderMesh(mesh);

        const BlockData piece(ItemId::Furniture, 3);
        bool sendChanges = false;
        EXPECT_EQ(BlockOf(piece).Build({.BlockToBuild = piece, .Position = place, .Container = services}, sendChanges),
                  fits);
        EXPECT_EQ(place.BlockData() == piece, fits);
        // An alert appears only on refusal; taking it also clears the way for the next pass.
        EXPECT_EQ(panels.Take<AlertPanelOptions>(PanelType::AlertPanel) == nullptr, fits);
    }
}

}  // namespace Vantor::Cubora
