/*
 * Plays the game, or calls the analytics controllers directly, and compares the lines that arrive
 * at two recorded services: events with named parameters at one, reports made of words joined by
 * colons at the other. Reading Events or Reports takes the matching lines out of the record, so
 * each check covers only what came since the last read. The two table tests therefore empty the
 * record before their first row. Counters inside the controllers are not reset between rows, so
 * the order of the rows matters to the sequence numbers.
 */
#include <gmock/gmock.h>

#include "entities/ai/IDropManager.h"
#include "items/CatalogueItems.h"
#include "network/webapi/records/CoinRecords.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "services/analytics/StatisticsController.h"
#include "support/PlayTest.h"
#include "support/RecordedAnalytics.h"
#include "support/Screen.h"
#include "world/blocks/DropSet.h"
#include "world/storage/CountBlocksData.h"

namespace Vantor::Cubora {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::MatchesRegex;
using testing::SizeIs;

class PlayedEvents : public PlayTest {
protected:
    using Lines = RecordedAnalytics::Lines;
    // The action may send several lines, and told lists them in the order of sending. An empty
    // list means that the action must send nothing.
    struct Case {
        std::function<void()> action;
        Lines told;
    };

    void SetUp() override {
        PlayTest::SetUp();
        // The tests call this controller directly, so they wait here until it is ready to send.
        Until([] { return Mobile().Inited(); });
    }
    static FirebaseAnalyticsController& Mobile() { return FirebaseAnalyticsController::Instance(); }
    static GameAnalyticsController& Design() { return GameAnalyticsController::Instance(); }
    // Gives a fresh clone each time, so a test can change the item, as with the enchanted sword,
    // without touching the catalogue.
    static std::shared_ptr<Item> Some(ItemId id, int count = 1) { return Utils::GetItemClone(id, 0, count); }
    static GameData WorldOf(MultiplayerType type) {
        GameData game;
        // The reports name this world "Arena", without the tail that begins at the dollar sign.
        // The shared id 77 is what appears as the world id in events about shared worlds.
        game.WorldData.WorldName = "Arena$3";
        game.WorldData.MultiplayerType = type;
        game.WorldData.SharedInfo.UniqeId = "77";
        game.WorldData.SharedInfo.Likes = 4;
        return game;
    }

