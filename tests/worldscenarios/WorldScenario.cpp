/*
 * Carries out the steps that world tests are made of: opening worlds, changing settings, handling
 * items and aiming. Menu steps go through on-screen buttons, while items and blocks are handed
 * directly to the backpack and the build manager. AwaitPlay closes the ways into a world, so that
 * a test goes on only when the world is there and no reward covers the screen. The menu helpers
 * expect to start from the title or the HUD and lead back there.
 */
#include "worldscenarios/WorldScenario.h"

#include "engine/graphics/Camera.h"
#include "engine/platform/Device.h"
#include "frame/RandomManager.h"
#include "player/Hotbar.h"
#include "player/building/IBuildManager.h"
#include "shared/util/EnumNames.h"
#include "world/storage/AABBRaycastResult.h"

namespace Vantor::Cubora {

namespace {

constexpr int ShortView = 7;

Engine::Vector2 ScreenPoint(Engine::Vector2 share) {
    // Turns shares of the screen into pixels: (0.5, 0.5) on a screen of 1280 by 720 gives (640,
    // 360).
    return {share.x * float(Engine::Device::ScreenWidth()), share.y * float(Engine::Device::ScreenHeight())};
}

}  // namespace

void WorldScenario::SetUp() {
    MenuTest::SetUp();
    Locator().GameSettings()->SetRenderDistance(ShortView);
    // A fixed seed makes the random choices repeat from run to run.
    RandomManager::SetSeed(42);
    SaveWorld("Older", GameType::Survival);  // without one, the menu offers no choices for a new world
}

void WorldScenario::TearDown() {
    // Taken before the base class tears down, while the last screen is still there.
    if (Pictures::Folder()) Pictures::Take(testing::UnitTest::GetInstance()->current_test_info()->name());
    MenuTest::TearDown();
}

// --- Waiting

void WorldScenario::AwaitPlay() {
    AwaitWorld();
    CollectRewards();
}

// --- Panels

void WorldScenario::OpenSettings() {
    // The title opens the settings with one button, but in a world the way leads through the menu.
    // CloseSettings has the matching extra step back to the game.
    Locator().GameInjected() ? Press({"MenuButton", "OptionsButton"}) : Press({"SettingsButton"});
}

void WorldScenario::CloseSettings() {
    Press({"Window/CloseButton"});
    if (Locator().GameInjected()) Press({"BackToGameButton"});
}

void WorldScenario::SetSlider(const char* tab, const std::string& row, float share) {
    OpenSettings();
    Press({tab});
    AwaitShown(row + "/Slider");
    Slide(row + "/Slider", share);
    CloseSettings();
}

void WorldScenario::CollectRewards() {
    while (Screen::Shows("OktButton")) Press({"OktButton"});
}

// --- Worlds

void WorldScenario::PlayNew(const NewWorld& world) {
    OrderWorld(world);
    AwaitPlay();
}

void WorldScenario::PlayListed(const char* gameTypeButton, const std::string& name) {
    Press({"SingleplayerButton", gameTypeButton});
    Insist(Screen::Tap(BannerNamed(name)));
    Press({"PlayButton"});
    AwaitPlay();
}

void WorldScenario::PrepareWorld(const std::function<void()>& furnish) {
    PlayNew({.IsFlat = true});
    furnish();
    Screen::Wait(0.5f);
    QuitToTitle();
    // A full restart makes the next load read the world from the disk. The render distance is then
    // set again for the new run, as in SetUp.
    Close();
    StartAgain();
    Locator().GameSettings()->SetRenderDistance(ShortView);
}

// --- The player

Vector3i WorldScenario::CellAhead() {
    return Newcomer::Feet() + Utils::ToV3i(Player().PlayerMob().Forward());
}

std::shared_ptr<Item> WorldScenario::TakeInHand(ItemId id, uint8_t decor, int count) {
    const auto item = ItemSet::GetItemClone(id, decor, count);
    // Merging is off so that the item stays a stack of its own and doesn't vanish into a similar
    // one. Each call takes over slot 0.
    Player().Backpack().AddItem(item, {.addToHotbar = false, .merge = false});
    Player().Hotbar().SetItem(*item, 0);
    Screen::Wait(0.1f);
    CollectRewards();
    return item;
}

void WorldScenario::BuildBlock(Vector3i cell, ItemId id, Vector3 look) {
    const Vector3i below = cell + Down;
    // Makes up the hit that a tap on the block below would give: facing up, half a cell above its
    // centre. To fill a cell at height 5, the hit lies on the block at 4, at height 4.5.
    const AABBRaycastResult hit{SurroundingBlock(below, World().GetBlockData(below), false, false), Vector3::Up,
                                Utils::ToV3(below) + Vector3::Up * 0.5f, 5};
    const auto item = ItemSet::GetItemClone(id, 0);
    if (!Locator().GeneralBuildManager()->Build({hit, Player(), look, id, 0, item->IsBlock, item}).Success)
        throw std::runtime_error("Can't build " + ToString(id) + " at " + cell.ToString());
    Screen::Wait(0.1f);
}

void WorldScenario::LookAtCell(Vector3i cell) {
    Newcomer::LookAt(Utils::ToV3(cell));
}

void WorldScenario::LookAtFloorOf(Vector3i cell) {
    // Cells are centred on whole numbers, so this aims 0.05 above the floor: at 4.55 for a cell at
    // height 5.
    Newcomer::LookAt(Utils::ToV3(cell) - Vector3::Up * 0.45f);
}

float WorldScenario::ViewYaw() {
    return Player().Camera()->MainCamera()->GetTransform().EulerAngles().y;
}

void WorldScenario::TouchCentre(float seconds) {
    Screen::TapAt(ScreenPoint({0.5f, 0.5f}), seconds);
}

void WorldScenario::DigAtCentre() {
    // Held far longer than the 0.05 seconds of a plain touch, so that it digs; the wait after it
    // lets the world settle.
    TouchCentre(0.6f);
    Screen::Wait(1);
}

}  // namespace Vantor::Cubora
