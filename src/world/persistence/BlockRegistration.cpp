#include "world/persistence/BlockRegistration.h"

#include <array>

#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/Chunk.h"
#include "world/storage/Chunklet.h"

namespace Vantor::Cubora {

namespace {

struct Kinds {
    std::array<bool, 256> evolves{}, collides{};
    Kinds() {
        for (ItemId id : {ItemId::Grass_Block,  ItemId::Dirt,          ItemId::Sapling,        ItemId::Flowing_Water,
                          ItemId::Flowing_Lava, ItemId::Leaves,        ItemId::Brown_Mushroom, ItemId::Red_Mushroom,
                          ItemId::Fire,         ItemId::Crops,         ItemId::Farmland,       ItemId::Snow,
                          ItemId::Ice,          ItemId::Snow_Block,    ItemId::Cactus,         ItemId::Sugar_Canes,
                          ItemId::Pumpkin,      ItemId::Pumpkin_Stem,  ItemId::Melon_Stem,     ItemId::Mycelium,
                          ItemId::Nether_Wart,  ItemId::Cocoa,         ItemId::Carrot_Block,   ItemId::Potato_Block,
                          ItemId::SlopeSpecial, ItemId::Beetroot_Block}) {
            evolves.at(static_cast<size_t>(id)) = true;
        }
        for (int id = 0; id < 256; id++)
            collides[static_cast<size_t>(id)] = BlockSet::GetBlock(static_cast<ItemId>(id), 0).IsCollider();
    }
};

}  // namespace

void BlockRegistration::RegisterBlocks(Chunk& chunk) {
    static const Kinds kinds;
    constexpr int Section = Chunk::BLOCKS_COUNT / Chunk::CHUNKLET_COUNT, Layer = Chunk::COLUMNS_COUNT;
    for (int section = 0; section < Chunk::CHUNKLET_COUNT; section++) {
        Chunklet& chunklet = *chunk.Chunklets()[static_cast<size_t>(section)];
        bool evolves = false, fire = false, lava = false;
        for (int i = section * Section; i < (section + 1) * Section; i++) {
            auto id = static_cast<uint8_t>(chunk.GetBlockUnsafe(i).ItemId());
            fire |= id == static_cast<uint8_t>(ItemId::Fire);
            lava |= id == static_cast<uint8_t>(ItemId::Flowing_Lava);
            if (evolves) continue;
            bool airAbove = i + Layer < Chunk::BLOCKS_COUNT && chunk.GetBlockUnsafe(i + Layer).ItemId() == ItemId::Air;
            evolves = kinds.evolves[id] || (kinds.collides[id] && airAbove);
        }
        if (evolves) chunklet.CanEvolve = true;
        if (fire) chunklet.HasFire = true;
        if (lava) chunklet.HasFlowingLava = true;
    }
}

}  // namespace Vantor::Cubora
