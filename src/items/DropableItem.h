#pragma once
#include "engine/maths/Maths.h"
#include "items/Item.h"

namespace Vantor::Cubora {

class Chunk;

// A stack that lies in the world.
class DropableItem : public Item {
public:
    using Item::Item;
    virtual ~DropableItem() = default;

    // The column whose list holds the item.
    Cubora::Chunk* Chunk = nullptr;

    Engine::Vector3 ItemPosition() const { return _position; }
    void SetItemPosition(Engine::Vector3 position) { _position = position; }

    // Moves the item to the chunk that it lies in, and returns that chunk; null when it isn't loaded.
    Cubora::Chunk* CorrectItemChunk(Cubora::Chunk* currentOwner);
    // Takes the item out of the world.
    virtual void Dispose();

private:
    Engine::Vector3 _position;
};

}  // namespace Vantor::Cubora