    RecordedAnalytics Recorded;
};

TEST_F(PlayedEvents, ASessionOfPlayArrivesAtBothServices) {
    // Sizes and times differ from run to run, so the pattern asks only for digits there and fixes
    // all other words.
    EXPECT_THAT(Recorded.Events("World_Loaded"),
                ElementsAre(MatchesRegex(
                    "World_Loaded World_Id=0 Game_Type='Survival' World_Size=[0-9]+ Chunks_Count=[0-9]+ "
                    "Time_Spent=[0-9]+ World_Type='Flat' Skin_Id=0 Skin_Gender='Male' Result='Completed'")));
    EXPECT_EQ(Recorded.SessionId, 0);

    // The ore has to be mined by the player for the coal to count as mined. The pickaxe is given
    // first, and the button is held until the block has turned to air.
    Put(At(0, 0, 2), BlockData(ItemId::Coal_Ore));
    Give(ItemId::Iron_Pickaxe);
    StandAt(At());
    LookAt(At(0, 0, 2));
    HoldUntil([] { return World().GetBlockData(At(0, 0, 2)).ItemId() == ItemId::Air; });
    // Feather and chest are dropped straight into the world, with no animal and no broken chest.
    // They stand for the other two sources: the feather is told as hunting, the chest as other.
    Locator().DropManager()->DropItem(At(0, 0, 2), Some(ItemId::Feather, 3));
    Locator().DropManager()->DropItem(At(0, 0, 2), Some(ItemId::Chest));
    Ticks(40);
    // Walks forward over the drops, then leaves time for them to be picked up.
    HoldKeys({'w'}, 20);
    Ticks(20);
    EXPECT_THAT(Recorded.Reports("Mined"), ElementsAre("Mined Ore : Coal_Ore"));
    // The report about the ore is sent at once, but picked up items are gathered first. None has
    // been told by now; all are there after the 1201 ticks that follow.
    EXPECT_THAT(Recorded.Events("Mining"), IsEmpty());
    Ticks(1201);
    const Lines picked = Recorded.Events("Mining");
    const std::string mining = "Mining Game_Type='Survival' World_Id=0 Item_Name=";
    // Contains leaves the order of the items open. A stack makes one line with its count, as with
    // the three feathers.
    EXPECT_THAT(picked, Contains(mining + "'Coal' Item_Count=1 Item_Source='Mining'"));
    EXPECT_THAT(picked, Contains(mining + "'Feather' Item_Count=3 Item_Source='Hunting'"));
    EXPECT_THAT(picked, Contains(mining + "'Chest' Item_Count=1 Item_Source='Other'"));
    EXPECT_THAT(Recorded.Events("Ping"), ElementsAre("Ping Game_Type='Survival' World_Id=0"));

    // A fall from sixty blocks up is deadly, and the panel shows that the death has been dealt
    // with.
    StandAt(At(0, 60, 0));
    Until([] { return Screen::Shows("DeathPanel(Clone)"); });
    // The filter "Death" also finds the event Death_Reason. It is the first death from this cause,
    // hence the sequence number 1.
    EXPECT_THAT(Recorded.Events("Death"),
                ElementsAre("Death_Reason Game_Type='Survival' World_Id=0 World_Name='CustomName' "
                            "DeathType='Falling' Reason_Name='Falling' Sequence_Number=1"));
    EXPECT_THAT(Recorded.Reports("Death"), ElementsAre("Death info : Player dead : Death reason - Falling"));

    // Closing ends the session and brings out the reports that sum it up. The report of the death
    // itself was taken out above, so only the two closing ones are left under "Death".
    Close();
    EXPECT_THAT(Recorded.Reports("Death"), ElementsAre("Death info : Play after death: No = 1",
                                                       MatchesRegex("Death info : Death time: [0-9]+ - [0-9]+")));
    // Times are told as ranges of minutes rather than exact values, so small differences in
    // running time do not change these lines.
    EXPECT_THAT(Recorded.Reports("Session metrics"),
                ElementsAre("Session metrics : Session time : 1 - 2 min : AdShowsCount = 0",
                            "Session metrics : Session game time: 1 - 2 min : DayTimePercent = 100",
                            "Session metrics : Session pure game time : 1 - 2 min"));
    // Only the number of these lines is fixed here, not their wording.
    EXPECT_THAT(Recorded.Reports("First session"), SizeIs(6));
}

// Values are cut or derived on their way into an event. A world of 123456 is told as 123 and a
// time of 4.9 as 4, both cut down, not rounded. A blueprint of 200 blocks with 50 left is told as
// 75 percent completed, from 150 of 200. A blueprint id that is not a number becomes -1, and an
// empty type or result becomes 'null'. A trade with one payment still fills the second place, with
// 'None' and 0.
TEST_F(PlayedEvents, EventsCarryTheirParametersInOrder) {
    FirebaseAnalyticsController& m = Mobile();
    // Runs of parameters that many events share. They are joined into the expected lines, so a
    // change to their order or wording has to be made here once.
    const std::string here = " Game_Type='Survival' World_Id=0", arena = " World_Id=0 World_Name='CustomName'";
    const std::string plan = " Blueprint_Type='Huts' Blueprint_Id=12" + here;
    const auto sword = Some(ItemId::Iron_Sword), emeralds = Some(ItemId::Emerald, 3);
    // The enchantment shows up as 'Sharpness 2' when the sword is enchanted. Renaming the same
    // sword leaves it out.
    sword->ItemProperties.Enchantment.Enchantments = {{.Level = 2, .EnchantmentType = EnchantmentType::Sharpness}};
    // Crafting, shop and potion events name an item by its description, so the expected text is
    // read from the item. Trades, purchases and enchanting use the name of the id, as in
    // 'Iron_Sword'.
    const std::string apple = Some(ItemId::Apple)->GetDescription();
    // Only the result varies between the calls, which leaves the count of attempts as the thing
    // under test.
    auto fish = [&](ResultType result) { m.SendFishing(nullptr, result, 0, FishingLootType::None); };
    // Attempts run on after a failure and begin again after a cancel or a reset. The calls fail,
    // cancel, fail, reset, fail therefore give 1, 2, 1 and 1.
    auto fished = [&](const char* result, int attempts) {
        return fmt::format("Fishing{} Result='{}' Experience=0 Loot_Type='None' Attempts={}", here, result, attempts);
    };
    // clang-format off
    const Case cases[] = {
        {[&] { m.SendTutorialStepFinished("Jump", 4, "Skip"); }, {"Tutorial Step_Id='Jump' Game_Type='Survival' Time_Spent=4 Result='Skip'"}},
        {[&] { m.SendSettingsChange("Volume", 100, 50, "Game"); },
         {"Settings_Change Scene_Name='GameUI' Game_Type='Survival' Setting_Section='Game' Setting_Name='Volume' Value_Old=100 Value_New=50"}},
        {[&] { m.SendWorldDownload(WorldOf(MultiplayerType::EggWars), "New", 123456, 4.9f, "Failed", 2); },
         {"World_Download Game_Type='Egg_Wars' Category='New' World_Size=123 World_Id=77 Likes=4 Downloads=0 Time_Spent=4 Result='Failed' Players_Online=2 World_Type='Endless'"}},
        {[&] { m.SendWorldDeleted(WorldOf(MultiplayerType::None)); },
         {"World_Deleted World_Id=77 Game_Type='Shared_World' Likes=4 Downloads=0 World_Type='Endless'"}},
        {[&] { m.SendWorldUploaded(WorldOf(MultiplayerType::None), 2, "Completed"); },
         {"World_Upload World_Id=77 Game_Type='Shared_World' Time_Spent=2 Result='Completed' World_Type='Endless'"}},
        {[&] { m.SendWorldCreated(GameData(), CreateWorldSource::Created_User); },
         {"World_Created Game_Type='Survival' World_Type='Endless' Difficulty_Level='Peaceful' Always_Day=0 Created_Source='Created_User'"}},
        {[&] { m.SendCoinsSpentSkin(30, 5, true); }, {"Coins_Spent Game_Type='Survival' Amount=30 Purchase_Type='Skin' Purchase_Id=5 Skin_Gender='Female'"}},
        {[&] { m.SendCoinsSpentItem(9, *Some(ItemId::Apple), "Misc"); },
         {fmt::format("Coins_Spent Game_Type='Survival' Amount=9 Purchase_Type='SurvivalShop' Purchase_Id={} Shop_Section='Misc' Item_Name='{}'", int(ItemId::Apple), apple)}},
        {[&] { m.SendCoinsSpentBlueprint(50, "abc", BlueprintPurchaseType::InstantBuild); },
         {"Coins_Spent Game_Type='Survival' Amount=50 Purchase_Type='Blueprint' Purchase_Id=-1 Item_Name='InstantBuild'"}},
        {[&] { m.SendBannerShow(), m.SendBannerClick(); },
         {"Banner_impression Game_Type='Survival' Sequence_number=1", "Banner_Click Game_Type='Survival' Sequence_number=2"}},
        {[&] { m.SendCraft(Some(ItemId::Apple).get(), CraftType::Furnace, 1, ItemId::Coal, "Completed"); },
         {"Craft" + here + " Item_Name='" + apple + "' Item_Type='Food' Craft_Type='Furnace' Experience=1 Fuel='Coal' Result='Completed'"}},
        {[&] { m.SendCraft(nullptr, CraftType::Brewing_Stand, 0, {}, "Cancel"); }, {"Craft" + here + " Craft_Type='Brewing_Stand' Experience=0 Result='Cancel'"}},
        {[&] { m.SendEnchanting(*sword, "Anvil", ItemActionType::Enchant, 3, 0), m.SendEnchanting(*sword, "Anvil", ItemActionType::Rename, 1, 0); },
         {"Enchanting" + here + " Utility_Block='Anvil' Action_Type='Enchant' Item_Name='Iron_Sword' Enchanting_Name_1='Sharpness 2' Experience=3 Lapis_Lazuli=0",
          "Enchanting" + here + " Utility_Block='Anvil' Action_Type='Rename' Item_Name='Iron_Sword' Experience=1 Lapis_Lazuli=0"}},
        {[&] { m.SendPlayerDeath(DamageType::Blast, ToString(EntityId::Creeper)), m.SendPlayerDeath(DamageType::Blast, "Blast"), m.SendPlayerDeath(DamageType::Blast, "Blast"); },
         {"Death_Reason" + here + " World_Name='CustomName' DeathType='Mob' Reason_Name='" + ToString(EntityId::Creeper) + "' Sequence_Number=1",
          "Death_Reason" + here + " World_Name='CustomName' DeathType='Blast' Reason_Name='Blast' Sequence_Number=1",
          "Death_Reason" + here + " World_Name='CustomName' DeathType='Blast' Reason_Name='Blast' Sequence_Number=2"}},
        {[&] { fish(ResultType::Fail), fish(ResultType::Cancel), fish(ResultType::Fail), m.ResetFishingCounter(), fish(ResultType::Fail); },
         {fished("Fail", 1), fished("Cancel", 2), fished("Fail", 1), fished("Fail", 1)}},
        {[&] { m.SendMobTame(EntityId::Horse, nullptr, ResultType::Success); }, {"Tame_Animal" + here + " Animal_Name='Horse' Item_Used='None' Attempts=1 Result='Success'"}},
        {[&] { m.SendTradeBuy(EntityId::Trader, {emeralds}, *sword, 2), m.SendTradeSell(EntityId::Trader, *sword, *emeralds, 1); },
         {"Trade_Buy" + here + " Trader_Name='Trader' Spent_1='Emerald' Spent_Amount_1=3 Spent_2='None' Spent_Amount_2=0 Received='Iron_Sword' Received_Amount=1 Available_Trade=2",
          "Trade_Sell" + here + " Trader_Name='Trader' Spent='Iron_Sword' Spent_Amount=1 Received='Emerald' Received_Amount=3 Available_Trade=1"}},
        {[&] { m.SendTransport(EntityId::Boat, TransportType::Controlled); }, {"Transport" + here + " Transport_Type='Controlled' Transport_Name='Boat'"}},
        {[&] { m.UpdateSpawnCounter(EntityId::Pig), m.UpdateSpawnCounter(EntityId::Pig), m.SendSpawnEntities(), m.SendSpawnEntities(); },
         {"Spawn_Entity Game_Type='Survival' Mob_Name='Pig' Amount=2 All_Amount=2"}},
        {[&] { m.SendSnowballStart(4, "Team_1", 2, false, -1), m.SendSnowballFinish(MinigameResult::Left, 60, 1, 2, 3, 4, 5, 6, "Team_1"); },
         {"SB_Start" + arena + " Users_Start=4 Team='Team_1' Sequence_Number=1 Skin_Id=2 Skin_Gender='Male' Wait_Time=-1",
          "SB_End" + arena + " Result='Left' Time_Spent=60 SnowBall_Collect=1 Accuracy=2 SnowBall_Used=3 Users_Finish=4 Potion_Collect=5 Potion_Used=6 Team='Team_1'"}},
        {[&] { m.SendWarsStart(8, "Team_2", 1, true, 9, 2, MultiplayerType::BedWars), m.SendWarsFinish(MinigameResult::Win, 7, 1, 2, 3, 4, "Team_2", MultiplayerType::EggWars); },
         {"BW_Start" + arena + " Users_Start=8 Team='Team_2' Sequence_Number=1 Skin_Id=1 Skin_Gender='Female' Wait_Time=9 Users_In_Team=2",
          "EW_Finish" + arena + " Result='Win' Time_Spent=7 Iron_Collect=1 Gold_Collect=2 Diamond_Collect=3 Users_In_Team=4 Team='Team_2'"}},
        {[&] { m.SendWarsPurchases(*sword, ItemId::Diamond, 2, MultiplayerType::EggWars), m.SendWarsQuit(WarsQuitStatus::ByMenu, 5, MultiplayerType::Spectator); },
         {"EW_Purchases" + arena + " Item_Type='Weapon' Item_Name='Iron_Sword' Currency='Diamond' Price=2",
          "Spectator_Exit World_Name='CustomName' Exit_Type='ByMenu' Time_Spent=5"}},
        {[&] { m.SendWarsPotionUsed(*Some(ItemId::Apple), MultiplayerType::BedWars), m.SendWarsTraderUpgrade(2, "Team_1", ItemId::Diamond, 3, 20, MultiplayerType::BedWars); },
         {"BedWars_Potion_Used" + arena + " Potion_Name='" + apple + "' Amount=1 Sequence_Number=1",
          "BW_Trader_Up" + arena + " Users_In_Team=2 Team='Team_1' Trader_Type='Diamond' Level=3 Resources_Spent=20 Sequence_Number=1"}},
        {[&] { m.SendBlueprintBuildFinish("Huts", "12", 200, 50, "Buy", 30); },
         {"Blueprint_Build_Finish" + plan + " Number_Of_Blocks=200 Finish_Type='Buy' Completed=75 Coins_Spent=30 World_Type='Flat'"}},
        {[&] { m.SendBlueprintDeleted("", "abc", {}); }, {"Blueprint_Deleted Blueprint_Type='null' Blueprint_Id=-1" + here + " World_Type='Flat'"}},
        {[&] { m.SendBlueprintUnlocked("Huts", "12", BlueprintUnlockType::Build, 9), m.SendBlueprintDownload("Huts", "12", "", 9), m.SendBlueprintBuildStart("Huts", "12", 9); },
         {"Blueprint_Unlock" + plan + " Unlock_Type='Build' Number_Of_Blocks=9", "Blueprint_Download" + plan + " Result='null' Number_Of_Blocks=9",
          "Blueprint_Build_Start" + plan + " Number_Of_Blocks=9"}},
        {[&] { m.SendBlueprintPlaceStart("Huts", "12", 9), m.SendBlueprintPlaceFinish("Huts", "12", "Cancel", 9); },
         {"Blueprint_Place_Start" + plan + " Number_Of_Blocks=9 World_Type='Flat'", "Blueprint_Place_Finish" + plan + " Result='Cancel' Number_Of_Blocks=9 World_Type='Flat'"}},
        {[&] { m.SetBlueprintMakeStartTime(), Engine::Step(0.25f), m.SetBlueprintMakeStartTime(), Engine::Step(0.25f), m.SendBlueprintMakeFinish(0, "Cancel"); },
         {"Blueprint_Create" + here + " Number_Of_Blocks=0 Time_Spent=0.5 Result='Cancel' World_Type='Flat'"}},
        {[&] { m.SendFurnitureCreate(nullptr); }, {}},
    };
    // clang-format on
    Recorded.Events();
    // Several rows depend on what their own earlier calls left behind. Showing and clicking a
    // banner share one counter, giving 1 and 2. Deaths are counted by cause: a blast from a
    // creeper is told as a mob's doing with number 1, and the two plain blasts after it are 1 and
    // 2. Two pigs are told together as an amount of 2, and sending again tells nothing because the
    // counter has been emptied. Setting the start time of a blueprint twice keeps the first, so
    // two steps of 0.25 make 0.5.
    for (const Case& row : cases) {
        row.action();
        // The whole list is compared, so a missing line, an extra one or a changed order fails the
        // row. Reading it also clears the record for the next row.
        EXPECT_EQ(Recorded.Events(), row.told);
    }
}

// Numbers and names are shaped before they are joined: day 7 becomes 07, and wool with the data
// value 3 becomes "Wool (3)". A promotion named "{0} {" has to come through unchanged, which shows
// that braces in a name are not taken for places to fill in. Spending 20 coins arrives as a change
// of -20 and is told as 20, while a change of 0 is not told.
TEST_F(PlayedEvents, ReportsAreComposedOfTheirWords) {
    GameAnalyticsController& d = Design();
    // Shared by several rows, and loaded twice in one of them. The second loading repeats the
    // ordinary lines but not the one marked "Distinct".
    const GameData eggs = WorldOf(MultiplayerType::EggWars);
    // The name of the mode follows directly, without a space, as in "MultiplayerEggWars".
    const std::string loaded = "World (actions) : World loaded: World type - Endless : Game type - Multiplayer";
    // clang-format off
    const Case cases[] = {
        {[&] { d.SendRollingRetention(7), d.SendJoystickChanged(true), d.SendItemIsCrafted(ItemId::Wool, uint8_t(3)); },
         {"Rolling retention: Day - 07", "Joystick : True", "Crafted item : Wool (3)"}},
        {[&] { d.SendPromoClosed("{0} {"); }, {"Promo info : Promo closed : {0} {"}},
        {[&] { d.SendWorldLoaded(eggs), d.SendWorldLoaded(eggs); },
         {loaded + "EggWars", "Mode Selected : Modes : EggWars : 77", "Distinct Mode Selected : Modes : EggWars : 77",
          loaded + "EggWars", "Mode Selected : Modes : EggWars : 77"}},
        {[&] { d.SendWorldLoaded(WorldOf(MultiplayerType::Spectator)); }, {loaded + "Spectator : WorldId - 77", "Mode Selected : Worlds : 77"}},
        {[&] { d.SendWarsResult(eggs, MinigameResult::AutoWin, "Red", 2, 3, 4, 5, MultiplayerType::BedWars); },
         {"Bed Wars Result : Users : Red : 2", "Bed Wars Result : AutoWin : Arena", "Bed Wars Result : Collect : Iron : 3",
          "Bed Wars Result : Collect : Gold : 4", "Bed Wars Result : Collect : Diamond : 5", "Bed Wars Result : Autowin : Arena",
          "Bed Wars Result : Users : Red : 2"}},
        {[&] { d.SendSnowballResult(eggs, MinigameResult::Left, "Red", 9, 4, 2), Recorded.Reports("SnowballFight"); },
         {"Distinct Snowball Fight result : Left : Arena", "Distinct Snowball Fight result : SnowBall used : Red : 9",
          "Distinct Snowball Fight result : Users : Red : 2", "Distinct Snowball Fight result : Number of hits : Red : 4"}},
        {[&] { d.SendMobKill("Pig", "Punch", nullptr), d.SendMobKill("Cow", "Punch", nullptr); },
         {"Killed mob: Survival : Punch : Pig", "Killed mob: Survival : None", "Distinct Killed mob : Punch : Pig",
          "Killed mob: Survival : Punch : Cow", "Killed mob: Survival : None"}},
        {[&] { d.SendCoinsCountIsChanged(-20), d.SendCoinsCountIsChanged(0); }, {"Coins amount changed SUM: Spent = 20"}},
        {[&] { d.SendDailyReward({.CurrentDay = 7, .Rewards = {1, 2, 3}}), d.SendDailyReward({.CurrentDay = -1}); },
         {"Daily Reward : Current Day - 7 : Reward Type - 0 : Amount - 3", "Daily Reward : Current Day - -1 : Reward Type - 0 : Amount - 0"}},
        {[&] { d.SendSharedWorldsInfoWindowWorldIdCopied(true), d.SendSharedWorldsInfoWindowWorldIdCopied(false); },
         {"Shared world: WorldInfo: CopyId: Success = 1", "Shared world SUM: WorldInfo: CopyId: Success = 1", "Shared world: WorldInfo: CopyId: Failure = 1"}},
        {[&] { d.SendSharedWorldUploadButton({.worldSelection = true, .loadWorld = true}); }, {"Shared world : UploadButton : WorldSelection : Load"}},
        {[&] { d.SendBlueprintBuildManual(""), d.SendBlueprintBuildInstant("12"); },
         {"Blueprints 2.0 SUM: All: Place: BuildInstantShared: 12 = 1", "Blueprints 2.0 SUM: SP_Survival: Place: BuildInstantShared: 12 = 1"}},
        {[&] { d.SendMiniMapEvent(MiniMapAnalyticsEvent::Open); }, {"MiniMap : OpenInGameType : Survival", "MiniMap : OpenInWorld : Custom"}},
        {[&] { d.SendLocationServiceStatus(true); }, {}},
        {[&] { std::thread([&] { d.SendFurnitureEvent(FurnitureAnalyticsEvent::Build, 12); }).join(); }, {"CustomItems : Build = 12"}},
    };
    // clang-format on
    Recorded.Reports();
    // Lines marked "Distinct" are held back once they have been told. Killing a pig and then a cow
    // by the same means gives one such line, for the pig, although the cow is another mob. A
    // copied world id adds a "SUM" line on success but not on failure.
    for (const Case& row : cases) {
        // Two rows do more than send. The snowball row reads the "SnowballFight" reports itself,
        // which takes them out and leaves only the others to compare. The furniture row sends from
        // a second thread and joins it, so its line is in the record before the comparison.
        row.action();
        EXPECT_EQ(Recorded.Reports(), row.told);
    }
}

// The zombie is picked first but the skeleton more often, so the expected order can only come from
// the counts. Two of the three picks are in the forest, which puts it before the desert.
TEST_F(PlayedEvents, StatisticsTellTheLargestGroupsFirst) {
    StatisticsController statistics;
    statistics.PickEntity(EntityId::Zombie, BiomeId::Forest);
    statistics.PickEntity(EntityId::Skeleton, BiomeId::Desert);
    statistics.PickEntity(EntityId::Skeleton, BiomeId::Forest);
    // Taken with no tick since the controller was made, so the waiting time can be counted from
    // here.
    const int64_t now = Locator().EngineEvents()->Time();
    // One tick short of the interval nothing may be sent; at 1200 all groups are told together,
    // the total first.
    statistics.OnTick(now + 1199);
    EXPECT_THAT(Recorded.Reports("Spawn Stats"), IsEmpty());
    statistics.OnTick(now + 1200);
    const std::string pick = "Spawn Stats : Pick Entity : ";
    EXPECT_THAT(Recorded.Reports("Spawn Stats"),
                ElementsAre(pick + "Total Entities picked = 3", pick + "Entity Groups : Skeleton = 2",
                            pick + "Entity Groups : Zombie = 1", pick + "Biome Groups : Forest = 2",
                            pick + "Biome Groups : Desert = 1"));
}

}  // namespace Vantor::Cubora
