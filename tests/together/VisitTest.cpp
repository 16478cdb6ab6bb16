// What becomes of things where friends come and go.
#include "entities/EntityData.h"
#include "entities/SpawnEgg.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/CrossbowHelper.h"
#include "frame/texts/Localized.h"
#include "items/DropableItem.h"
#include "network/webapi/UserData.h"
#include "quests/QuestsJournal.h"
#include "shared/types/PlayerData.h"
#include "support/Screen.h"
#include "tileentities/Chest.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemFrame.h"
#include "together/CutLine.h"
#include "together/HostedWorld.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

// Tests that need Survival overwrite the game type in the world data before they call Open, so the
// world is already a Survival one when guests can come.
struct Visit : HostedWorld {
    Visit() : HostedWorld(GameType::Creative) {}
};

TEST_F(Visit, WhoeverArrivesInsideAChestLeavesWhatItHeld) {
    StandAt(At(8));
    Put(At(), BlockData(ItemId::Chest));
    Locator().TileEntityManager()->GetChest(At())->AddItem(ItemSet::GetItemClone(ItemId::Diamond, 0, 5));
    Open();
    Companion& ann = InviteGuest("Ann");
    Ticks(20);
    // Unless the host heard of her so late that she had stepped aside.
    const auto chest = Locator().TileEntityManager()->GetChest(At());
    EXPECT_EQ(World().GetBlockData(At()).ItemId(), chest ? ItemId::Chest : ItemId::Air);
    // Either way five diamonds must be left in the host's game: in the chest if it still stands,
    // or on the ground if its cell is air. Fewer would mean a loss, more a second drop.
    EXPECT_EQ(chest ? chest->ItemAvailable(ItemId::Diamond) : Lying(ItemId::Diamond), 5);
    EXPECT_EQ(ann.Do([] { return Lying(ItemId::Diamond); }), 0);
}

TEST_F(Visit, WhatLiesAroundAGuestWithAFullBackpackIsHisWhenHeIsBack) {
    constexpr int Pieces = 20;
    Open();
    Companion& ann = InviteGuest("Ann");
    // The lambda runs in Ann's game and captures nothing, so the number of pieces goes in as an
    // argument after it. The backpack is filled first; with no free place left, the dirt has to
    // stay on the ground.
    ann.Do(
        [](int pieces) {
            while (int(Player().Backpack().GetItems().size()) < Player().Backpack().Size()) Give(ItemId::Iron_Pickaxe);
            const Engine::Vector3 place = Player().TrPosition();
            for (int i = 0; i < pieces; i++)
                Locator().DropManager()->Drop(place, ItemSet::GetItemClone(ItemId::Dirt, 0, 1), DropType::InstantPlace);
            EXPECT_EQ(Lying(ItemId::Dirt), pieces);
            LeaveWorld();
        },
        Pieces);
    // The host must have noticed that she is gone before the records are read, or they may not yet
    // hold what she left with.
    Until([] { return PlayersHere() == 1; });
    int kept = 0;
    // Adds up stack sizes, not stacks, so one stack of 20 and 20 stacks of one both give 20.
    // Pieces saved twice would show as more.
    for (const auto& record : Locator().GameData()->GetPlayers())
        for (const ItemData& stack : record->InventoryItems)
            kept += stack.ItemId == ItemId::Dirt ? stack.StackCount : 0;
    EXPECT_EQ(kept, Pieces);
}

struct Return : HostedWorld {
    // GetArmedCrossbow gets raw pointers. The crossbow is held by the local variable and the arrow
    // by a temporary, which lives until the return expression is done.
    static std::shared_ptr<Item> LoadedCrossbow() {
        const auto crossbow = ItemSet::GetItemClone(ItemId::Crossbow, 0, 1);
        return CrossbowHelper::GetArmedCrossbow(crossbow.get(), ItemSet::GetItemClone(ItemId::Arrow, 0, 1).get());
    }
    // What this game's player has besides his place and health.
    static std::vector<int> Record() {
        // The braces make two elements, the number of swords and a zero that the loop raises for
        // each stack with a projectile loaded. Tests read these as entries 0 and 1, and entries 2
        // and 3 are the deaths and the enchantment tables, so new values must not go in between.
        std::vector<int> all{CountOf(ItemId::Iron_Sword), 0};
        for (const auto& stack : Player().Backpack().GetItems())
            all[1] += CrossbowHelper::GetProjectile(*stack) != nullptr;
        const Orbweave::PlayerData& record = *Player().PlayerData();
        for (const int value : {record.LastDeathData.DeathCount, int(record.EnchantmentTables.size())})
            all.push_back(value);
        // Each active quest adds its id and the progress of its first condition. Whole vectors are
        // compared later, so the quests must also come back in the same order.
        for (const auto& quest : Player().QuestsJournal().ActiveQuests()) {
            all.push_back(quest->Id);
            all.push_back(quest->QuestConditions.at(0)->CurrentProgress);
        }
        // Completed quests go in last, so back() of the result is the latest entry of that list
        // whenever there is one.
        std::ranges::copy(record.CompletedQuests, std::back_inserter(all));
        return all;
    }
};

