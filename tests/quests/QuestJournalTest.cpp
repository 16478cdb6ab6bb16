/*
 * Plays the quest windows from the first find to the full journal. Events reach the journal
 * through ProcessCollect and ProcessCraft, or things are put straight into the backpack, and the
 * tests then read the panels, the banner and the glowing button. Completed quests queue for
 * congratulations that OktButton closes one by one, and the notice of the next quest waits until
 * the last is closed. ReturnWith swaps the stored record to show what is taken over when the world
 * is entered.
 */
#include "QuestTest.h"
#include "engine/resources/Assets.h"
#include "engine/ui/Graphic.h"
#include "quests/QuestSet.h"
#include "support/Newcomer.h"
#include "ui/quests/QuestViewers.h"
#include "ui/spare/QuestConditionViewer.h"

namespace Vantor::Cubora {

namespace {

using testing::ElementsAre;

class Quests : public QuestTest {
protected:
    static bool Shines() {
        return Engine::Scenes::Find("QuestsButton/Shine")->GetComponent<Engine::Image>()->Enabled();
    }
    static void PickUp(ItemId id, int count) { Journal().ProcessCollect(*ItemSet::GetItem(id, 0), count); }
    // The texts come in the order in which the children are found, and the tests that use
    // ElementsAre depend on it.
    static std::vector<std::string> Labels(const std::string& path) {
        std::vector<std::string> texts;
        for (const auto& label : Engine::Scenes::Find(path)->GetComponentsInChildren<Engine::Text>())
            texts.push_back(label->GetText());
        return texts;
    }
};

TEST_F(Quests, TheNoticeAndTheGlowingButtonLeadToTheJournalAndOnToAQuest) {
    PickUp(ItemId::Wood, 3);
    ReturnWith([](PlayerData&) {});
    EXPECT_TRUE(Shines());
    Picture("notice");
    ASSERT_TRUE(Screen::Tap("Banner/Card"));
    ASSERT_TRUE(IsOpen(PanelType::QuestJournalPanel));
    EXPECT_THAT(Labels("List"), testing::IsSupersetOf({"Timber!", "3/10"}));
    EXPECT_FALSE(Screen::Shows("AllDone"));

    ASSERT_TRUE(Screen::Tap("QuestBanner(Clone)"));
    EXPECT_THAT(Labels("Task"), ElementsAre("Your task", "Collect 10 logs", "3/10"));
    EXPECT_THAT(Labels("Reward/Items"), ElementsAre("5"));
    Picture("description");
    // The first Escape leaves the description and the second the journal. Having looked at the
    // quest puts out the glow.
    Screen::Escape();
    Screen::Escape();
    EXPECT_FALSE(Shines());
}

TEST_F(Quests, ThoseThatTheBackpackFulfilsAreShownOneAfterTheOther) {
    Stow(ItemId::Crafting_Table);
    Stow(ItemId::Stick);
    // The wood completes quest 0. The table and the stick already in the backpack then complete 1
    // and 2 at once, so 3 is active before any window has been closed.
    PickUp(ItemId::Wood, 64);
    EXPECT_EQ(ActiveId(), 3);
    // One stick was stowed, so two of the three are rewards, given before the congratulations are
    // read.
    EXPECT_EQ(Owned(ItemId::Stick), 3);
    for (std::string name : {"\"Timber!\"", "\"A Place to Work\"", "\"Stick With It\""}) {
        EXPECT_EQ(Screen::TextOf("QuestName"), name);
        EXPECT_FALSE(IsOpen(PanelType::PopUpNotificationPanel));
        Picture("completed");
        ASSERT_TRUE(Screen::Tap("OktButton"));
    }
    EXPECT_TRUE(IsOpen(PanelType::PlayerHUDPanel) && IsOpen(PanelType::PopUpNotificationPanel) && Shines());
    Screen::Wait(8);
    ASSERT_TRUE(Screen::Tap("QuestsButton"));
    EXPECT_THAT(Labels("List"), testing::Contains("10/10"));
    std::vector<int> listed;
    for (const auto& quest : Journal().CompletedQuests()) listed.push_back(quest->Id);
    // The journal lists the latest completed quest first.
    EXPECT_THAT(listed, ElementsAre(2, 1, 0));
    Picture("journal");
}

TEST_F(Quests, LeavingWhileCongratulatedKeepsTheRewardsAndLeavesNothingWaiting) {
    Stow(ItemId::Crafting_Table);
    Stow(ItemId::Stick);
    PickUp(ItemId::Wood, 64);
    ReturnWith([](PlayerData&) {});
    // The windows were never closed here, yet quest 3 is active and the sticks are there. Rewards
    // mustn't hang on OktButton.
    EXPECT_EQ(std::pair(ActiveId(), Owned(ItemId::Stick)), std::pair(3, 3));
    Journal().ProcessCraft(*ItemSet::GetItem(ItemId::Wooden_Axe, 0), 1);
    ASSERT_TRUE(Screen::Tap("OktButton"));
    EXPECT_TRUE(IsOpen(PanelType::PlayerHUDPanel));
    Journal().ProcessCraft(*ItemSet::GetItem(ItemId::Wooden_Pickaxe, 0), 1);  // the game ends with it open
}

TEST_F(Quests, ABlowEndsTheCongratulationsForGood) {
    Stow(ItemId::Crafting_Table);
    PickUp(ItemId::Wood, 64);
    // This closes the window of quest 0 while that of quest 1 still waits. Both are dropped, so
    // the next title must be that of quest 2.
    UIManager::Instance().ReturnToMainPanel();
    Screen::Wait(1);
    EXPECT_TRUE(Screen::Shows("Banner/Card"));
    Journal().ProcessCraft(*ItemSet::GetItem(ItemId::Stick, 0), 1);
    Ticks(1);
    EXPECT_EQ(Screen::TextOf("QuestName"), "\"Stick With It\"");
    EXPECT_FALSE(Screen::Shows("Banner/Card")) << "it would cover the title";
    ASSERT_TRUE(Screen::Tap("OktButton"));
    EXPECT_TRUE(IsOpen(PanelType::PlayerHUDPanel));
}

TEST_F(Quests, CraftingGoesOnAfterTheCongratulations) {
    ASSERT_TRUE(Screen::Tap("BackpackButton") && Screen::Tap("CraftTab"));
    PickUp(ItemId::Wood, 10);
    ASSERT_TRUE(Screen::Tap("OktButton"));
    EXPECT_TRUE(Screen::Shows("CraftPage"));
}

TEST_F(Quests, ACraftThatCompletesOneIsRepeatedByTheNextClick) {
    PickUp(ItemId::Wood, 10);
    ASSERT_TRUE(Screen::Tap("OktButton"));
    Stow(ItemId::Wooden_Planks, 30);
    ASSERT_TRUE(Screen::Tap("BackpackButton") && Screen::Tap("CraftTab"));
    Newcomer::TapItem("CraftPage/Areas/Recipes/List", ItemId::Crafting_Table);
    // The first click completes the quest and its window covers the page. The recipe must still be
    // chosen afterwards, so that the second click makes another table without a new selection.
    ASSERT_TRUE(Screen::Tap("CraftButton") && Screen::Tap("OktButton") && Screen::Tap("CraftButton"));
    EXPECT_EQ(Owned(ItemId::Crafting_Table), 2);
}

TEST_F(Quests, WhatComesOutOfAChestIsCollectedToo) {
    PickUp(ItemId::Wood, 2);
    const auto progress = [] { return Journal().ActiveQuests().front()->CurrentProgress(); };
    // Two logs came from the ground, then the backpack holds 5, 0, 5 and 7. Progress goes 5, 5, 5,
    // 7: emptying the backpack takes nothing back, and the same five put in again add nothing.
    for (int owned : {5, 0, 5, 7}) {
        Player().Backpack().ClearInventory();
        if (owned > 0) Stow(ItemId::Wood, owned);
        Ticks(1);
        EXPECT_EQ(progress(), std::max(5, owned)) << "once only";
    }
    Stow(ItemId::Wood);
    // The log is in the backpack already and is now reported as collected too. It counts once, so
    // 7 becomes 8 and not 9.
    PickUp(ItemId::Wood, 1);
    Ticks(1);
    EXPECT_EQ(progress(), 8) << "as from the ground";
}

TEST_F(Quests, FlintStartsAQuestWhoseTurnHasCome) {
    ReturnWith([](PlayerData& record) {
        record.ActiveQuests.clear();
        record.CompletedQuests = {17};
    });
    EXPECT_EQ(ActiveId(), -1);
    Stow(ItemId::Flint);
    // A second flint must not start the same quest again, hence the size of 1.
    Stow(ItemId::Flint);
    EXPECT_EQ(std::pair(ActiveId(), Journal().ActiveQuests().size()), std::pair(18, size_t(1)));
}

TEST_F(Quests, ARecordThatDoesNotFitCostsOnlyItsProgress) {
    ExpectErrors(2);
    ReturnWith([](PlayerData& record) {
        // Quest 99 doesn't exist, 5 brings a stored condition and 6 brings none. Both 5 and 6 must
        // stay active although their progress may be lost.
        record.ActiveQuests = {{99, {{}}, 0}, {5, {{ConditionType::Collect, 2, 14}}, 0}, {6, {}, 0}};
        record.CompletedQuests = {-4, 1};
    });
    EXPECT_EQ(std::pair(ActiveId(), Journal().ActiveQuests().back()->Id), std::pair(5, 6));
    ASSERT_TRUE(Screen::Tap("QuestsButton"));
    // Three banners are left: 5 and 6 as active and 1 as completed. The ids 99 and -4 get none.
    EXPECT_EQ(Engine::Scenes::Find("List")->GetComponentsInChildren<QuestBanner>().size(), 3u);
}

TEST_F(Quests, AConditionsRowShowsItemAndProgressWhereThereAreAny) {
    const auto row = Engine::Instantiate(*Engine::Assets::LoadTemplate("UI/Spare/QuestConditionViewer"),
                                         &UIManager::Instance().ActivePanel()->GetTransform());
    PickUp(ItemId::Wood, 4);
    row->GetComponent<QuestConditionViewer>()->Init(*Journal().ActiveQuests().front()->QuestConditions.front());
    EXPECT_THAT(Labels(row->Name()), testing::IsSupersetOf({"Collect 10 logs", "4/10"}));
    EXPECT_TRUE(Screen::Shows(row->Name() + "/Items"));
    // The row is filled a second time, with a condition that has neither item nor count.
    // ElementsAre shows that the old "4/10" is gone.
    row->GetComponent<QuestConditionViewer>()->Init(*QuestSet::GetVillageQuest({}, {})->QuestConditions.front());
    EXPECT_THAT(Labels(row->Name()), ElementsAre("Find the nearest village"));
}

struct CreativeQuests : QuestTest {
    CreativeQuests() : QuestTest(GameType::Creative) {}
};

TEST_F(CreativeQuests, NoneBegins) {
    EXPECT_EQ(ActiveId(), -1);
    EXPECT_FALSE(Screen::Shows("QuestsButton"));
}

}  // namespace

}  // namespace Vantor::Cubora
