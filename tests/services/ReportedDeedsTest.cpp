/*
 * Plays through panels, fights, rides, menus and a new world, and checks the texts that analytics
 * receive for it. Events come as a name with key='value' fields, reports as parts joined by
 * colons, and most checks look at both for the same deed. Reading a record also empties it, so the
 * fixture throws away what the start produced, and a later reading sees only what is new. A
 * reading with a prefix takes just the matching lines, which lets a test look at one deed amid
 * other traffic.
 */
#include <gmock/gmock.h>

#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/settings/PrefsManager.h"
#include "services/FirebaseAnalyticsController.h"
#include "support/Newcomer.h"
#include "support/PlayTest.h"
#include "support/RecordedAnalytics.h"
#include "support/Steps.h"

namespace Vantor::Cubora {

using testing::ElementsAre;
using testing::MatchesRegex;

// What a player does with mouse and keys, and what the two services hear of it.
class ReportedDeeds : public PlayTest {
protected:
    void SetUp() override {
        PlayTest::SetUp();
        // Analytics may become ready later than the game. Without this wait, events of the start
        // could land in a test's first check.
        Until([] { return FirebaseAnalyticsController::Instance().Inited(); });
        Screen::Wait(4);  // the notice of the first quest covers some buttons
        Recorded.Events();
        Recorded.Reports();
    }
    // Two steps ahead of the player, who looks at it.
    void Meet(EntityId id) {
        // The fresh Guid finds this very entity again, even if others of its kind are about.
        const EntityData record{.Id = id, .Pos = At(0, 0, 2), .Guid = Guid::NewGuid()};
        StandAt(At());
        Locator().SpawnManager()->SpawnEntity(World().GetChunk(record.Pos), record);
        // The entity need not exist right after the call, so the lookup is repeated until it
        // succeeds; the next line dereferences it.
        Until([&] { return Locator().SpawnManager()->GetEntity(record.Guid); });
        LookAt(Locator().SpawnManager()->GetEntity(record.Guid)->Position() + Engine::Vector3(0, 0.2f, 0));
    }

    RecordedAnalytics Recorded;
    // Begins with a space because it is joined directly to the name of an event.
    const std::string Here = " Game_Type='Survival' World_Id=0";
};

TEST_F(ReportedDeeds, InPanels) {
    Give(ItemId::Wood);
    Steps::Press({"BackpackButton", "CraftTab"});
    Newcomer::Craft(ItemId::Wooden_Planks);
    Screen::Escape();
    // The pattern leaves the item's displayed name open, while the report below names the item by
    // its id.
    EXPECT_THAT(Recorded.Events(), ElementsAre(MatchesRegex("Craft" + Here +
                                                            " Item_Name='.+' Item_Type='Block' "
                                                            "Craft_Type='Stock' Experience=0 Result='Completed'")));
    EXPECT_THAT(Recorded.Reports(), ElementsAre("Crafted item : Wooden_Planks (0)"));

    Steps::Press({"MapButton"});
    Screen::Wait(2);
    Screen::Escape();
    // Two seconds were waited, so 0 or 1 would be wrong; anything up to 9 leaves room for a slow
    // run.
    EXPECT_THAT(Recorded.Events(), ElementsAre(MatchesRegex("Map_Time Game_Type='Survival' Time_Spent=[2-9]")));
    EXPECT_THAT(Recorded.Reports(),
                ElementsAre("MiniMap : OpenInGameType : Survival", "MiniMap : OpenInWorld : Custom",
                            "MiniMap : CloseInGameType : Survival", "MiniMap : CloseInWorld : Custom"));

    // One flip of the switch shows as 0 to 1 in the event and as True in the report.
    Steps::Press({"MenuButton", "OptionsButton", "ControlTab", "LeftHand/Switch"});
    Screen::Escape();
    EXPECT_THAT(Recorded.Events(),
                ElementsAre("Settings_Change Scene_Name='GameUI' Game_Type='Survival' "
                            "Setting_Section='Controls' Setting_Name='Left Hand' Value_Old=0 Value_New=1"));
    EXPECT_THAT(Recorded.Reports(), ElementsAre("Settings Changes : Controls : Left Hand : True"));
}

TEST_F(ReportedDeeds, InTheWorld) {
    // The weapon is reported by its description, so the expected text is taken from the item
    // itself.
    const std::string sword = Give(ItemId::Diamond_Sword)->GetDescription();
    Meet(EntityId::Chicken);
    Tap();
    Ticks(60);
    EXPECT_THAT(Recorded.Events("Killed"),
                ElementsAre("Killed_Mob" + Here + " Mob_Name='Chicken' Weapon_Used='" + sword + "'"));
    // A prefix has to stand at the very start of a line: the "Distinct Killed mob" report is not
    // among these and is still there for the next reading.
    EXPECT_THAT(Recorded.Reports("Killed"), ElementsAre("Killed mob: Survival : " + sword + " : Chicken",
                                                        MatchesRegex("Killed mob: Survival : [A-Za-z]+")));
    EXPECT_THAT(Recorded.Reports("Distinct"), ElementsAre("Distinct Killed mob : " + sword + " : Chicken"));

    Meet(EntityId::Boat);
    Ticks(2);
    // The button acts on the boat that Meet has put before the player.
    Steps::Press({"ActionButton"});
    EXPECT_THAT(Recorded.Events("Transport"),
                ElementsAre("Transport" + Here + " Transport_Type='Controlled' Transport_Name='Boat'"));
}

TEST_F(ReportedDeeds, OnTheWayIntoANewWorld) {
    PrefsManager::I().FirstEnter.Set(true);  // or the first choice leads straight into the last world
    Steps::QuitToTitle();
    // The start event still tells of the world being left, the end event names no world any more.
    // The shared Loading_Id pairs the two.
    EXPECT_THAT(
        Recorded.Events(),
        ElementsAre(
            "Loading_Stage Step_Name='Start' Loading_Type='MainMenu'" + Here + " Loading_Id=2",
            MatchesRegex("Loading_Stage Step_Name='End' Loading_Type='MainMenu' Loading_Id=2 Time_passed=[0-9]+")));

    Steps::OrderWorld({.IsFlat = true});
    Steps::AwaitWorld();
    // The way leads over the Survival button, yet the world ordered as flat is reported as
    // Creative further down.
    EXPECT_THAT(Recorded.Events("Main_Buttons"),
                ElementsAre("Main_Buttons ButtonType='SinglePlayer'", "Main_Buttons ButtonType='Survival'"));
    EXPECT_THAT(Recorded.Reports("Big button"),
                ElementsAre("Big button : Clicked: Singleplayer", "Big button : Clicked: SingleplayerSurvival"));
    EXPECT_THAT(
        Recorded.Events("World_Created"),
        ElementsAre(MatchesRegex("World_Created Game_Type='Creative' World_Type='Flat' Difficulty_Level='[A-Za-z]+' "
                                 "Always_Day=0 Created_Source='Created_User'")));
    EXPECT_THAT(Recorded.Reports("World (actions)"),
                ElementsAre("World (actions) : World created: World type - Flat : Game type - Creative"));
    EXPECT_THAT(Recorded.Reports("Mode"), ElementsAre("Mode Selected : Creative : First World"));

    // Two quick presses of space take off, in the creative world made above.
    PressTwice(' ');
    Ticks(3);
    EXPECT_THAT(Recorded.Events("User_Fly"),
                ElementsAre("User_Fly_Start Game_Type='Creative' World_Id=0 Sequence_Number=1 Start_Type='Start'"));
}

}  // namespace Vantor::Cubora
