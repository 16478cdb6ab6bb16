#include "common/Utils.h"
#include "entities/EntityData.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/texts/Localized.h"
#include "frame/texts/UIElement.h"
#include "items/DropableItem.h"
#include "minigames/MinigameTest.h"
#include "network/minigames/EggWarsManager.h"
#include "player/Backpack.h"
#include "ui/UIManager.h"
#include "ui/hud/HudOptions.h"

namespace Vantor::Cubora {

struct EggWars : MinigameTest {
    EggWars() : MinigameTest(MultiplayerType::EggWars) {
        Server.Rules.RoomSize = 6;
        Server.Rules.Resurrection = 1;
    }

    void MakeMap(WorldData& world) override {
        // The third team is added before the loop, so that it gets an egg as well. It starts as
        // far away as the opponents do, but on the other side.
        world.TeamSpawnPoints[Team::Team_3] = At() - WayToOpponents;
        for (const auto& [team, start] : world.TeamSpawnPoints)
            world.TeamSacredObjectPoints[team] = start + Vector3i(4, 0, 0);
        // It stands two blocks in front of the start but drops its goods right there, so a player
        // who hasn't moved picks them up.
        world.Distributors = {
            {.Id = EntityId::DistributorIron, .Tier = 1, .Position = At(0, 0, 2), .DropPosition = At()}};
    }
    static EggWarsManager& Manager() {
        return dynamic_cast<EggWarsManager&>(*Locator().Network()->MultiplayerManager());
    }
    static bool IsAskedToReconnect() {
        return Screen::TextOf("Window/Message") == Localized(UIElement::ReconnectMessage);
    }
    void Reconnect() {
        Await([] { return IsAskedToReconnect(); }, "the question");
        ASSERT_TRUE(Screen::Tap("OkButton"));
        Await([this] { return Room().Players().at(Me()).Line && Manager().IsConnected(); }, "the new line");
        // What changed during the break arrives after the line itself, so a second is left for it.
        Pass(1);
    }
    // Two others take part, so the game can go on when the player's own team is out, which
    // ABrokenEggEndsTheGameForItsTeam needs.
    void StartGame() {
        Join(Rival, "Bramble");
        Join(Third, "Sorrel");
        Room().Start();
        Await([] { return Manager().IsMinigameInProgress(); }, "the start");
    }
};

TEST_F(EggWars, WhoIsBeatenComesBackWithoutHisThings) {
    Pictures::Take("EggWars-Waiting");
    StartGame();
    Give(ItemId::Dirt, 5);
    Pass(0.5f);
    Pictures::Take("EggWars-Playing");
    EXPECT_EQ(Screen::TextOf("Teams/Team1/Badge/Counter"), "1/2 ");

    // 20 less 5 leaves 15. The next blow of 20 is more than that, and the rest of it must do no
    // harm.
    Hit(Rival, 5);
    Pass(0.5f);
    EXPECT_EQ(Health(), 15);
    EXPECT_EQ(Screen::TextOf("Stats/Health/Bar/Label"), "15/20");
    Pictures::Take("EggWars-Hit");

    Hit(Rival, 20);
    EXPECT_TRUE(Player().Deceased());
    EXPECT_EQ(Owned(ItemId::Dirt), 0);
    // The five have to lie there as one stack, not one by one.
    const auto isHis = [](const auto& item) { return item->ItemId == ItemId::Dirt && item->StackCount() == 5; };
    Await([&] { return std::ranges::any_of(Locator().DropManager()->Items(), isHis); }, "his things on the ground");
    Await([] { return Screen::Shows("Reason"); }, "the reason");
    Pictures::Take("EggWars-Beaten");
    EXPECT_EQ(Screen::TextOf("Reason"), "Bramble defeated you.");
    // The button counts down first and only then shows this word, so the tap has to wait for it.
    Await([] { return Screen::TextOf("RespawnButton") == "Respawn"; }, "the countdown");
    ASSERT_TRUE(Screen::Tap("RespawnButton"));
    Await([] { return !Player().Deceased(); }, "the return");
    Pass(0.5f);
    EXPECT_EQ(Player().CurrentPosWorld(), At());
    EXPECT_EQ(Health(), 20);
    EXPECT_FALSE(Screen::Shows("RespawnButton"));
    Pictures::Take("EggWars-Back");
}

TEST_F(EggWars, WhoGetsHisTeamAfterTheStartStandsAtItsPlace) {
    StartGame();
    // A copy of the greeting that the server keeps for him. It is sent to the client again with
    // another team, as if he had been placed only now.
    HelloMessage hello = Room().Players().at(Me()).Hello;
    const auto expectPlace = [&](Vector3i place) {
        Server.Say(Me(), hello.Serialize(GameServerProtocol));
        Pass(0.5f);
        EXPECT_EQ(Player().CurrentPosWorld(), place);
    };
    hello.Team = Team::Team_2;
    expectPlace(At() + WayToOpponents);
    // The second greeting names the same team as the first. Since nothing is new he must stay
    // three blocks from home, where he stands, and not be put back to the start.
    StandAt(At(3, 0, 0));
    expectPlace(At(3, 0, 0));  // as after a broken line
}

TEST_F(EggWars, WhoFellOutWaitsAtHome) {
    StartGame();
    // Far below the map, so the fall itself beats him without any opponent.
    StandAt({At().x, -20, At().z});
    Await([] { return Screen::Shows("RespawnButton"); }, "the way back");
    Pass(0.5f);
    EXPECT_EQ(Screen::TextOf("Reason"), "You fell too far.");
    // He is taken home while he still waits, so that he doesn't go on falling until he respawns.
    EXPECT_EQ(Player().CurrentPosWorld(), At());
    EXPECT_TRUE(Player().Deceased());
}

// Where he was beaten is where he comes back.
TEST_F(EggWars, WhoIsBackIsSeenBeforeHeMoves) {
    Join(Rival, "Bramble");
    int places = 0;
    // The third player's client counts the places it is told.
    Join(Third, "Sorrel",
         [&](const MessageBytes& message) { places += MessageType(message[1]) == MessageType::PlayerData; });
    Room().Start();
    Await([] { return Manager().IsMinigameInProgress(); }, "the start");
    // The second life is the harder case: he stands exactly where he stood before, so a client
    // that sends only changed places would stay silent.
    for (int life = 0; life < 2; life++) {
        Hit(Rival, 20);
        Await([] { return Screen::TextOf("RespawnButton") == "Respawn"; }, "the countdown");
        Pass(0.5f);
        // Set to zero just before the tap, so that places sent while he was beaten don't count.
        places = 0;
        ASSERT_TRUE(Screen::Tap("RespawnButton"));
        Await([] { return !Player().Deceased(); }, "the return");
        Pass(0.5f);
        EXPECT_GT(places, 0) << life;
    }
}

TEST_F(EggWars, WhoIsBroughtBackWhileHeFallsPlaysOn) {
    StartGame();
    Hit(Rival, 20);
    Await([] { return Player().Deceased(); }, "the death");
    // The server gives him back his life before the fall has ended and without the button. The
    // hotbar shows that the view has returned to play and didn't stay with the fall.
    UpdateHealthMessage life;
    life.UserId = Me();
    life.Health = life.MaxHealth = 20;
    Server.Say(Me(), life.Serialize(GameServerProtocol));
    Await([] { return !Player().Deceased(); }, "the return");
    Await([] { return Screen::Shows("HotbarPanel(Clone)"); }, "the end of the flight");
}

TEST_F(EggWars, ServersMayTalkNonsense) {
    StartGame();
    const auto say = [&](auto message) {
        Server.Say(Me(), message.Serialize(GameServerProtocol));
        Pass(0.3f);
    };
    ShootMessage shot;
    shot.UserId = Rival;
    shot.Item = GameRules::Stack(ItemId::Snowball, 1);
    shot.PosX = Player().TrPosition().x;
    shot.PosY = Player().TrPosition().y + 1;
    shot.PosZ = Player().TrPosition().z;
    // A direction is normally short. This one would throw the ball, or whoever it hits, out of any
    // sensible range.
    shot.DirZ = 1e9f;
    say(shot);

    HitMessage hit;
    hit.UserId = Rival;
    hit.TargetId = Me();
    hit.DirectionX = hit.Damage = std::numeric_limits<float>::quiet_NaN();
    say(hit);
    ExpectErrors(1);
    // One coordinate that is infinite or not a number makes the length so too, so this one check
    // covers all three.
    EXPECT_TRUE(std::isfinite(Player().TrPosition().Length()));

    ReceiveItemMessage gift;
    // Sent twice, as two such counts added together no longer fit into 32 bits.
    gift.Item = GameRules::Stack(ItemId::Air, std::numeric_limits<int32_t>::max());
    for (int i = 0; i < 2; i++) say(gift);

    DropItemMessage drop;
    drop.WorldPos = At(0, 0, -6);
    drop.Item = GameRules::Stack(ItemId::Dirt, 1);
    say(drop);
    const auto isDirt = [](const auto& item) { return item->ItemId == ItemId::Dirt; };
    EXPECT_TRUE(std::ranges::none_of(Locator().DropManager()->Items(), isDirt)) << "it was taken for an own throw";

    // Whatever follows the end, the player keeps the results before him.
    EndGameMessage end;
    end.Results = {{.UserId = Me(), .Team = Team::Team_1, .Reward = 5, .IsWinner = true, .NickName = "Max"}};
    say(end);
    ASSERT_EQ(Screen::TextOf("Own/Status"), "Victory");
    // Its health is left unset, which makes it a death, here one that comes after the game is won.
    UpdateHealthMessage death;
    death.UserId = Me();
    death.MaxHealth = 20;
    say(death);
    BrokenEggMessage broken;
    broken.LosingTeam = Team::Team_1;
    say(broken);
    say(StartGameMessage());
    // A second end, this time with no results at all, must not wipe out the victory already shown.
    end.Results.clear();
    say(end);
    EXPECT_TRUE(Screen::Shows("ExitButton"));
    EXPECT_EQ(Screen::TextOf("Own/Status"), "Victory");
}

TEST_F(EggWars, ADistributorGivesMoreForWhatItGave) {
    const DistributorData& iron = Locator().GameData()->WorldData.Distributors.at(0);
    // The map's data only tells of the distributor. Its body has to be put into the world by hand,
    // or there would be nothing to look at and tap.
    EntityData body;
    body.Init(iron.Id, iron.Position, 180);
    Locator().SpawnManager()->ObligateSpawn(World().GetChunk(iron.Position), body);
    StartGame();
    Await([] { return Owned(ItemId::Iron_Ingot) == 1; }, "the first iron");
    // The server has to hear of the iron, since it is the one that decides whether the upgrade is
    // paid for.
    Manager().OnItemShopItemAdded(*Give(ItemId::Iron_Ingot, 20));
    LookAt(Utils::ToV3(iron.Position));
    Pass(0.2f);
    ASSERT_TRUE(Screen::Tap("ActionButton"));
    Pass(0.2f);
    EXPECT_EQ(Screen::TextOf("Window/Info"), "Level 1: Iron Ingot ×1 every 2 s");
    ASSERT_TRUE(Screen::Tap("UpgradeButton"));
    // Iron keeps falling while the test runs, so the exact rest isn't known, only that something
    // was paid.
    EXPECT_LT(Owned(ItemId::Iron_Ingot), 20);
    Pass(1);
    ASSERT_TRUE(Screen::Tap("ActionButton"));
    Pass(0.2f);
    EXPECT_EQ(Screen::TextOf("Window/Info"), "Level 2: Iron Ingot ×2 every 2 s");
}

TEST_F(EggWars, OnlyOneMatePaysForATier) {
    StartGame();
    // The distributor is taken from the room at the time of the call, so the message carries the
    // tier that is valid then.
    const auto upgradeBy = [this](int64_t user) {
        UpgradeDistributorMessage upgrade;
        upgrade.Distributor = Room().Map().Distributors.at(0);
        Say(user, upgrade);
    };
    Manager().OnItemShopItemAdded(*Give(ItemId::Iron_Ingot, 60));
    auto offer = std::make_shared<UpgradeDistributorPanelOptions>();
    offer->Player = &Player();
    offer->DistributorData = Room().Map().Distributors.at(0);
    UIManager::Instance().Show(PanelType::UpgradeDistributorPanel, offer);
    Pass(0.2f);
    EXPECT_EQ(Screen::TextOf("Window/Info"), "Level 1: Iron Ingot ×1 every 2 s");
    upgradeBy(Third);
    EXPECT_EQ(Screen::TextOf("Window/Info"), "Level 2: Iron Ingot ×2 every 2 s");

    // Both pay before the server answers.
    UpgradeDistributorMessage upgrade;
    // This one is made while the tier is 2, the same that the player's panel shows, so both ask
    // for the same step.
    upgrade.UserId = Third;
    upgrade.Distributor = Room().Map().Distributors.at(0);
    const int before = Owned(ItemId::Iron_Ingot);
    ASSERT_TRUE(Screen::Tap("UpgradeButton"));
    EXPECT_EQ(Owned(ItemId::Iron_Ingot), before - 40);
    // Handed to the room directly and not sent over a line, so it gets in before the player's own
    // request. His then comes too late, and the 40 he paid must come back. More may have dropped
    // by then, hence at least the old number.
    Room().Hear(Third, upgrade.Serialize(GameServerProtocol));
    Await([&] { return Owned(ItemId::Iron_Ingot) >= before; }, "his iron");
    // One step from 2 to 3, not two, although both had asked.
    EXPECT_EQ(Room().Map().Distributors.at(0).Tier, 3);
}

TEST_F(EggWars, AnOfferFollowsTiersThatRoseWhileTheLineWasBroken) {
    StartGame();
    auto offer = std::make_shared<UpgradeDistributorPanelOptions>();
    offer->Player = &Player();
    // The panel opens with tier 1 and is left open through the whole break.
    offer->DistributorData = Room().Map().Distributors.at(0);
    UIManager::Instance().Show(PanelType::UpgradeDistributorPanel, offer);
    Server.Cut(Me());
    Await([] { return IsAskedToReconnect(); }, "the question");
    UpgradeDistributorMessage upgrade;
    upgrade.Distributor = Room().Map().Distributors.at(0);
    // He can't hear of this, as his line is cut. The new tier can only reach the open panel
    // through what he is told on his return.
    Say(Third, upgrade);
    Reconnect();
    EXPECT_EQ(Screen::TextOf("Window/Info"), "Level 2: Iron Ingot ×2 every 2 s");
}

TEST_F(EggWars, APurchaseThatDoesntFitLiesThereOnce) {
    StartGame();
    // The iron has to come first, as the swords then fill each free place. The purchase takes 4 of
    // the 20, so the iron keeps its place and none becomes free for the arrows.
    Give(ItemId::Iron_Ingot, 20);
    while (Player().Backpack().GetFreeId() >= 0) Give(ItemId::Diamond_Sword);
    auto shop = std::make_shared<ItemShopPanelOptions>();
    shop->Player = &Player();
    shop->Items = std::make_shared<const std::vector<ShopItem>>(
        1, ShopItem{.ItemId = ItemId::Arrow, .Count = 16, .Price = 4, .CurrencyItemId = ItemId::Iron_Ingot});
    UIManager::Instance().Show(PanelType::ItemShopEggWarsPanel, shop);
    Pass(0.2f);
    ASSERT_TRUE(Screen::Tap("BuyButton"));
    const auto areArrows = [](const auto& item) { return item->ItemId == ItemId::Arrow; };
    Await([&] { return std::ranges::count_if(Locator().DropManager()->Items(), areArrows) == 1; }, "the arrows");
    // Arrows that lie on the ground must not also be in the server's list of what he owns.
    EXPECT_EQ(Room().Players().at(Me()).Count(ItemId::Arrow), 0) << "a new line would give them to him once more";
}

TEST_F(EggWars, ABrokenEggEndsTheGameForItsTeam) {
    StartGame();
    Give(ItemId::Dirt, 5);
    // He is beaten while the egg still stands, so at first he may expect to come back. Breaking it
    // afterwards has to take that away.
    Hit(Rival, 20);
    ASSERT_TRUE(Player().Deceased());
    SetBlockMessage dug;
    dug.WorldPos = Room().Map().Eggs.at(Team::Team_1);
    // The block that takes the egg's place holds nothing but default data.
    dug.CurrentBlock.BlockData.emplace();
    Say(Rival, dug);
    Await([] { return Screen::Shows("OkButton"); }, "the death panel");
    Pictures::Take("EggWars-Broken");
    EXPECT_EQ(Screen::TextOf("Message"), "Red team destroyed your egg!");
    EXPECT_FALSE(Screen::Shows("RespawnButton"));
    // A little longer than the resurrection time of 1, so a return that was wrongly still under
    // way would have happened by now.
    Pass(1.1f);
    ASSERT_TRUE(Screen::Tap("OkButton"));
    Pass(0.5f);
    EXPECT_TRUE(Player().Deceased());
    EXPECT_TRUE(Body().InSoarState());

    const auto listed = [] { return Screen::TextOf("Teams/Team1/Badge/Counter"); };
    // Nobody is left of the two places. After the new line it must read the same, though greeting
    // a player normally counts him in.
    EXPECT_EQ(listed(), "0/2 ");
    Server.Cut(Me());
    Reconnect();
    EXPECT_EQ(listed(), "0/2 ") << "he was greeted again, but is still out";
    EXPECT_TRUE(Body().InSoarState());
}

}  // namespace Vantor::Cubora
