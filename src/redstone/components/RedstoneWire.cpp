/*
 * Works out which way a wire points and how power enters and leaves it. Each tick UpdateShape
 * first finds the connections and relinks the neighbours if they changed, and only then is the net
 * settled. That order matters, since IsOutput reads the connections through PointsTo. A new or
 * removed neighbour marks the wire as updated.
 */
#include "redstone/components/RedstoneWire.h"

#include <algorithm>
#include "redstone/RedstoneHelpers.h"
#include "redstone/RedstoneManager.h"
#include "redstone/RedstoneSet.h"
#include "redstone/components/Mechanisms.h"
#include "redstone/components/PowerSources.h"
#include "redstone/components/RedstoneDelayComponent.h"
#include "redstone/components/RedstonePiston.h"
#include "redstone/components/RedstoneRail.h"
#include "redstone/components/RedstoneTorch.h"

namespace Vantor::Cubora {

using RedstoneHelpers::IsA, RedstoneHelpers::IsLevelStep, RedstoneHelpers::IsUnitStep, RedstoneHelpers::IsWireDirection;

// Any neighbour may change its shape, or cut a step, also one that it isn't linked to.
void RedstoneWire::AddNeighbour(RedstoneComponent& neighbour) {
    Conductor::AddNeighbour(neighbour);
    IsUpdated = true;
}

void RedstoneWire::RemoveNeighbour(RedstoneComponent& neighbour) {
    Conductor::RemoveNeighbour(neighbour);
    IsUpdated = true;
}

std::vector<Vector3i> RedstoneWire::GetRedstoneOpaqueBlocks() const {
    std::vector<Vector3i> places;
    for (Vector3i step : Vector3i::Directions6) places.push_back(WorldPos + step);
    return places;
}

bool RedstoneWire::IsInput(const RedstoneComponent& neighbour, Vector3i relPos) const {
    // Wires are linked in each wire direction, even where a block cuts the step; Conducts checks
    // for that when it is asked, so such a link needn't be rebuilt when the cut comes or goes.
    if (neighbour.Type() == RedstoneType::Wire) return IsWireDirection(relPos);
    if (!IsUnitStep(relPos)) return false;
    if (IsA<RedstoneOpaqueBlock, RedstoneBlock>(neighbour)) return true;
    if (IsLevelStep(relPos) && IsA<PowerComponent>(neighbour) && !IsA<RedstoneObserver>(neighbour)) return true;
    return RedstoneHelpers::IsNeighbourOutput<RedstoneTorch, RedstoneDelayComponent, RedstoneObserver>(*this,
                                                                                                       neighbour);
}

bool RedstoneWire::IsOutput(const RedstoneComponent& neighbour, Vector3i relPos) const {
    if (neighbour.Type() == RedstoneType::Wire) return IsWireDirection(relPos);
    // A piston is fed from the side even if the wire doesn't point at it, but not when the wire
    // lies on top of it.
    if (IsA<RedstonePiston>(neighbour)) return IsLevelStep(relPos);
    if (IsA<IMechanismComponent, RedstoneOpaqueBlock>(neighbour)) return relPos == Vector3i::Down || PointsTo(relPos);
    return RedstoneHelpers::IsNeighbourInput<RedstoneDelayComponent>(*this, neighbour);
}

bool RedstoneWire::IsWireToWireConnected(Vector3i relPos) const {
    if (!IsWireDirection(relPos)) return false;
    if (relPos.y == 0) return true;
    const Vector3i other = WorldPos + relPos;
    // Sorting the two wires by height makes both ends ask about the same cells. For wires at
    // (0,0,0) and (1,1,0) these are (1,0,0), below the upper one, and (0,1,0), above the lower
    // one, whichever wire asks.
    const Vector3i upper = relPos.y > 0 ? other : WorldPos, lower = relPos.y > 0 ? WorldPos : other;
    return RedstoneSet::CouldSpreadSignalDown(Manager->GetBlockData(upper + Vector3i::Down)) &&
           !RedstoneSet::IsBlockerForSpreadingSignalDown(Manager->GetBlockData(lower + Vector3i::Up));
}

bool RedstoneWire::Conducts(const RedstoneIO& link) const {
    return link.Type == RedstoneType::Wire && IsWireToWireConnected(link.Component->WorldPos - WorldPos);
}

uint8_t RedstoneWire::SupplyOf(const RedstoneIO& link) const {
    // Other wires count as conductors of the net, not as its sources. A rail does take a wire as a
    // source, in its own SupplyOf.
    return link.Type == RedstoneType::Wire ? 0 : link.Component->GetPowerWithoutSource();
}

void RedstoneWire::ProcessRedstoneTick(int64_t tick) {
    UpdateShape();
    SettleNet(tick);
}

// --- Where it points

bool RedstoneWire::PointsTo(Vector3i side) const {
    // A step that isn't one of the four level directions is not found and gives false, so callers
    // may pass up, down or a diagonal.
    const auto found = std::ranges::find(Vector3i::Directions4, side);
    return found != Vector3i::Directions4.end() && _connectionsMap[size_t(found - Vector3i::Directions4.begin())];
}

bool RedstoneWire::IsDrawnTo(const RedstoneComponent& neighbour, Vector3i relPos) const {
    if (neighbour.Type() == RedstoneType::Wire) return IsWireToWireConnected(relPos);
    // A solid block draws the wire only while it is strongly powered, so a change of power there
    // can change the shape as well.
    if (neighbour.Type() == RedstoneType::Opaque)
        return relPos.y == 0 && static_cast<const RedstoneOpaqueBlock&>(neighbour).IsStronglyPowered();
    if (IsA<RedstoneRail>(neighbour)) return true;
    if (relPos.y != 0) return false;
    // A delay component draws the wire only at its input or output, not at its other sides.
    if (IsA<RedstoneDelayComponent>(neighbour)) return neighbour.TakesFrom(*this) || neighbour.GivesTo(*this);
    return IsA<PowerComponent, RedstoneBlock>(neighbour);
}

RedstoneWire::Sides RedstoneWire::FindConnections() const {
    Sides drawn, candidates;
    for (size_t side = 0; side < Vector3i::Directions4.size(); side++) {
        // The level cell comes first, and the first neighbour that draws the wire settles the
        // side.
        for (int level : {0, -1, 1}) {
            const Vector3i relPos = Vector3i::Directions4[side] + Vector3i::Up * level;
            const RedstoneComponent* neighbour = Manager->ComponentAt(WorldPos + relPos);
            if (!neighbour) continue;
            if (IsDrawnTo(*neighbour, relPos)) {
                drawn.set(side);
                break;
            }
            if (level == 0 && IsA<RedstoneOpaqueBlock, MechanismComponent>(*neighbour)) candidates.set(side);
        }
    }
    // Mere candidates count only if nothing draws the wire. With another wire on side 0 and a
    // plain solid block on side 2, drawn is 0b0001, which becomes 0b0011 below, and the block is
    // not pointed at. Without that other wire the block's side would become 0b1100.
    const Sides sides = drawn.any() ? drawn : candidates;
    if (sides.count() != 1) return sides;
    // With a single connection it points straight through; opposite sides are neighbours in the set.
    return sides[0] || sides[1] ? 0b0011 : 0b1100;
}

void RedstoneWire::UpdateShape() {
    const Sides sides = FindConnections();
    // Without a change the links still hold. Only the four level neighbours are relinked, since
    // PointsTo is false for all other steps and their links don't depend on the shape.
    if (std::exchange(_connectionsMap, sides) == sides) return;
    for (Vector3i side : Vector3i::Directions4)
        if (RedstoneComponent* neighbour = Manager->ComponentAt(WorldPos + side)) Relink(*neighbour);
}

}  // namespace Vantor::Cubora
