#pragma once

#include <memory>
#include <span>
#include <vector>

#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

class BaseTileEntityManager;
class IServiceLocator;

// One kind of tile entity.
struct TileKind {
    std::shared_ptr<BaseTileEntityManager> (*MakeManager)(IServiceLocator*);
    // The plain one first: only that gets a new tile entity when its own went missing.
    std::vector<Orbweave::ItemId> Blocks;
    // Its tile entity is an ItemContainer, which is saved without a record of its own.
    bool IsContainer;
};

// All of them, in the order in which those of a column are disposed of.
std::span<const TileKind> TileKinds();
// Null for a block without a tile entity.
const TileKind* TileKindOf(Orbweave::ItemId block);

}  // namespace Vantor::Cubora
