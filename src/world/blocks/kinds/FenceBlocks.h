#pragma once

#include <unordered_map>

#include "engine/core/Object.h"
#include "world/blocks/Block.h"

namespace Engine {
class SceneObject;
}

namespace Vantor::Cubora {

// A fence joins its neighbours, and creatures on a lead are tied to it. Main thread.
class BlockFence : public Block {
public:
    using Block::Block;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override;
    bool Build(const BlockBuilding& building, bool& sendChanges) const override;

    // Releases the creatures tied to a fence or wall; if there are none, ties those that the player leads. The player
    // may be missing. False when nothing changed.
    static bool UseStatic(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
                          IServiceLocator& container);

    // The knots that are shown, by their fence. Whoever leaves a world clears them.
    using Knots = std::unordered_map<Vector3i, Engine::Ref<Engine::SceneObject>>;
    static Knots& LeadKnots();
    static void AddLeadKnot(Vector3i pos);
    static void RemoveLeadKnot(Vector3i pos);
    // Whether no creature is tied there.
    static bool LeadKnotIsEmpty(Vector3i blockWorldPos, IServiceLocator& container);
};

}  // namespace Vantor::Cubora
