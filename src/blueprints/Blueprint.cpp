/*
 * Keeps a structure as a flat list of cells and works out how it lies in the world once turned.
 * CalcPlacement does the turning without changing the blueprint: it finds the lowest corner and
 * extent of the turned box, then moves each cell and, if asked, turns the block in it through
 * RotateBlock. CalcEntityTransformData stores that result in the blueprint itself. The rest
 * derives the top view and its middle, which are cached at first use, and answers questions of the
 * catalogue from SharedInfo.
 */
#include "blueprints/Blueprint.h"

#include <algorithm>
#include <cmath>

#include "blueprints/CellBox.h"
#include "blueprints/files/BlueprintFile.h"
#include "common/PathHelper.h"
#include "engine/graphics/Texture.h"
#include "frame/services/IServiceLocator.h"
#include "network/sharing/BlueprintsProgressController.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/persistence/SharedInfoSerializationExtensions.h"

namespace Vantor::Cubora {

namespace {

bool IsSolidCell(const BlockData& cell) {
    return cell.ItemId() != ItemId::Air;
}

// Values above West have no side to turn and stay. The 4 keeps the sum from going negative for up
// to three turns: side 1 after 3 turns is (1 - 3 + 4) % 4 = 2.
Direction TurnedSide(Direction side, int turns) {
    return side > Direction::West ? side : static_cast<Direction>((static_cast<int>(side) - turns + 4) % 4);
}

// Whether its additional data has a bit for each of the four sides.
bool KeepsSides(const BlockData& cell) {
    const BlockType shape = InnerBlockOf(cell).BlockType();
    return shape == BlockType::Fence || shape == BlockType::GlassPlane ||
           Is::OneOf(cell.InnerItemId(), ItemId::Standing_Sign, ItemId::Wall_Sign, ItemId::Item_Frame);
}

}  // namespace

Blueprint::Blueprint() = default;
Blueprint::~Blueprint() = default;

Blueprint::Blueprint(std::vector<BlockData> items, std::vector<uint8_t> additionalData, Vector3i size)
    : Items(std::move(items)), Size(size), AdditionalData(std::move(additionalData)) {}

std::shared_ptr<Blueprint> Blueprint::Copy() const {
    auto copy = std::make_shared<Blueprint>(Items, AdditionalData, Size);
    // Fits the cells to the box: missing ones are added as default cells, surplus ones cut off.
    // CachedBlocksCount isn't copied, as the count comes from the cells wherever there are any.
    copy->Items.resize(CellBox::Volume(Size));
    copy->SharedInfo = SharedInfo;
    copy->SharedInfo.Category = SharedInfoSerializationExtensions::PlainCategory(SharedInfo.Category);
    copy->IconDigest = IconDigest;
    copy->_name = _name;
    copy->LocalId = LocalId;
    return copy;
}

// --- Its cells

int32_t Blueprint::GetSolidBlocksCount() const {
    return Items.empty() ? CachedBlocksCount : static_cast<int32_t>(std::ranges::count_if(Items, IsSolidCell));
}

const std::vector<BlockData>& Blueprint::BaseBlocks() {
    if (_baseBlocks) return *_baseBlocks;
    // Not renewed when Items change later, so the cells must be in place before the first call.
    auto& tops = _baseBlocks.emplace(CellBox::Volume({Size.x, 1, Size.z}), BlockDatas::AirBlock);
    // Cells lie layer by layer from the bottom, so a higher solid cell overwrites the lower one of
    // its column. In a box of 4 by 3 columns, cell 17 belongs to column 17 % 12 = 5. The check for
    // empty tops also prevents a division by zero.
    for (size_t i = 0; i < Items.size() && !tops.empty(); i++)
        if (IsSolidCell(Items[i])) tops[i % tops.size()] = Items[i];
    return tops;
}

Vector2i Blueprint::BasementCenter() {
    if (_basementCenter) return *_basementCenter;
    const Vector3i layer(Size.x, 1, Size.z);
    // Starts inside out, so that the first solid column sets both ends. Without one, the middle
    // comes out as half the size.
    Vector2i least(Size.x, Size.z), most(0, 0);
    CellBox::ForEach(layer, [&](Vector3i column) {
        if (!IsSolidCell(BaseBlocks()[CellBox::IndexOf(layer, column)])) return;
        least = {std::min(least.x, column.x), std::min(least.z, column.z)};
        most = {std::max(most.x, column.x), std::max(most.z, column.z)};
    });
    // Halves go to the even neighbour in the usual rounding mode: columns 1 to 4 give 2, columns 2
    // to 5 give 4.
    const auto middle = [](int a, int b) { return static_cast<int>(std::lrint((a + b) * 0.5)); };
    return _basementCenter.emplace(middle(least.x, most.x), middle(least.z, most.z));
}

// --- Turning

void Blueprint::RotateBlock(BlockData& block, Rotation rotation) {
    if (BlockRail::IsRail(block.InnerItemId())) {
        block = BlockRail::Rotate(block, rotation);
        return;
    }
    const int turns = static_cast<int>(rotation) % 4;
    block.SetFaceDirection(TurnedSide(block.FaceDirection(), turns));
    block.SetOverlayDirection(TurnedSide(block.OverlayDirection(), turns));
    const int data = block.AdditionalData();
    if (KeepsSides(block)) {
        // Rotates the four bits in a circle: 1001 turned once becomes 10010, its fifth bit comes
        // back in at the bottom, and 0011 is left.
        const int shifted = data << turns;
        block.SetAdditionalData(static_cast<uint8_t>((shifted | shifted >> 4) & 15));
    } else if (InnerBlockOf(block).BlockType() == BlockType::Slope) {
        // Its shapes come in fours, one for each side.
        block.SetAdditionalData(static_cast<uint8_t>((data & ~3) | ((data - turns) & 3)));
    }
}

Blueprint::Placement Blueprint::CalcPlacement(Vector3i position, Rotation rotation, Turning turning) const {
    // Turning about the first cell can carry the box to negative coordinates. A box of 3 by 2
    // turned half round has its farthest cell at (-2, -1); that is its lowest corner, and
    // subtracting it below brings the cells back to indexes from 0.
    const Vector3i farthest = CellBox::Turn(Size - Vector3i(1, 1, 1), rotation);
    const Vector3i corner(std::min(farthest.x, 0), 0, std::min(farthest.z, 0));
    const bool isAcross = rotation == Rotation::Degree90 || rotation == Rotation::Degree270;
    Placement placed{position + corner, isAcross ? Vector3i(Size.z, Size.y, Size.x) : Size, {}};
    if (turning.skipBlocks) return placed;

    placed.Items = Items;
    // Cells that don't fill the box can't be indexed by it, so they are passed on in their old
    // order.
    if (rotation == Rotation::Degree0 || Items.size() != CellBox::Volume(Size)) return placed;
    CellBox::ForEach(Size, [&](Vector3i cell) {
        BlockData block = Items[CellBox::IndexOf(Size, cell)];
        if (turning.rotateBlocks) RotateBlock(block, rotation);
        placed.Items[CellBox::IndexOf(placed.Size, CellBox::Turn(cell, rotation) - corner)] = block;
    });
    return placed;
}

void Blueprint::CalcEntityTransformData(Vector3i position, Rotation rotation, Turning turning) {
    Placement placed = CalcPlacement(position, rotation, turning);
    EntityPos = placed.Pos;
    EntitySize = placed.Size;
    // From here on Items follow EntitySize, while Size keeps the extent before the turn.
    if (!turning.skipBlocks) Items = std::move(placed.Items);
}

// --- In the catalogue

void Blueprint::SetName(std::string name) {
    _name = std::move(name);
    if (SharedInfo.IsShared() && PathHelper::GetPureName(_name).empty()) _name = SharedInfo.Name;
}

int32_t Blueprint::Price() const {
    return SharedInfo.Price;
}

bool Blueprint::NeedToBuy() const {
    if (SharedInfo.IsFree() || IsBought || AllowedToBuild) return false;
    const auto progress = IServiceLocator::Current().BlueprintsProgressController();
    // Without a progress controller nothing can show that it was earned, so it has to be bought.
    return !progress || !progress->CheckProgress(SharedInfo);
}

bool Blueprint::CheckIfLessThen(const Blueprint& other) const {
    const ClientSharedBlueprintInfo &mine = SharedInfo, &theirs = other.SharedInfo;
    if (!mine.IsShared() || !theirs.IsShared()) return false;
    if (mine.IsDownloaded != theirs.IsDownloaded) return theirs.IsDownloaded;
    if (mine.Category != theirs.Category) return theirs.Category < mine.Category;
    return theirs.CategorySortingIndex <= mine.CategorySortingIndex;
}

}  // namespace Vantor::Cubora
