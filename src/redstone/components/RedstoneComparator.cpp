/*
 * Works out what a comparator gives from what is behind it and the strongest signal at its sides.
 * UpdatePowered gathers both from the links, lets RearPower put a container's level in place of
 * the rear signal, and hands a changed result to EmitLater. _outputPower is the last result worked
 * out, so it can be ahead of the level that is emitted.
 */
#include "redstone/components/RedstoneComparator.h"

#include <algorithm>
#include "common/DirectionExtension.h"
#include "frame/services/IServiceLocator.h"
#include "redstone/RedstoneHelpers.h"
#include "redstone/RedstoneManager.h"
#include "redstone/RedstoneSet.h"
#include "redstone/components/PowerSources.h"
#include "tileentities/IComparatorInput.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/CakeComparatorInput.h"

namespace Vantor::Cubora {

// In the additional data of a comparator's cell.
constexpr uint8_t SubtractsBit = 1, ComparatorLitBit = 2;

RedstoneComparator::RedstoneComparator(const RedstoneSettings& settings) : RedstoneDelayComponent(settings) {
    SetActiveInactiveBlocks();
    // It goes on with the level that it was saved with, which a loop of comparators has nowhere else.
    const bool isLit = Block().AdditionalData() & ComparatorLitBit;
    // A lit cell starts with at least 1, even if its saved power is 0; an unlit one starts with 0
    // whatever was saved.
    _outputPower = static_cast<uint8_t>(isLit ? std::max(Block().RedstonePower(), 1) : 0);
    SetPowerLevel(_outputPower);
    SetActivation(RedstoneActivationData::ActivationPower(isLit));
}

void RedstoneComparator::SetActiveInactiveBlocks() {
    _activatedBlockData = _deactivatedBlockData = Block();
    _activatedBlockData.SetAdditionalData(Block().AdditionalData() | ComparatorLitBit);
    _deactivatedBlockData.SetAdditionalData(Block().AdditionalData() & ~ComparatorLitBit);
}

void RedstoneComparator::UpdateBlockData(const BlockData& block) {
    RedstoneDelayComponent::UpdateBlockData(block);
    // The two cells are built from Block(), so they have to follow each change of it. Otherwise
    // the next switch would put back the old mode.
    SetActiveInactiveBlocks();
}

bool RedstoneComparator::IsInput(const RedstoneComponent& neighbour, Vector3i) const {
    // A detector rail isn't taken as a signal, since GetComparatorInput reads its fill level
    // instead.
    return (neighbour.WorldPos == Input || IsBeside(neighbour.WorldPos)) && Accepts(neighbour) &&
           !RedstoneHelpers::IsA<RedstoneRailDetector>(neighbour);
}

// No value means that there is nothing to read, which differs from a level of 0: an empty
// container still hides the signal in RearPower.
std::optional<int> RedstoneComparator::GetComparatorInput(Vector3i worldPos, const BlockData& cell) const {
    const ItemId id = cell.ItemId();
    if (id == ItemId::Cake_Block) return CakeComparatorInput(cell).Level();
    if (id == ItemId::Detector_Rail) {
        const auto* detector = dynamic_cast<const RedstoneRailDetector*>(Manager->ComponentAt(worldPos));
        return detector ? std::optional<int>(detector->Level()) : std::nullopt;
    }
    // A frame counts only on the far side of the block behind.
    if (id == ItemId::Item_Frame && (worldPos == Input || cell.OverlayDirection() != Anti(Block().FaceDirection())))
        return std::nullopt;
    if (!ITileEntityManager::IsTileEntity(id)) return std::nullopt;
    const auto container = Container->TileEntityManager()->GetComparatorInput(worldPos);
    return container ? std::optional<int>(container->Level()) : std::nullopt;
}

int RedstoneComparator::RearPower(int signal) const {
    const BlockData rear = Manager->GetBlockData(Input);
    if (const std::optional<int> near = GetComparatorInput(Input, rear)) return *near;
    if (signal > 0 || !RedstoneSet::IsSuitableOpaqueBlock(rear)) return signal;
    // One step further in the same direction: for a comparator at x 5 with its input at x 6, this
    // is x 7.
    const Vector3i distant = Input + (Input - WorldPos);
    return GetComparatorInput(distant, Manager->GetBlockData(distant)).value_or(0);
}

void RedstoneComparator::UpdatePowered(int64_t) {
    int rear = 0, side = 0;
    for (const RedstoneIO& link : InOut.GetAllIOs()) {
        // Whatever isn't behind falls to the side, even the cell in front, but the next line
        // counts only links that are inputs.
        int& power = link.Component->WorldPos == Input ? rear : side;
        if (link.IsInput) power = std::max<int>(power, link.Component->PowerLevel());
    }
    rear = std::min<int>(RearPower(rear), FullSignal);
    const bool subtracts = Block().AdditionalData() & SubtractsBit;
    // A rear of 12 and a side of 5 give 12, or 7 when subtracting; a side of 13 gives 0. If both
    // are 12, the one mode gives 12 and the other 0.
    const auto output = static_cast<uint8_t>(rear < side ? 0 : subtracts ? rear - side : rear);
    if (std::exchange(_outputPower, output) != output) EmitLater(BlockOf(Block()).TransmissionDelay(), output);
}

}  // namespace Vantor::Cubora
