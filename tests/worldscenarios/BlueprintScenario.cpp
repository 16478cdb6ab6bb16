/*
 * Stocks a test server with four blueprints and drives the blueprints window by taps and waits.
 * The order of publishing in SetUp fixes what the indexes Free to Reward mean, and the banners are
 * looked up by those same indexes. PlaceBlueprint opens the window itself and ends by pressing a
 * place button. CompleteByHand or an instant finish has to come next, and EndCelebration then
 * leads back to the HUD.
 */
#include "worldscenarios/BlueprintScenario.h"

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintEntity.h"
#include "network/webapi/records/ContentRecords.h"
#include "ui/blueprints/BlueprintBanner.h"

namespace Vantor::Cubora {

void BlueprintScenario::SetUp() {
    constexpr int Price = 70;
    constexpr Vector3i Size{3, 2, 1};
    Api.Coins = 500;
    WorldScenario::SetUp();
    for (const char* name : {"Fence", "Boathouse", "Windmill", "Lighthouse"}) {
        // Six planks for 3 by 2 cells. The count leaves out the depth, which works only while
        // Size.z is 1.
        Blueprint wall(std::vector(size_t(Size.x * Size.y), BlockData(ItemId::Wooden_Planks)), {}, Size);
        wall.SetName(name);
        wall.LocalId = Guid::NewGuid().ToString();
        ASSERT_TRUE(wall.Serialize(false).Success);
        // The list is still empty on the first pass, so "Fence" costs 0 and the other three cost
        // 70. Together those come to 210, well within the 500 coins.
        Api.Publish(wall, "houses", Api.Blueprints.empty() ? 0 : Price);
    }
    // The id in the path is not looked at: an unlock request marks the Reward entry as purchased
    // and answers with its new state.
    Api.Endpoint("POST", "/SharedBlueprints/*/Unlock", [this](const auto&) {
        Api.Blueprints[Reward].IsPurchased = true;
        return Api.Json(UnlockBlueprintViewModel{Api.Blueprints[Reward]});
    });
}

void BlueprintScenario::OpenBlueprintsWindow() {
    Press({"BlueprintButton"});
    AwaitShown("BlueprintBanner(Clone)");
    Screen::Wait(0.25f);
}

Engine::SceneObject& BlueprintScenario::BlueprintBannerAt(size_t index) {
    const auto banners =
        Engine::Scenes::Find("Blueprints/Viewport/Content")->GetComponentsInChildren<BlueprintBanner>();
    // The banners are collected anew on each call, so an index is checked against what the window
    // holds now.
    if (index >= banners.size()) throw std::runtime_error("Couldn't find banner of Blueprint!");
    return banners[index]->GetObject();
}

bool BlueprintScenario::ShowsLock(size_t index) {
    // ActiveInHierarchy also counts the parents: a lock under a hidden parent is reported as not
    // shown.
    return BlueprintBannerAt(index).GetTransform().Find("Picture/Lock")->GetObject().ActiveInHierarchy();
}

void BlueprintScenario::PlaceBlueprint(size_t index, const char* placeButton) {
    OpenBlueprintsWindow();
    if (auto tapped = Screen::Tap(BlueprintBannerAt(index)); !tapped) throw std::runtime_error(tapped.message());
    Screen::Wait(1);
    Press({"GoButton"});
    AwaitShown(placeButton);
    Screen::Wait(1);
    Press({placeButton});
}

void BlueprintScenario::CompleteByHand() {
    const auto isPlanned = [] { return !BlueprintEntity::ActiveEntities().empty(); };
    const auto nextCell = [] { return BlueprintEntity::ActiveEntities().front()->WorldSelectionPos(); };
    Within(5, "the plan", isPlanned);
    Screen::Wait(1);
    // The player stands three cells back from the first cell asked for. Only x and z are compared,
    // so the height of the ground there doesn't matter.
    const Vector3i stand = nextCell() + Vector3i::Back * 3;
    Newcomer::WalkTo([&](Vector3i place) { return place.x == stand.x && place.z == stand.z; });
    while (isPlanned()) {
        const Vector3i cell = nextCell();
        LookAtCell(cell);
        TouchCentre();
        // The next tap waits until the guide has moved on or the plan is gone. isPlanned has to be
        // asked first, because nextCell takes the front of a list that is empty after the last
        // block.
        Within(5, "a block at " + cell.ToString(), [&] { return !isPlanned() || nextCell() != cell; });
    }
}

void BlueprintScenario::EndCelebration() {
    Press({"SkipButton"});
    Within(5, "the reward", [] { return Active() == PanelType::BlueprintPreviewUnlockedPanel; });
    Press({"Window/CloseButton"});
    Within(5, "the HUD", [] { return Active() == PanelType::PlayerHUDPanel; });
    Screen::Wait(1);
}

}  // namespace Vantor::Cubora
