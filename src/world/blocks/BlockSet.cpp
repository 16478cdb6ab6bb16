#include "world/blocks/BlockSet.h"

#include <stdexcept>

#include "shared/util/EnumNames.h"
#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {}  // namespace

const BlockSet::Row* BlockSet::Build() {
    struct Registry {
        std::vector<std::unique_ptr<Block>> Blocks;
        std::vector<std::vector<const Block*>> ByDecor{static_cast<size_t>(Length)};
        std::vector<Row> Rows;

        Registry() {
            for (auto family :
                 {BasicBlocks, NaturalBlocks, StairsBlocks, SlabBlocks, SlopeBlocks, FenceBlocks, DoorBlocks,
                  LayerBlocks, RailBlocks, SignalBlocks, SwitchBlocks, MachineBlocks, PaintingBlocks, LiquidBlocks,
                  StationBlocks, LightBlocks, FurnishingBlocks, PlantBlocks, SoilBlocks})
                for (const BlockKind& kind : family()) Add(kind);

            const std::vector<const Block*>& unknown = ByDecor[static_cast<size_t>(ItemId::Void)];
            for (std::vector<const Block*>& decors : ByDecor) {
                if (decors.empty()) decors = unknown;
                for (const Block*& block : decors)
                    if (!block) block = decors[0];
                Rows.push_back({decors.data(), static_cast<int>(decors.size())});
            }
        }

        void Add(const BlockKind& kind) {
            Blocks.push_back(kind.Make(kind.Properties));
            std::vector<const Block*>& decors = ByDecor.at(static_cast<size_t>(kind.ItemId));
            if (decors.size() <= kind.LastDecor) decors.resize(kind.LastDecor + 1u);
            for (size_t decor = kind.FirstDecor; decor <= kind.LastDecor; ++decor) decors[decor] = Blocks.back().get();
        }
    };
    // Never destroyed: threads that outlive main may still ask.
    static const Registry& registry = *new Registry;
    _rows.store(registry.Rows.data(), std::memory_order_release);
    return registry.Rows.data();
}

int BlockSet::GetMaxDecorId(ItemId itemId) {
    if (itemId == ItemId::SlopeSpecial) return Rows()[static_cast<int>(itemId)].Decors - 1;
    return GetBlock(itemId, 0).MaxDecorId();
}

}  // namespace Vantor::Cubora
