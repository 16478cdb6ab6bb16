#pragma once

#include <memory>
#include <vector>

#include "engine/core/Object.h"

namespace Engine {
class Material;
class Mesh;
class Sprite;
}  // namespace Engine

namespace Vantor::Cubora {

struct BlockDataPosition;
struct FurnitureInfo;
class FurnitureSerializer;
class Item;

// The furniture that players made out of blocks.
class FurnitureManager {
public:
    explicit FurnitureManager(std::shared_ptr<FurnitureSerializer> serializer = nullptr, bool editable = false);

    // The items that stand for the pieces.
    const std::vector<std::shared_ptr<const Item>>& FurnitureItems() const;
    // The piece that these cells form; null when it is too large.
    std::shared_ptr<FurnitureInfo> IsFurnitureCanBeBuilt(const std::vector<BlockDataPosition>& blocks);
    // The piece that the item places; null when it is gone.
    std::shared_ptr<FurnitureInfo> GetFurnitureInfo(const Item& item);

    // How the item of a piece is shown in a hand; null for one that isn't known.
    void GetFurnitureItemMesh(const Item& item, Engine::Ref<Engine::Mesh>& mesh,
                              std::vector<Engine::Ref<Engine::Material>>& materials);
    // The icon of a piece; null for one that isn't known.
    Engine::Ref<Engine::Sprite> GetFurnitureSprite(const Item& item);
};

}  // namespace Vantor::Cubora
