/*
 * Names the animator parameters once, so that the code that sets them and the models that react to
 * them agree. A string here must match the parameter in the animator exactly.
 */
#pragma once

#include "engine/animation/AnimatorController.h"

namespace Vantor::Cubora::AnimProp {

// The parameters by which creatures drive their models.
inline constexpr Engine::AnimationId ExitIdleId{"ExitIdle"};
inline constexpr Engine::AnimationId DeadId{"IsDead"};
inline constexpr Engine::AnimationId RunId{"FastRun"};
// Walking sets "IsRunning" and running sets "FastRun", so go by the constant and not by the
// string.
inline constexpr Engine::AnimationId WalkId{"IsRunning"};
inline constexpr Engine::AnimationId AttackId{"Attack"};
inline constexpr Engine::AnimationId FlyId{"Fly"};
inline constexpr Engine::AnimationId WingsId{"Wings"};
inline constexpr Engine::AnimationId SaddledId{"Saddled"};
inline constexpr Engine::AnimationId DrinkId{"Drink"};
inline constexpr Engine::AnimationId SitId{"Sit"};
inline constexpr Engine::AnimationId SitActionId{"SitAction"};
inline constexpr Engine::AnimationId DeathFloor{"Dead_floor"};
inline constexpr Engine::AnimationId Fall{"Fall"};
inline constexpr Engine::AnimationId MoveMultiplier{"MoveMultiplier"};
inline constexpr Engine::AnimationId TransmutationId{"Transmutation"};

}  // namespace Vantor::Cubora::AnimProp
