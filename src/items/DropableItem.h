#pragma once
#include "engine/maths/Maths.h"
#include "items/DropType.h"
#include "items/Item.h"

namespace Vantor::Cubora {

class Chunk;
class IServiceLocator;

// A stack that lies in the world.
class DropableItem : public Item {
public:
    using Item::Item;
    DropableItem(IServiceLocator& container, Engine::Vector3 pos, Engine::Vector3 rot, Engine::Vector3 meshRot,
                 Cubora::DropType dropType, const Item& item, int16_t age, bool canBeAddedToInventory,
                 std::shared_ptr<ItemMetaData> metaData);
    virtual ~DropableItem() = default;

    // The column whose list holds the item.
    Cubora::Chunk* Chunk = nullptr;
    int16_t Age = 0;  // in ticks
    bool OnGround = false;

    Engine::Vector3 ItemPosition() const { return _position; }
    void SetItemPosition(Engine::Vector3 position) { _position = position; }
    // In degrees: of its view, and of the mesh in that.
    Engine::Vector3 ItemRotation() const { return _rotation; }
    Engine::Vector3 ItemMeshRotation() const { return _meshRotation; }
    Cubora::DropType DropType() const { return _dropType; }
    // Else it vanishes when it is picked up.
    bool CanBeAddedToInventory() const { return _canBeAddedToInventory; }

    // Moves the item to the chunk that it lies in, and returns that chunk; null when it isn't loaded.
    Cubora::Chunk* CorrectItemChunk(Cubora::Chunk* currentOwner);
    // Takes the item out of the world.
    virtual void Dispose();

private:
    Engine::Vector3 _position, _rotation, _meshRotation;
    Cubora::DropType _dropType = Cubora::DropType::InstantPlace;
    bool _canBeAddedToInventory = true;
};

}  // namespace Vantor::Cubora