TEST_F(Return, FindsAllThatTheGuestHad) {
    Open();
    CutLine line(SharedTime::Ports().Relay);
    Companion& ann = InviteGuest("Ann", line.Port());
    const auto before = ann.Do([] {
        Give(ItemId::Wood, 10);
        Ticks(5);
        UIManager::Instance().ReturnToMainPanel();
        Player().QuestsJournal().ProcessCraft(*ItemSet::GetItemClone(ItemId::Crafting_Table, 0, 1), 1);
        UIManager::Instance().ReturnToMainPanel();
        Player().PlayerData()->LastDeathData.DeathCount = 3;
        Player().PlayerData()->EnchantmentTables.resize(2);
        // The crossbow has to go in before the swords fill what is left of the backpack, or there
        // would be no place for it.
        Player().Backpack().AddItem(LoadedCrossbow(), {});
        while (int(Player().Backpack().GetItems().size()) < Player().Backpack().Size()) Give(ItemId::Iron_Sword);
        // These 27 fall when the backpack is already full, so they test what lies around her as
        // well as what she carries.
        for (int i = 0; i < 27; i++)
            Locator().DropManager()->Drop(Player().TrPosition(), ItemSet::GetItemClone(ItemId::Iron_Sword, 0, 1),
                                          DropType::InstantPlace);
        return Record();
    });
    // The 27 dropped swords alone can't pass 50, so those in the backpack must be in the count
    // too.
    EXPECT_GT(before[0], 50);
    EXPECT_EQ(before[1], 1);
    EXPECT_EQ(before.back(), 1) << "two quests were done";
    // Her public key changes between the two visits, and the host must still find the record of
    // the first one.
    ann.Do([] {
        LeaveWorld();
        UserData::Instance().SetPlayerPublicKey("abcdefg");  // an account came
    });
    Until([] { return PlayersHere() == 1; });
    // The room's id is read in the host's game, as arguments are evaluated before Do hands them
    // over. She comes through the line's port again, so that the line can be cut later.
    ann.Do([](std::string room, int relay) { Enter(room, relay); }, Session().RoomId(), line.Port());
    EXPECT_EQ(ann.Do([] { return Record(); }), before) << "at the next visit";
    Ticks(40);
    line.Cut();
    // The line is mended only after her game shows the loading screen. Mended sooner, the break
    // might pass unnoticed and the last comparison would prove nothing.
    ann.Do([] { Until([] { return UIManager::Instance().LoadingScreenPanel().IsOpen(); }); });
    line.Mend();
    ann.Do([] { AwaitLand(); });
    EXPECT_EQ(ann.Do([] { return Record(); }), before) << "after a break";
}

struct ReadAgain : Return {
    static constexpr int Pieces = 20;
    // More than his backpack holds.
    static void Load() {
        for (const ItemId worn : {ItemId::Iron_Helmet, ItemId::Shield})
            Player().Armor().EquipArmor(ItemSet::GetItemClone(worn, 0, 1).get(), {.fromSave = true});
        while (int(Player().Backpack().GetItems().size()) < Player().Backpack().Size()) Give(ItemId::Trident);
        for (int i = 0; i < Pieces; i++)
            Locator().DropManager()->Drop(Player().TrPosition(), ItemSet::GetItemClone(ItemId::Dirt, 0, 1),
                                          DropType::InstantPlace);
    }
    // Entries 0 to 3 count dirt, tridents, helmets and shields; after them comes 1 or 0 for each
    // armor place. The flags tell a helmet that is worn from one that merely lies in the backpack.
    static std::vector<int> Things() {
        std::vector<int> counts;
        for (const ItemId id : {ItemId::Dirt, ItemId::Trident, ItemId::Iron_Helmet, ItemId::Shield})
            counts.push_back(CountOf(id));
        for (const auto& piece : Player().Armor().ArmorItems()) counts.push_back(piece != nullptr);
        return counts;
    }
};

