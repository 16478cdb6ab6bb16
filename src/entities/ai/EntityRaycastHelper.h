#pragma once

namespace Vantor::Cubora {

class CreatureBrains;
class IPlayerController;
class IServiceLocator;

// Lines of sight through the blocks.
struct EntityRaycastHelper {
    static bool IsTargetVisible(const CreatureBrains& entity, const IPlayerController& target,
                                IServiceLocator& container);
};

}  // namespace Vantor::Cubora
