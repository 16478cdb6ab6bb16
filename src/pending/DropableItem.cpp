/*
 * Builds a dropped item on a void base Item, without reading the item, positions or metadata
 * passed in.
 */
#include "items/DropableItem.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

DropableItem::DropableItem(IServiceLocator&, Engine::Vector3, Engine::Vector3, Engine::Vector3, Cubora::DropType,
                           const Item&, int16_t, bool, std::shared_ptr<ItemMetaData>)
    : Item(0, Orbweave::ItemId::Void, 0, false) {
    Pending("DropableItem::DropableItem");
}
Chunk* DropableItem::CorrectItemChunk(Cubora::Chunk* currentOwner) {
    Pending("DropableItem::CorrectItemChunk");
    // The owner comes back unchanged, so the item stays with its chunk and null stays null.
    return currentOwner;
}
void DropableItem::Dispose() {
    Pending("DropableItem::Dispose");
}

}  // namespace Vantor::Cubora
