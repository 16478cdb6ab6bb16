/*
 * Drives the snowball fight from both sides, as the player at the screen and as the server with a
 * rival, and reads the outcome from the interface. Join and Room().Start() get a round going and a
 * hit of 20 ends it for the player. Messages and panels take time to arrive, so checks come after
 * Await or Pass.
 */
#include "minigames/MinigameTest.h"
#include "network/minigames/SnowballFightManager.h"
#include "ui/Panel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

struct SnowballFight : MinigameTest {
    SnowballFight() : MinigameTest(MultiplayerType::SnowballFight) {}
    void MakeMap(WorldData& world) override { world.DropPoints = {{Team::Team_1, At(0, 0, 3)}}; }
};

TEST_F(SnowballFight, ShowsTheLastHitAndTheResults) {
    Join(Rival, "Bramble");
    EXPECT_EQ(Screen::TextOf("Waiting/Text"), "Waiting for players");
    Pictures::Take("Snowball-Waiting");
    Room().Start();
    Await([] { return !Screen::Shows("Waiting"); }, "the start");
    HoldKeys({'w'}, 20);
    Await([] { return Owned(ItemId::Snowball) == 24; }, "snowballs");
    EXPECT_EQ(Owned(ItemId::Snowball), 24);
    Pictures::Take("Snowball-Playing");

    Hit(Rival, 20);
    EXPECT_TRUE(Player().Deceased());
    Await([] { return Screen::Shows("ExitButton"); }, "the results");
    Pictures::Take("Snowball-Results");
    EXPECT_EQ(Screen::TextOf("Own/Status"), "Defeat");
    ASSERT_TRUE(Screen::Tap("ExitButton"));
    ASSERT_TRUE(Screen::Tap("CancelButton")) << "no, the world wasn't liked";
    Until([] { return Locator().MenuInjected(); });
}

TEST_F(SnowballFight, AnOlderServerLeavesThePlacesOfATeamOpen) {
    const std::string places = Screen::TextOf("Teams/Team1/Badge/Counter");
    EXPECT_FALSE(places.ends_with("/0 ")) << places;
    constexpr uint8_t OlderProtocol = 3;
    Server.Say(Me(), InitSnowballFightMessage().Serialize(OlderProtocol));
    // Without this wait the comparison would hold simply because the message hadn't come yet. The
    // counter must keep its earlier text and not fall to one that ends in "/0 ".
    Pass(0.5f);
    EXPECT_EQ(Screen::TextOf("Teams/Team1/Badge/Counter"), places);
}

TEST_F(SnowballFight, TheLastFlightEndsWhenItsHeroLeaves) {
    Join(Rival, "Bramble");
    PlayerDataMessage place;
    const Vector3i near = At(0, 0, 5);
    std::tie(place.PosX, place.PosY, place.PosZ) = std::tuple(float(near.x), float(near.y), float(near.z));
    // Gives the rival a place near the player before the start, so that he can be among those seen
    // when the hit falls.
    Say(Rival, place);
    Room().Start();
    Await([] { return !Screen::Shows("Waiting"); }, "the start");
    Pass(1.5f);  // once a second it is settled who is seen
    Hit(Rival, 20);
    Pass(1);
    // A second after the hit the results are still held back, so the ExitButton at the end is put
    // down to the rival's departure.
    EXPECT_EQ(UIManager::Instance().ActivePanel()->Type(), PanelType::EmptyPanel);
    DisconnectMessage gone;
    gone.UserId = Rival;
    Server.Say(Me(), gone.Serialize(GameServerProtocol));
    Pass(0.5f);
    EXPECT_TRUE(Screen::Shows("ExitButton"));
}

}  // namespace Vantor::Cubora
