#pragma once
#include <vector>

#include "shared/types/BlockData.h"
#include "world/generation/FeatureGeneratorManager.h"
#include "world/storage/BlockDataPosition.h"

namespace Vantor::Cubora {

// The shape of a tree: its cells from its lowest western southern corner.
class TreeTemplate {
public:
    TreeTemplate(int x, int y, int z) : Size(x, y, z), _cells(size_t(x * y * z), ItemId::Air) {}
    // Layers from the bottom up, in each the rows of x, in each z: W log, L leaves, V vines.
    static TreeTemplate Read(const char* text);

    const Vector3i Size;
    // Air outside.
    ItemId At(Vector3i place) const;
    void Put(Vector3i place, ItemId id) { _cells[Index(place)] = id; }
    // Calls visit(place) for each cell of this kind: x before y before z.
    template <class Visit>
    void ForEach(ItemId id, Visit visit) const {
        for (int x = 0; x < Size.x; x++)
            for (int y = 0; y < Size.y; y++)
                for (int z = 0; z < Size.z; z++)
                    if (_cells[Index({x, y, z})] == id) visit(Vector3i(x, y, z));
    }
    // The log that the tree stands on: the first one of the lowest layer.
    Vector3i Root() const;
    // About the upright axis, each turn leading from +x to +z.
    TreeTemplate Turned(int quarters) const;

private:
    size_t Index(Vector3i place) const { return size_t((place.x * Size.y + place.y) * Size.z + place.z); }
    std::vector<ItemId> _cells;
};

// The trees of one kind of wood, as they grow from saplings.
class TreeGenerator : public BaseFeatureGenerator {
public:
    TreeGenerator(IServiceLocator& container, SurfaceDecorativeItems kind);
    bool GenerateFeature(Chunk& chunk, Vector3i position, bool checkNeighbour, EvolvedBlocks& updated) override;

    const std::vector<TreeTemplate>& Templates() const { return _trees; }

private:
    struct Site;
    bool IsFree(const BlockData& cell) const;
    bool CheckIfTreeCanBePlacedHere(const Site& site) const;
    void PlaceTree(const Site& site) const;
    void FillGroundUnderTheTrunk(const Site& site) const;
    void DecorateWithVines(const Site& site) const;
    void DecorateWithCocoa(const Site& site) const;

    IServiceLocator& _container;
    const SurfaceDecorativeItems _kind;
    uint8_t _decorId = 0;  // the kind of wood
    std::vector<TreeTemplate> _trees;
};

}  // namespace Vantor::Cubora
