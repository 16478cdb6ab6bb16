/*
 * Converts any item to ItemData::Undefined and any item data to null; both overloads pass the same
 * text to Pending.
 */
#include "network/minigames/DataMapper.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

ItemData DataMapper::Convert(const Item*) {
    Pending("DataMapper::Convert");
    return ItemData::Undefined;
}
std::shared_ptr<Item> DataMapper::Convert(const ItemData&) {
    Pending("DataMapper::Convert");
    return nullptr;
}

}  // namespace Vantor::Cubora
