/*
 * Plays the HUD with simulated taps, holds and keys in a running world and compares what the
 * screen shows with the player's items, stats and settings. Objects are found by paths such as
 * Slots/Slot0, so renaming one in a panel breaks these tests. In the HUD one Escape opens the game
 * menu and the next closes it, which several tests use to hide the HUD and bring it back. Input
 * has to be followed by some waiting wherever the effect takes a few frames.
 */
#include "engine/graphics/Graphics.h"
#include "engine/ui/RectTransform.h"
#include "entities/effects/IEffectManager.h"
#include "items/CatalogueItems.h"
#include "items/Item.h"
#include "items/PotionSet.h"
#include "player/Backpack.h"
#include "player/Hotbar.h"
#include "player/IClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/avatar/IInputController.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/input/MoveControlButtonsPlayer.h"
#include "support/PlayTest.h"
#include "support/Screen.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/hud/ControlsPanel.h"
#include "ui/hud/DamagePanel.h"
#include "ui/hud/EffectsPanel.h"
#include "ui/hud/HudOptions.h"
#include "ui/hud/PlayerHUDPanel.h"
#include "ui/hud/StatBar.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

class Hud : public PlayTest {
protected:
    explicit Hud(GameType type = GameType::Survival) : PlayTest(type) {}
    void SetUp() override {
        PlayTest::SetUp();
        // The loading screen lies over the HUD and would catch the taps of the tests.
        Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    }
    static float Filled(const std::string& bar) {
        return Engine::Scenes::Find(bar + "/Fill")->GetComponent<Engine::Image>()->FillAmount();
    }
    static bool Warns(const std::string& bar) { return Engine::Scenes::Find(bar)->GetComponent<StatBar>()->InLimit(); }
};

TEST_F(Hud, TheHotbarSelectsByTapAndDropsByHold) {
    // Slots count from 0, so survival has eight of them; the creative test below finds a ninth.
    EXPECT_TRUE(Screen::Shows("Slots/Slot7") && !Screen::Shows("Slots/Slot8"));
    Player().Backpack().AddItem(Utils::GetItemClone(ItemId::Dirt, 0, 10));
    EXPECT_EQ(Screen::TextOf("Slots/Slot0/Count"), "10");
    ASSERT_TRUE(Screen::Tap("Slots/Slot3"));
    EXPECT_EQ(Player().Hotbar().SelectedSlot, 3);
    ASSERT_TRUE(Screen::Tap("Slots/Slot0"));
    EXPECT_EQ(Screen::TextOf("Plate/Text"), Player().ItemInHand()->GetDescription());
    Screen::Escape();
    EXPECT_FALSE(Screen::Shows("Plate/Text")) << "the name lies over no other panel";
    Screen::Escape();

    // Holding goes on dropping: 0.55 s takes three of the ten, and a second hold of 1.4 s takes
    // the other seven. An emptied slot holds null, not a stack of zero, and its count goes blank.
    ASSERT_TRUE(Screen::Hold(*Engine::Scenes::Find("Slots/Slot0"), 0.55f));
    EXPECT_EQ(Screen::TextOf("Slots/Slot0/Count"), "7");
    ASSERT_TRUE(Screen::Hold(*Engine::Scenes::Find("Slots/Slot0"), 1.4f));
    EXPECT_EQ(Player().Hotbar().GetItemInSlot(0), nullptr);
    EXPECT_EQ(Screen::TextOf("Slots/Slot0/Count"), "");
}

TEST_F(Hud, NothingFallsFromTheHotbarBehindAQuestion) {
    Player().Backpack().AddItem(Utils::GetItemClone(ItemId::Dirt, 0, 10));
    const Engine::Rect slot = Engine::Scenes::Find("Slots/Slot0")->GetRectTransform()->ScreenRect();
    Engine::Input::MoveMouse({slot.x + slot.width / 2, slot.y + slot.height / 2});
    Engine::Input::PressMouse();
    // Just too short to drop anything, while 0.55 s already takes three in the test above. The
    // question then opens with the button still down, and the two seconds after it would empty the
    // slot if the hold went on behind it.
    Screen::Wait(0.5f);
    Menus::Ask("Try again?", [] {});
    Screen::Wait(2);
    Engine::Input::ReleaseMouse();
    Screen::Wait(0.1f);
    ASSERT_TRUE(Screen::Tap("CancelButton"));
    EXPECT_EQ(Screen::TextOf("Slots/Slot0/Count"), "10");
}

