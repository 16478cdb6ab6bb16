#pragma once
#include "support/StandInContent.h"
#include "worldscenarios/WorldScenario.h"

namespace Vantor::Cubora {

// With a server that lists four blueprints. Only the first is free, and the last is the reward for building one.
class BlueprintScenario : public WorldScenario {
protected:
    static constexpr size_t Free = 0, ForSale = 1, Locked = 2, Reward = 3;

    void SetUp() override;

    static void OpenBlueprintsWindow();
    static Engine::SceneObject& BlueprintBannerAt(size_t index);
    static bool ShowsLock(size_t index);
    // From the HUD, paying for it if need be.
    static void PlaceBlueprint(size_t index, const char* placeButton = "ManualPlaceButton");
    // Walks up to the plan, and taps each block that its guide shows.
    static void CompleteByHand();
    // Leaves the flight around a finished building and the reward after it, for the HUD.
    static void EndCelebration();

    StandInContent Api;
};

}  // namespace Vantor::Cubora
