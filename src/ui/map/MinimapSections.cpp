/*
 * Narrows what is drawn of the loaded land to its surface and later brings the rest back.
 * ShowSurface works out, for each loaded chunk, the band of sections between its lowest and
 * highest columns, draws that band and hides the others, and chunks beyond the radius are hidden
 * whole. Hide notes in _chunkletStates how a section stood, and Restore reads those notes before
 * it clears them.
 */
#include "ui/map/MinimapSections.h"

#include <algorithm>

#include "world/render/ChunkletGO.h"
#include "world/storage/Chunk.h"
#include "world/storage/Chunklet.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int MapMargin = 4, SmallestMapRadius = 5, LargestMapRadius = 13;

// Of the columns of a chunk.
struct HeightRange {
    int Lowest = INT32_MAX, Highest = 0;

    void Add(int height) {
        Lowest = std::min(Lowest, height);
        Highest = std::max(Highest, height);
    }
};

void Draw(Chunklet& section, bool drawn) {
    section.CanChangeRenderState = true;
    if (const auto view = section.ChunkletGo()) view->SetRendererEnabled(drawn);
}

}  // namespace

// A render distance of 12 gives 8; 6 would give 2 and is raised to 5, and 30 is cut to 13.
int MinimapSections::RadiusFor(int renderDistance) {
    return std::clamp(renderDistance - MapMargin, SmallestMapRadius, LargestMapRadius);
}

void MinimapSections::ShowSurface(IWorld& world, Vector3i centre, int radius) {
    for (const Chunk2i& position : world.GetAllChunksPos()) {
        const Chunk* chunk = world.GetChunk(position);
        if (!chunk) continue;
        HeightRange ground, liquid;
        for (int x = 0; x < Chunk::SIZE_X; x++) {
            for (int z = 0; z < Chunk::SIZE_Z; z++) {
                ground.Add(chunk->GetHeight(x, z));
                liquid.Add(chunk->GetLiquidHeight(x, z));
            }
        }
        const int low = std::max(ground.Lowest, liquid.Lowest) / Chunklet::SIZE_Y;
        const int high = std::max(ground.Highest, liquid.Highest) / Chunklet::SIZE_Y;
        // The area is a square, and the division drops the remainder: with chunks 16 wide and a
        // radius of 5, a distance of 95 still counts as near and 96 as far.
        const bool far = std::abs(position.Pos.x - centre.x) / Chunk::SIZE_X > radius ||
                         std::abs(position.Pos.z - centre.z) / Chunk::SIZE_Z > radius;
        for (const auto& section : chunk->Chunklets())
            !far && section->Index >= low && section->Index <= high ? Draw(*section, true) : Hide(*section);
    }
}

void MinimapSections::Hide(Chunklet& section) {
    // try_emplace keeps the first note, so a second ShowSurface before Restore doesn't record a
    // section as hidden merely because the map hid it.
    if (const auto view = section.ChunkletGo()) _chunkletStates.try_emplace(section.WorldPos, view->RendererEnabled());
    Draw(section, false);
    // Must follow Draw, which sets the flag to true.
    section.CanChangeRenderState = false;
}

void MinimapSections::Restore(IWorld& world) {
    for (const Chunk2i& position : world.GetAllChunksPos()) {
        const Chunk* chunk = world.GetChunk(position);
        if (!chunk) continue;
        for (const auto& section : chunk->Chunklets()) {
            const auto before = _chunkletStates.find(section->WorldPos);
            // Sections without a note are drawn.
            Draw(*section, before == _chunkletStates.end() || before->second);
        }
    }
    _chunkletStates.clear();
}

}  // namespace Vantor::Cubora
