#pragma once
#include <memory>
#include <vector>

#include "engine/core/Object.h"

namespace Engine {
class Material;
class Mesh;
class Sprite;
class Texture;
}  // namespace Engine

namespace Vantor::Cubora {

struct BlockDataPosition;
struct FurnitureInfo;
class IFurnitureSerializer;
class Item;

// The pieces of furniture of one store, each with an item whose decor is its id. A change is on the disk before it is
// in the lists, so one that throws leaves them as they were. Main thread.
class FurnitureManager {
public:
    using Piece = std::shared_ptr<const Item>;
    using Materials = std::vector<Engine::Ref<Engine::Material>>;

    // With `generateMesh` its pieces are those that the world's blocks show. Without a store it has none.
    explicit FurnitureManager(std::shared_ptr<IFurnitureSerializer> serializer = nullptr, bool generateMesh = false);

    // A piece that can't be read is left out.
    void LoadFurniture();

    const std::vector<Piece>& FurnitureItems() const { return _items; }
    // A copy, since a piece can be renamed while a worker reads it; null when it is gone. Any thread.
    Piece FindItem(uint8_t id) const;
    // Those that the player hasn't removed from the backpack.
    std::vector<Piece> ShownItems() const;
    // The piece that the item places; null when it is gone.
    std::shared_ptr<const FurnitureInfo> GetFurnitureInfo(const Item& item) const;
    // Null without an icon.
    Engine::Ref<Engine::Sprite> GetFurnitureSprite(const Item& item) const;
    // How a piece is shown in a hand, on the ground or in a frame. Nothing is set for one without a mesh.
    void GetFurnitureItemMesh(const Item& item, Engine::Ref<Engine::Mesh>& mesh, Materials& materials) const;
    // The same in the even light of the designer.
    void GetFurnitureMesh(const Item& item, Engine::Ref<Engine::Mesh>& mesh, Materials& materials) const;  // spare
    static void GetFurnitureMesh(const FurnitureInfo& info, Engine::Ref<Engine::Mesh>& mesh, Materials& materials);

    // The new piece that these cells form; null when it is too large.
    static std::shared_ptr<FurnitureInfo> IsFurnitureCanBeBuilt(const std::vector<BlockDataPosition>& blocks);
    bool HasFreeId() const;
    // For a world that is being opened to friends: takes in what it lacks of the other store, as far as there is room.
    // One that the player removed isn't lacking.
    void CopyMissingFrom(const FurnitureManager& store);
    // Without a free id it replaces the first piece that was removed from the backpack, or else the last id's.
    Piece CreateFurniture(const Engine::Texture& icon, const FurnitureInfo& info);
    // The item's piece keeps its id, and takes this name and design.
    void UpdateFurnitureInfo(const Item& item, const FurnitureInfo& info);
    void UpdateIcon(const Item& item, const Engine::Texture& icon);
    // The files of a piece stay until its id is given out again.
    void RemoveFurniture(uint8_t id);        // spare
    void RemoveFurniture(const Item& item);  // spare
    void RemoveAllFurniture();               // spare

private:
    size_t SizeOfFiles() const;
    void LoadPiece(uint8_t id);
    uint8_t IdForNewPiece() const;
    Piece Add(FurnitureInfo info);
    void Forget(uint8_t id);
    void RedrawPlacedBlocks(uint8_t id) const;

    // Also those whose files the system didn't let us read, so that nothing overwrites them.
    std::vector<uint8_t> _ids;
    std::vector<std::shared_ptr<const FurnitureInfo>> _infos;
    std::vector<Piece> _items;
    bool _generateMesh;
    bool _isLoaded = false;
    std::shared_ptr<IFurnitureSerializer> _serializer;
};

}  // namespace Vantor::Cubora