TEST_F(ReadAgain, IsThereOnceWhereverTheLineBreaksOnTheWayBack) {
    Open();
    CutLine line(SharedTime::Ports().Relay);
    Companion& ann = InviteGuest("Ann", line.Port());
    ann.Do([] { Load(); });
    const std::vector<int> before = ann.Do([] { return Things(); });
    // The backpack was full when the dirt fell, so this holds only if CountOf includes what lies
    // on the ground.
    EXPECT_EQ(before[0], Pieces);
    for (const int breaks : {1, 3}) {
        ann.Do([] { LeaveWorld(); });
        Until([] { return PlayersHere() == 1; });
        // She starts the client directly and waits only for her player to exist. AwaitLand comes
        // after the last break, so the line can break while she is still on her way in.
        ann.Do(
            [](std::string room, int relay) {
                RelayNetwork::Peer().SetLocalHost("127.0.0.1", relay);
                Session().StartClient(room, false);
                Until([] { return Locator().GameInjected() && Locator().LocalPlayer(); });
            },
            Session().RoomId(), line.Port());
        // The pause before a cut grows by five ticks: with three breaks she gets 0, 5 and 10
        // ticks, so each cut meets her at another stage.
        for (int i = 0; i < breaks; i++) {
            ann.Do([](int ticks) { Ticks(ticks); }, i * 5);
            line.Cut();
            // Waiting for the id to become zero, and after mending for it to be set again, makes
            // every round a real break and a real return.
            ann.Do([] { Until([] { return RelayNetwork::ConnectionId() == 0; }); });
            line.Mend();
            ann.Do([] { Until([] { return RelayNetwork::ConnectionId() != 0; }); });
        }
        ann.Do([] {
            AwaitLand();
            Ticks(20);
        });
        // Both rounds are held against the same counts, taken before the first one, so anything
        // lost or doubled in round one would still show in round two.
        EXPECT_EQ(ann.Do([] { return Things(); }), before) << breaks;
    }
}

TEST_F(ReadAgain, IsThereOnceThoughItFlies) {
    Locator().GameData()->WorldData.GameType = GameType::Survival;
    Open();
    InviteGuest("Ann").Do([] {
        Load();
        const std::vector<int> before = Things();
        for (int times = 0; times < 2; times++) {
            Player().Hotbar().SetItem(*Player().Backpack().GetItems()[0]);
            // Aims steeply, 40 blocks up for 12 ahead, to keep the trident in the air while the
            // record is saved and taken back.
            LookAt(Player().CurrentPosWorld() + Vector3i(0, 40, 12));
            Hold(20);
            // In flight the trident is neither carried nor lying, so the count is one short for
            // now.
            EXPECT_EQ(CountOf(ItemId::Trident), before[1] - 1);
            Player().SavePlayer();
            // Takes back a copy of the record just saved, as if the player came anew. After 200
            // ticks the counts must match again: a lost trident would leave one too few, one both
            // restored and landed one too many. The second round repeats this with a player
            // already restored.
            Player().TakeBack(Orbweave::PlayerData(*Player().PlayerData()));
            Ticks(200);
            EXPECT_EQ(Things(), before);
        }
    });
}

TEST_F(Return, ALoadStaysWithWhoeverLaysTheCrossbowDown) {
    Open();
    Put(At(0, 0, 2), BlockData(ItemId::Chest));
    Player().Backpack().AddItem(LoadedCrossbow(), {});
    const auto chest = Locator().TileEntityManager()->GetChest(At(0, 0, 2));
    chest->PutToChest(Player(), *Player().Backpack().GetItems().at(0), 1);
    ASSERT_EQ(chest->GetItems().size(), 1u);
    // The chest gets the bare crossbow, and the arrow that was loaded goes to the player.
    EXPECT_FALSE(CrossbowHelper::GetProjectile(*chest->GetItems()[0]));
    EXPECT_EQ(Owned(ItemId::Arrow), 1);

    Put(At(2, 0, 3), BlockData(ItemId::Stone));
    Put(At(2, 0, 2), BlockData({.ItemId = ItemId::Item_Frame, .Face = Direction::South, .Overlay = Direction::North}));
    const auto frame = Locator().TileEntityManager()->GetItemFrame(At(2, 0, 2));
    const auto crossbow = LoadedCrossbow();
    Player().Backpack().AddItem(crossbow, {});
    Player().Hotbar().SetItem(*crossbow);
    BlockOf(World().GetBlockData(At(2, 0, 2))).Use(&Player(), At(2, 0, 2), Engine::Vector3::Up, Locator());
    ASSERT_TRUE(frame && frame->Item());
    EXPECT_FALSE(CrossbowHelper::GetProjectile(*frame->Item()));
    // One arrow came back at the chest and one at the frame, and neither crossbow is the player's
    // any more.
    EXPECT_EQ(Owned(ItemId::Arrow), 2);
    EXPECT_EQ(Owned(ItemId::Crossbow), 0);
}

