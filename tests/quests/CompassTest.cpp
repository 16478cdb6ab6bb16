/*
 * Checks where the marks on the compass strip stand as the player turns, travels, dies and meets
 * others. The tests change the player's record, the portals or the list of players, stand the
 * player somewhere known, and read a mark back through Angle as degrees from the middle of the
 * strip. A mark that isn't shown reads as Hidden, so presence and position go through the same
 * comparisons. LetDown has to run before marks are read.
 */
#include "QuestTest.h"
#include "engine/ui/Canvas.h"
#include "support/IdlePlayer.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/map/CompassMarker.h"
#include "world/processes/PortalManager.h"

namespace Vantor::Cubora {

namespace {

class Compass : public QuestTest {
protected:
    // Hidden lies far outside the 90 degrees the strip reaches to either side, so it can't pass
    // for a real angle within the tolerance Noticed.
    static constexpr float Hidden = 999, Noticed = 2;

    static void LetDown() {
        UIManager::Instance().GetPanel(PanelType::PopUpNotificationPanel)->Close(false);
        ASSERT_TRUE(Screen::Tap("CompassToggle"));
        Screen::Wait(2);
    }
    // Takes the portal by value, so the data stays whole whatever happens to the manager's list on
    // the way. The journey counts as over once the dimension has changed, the player has left the
    // entering state and the loading screen is gone.
    void TravelThrough(PortalData portal) {
        StandAt(portal.Corners[0]);
        Until([&] { return Record().DimensionType != portal.DimensionType && !Player().IsEnteringPortal(); });
        Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
        Ticks(20);
    }
    // In degrees from the middle of the strip.
    static float Angle(const Engine::SceneObject& sign) {
        const auto icon = sign.GetComponent<Engine::Image>();
        // A sign with an Image is hidden by disabling that image, one without by a horizontal
        // scale of zero, so both forms have to be asked.
        if (icon ? !icon->Enabled() : sign.GetTransform().LocalScale().x == 0) return Hidden;
        // The whole width of the strip stands for 180 degrees: a sign a quarter of the width right
        // of the middle reads 45.
        return sign.GetRectTransform()->AnchoredPosition().x * 180 /
               Engine::Scenes::Find("Compass/Strip")->GetRectTransform()->Width();
    }
    static float Angle(const std::string& name) { return Angle(*Engine::Scenes::Find("Compass/Strip/" + name)); }
};

TEST_F(Compass, LettersAndHomeFollowTheHeading) {
    LetDown();
    Record().RespawnPosition = At(-500);
    // An angle is the bearing minus the heading, brought into -180 to 180. Home lies to the west
    // at 270, so heading 200 gives 70. At heading 45 west would be at -135: the letter disappears
    // beyond 90, while the home mark stops at the end of the strip, at -90.
    const std::array<float, 6> cases[] = {
        // heading, north, east, south, west, home
        {45, -45, 45, Hidden, Hidden, -90},
        {200, Hidden, Hidden, -20, 70, 70},
        {300, 60, Hidden, Hidden, -30, -30},
        {100, Hidden, -10, 80, Hidden, 90},
    };
    for (const auto& row : cases) {
        StandAt(At(), row[0]);
        size_t column = 1;
        for (std::string name : {"North", "East", "South", "West", "Spawn"})
            EXPECT_NEAR(Angle(name), row[column++], Noticed) << name << " at " << row[0];
    }
    // The last row's heading of 100 still holds here, so home is 170 degrees away and its mark
    // sits at the end of the strip.
    EXPECT_NEAR(Engine::Scenes::Find("Strip/Spawn")->GetComponent<Engine::Image>()->GetColor().a, 0.75f, 0.01f);
    for (std::string name : {"Portal", "Quest", "Death"}) EXPECT_EQ(Angle(name), Hidden) << name;

    ASSERT_TRUE(Screen::Tap("CompassHideButton"));
    Screen::Wait(2);
    EXPECT_FALSE(Engine::Scenes::Find("TopCenter/Compass")->GetComponent<Engine::Canvas>()->Enabled());
}

TEST_F(Compass, TheGoalOfAJourneyShowsUntilItIsReached) {
    // Clearing the low four bits rounds down to a multiple of 16, the corner of a chunk, for
    // negative values too: 37 becomes 32 and -5 becomes -16.
    const Vector3i goal(At(32).x & ~15, At().y, At().z & ~15);
    SkipTo(31, {ConditionType::GoToPosition, 0, 0, {}, {goal.x, goal.z}});
    LetDown();
    // The middle of the goal is 8 blocks in on both axes. From here it lies 28 blocks due east, at
    // bearing 90, so heading 60 leaves 30; aiming at the corner would give another angle.
    StandAt(goal + Vector3i(-20, 0, 8), 60);
    EXPECT_NEAR(Angle("Quest"), 30, Noticed) << "it leads into the middle";
    Picture("compass");
    Record().DimensionType = DimensionType::Nether;
    StandAt(goal);
    StandAt(goal + Vector3i(1, 0, 0));
    EXPECT_EQ(ActiveId(), 31) << "the same place of the other dimension";
    Record().DimensionType = DimensionType::Upper;
    StandAt(goal);
    ASSERT_TRUE(Screen::Tap("OktButton"));
    EXPECT_EQ(Angle("Quest"), Hidden);
}

TEST_F(Compass, ADeathIsMarkedWhereItWasOrAtThePortalThatLeadsThere) {
    LetDown();
    StandAt(At(10, 0, 10));
    Body().ProduceImpact(1000, {}, nullptr, DamageType::Falling, nullptr);
    Until([] { return IsOpen(PanelType::DeathPanel); });
    Screen::Wait(3);
    ASSERT_TRUE(Screen::Tap("OkButton"));
    Until([] { return IsOpen(PanelType::PlayerHUDPanel); });
    StandAt(At());
    EXPECT_NEAR(Angle("Death"), 45, Noticed);

    PortalManager& portals = *Locator().PortalManager();
    // Moving the recorded death to the other dimension makes the mark turn to the portal added
    // next, from 45 on the right to -45 on the left.
    Record().LastDeathData.DimensionType = DimensionType::Nether;
    portals.AddPortal({.Position = At(-10, 0, 10)});
    Ticks(1);
    EXPECT_NEAR(Angle("Death"), -45, Noticed);
    portals.RemovePortal(At(-10, 0, 10), DimensionType::Upper);
}

TEST_F(Compass, BeyondAPortalItPointsToTheWayBack) {
    LetDown();
    // Stands in for a real death, so that there is one to mark when the player comes back at the
    // end.
    Record().LastDeathData.DeathCount = 1;
    for (int x = 0; x < 4; x++)
        for (int y = 0; y < 5; y++)
            if (x % 3 == 0 || y % 4 == 0) Put(At(x, y - 1, 3), BlockData(ItemId::Obsidian));
    PortalManager& portals = *Locator().PortalManager();
    ASSERT_TRUE(portals.ActivatePortal(At(1, 0, 3)));
    Ticks(2);

    TravelThrough(portals.Portals().at(0));
    const PortalData partner = portals.Portals().at(1);
    StandAt(partner.PlayerPosition + Vector3i(-20, 0, -20));
    // The way back is 20 blocks off on both axes, hence 45. The tolerance is wider because the
    // mark needn't aim at the exact cell where the player arrives.
    EXPECT_NEAR(Angle("Portal"), 45, 8);
    EXPECT_EQ(std::pair(Angle("Death"), Angle("Spawn")), std::pair(Hidden, Hidden));
    EXPECT_FALSE(Screen::Shows("MapButton"));

    TravelThrough(partner);
    EXPECT_EQ(Angle("Portal"), Hidden);
    EXPECT_TRUE(Angle("Death") != Hidden && Angle("Spawn") != Hidden && Screen::Shows("MapButton"));
}

// A player with a settable name and place, enough for the compass to mark without a connection.
struct Stranger : IdlePlayer {
    std::string Name;
    Engine::Vector3 Place;

