#include "items/DropableItem.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

Chunk* DropableItem::CorrectItemChunk(Cubora::Chunk* currentOwner) {
    Pending("DropableItem::CorrectItemChunk");
    return currentOwner;
}
void DropableItem::Dispose() {
    Pending("DropableItem::Dispose");
}

}  // namespace Vantor::Cubora