// The question lies over the HUD without hiding it, while the game menu hides it. A button that
// first appears under the question has to belong to the HUD all the same: it stays when the
// question goes, and hides and returns with the HUD.
TEST_F(Hud, WhatFirstAppearsBehindAQuestionGoesWithTheHud) {
    Menus::Ask("Try again?", [] {});
    Give(ItemId::Fishing_Rod);
    Screen::Wait(0.2f);
    EXPECT_TRUE(Screen::Shows("ActionButton"));
    ASSERT_TRUE(Screen::Tap("CancelButton"));
    EXPECT_TRUE(Screen::Shows("ActionButton"));
    Screen::Escape();
    EXPECT_FALSE(Screen::Shows("ActionButton"));
    Screen::Escape();
    Give(ItemId::Dirt);
    Screen::Wait(0.2f);
    EXPECT_FALSE(Screen::Shows("ActionButton"));
}

TEST_F(Hud, TheControlsMakeRoomForTheHotbarWhenTheWindowNarrows) {
    // The short wait gives the layout a chance to follow the new size. Both sizes are tried on the
    // same HUD, so the second shows that the controls move up by 150 while it is open.
    auto heightAt = [](int width, int height) {
        Engine::Graphics::Resize(width, height);
        Screen::Wait(0.1f);
        return Engine::Scenes::Find("Movement")->GetRectTransform()->AnchoredPosition().y;
    };
    EXPECT_EQ(heightAt(840, 360), 100);
    EXPECT_EQ(heightAt(640, 480), 250);
}

TEST_F(Hud, InAnUprightWindowTheButtonsAtTheEdgesAreInReach) {
    Engine::Graphics::Resize(480, 700);
    Screen::Wait(0.1f);
    // The tap itself is the check, as it succeeds only if the button can be reached at this size.
    ASSERT_TRUE(Screen::Tap("BackpackButton"));
    EXPECT_TRUE(UIManager::Instance().IsOpen(PanelType::InventoryPanel));
}

TEST_F(Hud, OtherPanelsTakeTheControlsAndGiveThemBack) {
    UIManager& manager = UIManager::Instance();
    ASSERT_TRUE(Screen::Tap("BackpackButton"));
    EXPECT_TRUE(manager.IsOpen(PanelType::InventoryPanel));
    EXPECT_FALSE(Locator().InputController()->InGameplay());
    ASSERT_TRUE(Screen::Tap("Slots/BackpackButton"));
    EXPECT_TRUE(Locator().InputController()->InGameplay());

    Screen::Escape();
    EXPECT_TRUE(manager.IsOpen(PanelType::GameMenuPanel));
    // Changed while the HUD is hidden, so it has to be taken over on return. The negative x then
    // places the movement pad 100 in from the right edge instead of the left.
    Locator().GameSettings()->SetLeftHand(true);
    Screen::Escape();
    EXPECT_EQ(Engine::Scenes::Find("Controls/Movement")->GetRectTransform()->AnchoredPosition(),
              Engine::Vector2(-100, 100));
    const float before = Player().TrPosition().z;
    ASSERT_TRUE(Screen::Hold(*Engine::Scenes::Find("Pad/Forward"), 1));
    EXPECT_GT(std::abs(Player().TrPosition().z - before), 1);
}

// The jump button is pressed in the HUD but let go while the menu or the death panel covers it, so
// the button does not see the release in the usual way. If it kept its pressed state, the player
// would go on jumping once the HUD is back.
TEST_F(Hud, WhatIsLetGoBehindAMenuOrAfterADeathIsHeldNoLonger) {
    int jumps = 0;
    UIManager::Instance()
        .GetPanel<PlayerHUDPanel>(PanelType::PlayerHUDPanel)
        ->Controls()
        .ControlButtons()
        .JumpPressed.Add([&] { jumps++; });
    for (const bool dies : {false, true}) {
        SCOPED_TRACE(dies);
        const Engine::Rect button = Engine::Scenes::Find("Actions/Jump")->GetRectTransform()->ScreenRect();
        Engine::Input::MoveMouse({button.x + button.width / 2, button.y + button.height / 2});
        Engine::Input::PressMouse();
        Screen::Wait(0.2f);
        EXPECT_GT(jumps, 0);
        if (dies) {
            Stats().ReceiveDamage(100, DamageType::Falling, EntityId{});
            AwaitDeathPanel();
        } else {
            Screen::Escape();
        }
        // The counter is cleared after the release and before the HUD returns, so what is counted
        // below can only come from a press that was wrongly kept.
        Engine::Input::ReleaseMouse();
        Screen::Wait(0.2f);
        jumps = 0;
        dies ? Respawn() : Screen::Escape();
        Screen::Wait(0.2f);
        EXPECT_EQ(jumps, 0);
    }
}

TEST_F(Hud, WhoClosesTheWindowReadsThatTheWorldIsSaved) {
    // Quitting takes several steps while the world is saved, and the status has to be readable
    // after each of them until the program has exited.
    Engine::Quit();
    // Slowly, as on a busy machine.
    for (Engine::Step(1.1f); !Engine::Exited(); Engine::Step(1.1f))
        EXPECT_EQ(Screen::TextOf("Board/Status"), "Saving the world");
}