TEST_F(Visit, NobodyUsesUpAPotionThatDoesNothing) {
    Locator().GameData()->WorldData.GameType = GameType::Survival;
    // No guest is invited: that the world is open is enough for potions to rest.
    Open();
    StandAt(At());
    for (const ItemId potion : {ItemId::Potion, ItemId::Splash_Potion}) {
        Give(potion, 1, 1);
        Hold(60);
        EXPECT_EQ(Owned(potion), 1);
        EXPECT_EQ(Screen::TextOf("PopUpNotificationPanel(Clone)"), Localized(UIElement::RestsWhileOpen));
    }
}

TEST_F(Visit, WhoHoldsAnAnimalOrATraderReadsThatItRests) {
    constexpr const char* Notice = "PopUpNotificationPanel(Clone)";
    Open();
    Vector3i place = At();
    for (const EntityId kind : {EntityId::Cow, EntityId::Farmer, EntityId::Spider}) {
        SCOPED_TRACE(ToString(kind));
        // Each kind gets a place six blocks further along, at 6, 12 and 18, so an earlier creature
        // doesn't stand in the line of sight.
        StandAt(place += Vector3i(6, 0, 0));
        Give(ItemId::Wheat);
        EntityData record{.Id = kind, .Pos = place + Vector3i(0, 0, 2)};
        record.Guid = Guid::NewGuid();
        SpawnManagerBase& creatures = *Locator().SpawnManager();
        creatures.SpawnEntity(World().GetChunk(record.Pos), record);
        Ticks(3);
        LookAt(Engine::Need(creatures.GetEntity(record.Guid)).Position() + Engine::Vector3::Up * 0.3f);
        Hold(15);
        // The spider is the counterexample: holding wheat at it must bring no notice.
        const bool rests = kind != EntityId::Spider;
        EXPECT_EQ(Screen::Shows(std::string(Notice) + "/Banner"), rests);
        if (rests) {
            EXPECT_EQ(Screen::TextOf(Notice), Localized(UIElement::RestsWhileOpen));
        }
        // Gives the notice time to go. One left over from the farmer would make the check for the
        // spider fail.
        Screen::Wait(6);
    }
}

TEST_F(Visit, AnEggThatMayNotHatchHereIsKept) {
    Locator().GameData()->WorldData.GameType = GameType::Survival;
    Open();
    Companion& ann = InviteGuest("Ann");
    // Captures nothing, so the same steps can run here and in Ann's game. It returns how many eggs
    // are left after the tap, and 1 means that the egg was kept.
    const auto hatch = [] {
        Give(ItemId::Spawn_Egg, 1, SpawnEgg::GetDecorId(EntityId::Ghast));
        LookAt(Player().CurrentPosWorld() + Vector3i(0, -1, 3));
        Tap();
        Ticks(20);
        return Owned(ItemId::Spawn_Egg);
    };
    EXPECT_EQ(hatch(), 1);
    EXPECT_EQ(ann.Do(hatch), 1);
}

TEST_F(Visit, WhereNobodyCanSleepTheBedIsntBuiltOn) {
    Open();
    StandAt(At());
    Put(At(0, 0, 2), BlockData({.ItemId = ItemId::Bed, .Height = 11}));
    Give(ItemId::Stone);
    LookAt(At(0, 0, 2));
    Tap();
    Ticks(5);
    EXPECT_EQ(World().GetBlockData(At(0, 1, 2)).ItemId(), ItemId::Air);
    // The same stone is then set on the ground beside the bed. That this works shows that the air
    // above the bed isn't due to a missed tap or an empty hand.
    LookAt(At(1, -1, 2));
    Tap();
    Ticks(5);
    EXPECT_EQ(World().GetBlockData(At(1, 0, 2)).ItemId(), ItemId::Stone);
}

}  // namespace Vantor::Cubora
