/*
 * Declares a generator bound to one kind of wood: the kind and its list of templates are const, so
 * both stay fixed for the object's life, and the helpers pass a Site between them instead of
 * keeping one as state.
 */
#pragma once
#include <vector>

#include "shared/types/BlockData.h"
#include "world/generation/FeatureGeneratorManager.h"
#include "world/generation/TreeTemplate.h"

namespace Vantor::Cubora {

// The trees of one kind of wood, as they grow from saplings.
class TreeGenerator : public BaseFeatureGenerator {
public:
    TreeGenerator(IServiceLocator& container, SurfaceDecorativeItems kind);
    bool GenerateFeature(Chunk& chunk, Vector3i position, bool checkNeighbour, EvolvedBlocks& updated) override;

    static std::vector<TreeTemplate> TemplatesOf(SurfaceDecorativeItems kind);

private:
    // Only named here; the helpers take it by reference, so its layout can stay out of this
    // header.
    struct Site;
    bool IsFree(const BlockData& cell) const;
    bool CheckIfTreeCanBePlacedHere(const Site& site) const;
    void PlaceTree(const Site& site) const;
    void FillGroundUnderTheTrunk(const Site& site) const;
    void DecorateWithVines(const Site& site) const;
    void DecorateWithCocoa(const Site& site) const;

    // Not owned: the locator has to outlive the generator.
    IServiceLocator& _container;
    const SurfaceDecorativeItems _kind;
    const std::vector<TreeTemplate> _trees;
};

}  // namespace Vantor::Cubora