    std::string PlayerId() const override { return Name; }
    std::string Nickname() const override { return Name; }
    Engine::Vector3 TrPosition() const override { return Place; }
};

TEST_F(Compass, OfOtherPlayersOnlyTheNearestIsNamed) {
    LetDown();
    StandAt(At());
    Stranger ada, bo;
    ada.Name = "Ada", ada.Place = Player().TrPosition() + Engine::Vector3(30, 0, 30);
    bo.Name = "Bo", bo.Place = Player().TrPosition() + Engine::Vector3(-9, 0, 9);
    IPlayerManager& players = *Locator().Network()->PlayerManager();
    // Bo is announced twice on purpose: a repeated announcement must not give him a second marker,
    // so two are expected below.
    for (Stranger* other : {&ada, &bo, &bo}) players.OnPlayerAdded.Raise(other);
    Ticks(1);
    const auto markers = Engine::Scenes::Find("Compass/Strip")->GetComponentsInChildren<CompassPlayerViewer>();
    ASSERT_EQ(markers.size(), 2u);
    EXPECT_NEAR(Angle(markers[0]->GetObject()), 45, Noticed);
    // Bo is about 13 blocks away and Ada about 42, so the name goes to Bo although Ada came first.
    EXPECT_EQ(Screen::TextOf("Nick"), "Bo");
    Picture("compass-players");

    players.OnPlayerRemoved.Raise(&bo);
    Ticks(1);
    EXPECT_EQ(Angle(markers[1]->GetObject()), Hidden);
    EXPECT_EQ(Screen::TextOf("Nick"), "Ada");
    // Both players are local variables, so Ada too is reported gone before she goes out of scope.
    players.OnPlayerRemoved.Raise(&ada);
}

}  // namespace

}  // namespace Vantor::Cubora
