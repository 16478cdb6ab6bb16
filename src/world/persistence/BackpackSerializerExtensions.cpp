/*
 * Writes a backpack as a version byte, a count and its items, and reads it back into whole stacks
 * that are handed over in one go.
 */
#include "world/persistence/BackpackSerializerExtensions.h"

#include "network/minigames/DataMapper.h"
#include "player/Backpack.h"
#include "shared/types/ItemData.h"
#include "world/persistence/ItemSerializerExtensions.h"

namespace Vantor::Cubora::BackpackSerializerExtensions {

void Serialize(ByteWriter& writer, const Backpack* backpack) {
    writer.Byte(ItemSerializerExtensions::Version).Int32(backpack ? backpack->GetItems().size() : 0);
    if (!backpack) return;
    for (const auto& item : backpack->GetItems())
        ItemSerializerExtensions::SerializeItem(writer, DataMapper::Convert(item.get()));
}

void Deserialize(ByteReader& reader, Backpack& backpack) {
    // 0 and 1 are read as version 1, each higher byte as 2.
    const int version = reader.Byte() < 2 ? 1 : 2;
    std::vector<std::shared_ptr<Item>> stacks;
    for (int left = reader.Count(1); left > 0; left--) {
        auto stack = DataMapper::Convert(ItemSerializerExtensions::DeserializeItem(reader, version));
        // Items that convert to nothing are dropped, so fewer stacks than counted may arrive.
        if (stack) stacks.push_back(std::move(stack));
    }
    // Reached only when all items were read; an exception before it leaves the backpack untouched.
    backpack.Restore(std::move(stacks));
}

}  // namespace Vantor::Cubora::BackpackSerializerExtensions
