#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/Event.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Engine {
class Sprite;
}

namespace Vantor::Cubora {
using namespace Orbweave;

class Item;

// How an item is shown, and so which material and size its user gives it.
enum class MeshType {
    None = 0,   // nothing to show, or a mesh with a material of its own
    Block = 1,  // a small block, in the user's material
    Tool = 2,
    Sprite = 3,  // its icon as a solid thing
    Furniture = 4,
    Entity = 5,
};

// The models of items in hands, on the ground and in item frames. Main thread.
class ItemMeshBuilder : public Engine::Subscriber {
public:
    using Mesh = Engine::Ref<Engine::Mesh>;
    using Material = Engine::Ref<Engine::Material>;
    struct Model {
        MeshType Type = MeshType::None;
        Cubora::ItemMeshBuilder::Mesh Mesh;  // null for nothing to show
        std::vector<Material> Materials;
    };

    ItemMeshBuilder();

    // `item` may be null.
    Model GetMesh(const Item* item);
    // The frame's view turns it.
    Model GetMeshForItemFrame(const Item* item, Direction frameFaceDirection);
    static bool IsBlockMesh(const Item& item);
    static Mesh GetBlockMesh(const BlockData& blockData);
    // One sub-mesh with the models of cells that lie side by side, in rows of size.z, around the middle.
    static Mesh GetMeshFromBlocks(const std::vector<BlockData>& blocks, Vector3i size);  // spare
    static Mesh GetToolMesh(const Item& item);

    // Made once for each name, whatever the size that is asked for later.
    Model GetSpriteMesh(const Engine::Ref<Engine::Sprite>& sprite);
    Model GetSpriteMesh(const Engine::Ref<Engine::Sprite>& sprite, Engine::Vector3 scale, bool forClouds);

private:
    Model GetIconMesh(const Item& item);
    void OnEjectedGame();

    std::unordered_map<std::string, Model> _sprites;
};

}  // namespace Vantor::Cubora
