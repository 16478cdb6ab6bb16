/*
 * Scripts the larger steps of a play test: starting the game, entering a world from the menu,
 * waiting until it is loaded, travelling, building and changing the item in hand. StartGame goes
 * before the routines that click through the menu, and WaitForWorldLoaded before the steps that
 * need a player. The readiness checks ask the service locator, and first test that there is one.
 */
#include "common/PathHelper.h"
#include "common/Utils.h"
#include "common/bundles/AssetBundleManager.h"
#include "engine/core/Scenes.h"
#include "engine/platform/Folders.h"
#include "frame/RandomManager.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "items/Item.h"
#include "player/Backpack.h"
#include "player/ClientPlayerController.h"
#include "player/Hotbar.h"
#include "player/PlayerTeleportationController.h"
#include "player/building/IBuildManager.h"
#include "shared/types/NetRecords.h"
#include "tools/spare/playtests/PlayTestUtils.h"
#include "ui/menu/worlds/WorldSettingsPanel.h"
#include "world/storage/AABBRaycastResult.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora::PlayTests {

// One seed for all starts, so that what draws on RandomManager can repeat from run to run.
constexpr int ScriptedSeed = 42;

static bool IsMenuReady() {
    return IServiceLocator::Instance() && IServiceLocator::Current().MenuInjected() &&
           AssetBundleManager::Instance().State() == AssetBundleManager::StateType::Ready;
}

static bool IsGameReady() {
    return IServiceLocator::Instance() && IServiceLocator::Current().GameInjected();
}

static void PrepareWorlds(const std::string& folder) {
    RandomManager::SetSeed(ScriptedSeed);
    if (folder.empty()) return;
    PathHelper::CopyDirectory(PlayTestUtils::InputWorldsDir + ("/" + folder), Engine::Folders::Persistent(), true,
                              true);
}

Engine::Routine PlayTestUtils::StartGame(Context context, std::string takeWorldsFromFolder) {
    // Before the scene loads, so that the seed and the worlds are in place when the game starts
    // up.
    Attempt(context, std::bind(PrepareWorlds, takeWorldsFromFolder));
    Engine::Scenes::Load(0);
    // A frame passes before the first check, as the old menu may still count as ready right after
    // Load. The loop has no limit of its own; under the runner, the scenario's time-out ends a
    // wait for a menu that doesn't get ready.
    do {
        co_yield Engine::NextFrame;
    } while (!IsMenuReady());
    PrefsManager::I().TutorialBasicSurvivalPassed.Set(true);
    PrefsManager::I().TutorialBasicCreativePassed.Set(true);
}

// Not a coroutine itself, so the context is updated at the call. The braces evaluate from left to
// right, which puts that update before the second step is made.
Engine::Routine PlayTestUtils::PlayDefaultWorld(Context context, bool creative) {
    return Chain(
        {WaitForActiveAndClick(UpdateContext(context), Widget::Button, "Modes/SingleplayerButton", 0.5f),
         WaitForActiveAndClick(context, Widget::Button, creative ? "Modes/CreativeButton" : "Modes/SurvivalButton")});
}

Engine::Routine PlayTestUtils::CreateWorld(Context context, int worldType, std::optional<int> seed,
                                           std::optional<std::string> name) {
    UpdateContext(context);
    // 0 is flat and creative, 2 creative but not flat, and any other number, such as 1, gives
    // survival.
    const bool flat = worldType == 0, creative = flat || worldType == 2;
    std::vector<Routine> steps{WaitForActiveAndClick(context, Widget::Button, "Modes/SingleplayerButton", 0.5f, 30),
                               // The menu leads here only from a list of worlds, and there is none yet.
                               ActAndSleep(
                                   context, [] { WorldSettingsPanel::ShowToCreate(GameType::Survival); }, 0),
                               WaitForActiveAndClick(context, Widget::Toggle,
                                                     creative ? "GameType/CreativeToggle" : "GameType/SurvivalToggle")};
    // The optional steps have to come before the click on CreateButton; without a value, the field
    // is left as it is.
    if (flat) steps.push_back(WaitForActiveAndSetValue(context, Widget::Slider, "Flat/Switch", 1, 0.5f));
    if (seed) steps.push_back(WaitForActiveAndSetValue(context, Widget::TextField, "SeedField", *seed));
    if (name) steps.push_back(WaitForActiveAndSetValue(context, Widget::TextField, "WorldNameField", *name));
    steps.push_back(WaitForActiveAndClick(context, Widget::Button, "Window/CreateButton"));
    return Chain(std::move(steps));
}

