/*
 * Lets the registry get at every family's table without knowing how the rows are made. BlockKind
 * is only declared here, which is enough to name a span of it; code that reads the rows needs the
 * whole struct from KindTable.h. A span doesn't own its rows.
 */
#pragma once

#include <span>

namespace Vantor::Cubora {

struct BlockKind;

// The tables that the registry is built from, one for each family of kinds.
std::span<const BlockKind> BasicBlocks();
std::span<const BlockKind> NaturalBlocks();
std::span<const BlockKind> StairsBlocks();
std::span<const BlockKind> SlabBlocks();
std::span<const BlockKind> SlopeBlocks();
std::span<const BlockKind> FenceBlocks();
std::span<const BlockKind> DoorBlocks();
std::span<const BlockKind> LayerBlocks();
std::span<const BlockKind> RailBlocks();
std::span<const BlockKind> SignalBlocks();
std::span<const BlockKind> SwitchBlocks();
std::span<const BlockKind> MachineBlocks();
std::span<const BlockKind> PaintingBlocks();
std::span<const BlockKind> LiquidBlocks();
std::span<const BlockKind> StationBlocks();
std::span<const BlockKind> LightBlocks();
std::span<const BlockKind> FurnishingBlocks();
std::span<const BlockKind> PlantBlocks();
std::span<const BlockKind> SoilBlocks();

}  // namespace Vantor::Cubora
