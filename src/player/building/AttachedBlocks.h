#pragma once

#include <optional>

#include "player/building/IBuildManager.h"

namespace Vantor::Cubora {

// Torches, ladders, switches, vines and whatever else holds on to another block, and how it comes off.
class AttachedBlocks {
public:
    // `fallingHeight` is that of the highest block that has just begun to fall.
    AttachedBlocks(IServiceLocator& container, IBuildManager& builder, std::optional<int> fallingHeight)
        : _container(container), _builder(builder), _fallingHeight(fallingHeight) {}

    // Takes off what held on to a block that is gone.
    void DetachFrom(const BlockDataPosition& support) const;
    // The same for lanterns that stood on it or hung from it.
    static void CheckLantern(const BlockDataPosition& support, IServiceLocator& container);
    static bool VinesHasTrunk(const BlockDataPosition& position, TrunkFlags flags);

private:
    void DestroyAdheredBlock(const BlockDataPosition& position) const;
    void RemoveHanging(BlockDataPosition position, ItemId id) const;
    void Unregister(const BlockDataPosition& position) const;

    IServiceLocator& _container;
    IBuildManager& _builder;
    std::optional<int> _fallingHeight;
};

}  // namespace Vantor::Cubora
