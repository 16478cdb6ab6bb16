#pragma once
#include <cstdint>

#include "native/mesh/CellGrid.h"

/// What can be seen through a section. Its faces are numbered back (z = 0), front, left (x = 0), right, bottom, top.
namespace Vantor::NativePlugin::Meshing {

inline constexpr int Faces = 6;
/// The bit that says that air joins two faces inside the section; twice the same face: that it is open at all.
constexpr int FaceBit(int a, int b) {
    int low = a < b ? a : b, high = a < b ? b : a;
    return 6 * low + high - low * (low + 1) / 2;
}
inline constexpr uint32_t AllFacesJoined = (1u << 21) - 1;
inline constexpr uint32_t VisibleSection = 1u << 31;
inline constexpr int FirstEntryBit = 24;

/// Finds the air spaces of the grid's section and joins the faces that each of them touches.
uint32_t JoinedFaces(const CellGrid& grid);

/// For each pillar of 4 x 4 cells, z fastest: bit y says that its layer y is all opaque.
std::array<uint16_t, 16> SolidLayers(const CellGrid& grid);

/// Marks the sections that can be seen from one in the middle column of a square of `size` columns, and the faces
/// through which they are seen, from FirstEntryBit on.
void SpreadWave(uint32_t* masks, int size, int eyeSection);

}  // namespace Vantor::NativePlugin::Meshing
