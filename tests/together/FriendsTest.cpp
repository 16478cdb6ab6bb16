// What friends do in one world, in games of their own.
#include "entities/EntityData.h"
#include "entities/LivingCreature.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/texts/Localized.h"
#include "network/chat/ChatManager.h"
#include "network/p2p/FromOthers.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/transport/RelayNetwork.h"
#include "player/IArmor.h"
#include "player/avatar/hands/TPHandController.h"
#include "player/avatar/remote/DummyPlayerController.h"
#include "player/avatar/remote/SpectatorGO.h"
#include "shared/types/Guid.h"
#include "support/Pictures.h"
#include "support/SharedTime.h"
#include "support/Steps.h"
#include "support/TogetherTest.h"
#include "tileentities/Chest.h"
#include "tileentities/ITileEntityManager.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "world/generation/GeneratorClientRemote.h"

namespace Vantor::Cubora {

// This game hosts, and the others come to it.
struct Friends : TogetherTest {
    // The window has a fixed size of 1280 by 720 only when pictures are to be taken. The mouse
    // position used for the bow further down is the middle of that size.
    Friends()
        : TogetherTest(GameType::Creative, Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {}

    static Peer2PeerManager& Session() { return *Locator().Network()->Peer2PeerManager(); }
    // The relay's address must be set before the server starts. The wait at the end matters
    // because guests are sent the session's room right afterwards.
    static void Open() {
        RelayNetwork::Peer().SetLocalHost("127.0.0.1", SharedTime::Ports().Relay);
        ASSERT_TRUE(Session().StartServer(false));
        Until([] { return RelayNetwork::ConnectionId() != 0; });
    }
    static void Enter(std::string room) {
        RelayNetwork::Peer().SetLocalHost("127.0.0.1", SharedTime::Ports().Relay);
        Session().StartClient(room, false);
        // GameInjected is asked first, and the && keeps World() from being touched before the game
        // is there. The loading screen may still cover a finished world, hence the second wait.
        Until([] { return Locator().GameInjected() && World().IsWorldBuilded(); });
        Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    }
    // Returns when the guest stands in the world. Tests that need something to happen during her
    // arrival call Invite and Enter themselves.
    Companion& Welcome(const std::string& name) {
        Companion& guest = Invite(name);
        guest.Do([](std::string room) { Enter(room); }, Session().RoomId());
        return guest;
    }

    static std::shared_ptr<Chest> ChestAt(Vector3i cell) { return Locator().TileEntityManager()->GetChest(cell); }
    static int DiamondsIn(Vector3i chest) {
        const auto found = ChestAt(chest);
        // -1 means that there is no chest, which a plain 0 would hide. While filling, -1 also
        // counts as less than full, so the caller must be sure that the chest stands.
        return found ? found->ItemAvailable(ItemId::Diamond) : -1;
    }
    // Waits until the manager knows the creature, so callers may use what GetEntity gives for the
    // returned number without a check for null.
    static Guid Add(EntityId kind, Vector3i cell) {
        EntityData stored;
        stored.Id = kind;
        stored.Pos = cell;
        stored.Guid = Guid::NewGuid();
        Locator().SpawnManager()->SpawnEntity(World().GetChunk(cell), stored, {.stored = true});
        Until([&] { return Locator().SpawnManager()->GetEntity(stored.Guid) != nullptr; });
        return stored.Guid;
    }
    static std::string LastLine() { return Engine::Need(Locator().Network()->ChatManager()).GetMessages(1); }
    static void Draw(const std::string& name) {
        if (Pictures::Folder()) Pictures::Take(name);
    }
};

// A diamond every other tick: some before the column is sent, some on its way, some afterwards.
TEST_F(Friends, AChestFilledWhileItsColumnComesIsAsFullForTheGuest) {
    constexpr int Diamonds = 64;
    Put(At(2), BlockData(ItemId::Chest));
    Open();
    Companion& ann = Invite("Ann");
    // Subscribed before Ann enters, but idle until the session counts a second player. One diamond
    // every second tick makes about 128 ticks for all 64, long enough to overlap with the sending
    // of the column.
    const auto filling = Locator().EngineEvents()->OnTick().Subscribe([](int64_t tick) {
        if (Session().GetPlayers().size() > 1 && tick % 2 == 0 && DiamondsIn(At(2)) < Diamonds)
            ChestAt(At(2))->AddItem(ItemSet::GetItemClone(ItemId::Diamond, 0, 1));
    });
    ann.Do([](std::string room) { Enter(room); }, Session().RoomId());
    Until([] { return DiamondsIn(At(2)) == Diamonds; });
    Locator().EngineEvents()->OnTick().Unsubscribe(filling);
    // Gives the last diamonds time to reach her. The comparison is exact, so it notices a diamond
    // that was lost as well as one that came twice, once with the column and once by itself.
    Ticks(20);
    EXPECT_EQ(ann.Do([](Vector3i chest) { return DiamondsIn(chest); }, At(2)), Diamonds);
}

// With what he threw away and nobody could take, since it lay on his device alone.
TEST_F(Friends, WhoComesBackHasWhatHeHadAndThrew) {
    Open();
    Companion& ann = Welcome("Ann");
    const std::string id = ann.Do(
        [](Vector3i cell) {
            StandAt(cell);
            Give(ItemId::Diamond, 5);
            Give(ItemId::Coal, 3);
            Player().Armor().EquipArmor(Give(ItemId::Shield).get());
            Ticks(5);
            // Drops two of the five diamonds, so three stay with her while two lie on the ground.
            Player().Hotbar().DropItem(
                *std::ranges::find(Player().Backpack().GetItems(), ItemId::Diamond, &Item::ItemId), 2);
            EXPECT_EQ(Owned(ItemId::Diamond), 3);
            Hotbar& bar = Player().Hotbar();
            // The bar is emptied and then filled only at slots 2 and 8. With gaps between them,
            // the check after her return can tell kept places from items that were merely lined up
            // from the front.
            for (int slot = 0; slot < bar.SlotsCount(); slot++) bar.RemoveItem(slot);
            bar.SetItem(*Player().Backpack().GetItems().front(), 2);
            bar.SetItem(*Player().Backpack().GetItems().back(), 8);
            // Read while she still has a player. The host finds her record under this id.
            const std::string own = Player().PlayerId();
            LeaveWorld();
            return own;
        },
        At(6));
    // Her record is read only after the host has counted her out, when he is the one player left.
    Until([] { return Locator().Network()->PlayerManager()->Count() == 1; });
    bool isNew = false;
    const auto record = Locator().GameData()->GetPlayerData(id, isNew);
    // A record made up for an unknown id would be empty and say nothing about what was kept, so
    // the test stops here in that case.
    ASSERT_FALSE(isNew);
    int diamonds = 0;
    for (const ItemData& item : record->InventoryItems)
        if (item.ItemId == ItemId::Diamond) diamonds += item.StackCount;
    // The 3 she kept and the 2 she threw, added up over all stacks.
    EXPECT_EQ(diamonds, 5);
    ann.Do(
        [](std::string room, Vector3i cell) {
            Enter(room);
            EXPECT_EQ(Player().CurrentPosWorld(), cell);
            EXPECT_EQ(Owned(ItemId::Diamond), 5);
            EXPECT_EQ(Owned(ItemId::Coal), 3);
            // The shield is worn and so must not lie in the backpack too; together with the next
            // line this shows that it was neither lost nor doubled.
            EXPECT_EQ(Owned(ItemId::Shield), 0);
            EXPECT_TRUE(Player().Armor().LeftShield());
            const Hotbar& bar = Player().Hotbar();
            for (int slot = 0; slot < 9; slot++)
                EXPECT_EQ(bar.GetItemInSlot(slot) != nullptr, slot == 2 || slot == 8) << slot;
        },
        Session().RoomId(), At(6));
}

// Her copy of the world is wrong in every way, as after a while without the host.
TEST_F(Friends, WhoAsksForTheLandAgainHasTheHostsInPlaceOfHerOwn) {
    Put(At(2), BlockData(ItemId::Chest));
    ChestAt(At(2))->AddItem(ItemSet::GetItemClone(ItemId::Diamond, 0, 5));
    const std::string pig = Add(EntityId::Pig, At(3)).ToString();
    Open();
    Companion& ann = Welcome("Ann");
    ann.Do(
        [](Vector3i chest, Vector3i cell, std::string guid) {
            // The pig has to be there first, or the count at the end could not tell a replaced pig
            // from one that came for the first time.
            Steps::Within(30, "the pig", [&] { return Locator().SpawnManager()->GetEntity(Guid(guid)) != nullptr; });
            {
                // What she does inside this scope must stay on her side. She then has a stone
                // where the host has air, and 5 - 4 = 1 diamond where he has five. If the stone
                // reached the host, the wait for air below would be in vain.
                const FromOthers scope;
                Put(cell, BlockData(ItemId::Stone));
                ChestAt(chest)->RemoveItem(*ChestAt(chest)->GetItems()[0], 4, {.sendToNetwork = false});
            }
            // The cast to a reference throws if the generator is of another kind, so this line
            // works only in a game that gets its land from a host.
            dynamic_cast<GeneratorClientRemote&>(*Locator().Generator()).AskForAllAgain();
            Steps::Within(30, "the host's land", [&] { return World().GetBlockData(cell).ItemId() == ItemId::Air; });
            Ticks(20);
            // Five again, not the 1 she had left nor 1 + 5 = 6: the host's content replaces hers
            // and is not added to it. The same holds for the pig, which must be neither missing
            // nor there twice.
            EXPECT_EQ(DiamondsIn(chest), 5);
            int pigs = 0;
            for (const Entity* entity : Locator().SpawnManager()->Entities()) pigs += entity->Id() == EntityId::Pig;
            EXPECT_EQ(pigs, 1);
        },
        At(2), At(4), pig);
}

TEST_F(Friends, ContainersBearTheirNamesForAll) {
    Open();
    Companion& ann = Welcome("Ann");
    ann.Do(
        [](Vector3i place) {
            for (const ItemId id : {ItemId::Chest, ItemId::Furnace, ItemId::Brewing_stand}) {
                // The name is written on the item in her hand before it is placed, and the block
                // has to take it over.
                Give(id)->ItemName = "Ann's";
                StandAt(place + Vector3i(0, 0, -2));
                LookAt(place + Vector3i::Down);
                Tap();
                // Moves on to x = 4 and then 6, the cells that the host looks at below.
                place.x += 2;
            }
        },
        At(2, 0, 4));
    for (int x : {2, 4, 6})
        Until([=] {
            const auto entity =
                Locator().TileEntityManager()->GetTileEntity(World().GetBlockDataPosition(At(x, 0, 4), false));
            // The entity may come before its name or not be there yet, so both are part of the
            // wait.
            return entity && entity->TileName() == "Ann's";
        });
}

// A weak device bears 25. The others wait in their column's file, which she gets.
TEST_F(Friends, SheMeetsNoCreatureThatWaitsForRoom) {
    // Set before the session opens and before the limit is read, since the numbers below are built
    // on that limit.
    Locator().GameSettings()->SetPerformance(DevicePerformance::ExtraLow);
    Open();
    const int most = Session().MaxEntitiesToSpawn();
    const auto add = [](int count) {
        for (int i = 0; i < count; i++) {
            EntityData cow;
            cow.Id = EntityId::Cow;
            cow.Pos = At(3);
            Locator().SpawnManager()->SpawnEntity(World().GetChunk(cow.Pos), cow, {.stored = true});
        }
        Ticks(20);
    };
    // Five more than there is room for: with a limit of 25, 30 are added, 25 live and 5 wait.
    add(most + 5);
    Companion& ann = Welcome("Ann");
    const auto awaitHerCows = [&](int count) {
        ann.Do(
            [](int expected) {
                Until([=] { return Locator().SpawnManager()->AnimalCounter() == expected; });
                // Reaching the number is not enough. The extra ticks would let surplus cows arrive
                // and be counted.
                Ticks(20);
                EXPECT_EQ(Locator().SpawnManager()->AnimalCounter(), expected);
            },
            count);
    };
    awaitHerCows(most);
    add(5);
    // A copy of the list, because disposing of the cows changes the chunk's own while the loop
    // runs.
    const std::vector<Entity*> alive = World().GetChunk(At(3))->Entities().Items();
    for (int i = 0; i < 12; i++) Locator().SpawnManager()->DisposeEntity(alive[size_t(i)]->Chunk(), alive[size_t(i)]);
    // With a limit of 25, ten cows wait by now. Twelve of the living go, which leaves 13, and the
    // ten move up: 13 + 10 = 23, two below the limit.
    awaitHerCows(most - 2);
}

TEST_F(Friends, TheHostsLeadStaysInHisHand) {
    const Guid guid = Add(EntityId::Pig, At(3));
    auto& pig = dynamic_cast<LivingCreature&>(*Locator().SpawnManager()->GetEntity(guid));
    // Tied before the session opens, so the lead is already there when the pig is sent to Ann. Her
    // copy must come without it, and the host's must still have it afterwards.
    pig.LeadKnot = std::make_shared<LeadData>();
    pig.LeadKnot->player = &Player();
    Open();
    Companion& ann = Welcome("Ann");
    EXPECT_EQ(ann.Do(
                  [](std::string id) {
                      Until([&] { return Locator().SpawnManager()->GetEntity(Guid(id)) != nullptr; });
                      return dynamic_cast<LivingCreature&>(*Locator().SpawnManager()->GetEntity(Guid(id))).LeadKnot !=
                             nullptr;
                  },
                  guid.ToString()),
              false);
    EXPECT_TRUE(pig.LeadKnot);
}

// What she sees of them is the host's, and goes with that.
TEST_F(Friends, SheClearsAwayCartsAndBoats) {
    const std::vector<Guid> vehicles{Add(EntityId::Cart, At(0, 0, 3)), Add(EntityId::Boat, At(6, 0, 3))};
    Open();
    Companion& ann = Welcome("Ann");
    for (int i = 0; i < 2; i++) {
        ann.Do(
            [](std::string id, Vector3i stand) {
                // Looks the vehicle up anew each time, since a pointer kept from before a tap
                // could outlive it.
                const auto find = [&] { return Locator().SpawnManager()->GetEntity(Guid(id)); };
                Steps::Within(10, "her copy", [&] { return find() != nullptr; });
                StandAt(stand);
                LookAt(find()->RealBoundBox().centre);
                Steps::Within(10, "the end of it", [&] {
                    if (find()) Tap();
                    return find() == nullptr;
                });
            },
            vehicles[size_t(i)].ToString(), At(6 * i));
        // Asked without a wait, so the host's vehicle must be gone no later than her copy.
        EXPECT_EQ(Locator().SpawnManager()->GetEntity(vehicles[size_t(i)]), nullptr);
    }
}

TEST_F(Friends, AWorldThatHasJustClosedIsToldSoAtOnce) {
    Companion& ann = Invite("Ann");
    EXPECT_EQ(ann.Do([] {
        Steps::AwaitMenu();
        // A fresh Guid names a room that nobody has opened, which stands for one that has just
        // closed.
        Session().StartClient(Guid::NewGuid().ToString(), false);
        Steps::Within(10, "a word", [] { return UIManager::Instance().IsOpen(PanelType::DialogPanel); });
        return Screen::TextOf("Window/Message");
    }),
              Localized(UIElement::WorldNotThere));
}

TEST_F(Friends, TheySeeWhatEachWearsAndHolds) {
    Open();
    Companion& ann = Welcome("Ann");
    ann.Do(
        [](Vector3i cell) {
            StandAt(cell, 180);
            for (const ItemId piece : {ItemId::Iron_Helmet, ItemId::Diamond_Chestplate, ItemId::Golden_Leggings})
                Player().Armor().EquipArmor(Give(piece).get());
            Player().Armor().EquipArmor(Give(ItemId::Shield).get());
            Give(ItemId::Diamond_Sword);
            Ticks(5);
        },
        At(0, 0, 3));
    StandAt(At());
    // The host himself is the first in the list and Ann the second. The cast gives null if she is
    // not shown as a remote player.
    auto* avatar = dynamic_cast<DummyPlayerController*>(Locator().Network()->PlayerManager()->GetPlayers()[1]);
    ASSERT_TRUE(avatar);
    const SpectatorGO& body = avatar->Body();
    Until([&] { return body.Helmet()->Enabled() && body.Hand().ShieldLeft()->Enabled(); });
    // Asked only after helmet and shield have appeared. Before that, hidden boots would prove
    // nothing, as she was given none.
    EXPECT_FALSE(body.Boots()->Enabled());
    Screen::Wait(1);
    Draw("Armoured");
    ann.Do([] { Player().Armor().Disarm(ArmorType::Shield); });
    Until([&] { return !body.Hand().ShieldLeft()->Enabled(); });
    ann.Do([] { Give(ItemId::Torch); });
    Until([&] { return body.Hand().IsBlockInHand(); });
    Screen::Wait(1);
    Draw("WithATorch");
    ann.Do([] {
        // Arrows first, as the item given last is the one in her hand, and that must be the bow.
        Give(ItemId::Arrow, 5);
        Give(ItemId::Bow);
        Engine::Input::MoveMouse({640, 360});
        // The button stays down beyond the end of this Do, so the picture shows the bow drawn. The
        // next Do lets it go.
        Engine::Input::PressMouse();
        Ticks(30);
    });
    Draw("WithABow");
    ann.Do([] { Engine::Input::ReleaseMouse(); });
    ann.Do([](Vector3i cell) { StandAt(cell, 90); }, At(5, 0, 12));
    Steps::Press({"CompassToggle"});
    Screen::Wait(2);
    Draw("Compass");
}

TEST_F(Friends, TheyTalk) {
    Open();
    Companion& ann = Welcome("Ann");
    // Her arrival must be in the chat first, or its line could come after her greeting and take
    // the last place.
    Until([] { return LastLine().find("Ann joined the game") != std::string::npos; });
    ann.Do(
        [](Vector3i cell) {
            StandAt(cell, 180);
            Screen::Wait(1);
            Steps::Press({"ChatButton"});
            Steps::Insist(Screen::Type("ChatPanel(Clone)/Window/Input", "Hello :)"));
            Draw("Chat");
            Screen::PressKey(Engine::Key::Return);
            Screen::Wait(0.5f);
            Draw("ChatSent");
            Screen::Escape();
        },
        At(0, 0, 4));
    // Compared to the letter: the sender's name is coloured, the typed :) has become a sprite, and
    // the line ends with a break.
    Until([] { return LastLine() == "<color=yellow>Ann:</color> Hello <sprite=14>\n"; });
    StandAt(At());
    Screen::Wait(0.3f);
    Draw("Heard");
    const auto* avatar = dynamic_cast<DummyPlayerController*>(Locator().Network()->PlayerManager()->GetPlayers()[1]);
    ASSERT_TRUE(avatar);
    EXPECT_TRUE(Screen::Shows("MiniChatPanel(Clone)/Box"));
    ann.Do([] { LeaveWorld(); });
    Until([] { return LastLine().find("Ann left the game") != std::string::npos; });
}

}  // namespace Vantor::Cubora