TEST_F(Hud, TheBarsFollowTheStatsAndDeathOffersAWayBack) {
    IPlayerStats& stats = *Player().PlayerStats();
    // These two bars stay hidden as long as they have nothing to tell; setting the oxygen to 10,
    // half of its 20, brings its bar up.
    EXPECT_FALSE(Screen::Shows("Stats/Oxygen") || Screen::Shows("Stats/Armour"));
    stats.SetOxygen(10);
    EXPECT_FLOAT_EQ(Filled("Stats/Oxygen"), 0.5f);
    // The warning includes its limit: 4 still warns, 4.5 does not.
    stats.SetHealth(4);
    EXPECT_TRUE(Warns("Stats/Health"));
    stats.SetHealth(4.5f);
    EXPECT_FALSE(Warns("Stats/Health"));

    stats.ReceiveDamage(100, DamageType::Falling, EntityId{});
    Until([] { return UIManager::Instance().IsOpen(PanelType::DeathPanel); });
    EXPECT_EQ(Screen::TextOf("DeathPanel(Clone)/KeepsThings"), "You keep your things.");
    // The panel stays through Escape, and a tap in its first moments lands on the button but is
    // ignored. After a second the same tap brings the player back with full health.
    Screen::Escape();
    ASSERT_TRUE(Screen::Tap("OkButton"));  // still meant for whoever killed him
    EXPECT_TRUE(UIManager::Instance().IsOpen(PanelType::DeathPanel));
    Screen::Wait(1);
    ASSERT_TRUE(Screen::Tap("OkButton"));
    Until([] { return Screen::Shows("Stats/Health"); });
    EXPECT_FLOAT_EQ(Filled("Stats/Health"), 1);
}

TEST_F(Hud, EffectsAreListedWhileTheyLast) {
    EXPECT_FALSE(Screen::Shows("PotionsButton"));
    Player().PlayerMob().Effects()->AddPotion(PotionSet::GetPotion(PotionType::Haste, 2, false, 40));
    ASSERT_TRUE(Screen::Tap("PotionsButton"));
    EXPECT_EQ(Screen::TextOf("EffectBanner(Clone)/Name"), "Quick Hands 2");
    // Outlasts the 40 the potion was given. The banner goes while the list is open, and the button
    // for the list goes once the HUD is back.
    Ticks(60);
    EXPECT_FALSE(Screen::Shows("EffectBanner(Clone)"));
    Screen::Escape();
    EXPECT_FALSE(Screen::Shows("PotionsButton"));
    // Ticks are turned into seconds at 20 a second and not cut off: 1196 is 59.8 s and reads as a
    // full minute, 1900 is 95 s.
    EXPECT_EQ(EffectBanner::GetTime(1196), "1:00");
    EXPECT_EQ(EffectBanner::GetTime(1900), "1:35");
}

TEST_F(Hud, HitMarkersPointToTheAttackerAndAreUsedAgain) {
    Engine::Transform& facingNorth = Engine::SceneObject::Create("Body")->GetTransform();
    // A new transform is not rotated and looks along positive z, so a hit along negative x is a
    // quarter turn away. The height of 0.5 must not change the angle.
    EXPECT_NEAR(DamageIndicator::GetHitAngle(facingNorth, {-1, 0.5f, 0}), 90, 0.01f);
    auto hit = std::make_shared<DamagePanelOptions>();
    hit->Player = &Player();
    // The second hit comes 0.1 s after the first, whose marker is still in use, so another is
    // made. After 1.2 s both are free and the third hit takes one of them; without reuse there
    // would be three.
    for (float pause : {0.1f, 1.2f, 0.1f}) {
        UIManager::Instance().Show(PanelType::DamagePanel, hit);
        Screen::Wait(pause);
    }
    EXPECT_EQ(Engine::Scenes::FindAll<DamageIndicator>().size(), 2u);
}

class CreativeHud : public Hud {
protected:
    CreativeHud() : Hud(GameType::Creative) {}
};

TEST_F(CreativeHud, HasNineSlotsNoBarsAndButtonsThatFoldAway) {
    EXPECT_TRUE(Screen::Shows("Slots/Slot8"));
    EXPECT_FALSE(Screen::Shows("Stats/Health"));
    ASSERT_TRUE(Screen::Tap("CameraViewButton"));
    EXPECT_EQ(Locator().GameSettings()->CamType(), 1);
    ASSERT_TRUE(Screen::Tap("StateToggle"));
    // Gives the buttons time to fold away. The menu button has to remain, since the others are out
    // of reach by then.
    Screen::Wait(1.1f);
    EXPECT_FALSE(Screen::Shows("CameraViewButton"));
    EXPECT_TRUE(Screen::Tap("TopRight/MenuButton"));
}

}  // namespace Vantor::Cubora
