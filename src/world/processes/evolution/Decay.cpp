/*
 * Drops leaves that have lost their trunk. A breadth-first search walks from the leaf through
 * other leaves, and the leaf breaks with its drop if no wood turns up within seven steps. Leaves
 * with nonzero additional data are left alone.
 */
#include "world/processes/evolution/Decay.h"

#include <bitset>

#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

constexpr int StepsToTheTrunk = 7;
constexpr int CrownSide = 2 * StepsToTheTrunk + 1;

}  // namespace

void Decay::Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) {
    const BlockData leaves = place.BlockData();
    if (leaves.ItemId() == ItemId::Leaves && leaves.AdditionalData() == 0 && !IsHeld(place))
        Break(evolved, place, true);
}

// Whether wood can be reached through leaves. What isn't loaded may be wood.
bool Decay::IsHeld(const BlockDataPosition& leaves) {
    std::bitset<CrownSide * CrownSide * CrownSide> seen;
    auto indexOf = [](Vector3i offset) {
        // Offsets run from -7 to 7, so adding 7 gives 0 to 14 on each axis; the leaf itself gets
        // (7 * 15 + 7) * 15 + 7 = 1687.
        offset += Vector3i::One * StepsToTheTrunk;
        return size_t((offset.x * CrownSide + offset.y) * CrownSide + offset.z);
    };
    _reached.assign(1, Vector3i::Zero);
    seen.set(indexOf(Vector3i::Zero));
    size_t next = 0;
    for (int step = 1; step <= StepsToTheTrunk; step++) {
        // The end is fixed before the ring is walked, so leaves added now wait for the next step.
        // Otherwise offsets could pass 7 and leave the bitset.
        for (const size_t end = _reached.size(); next < end; next++) {
            for (Vector3i direction : Vector3i::Directions6) {
                const Vector3i offset = _reached[next] + direction;
                const int y = leaves.WorldPos.y + offset.y;
                if (seen.test(indexOf(offset)) || y < 0 || y >= Chunk::SIZE_Y) continue;
                seen.set(indexOf(offset));
                const ItemId id = IdAt(leaves, offset);
                if (id == ItemId::Wood || id == ItemId::Void) return true;
                if (id == ItemId::Leaves) _reached.push_back(offset);
            }
        }
    }
    return false;
}

}  // namespace Vantor::Cubora
