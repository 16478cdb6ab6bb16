/*
 * Checks that a built block outlasts leaving, reloading and a cancelled load, and that a player
 * who died can move again. The save test finds its block by an offset from the player, so it also
 * depends on the player returning to the same cell. The death test has to wait out the camera
 * flight and the panel's delay before it can press anything.
 */
#include "common/PathHelper.h"
#include "player/Hotbar.h"
#include "worldscenarios/WorldScenario.h"

namespace Vantor::Cubora {

class WorldSaveTest : public WorldScenario {
protected:
    static bool IsWorldInList(const std::string& name) {
        return std::ranges::any_of(Locator().DataCache()->GetGameDatas(), [&](const auto& game) {
            // The stored name goes through the helper before it is compared, so the caller passes
            // the plain name.
            return PureWorldNameHelper::GetPureWorldName(game->WorldData) == name;
        });
    }
    static Vector3i BuildPosition() { return Newcomer::Feet() + Vector3i(2, 0, 2); }
};

TEST_F(WorldSaveTest, Creative) {
    const std::string name = "CreativeSaveTest";
    PlayNew({.IsFlat = true, .Seed = 666, .Name = name});
    BuildBlock(BuildPosition(), ItemId::Wooden_Planks);
    QuitToTitle();
    ASSERT_TRUE(IsWorldInList(name));
    PlayListed("CreativeButton", name);
    EXPECT_EQ(Newcomer::BlockAt(BuildPosition()), ItemId::Wooden_Planks);
    QuitToTitle();

    Press({"SingleplayerButton", "CreativeButton"});
    ASSERT_TRUE(Screen::Tap(BannerNamed(name)));
    ASSERT_TRUE(Screen::Tap("PlayButton"));
    // Pressed while the world is loading. The world is opened once more below to show that the
    // broken-off load left the saved block alone.
    Press({"CancelButton"});
    Within(5, "the menu",
           [] { return Locator().MenuInjected() && !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    BackToTitle();

    PlayListed("CreativeButton", name);
    EXPECT_EQ(Newcomer::BlockAt(BuildPosition()), ItemId::Wooden_Planks) << "giving up on loading cost something";
}

class InventoryTests : public WorldScenario {};

TEST_F(InventoryTests, SaveAfterDeath) {
    PlayNew({.Type = GameType::Survival, .Seed = 666});
    TakeInHand(ItemId::Hammer);
    const auto dirt = ItemSet::GetItemClone(ItemId::Dirt, 0);
    Player().Backpack().AddItem(dirt, {.addToHotbar = false});
    // Slots count from 0, so with 5 of them this is index 4. The hammer already lies in slot 0.
    Player().Hotbar().SetItem(*dirt, Player().Hotbar().SlotsCount() - 1);

    Player().OnDeath(DamageType::Hunger);
    Within(8, "the end of the flight around the dead", [] { return !Player().Camera()->IsDetached(); });
    Within(5, "the offer to live again", [] { return Active() == PanelType::DeathPanel; });
    Screen::Wait(1.1f);  // it takes no click at once
    Press({"OkButton"});
    AwaitPlay();
    EXPECT_EQ(Active(), PanelType::PlayerHUDPanel);
    const Vector3 place = Player().TrPosition();
    Engine::Input::PressKey(Engine::Key::Space);
    // Rising by more than half a cell above the place of revival shows that the player takes input
    // again.
    Within(1, "a jump", [&] { return Player().TrPosition().y > place.y + 0.5f; });
    Engine::Input::ReleaseKey(Engine::Key::Space);
}

}  // namespace Vantor::Cubora
