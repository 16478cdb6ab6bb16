/*
 * Drives a whole game session for tests of play. SetUp starts the program and creates a flat
 * world, and AwaitWorld holds the test back until chunks, loading screen and settling time are
 * done. Cells are then counted from Origin, and time passes through Ticks, on which the input
 * helpers build. Origin and WorldId belong to the file, not to a test object, and hold the world
 * created last, which the restarts open again.
 */
#include "support/PlayTest.h"

#include "common/Utils.h"
#include "engine/core/Transform.h"
#include "engine/graphics/Camera.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "items/DropableItem.h"
#include "player/PlayerTeleportationController.h"
#include "support/Screen.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

namespace {
constexpr int TicksToSettle = 12;  // until the first hit counts
constexpr int LongestHold = 600;
Vector3i Origin;
int WorldId = 0;
}  // namespace

void PlayTest::SetUp() {
    StartProgram(SmallRenderDistance);
    PlayNewWorld(_type);
}

void PlayTest::PlayNewWorld(GameType type) {
    WorldId = CreateWorld(1, type, WorldType::Flat);
    AwaitWorld();
    Origin = Locator().GameData()->WorldData.WorldSpawnPosition;
    // The mask gives the column within a 16 wide chunk, also for negative coordinates: -3 & 15 is
    // 13. One above the height is the first cell of air.
    Origin.y = Engine::Need(World().GetChunk(Origin)).GetHeight(Origin.x & 15, Origin.z & 15) + 1;
    ThreadProcessor::Instance().SetRunSeed(Luck());  // however many dice the way here took
}

void PlayTest::TearDown() {
    if (!Engine::Exited()) Close();
}

void PlayTest::AwaitWorld() {
    EnterWorld();
    Locator().SpawnManager()->DisableSpawn = true;
    Until([] { return MissingChunks() == 0 && World().IsWorldBuilded(); });
    Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    Ticks(TicksToSettle);
    // The notice of the first quest would cover what tests tap.
    if (Panel* notice = UIManager::Instance().GetPanel(PanelType::PopUpNotificationPanel)) notice->Close(false);
}

void PlayTest::PlayAgain() {
    LeaveWorld();
    Close();
    StartAgain();
    OpenWorld(WorldId);
    AwaitWorld();
}

void PlayTest::PlayAgainAfterAKill() {
    namespace fs = std::filesystem;
    const fs::path data = Engine::Folders::Persistent(), left = data.string() + "-killed";
    // A kill stops all threads at once, in the midst of what they write.
    const std::string copy = fmt::format("kill -STOP $PPID; cp -a '{}' '{}'; done=$?; kill -CONT $PPID; exit $done",
                                         data.string(), left.string());
    if (std::system(copy.c_str()) != 0) throw std::runtime_error("The data folder can't be copied");
    // Closing may still write to the data folder. Those writes are thrown away with it, and the
    // copy from the moment of the kill takes its place.
    Close();
    fs::remove_all(data);
    fs::rename(left, data);
    StartAgain();
    OpenWorld(WorldId);
    AwaitWorld();
}

void PlayTest::Ticks(int count) {
    // A tick is 0.05 seconds, so 20 make a second and LongestHold is 30 seconds.
    for (int i = 0; i < count; i++) PassFrame(0.05f);
}

Vector3i PlayTest::At(int x, int y, int z) {
    return Origin + Vector3i(x, y, z);
}

void PlayTest::Put(Vector3i cell, const BlockData& block) {
    World().GetBlockDataPosition(cell, false).SetBlock(block, {.Render = true, .Announce = true});
}

int PlayTest::Lying(ItemId id) {
    int count = 0;
    // Counts items, not stacks: stacks of 3 and 5 give 8.
    for (const auto& item : Locator().DropManager()->Items()) count += item->ItemId == id ? item->StackCount() : 0;
    return count;
}

// --- The player

std::shared_ptr<Item> PlayTest::Give(ItemId id, int count, uint8_t decor) {
    const auto item = ItemSet::GetItemClone(id, decor, count);
    Player().Backpack().AddItem(item, {.addToHotbar = false, .merge = false});
    Player().Hotbar().SetItem(*item);
    return item;
}

void PlayTest::StandAt(Vector3i cell, float yaw) {
    Player().Teleportation().TeleportTo(cell, {.dontRebuild = true});
    // Otherwise the height left behind by the teleport could count as a fall.
    Body().ResetDamageFromFalling();
    Body().SetLook(yaw);
    Player().Camera()->SetLook(yaw);
    Ticks(2);
}

void PlayTest::AwaitDeathPanel() {
    Until([] { return Screen::Shows("OkButton"); });
    Screen::Wait(3);
}

void PlayTest::Respawn() {
    AwaitDeathPanel();
    ASSERT_TRUE(Screen::Tap("OkButton"));
    Until([] { return !Stats().IsDead() && World().IsWorldBuilded(); });
    Ticks(20);
}

void PlayTest::LookAt(Engine::Vector3 point) {
    // Turning moves the eyes a little.
    for (int round = 0; round < 3; round++) {
        const Engine::Vector3 angles = Engine::Quat::LookRotation(point - Player().Head()->Position()).EulerAngles();
        Body().SetLook(angles.y);
        Player().Camera()->SetLook(angles.y, angles.x);
        Ticks(1);
    }
}

void PlayTest::LookAt(Vector3i cell, Vector3i face) {
    // Slightly less than half a block, so the point lies just inside the face and not on the
    // border to the next cell.
    LookAt(Utils::ToV3(cell) + Utils::ToV3(face) * 0.49f);
}

// --- Keys and pointer

void PlayTest::HoldKeys(std::vector<int> keys, int ticks) {
    for (int key : keys) Engine::Input::PressKey(key);
    Ticks(ticks);
    for (int key : keys) Engine::Input::ReleaseKey(key);
    // One more tick lets the game notice the release, without which a second press of the same key
    // would look like one long one.
    Ticks(1);
}

void PlayTest::PressTwice(int key) {
    HoldKeys({key}, 1);
    HoldKeys({key}, 1);
}

void PlayTest::Tap() {
    Hold(1);
}

void PlayTest::Hold(int ticks) {
    // Hold(1) finds 1 at the first check, lets a tick pass, finds 0 and releases.
    HoldUntil([&] { return ticks-- <= 0; });
}

int PlayTest::HoldUntil(const std::function<bool()>& reached) {
    const Engine::Camera& camera = *Player().Camera()->MainCamera();
    Engine::Input::MoveMouse(Engine::Vector2(float(camera.PixelWidth()), float(camera.PixelHeight())) / 2);
    Engine::Input::PressMouse();
    int ticks = 0;
    // Asked before each tick, so a condition that already holds returns 0. Running out of time
    // isn't an error here: the result is then LongestHold, and the caller has to check.
    for (; ticks < LongestHold && !reached(); ticks++) Ticks(1);
    Engine::Input::ReleaseMouse();
    Ticks(1);
    return ticks;
}

}  // namespace Vantor::Cubora
