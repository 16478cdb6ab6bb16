#pragma once
#include "common/Utils.h"
#include "items/ItemSet.h"
#include "menu/MenuTest.h"
#include "player/avatar/PlayerMob.h"
#include "support/Newcomer.h"
#include "support/Pictures.h"
#include "support/Steps.h"

namespace Vantor::Cubora {

using namespace Steps;

// A visit to a world from the start of the program on, through the real panels. A step that can't be taken throws, and
// tells why. With PICTURES set, the last moment is drawn.
class WorldScenario : public MenuTest {
protected:
    using Vector3 = Engine::Vector3;
    static constexpr Vector3i Up = Vector3i::Up, Down = Vector3i::Down;

    WorldScenario() : MenuTest(Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {}
    void SetUp() override;
    void TearDown() override;

    // --- Waiting
    static void AwaitPlay();

    // --- Panels
    // From the title, or from the HUD, and back there. `share` is the place on the slider, 0 to 1.
    static void SetSlider(const char* tab, const std::string& row, float share);
    static void OpenSettings();
    static void CloseSettings();
    static void CollectRewards();

    // --- Worlds, from the title
    static void PlayNew(const NewWorld& world);
    static void PlayListed(const char* gameTypeButton, const std::string& name = NewWorld().Name);
    // Leaves a flat creative world on the disk as `furnish` made it, and starts the program anew.
    void PrepareWorld(const std::function<void()>& furnish);

    // --- The player
    static Vector3i CellAhead();
    static std::shared_ptr<Item> TakeInHand(ItemId id, uint8_t decor = 0, int count = -1);
    // As if the top of the cell below had been tapped with it.
    static void BuildBlock(Vector3i cell, ItemId id, Vector3 look = {});
    static void LookAtCell(Vector3i cell);
    static void LookAtFloorOf(Vector3i cell);
    static float ViewYaw();
    static void TouchCentre(float seconds = 0.05f);
    static void DigAtCentre();
};

}  // namespace Vantor::Cubora
