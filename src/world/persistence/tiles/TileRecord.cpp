#include "world/persistence/tiles/TileRecord.h"

#include <algorithm>

#include "items/Item.h"
#include "network/minigames/DataMapper.h"
#include "world/persistence/ItemSerializerExtensions.h"

namespace Vantor::Cubora {

std::shared_ptr<Item> TileReading::ReadItem() const {
    auto item = DataMapper::Convert(ItemSerializerExtensions::DeserializeItem(Reader, Version < 2 ? 1 : 2));
    if (item) item->SetStackCount(std::clamp(item->StackCount(), 0, item->MaxStackCount));
    return item;
}

void WriteTileItem(ByteWriter& writer, const Item* item) {
    ItemSerializerExtensions::SerializeItem(writer, DataMapper::Convert(item));
}

}  // namespace Vantor::Cubora
