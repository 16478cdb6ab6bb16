/*
 * Places a range of block variants on the ground of a flat world, to be looked at. Two text fields
 * hold the range's start and end; each press of the button raises the end by one, has Variants
 * list the blocks in the range, and sets them in a grid in the chunk at the origin.
 */
#include "tools/debug/TestBlocksController.h"

#include <algorithm>

#include "common/WholeNumber.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "shared/util/EnumNames.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(TestBlocksController);

void TestBlocksController::Fields(Engine::FieldList& fields) {
    fields("from", _from)("to", _to)("generate", _generate);
}

void TestBlocksController::OnCreate() {
    Bind(*_from, _sIndex);
    Bind(*_to, _eIndex);
    _generate->clicked.Add(this, &TestBlocksController::GenerateBlocks);
    if (IServiceLocator::Current().GameData()->WorldData.WorldType != WorldType::Flat) GetObject().SetActive(false);
}

// Negative numbers become 0, and a text that is no number keeps the old one; the field then shows
// what counts. The handler refers to both the field and the number, so they have to outlive it.
void TestBlocksController::Bind(Engine::TextField& field, int32_t& number) {
    field.SetText(std::to_string(number));
    field.endEdit.Add(this, [&field, &number](const std::string& text) {
        number = std::max(0, ParseWholeNumber<int32_t>(text).value_or(number));
        field.SetText(std::to_string(number));
    });
}

// Numbers all pairs of kind and decor in one row: a kind whose highest decor is 2 takes three
// numbers. A count of 0 or less gives an empty list.
std::vector<BlockData> TestBlocksController::Variants(int first, int count) {
    constexpr int MostKinds = 256;  // the others can't be placed
    std::vector<ItemId> kinds = ValuesOf<ItemId>();
    // The loop below stops at the first kind that is too high, which is right only in ascending
    // order.
    std::ranges::sort(kinds);
    std::vector<BlockData> variants;
    int number = 0;
    for (const ItemId kind : kinds) {
        if (static_cast<int>(kind) >= MostKinds) break;
        // The difference is compared, as first + count could overflow for a large first.
        for (int decor = 0; decor <= BlockSet::GetMaxDecorId(kind); decor++, number++)
            if (number >= first && number - first < count) variants.emplace_back(kind, static_cast<uint8_t>(decor));
    }
    return variants;
}

void TestBlocksController::GenerateBlocks() {
    // The end itself is left out: a range typed as 0 to 3 becomes 0 to 4 and shows the variants 0
    // to 3.
    _eIndex++;
    _to->SetText(std::to_string(_eIndex));
    IServiceLocator& container = IServiceLocator::Current();
    Chunk* chunk = container.World()->GetBlockDataPosition(Vector3i(), false).Chunk;
    const std::vector<BlockData> blocks = Variants(_sIndex, std::min(_eIndex - _sIndex, MostBlocks));
    if (!chunk || blocks.empty()) return;

    std::vector<Vector3i> positions;
    for (int i = 0; i < static_cast<int>(blocks.size()); i++) {
        // Every second place stays free, so blocks don't touch; after Rows blocks x is 0 again and
        // z is 2 higher.
        const int x = i % Rows * 2, z = i / Rows * 2;
        if (!_heights[i]) _heights[i] = chunk->GetHeight(x, z) + 1;  // the next press finds a block there
        positions.emplace_back(x, _heights[i], z);
    }
    DebugVantor::Log(ToString(blocks.back().ItemId()) + "(" + std::to_string(blocks.back().DecorId()) + ")");
    Chunk::UpdateBuffer buffer(container);
    buffer.SetBlock(*chunk, positions, blocks, true);
    buffer.Flush();
}

}  // namespace Vantor::Cubora