Engine::Routine PlayTestUtils::WaitForWorldLoaded(Context context, float timeOut) {
    return Chain({WaitForSceneActive(UpdateContext(context), Constants::SCENE_MAIN),
                  WaitForConditionTrue(context, IsGameReady, timeOut), Sleep(context, 0.5f)});
}

static void HopTowards(ClientPlayerController* player, Vector3i target, int length) {
    const Vector3i from = player->CurrentPosWorld();
    // From (0, 64, 0) towards (300, 64, 400), a length of 100 gives a hop of about (60, 0, 80).
    const Vector3i jump = Utils::ToV3i(Utils::ToV3(target - from).Normalised() * float(length));
    player->Teleportation().TryTeleportTo(from + jump, {.tryToFindValidPos = true});
}

Engine::Routine PlayTestUtils::TryGetToLocation(Context context, Vector3i pos, ClientPlayerController* player,
                                                int jumpLengthBlocks, int maxTries) {
    // Each round tries the target itself and hops only if that fails. maxTries is the number of
    // hops: with 2, the first two rounds may hop, and the third throws if the target still can't
    // be reached.
    for (bool arrived = false; !arrived; maxTries--) {
        Routine turn = TurnAround(UpdateContext(context), 2);
        co_yield turn;
        arrived = Engine::Need(player).Teleportation().TryTeleportTo(pos, {.tryToFindValidPos = true});
        if (!arrived && maxTries < 1) throw PlayTestFailure("Limit of jumps exceeded!\n" + TextOf(context));
        if (!arrived) Attempt(context, std::bind(HopTowards, player, pos, jumpLengthBlocks));
        // Also after the arrival, so the routine ends only once the world is loaded.
        Routine loaded = WaitForWorldLoaded(context);
        co_yield loaded;
    }
}

NetBuildResult PlayTestUtils::BuildBlock(IPlayerController& playerController, Vector3i buildPos,
                                         const std::shared_ptr<Item>& buildItem) {
    IServiceLocator& locator = IServiceLocator::Current();
    // Makes up the hit of a player who aims at the top of the block below: for (5, 10, 5) that is
    // the block (5, 9, 5), the point (5, 9.5, 5) and a normal pointing up. The item must not be
    // null, as its fields are read here.
    const VoxelPtr below = VoxelPtr(locator, buildPos).GetDown();
    const AABBRaycastResult hit{.SurroundingBlock = {below.WorldPos(), below.BlockData(), false, false},
                                .Normal = Engine::Vector3::Up,
                                .Point = Utils::ToV3(below.WorldPos()) + Engine::Vector3::Up * 0.5f,
                                .Distance = 5};
    return locator.GeneralBuildManager()->Build({.Hit = hit,
                                                 .Player = playerController,
                                                 .LookDirection = {},
                                                 .ItemId = buildItem->ItemId,
                                                 .DecorId = buildItem->DecorId,
                                                 .IsBlock = buildItem->IsBlock,
                                                 .Item = buildItem});
}

void PlayTestUtils::TakeItemInHand(std::shared_ptr<Item> item, ClientPlayerController& player) {
    // Slot 0 is cleared before the new item is added; a null item just clears the slot.
    player.Hotbar().RemoveItem(0);
    if (item) player.Backpack().AddItem(std::move(item));
}

}  // namespace Vantor::Cubora::PlayTests
