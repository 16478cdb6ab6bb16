// The real game hosts a world, and a guest of bare messages comes in.
#include "common/Utils.h"
#include "engine/core/LongWait.h"
#include "entities/EntityData.h"
#include "entities/LivingCreature.h"
#include "entities/ai/CreatureBrains.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/views/EntityGo.h"
#include "items/DropableItem.h"
#include "network/minigames/DataMapper.h"
#include "network/p2p/ChangeOutbox.h"
#include "network/p2p/EntityCallbacks.h"
#include "network/p2p/GuestRecords.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "network/transport/RelayEvents.h"
#include "network/transport/RelayNetwork.h"
#include "network/webapi/UserData.h"
#include "player/building/IBuildManager.h"
#include "shared/net/TcpServerAsync.h"
#include "shared/types/BlockDatas.h"
#include "shared/types/PlayerData.h"
#include "shared/util/EnumNames.h"
#include "support/PlayTest.h"
#include "tileentities/BrewingStand.h"
#include "tileentities/Campfire.h"
#include "tileentities/Cauldron.h"
#include "tileentities/Chest.h"
#include "tileentities/Dropper.h"
#include "tileentities/Furnace.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemFrame.h"
#include "tileentities/MobSpawner.h"
#include "ui/UIManager.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/persistence/EntitySerializerExtensions.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/WorldRecord.h"
#include "world/storage/DiffController.h"

using namespace Vantor::Cubora;

namespace {

class HostingTest : public PlayTest {
protected:
    HostingTest() : PlayTest(GameType::Creative) {}

    void SetUp() override {
        UserData::Instance().SetPlayerPublicKey("hostbert");
        PlayTest::SetUp();
    }
    static Peer2PeerManager& Session() { return *Locator().Network()->Peer2PeerManager(); }
    static int FreePort() {
        TcpServerAsync server("localhost", 0);
        server.StartListening();
        return server.Port();
    }

    // The line between the games keeps to real time.
    template <class Condition>
    static void Await(const std::string& what, Condition reached) {
        for (int i = 0; i < 5000 && !reached(); ++i) {
            Engine::Step(0.01f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_TRUE(reached()) << what;
    }

    void Open() {
        const int port = FreePort();
        RelayNetwork::Peer().SetLocalHost("127.0.0.1", port);
        _guest.SetLocalHost("127.0.0.1", port);
        ASSERT_TRUE(Session().StartServer(false));
        Await("the world is open", [] { return RelayNetwork::ConnectionId() != 0; });
        Await("the host has his entity", [] {
            const auto* host = Session().GetPlayer(Locator().Network()->UserId());
            return host && host->IsAttached();
        });
    }

    template <class E>
    struct Ear : Engine::Object, IRelayMessageListener<E> {
        explicit Ear(RelayPeer& peer) { peer.RegisterEventListener<E>(Engine::Ref<IRelayMessageListener<E>>(this)); }
        std::vector<E> Heard;
        void OnEvent(const E& event) override { Heard.push_back(event); }
    };

    void Connect() {
        Open();
        _guest.StartClient(_name, Guid(Session().RoomId()), false);
        Await("the guest is let in", [&] { return _guest.ConnectionId() != 0; });
    }
    void ShakeHands() {
        _worlds.Heard.clear();
        auto handshake = HandshakeEvent::Create(GlobalTargets::OnlyServer);
        handshake.UserId = _name;
        handshake.Performance = DevicePerformance::ExtraLow;
        _guest.Send(handshake);
        Await("the world comes", [&] { return !_worlds.Heard.empty(); });
    }
    void Join() {
        Connect();
        ShakeHands();
    }
    void Ask(Chunk2i column) {
        auto request = RequestChunkEvent::Create(GlobalTargets::OnlyServer);
        request.X = column.Pos.x;
        request.Z = column.Pos.z;
        _guest.Send(request);
    }

    static void Dig(Vector3i cell) { Locator().GeneralBuildManager()->Dig(cell, &Player(), false); }
    // Underway in the relay, but not heard by the host's game, which stands still.
    void SendAhead(const RelayMessageEvent& event) {
        _guest.Send(event);
        std::this_thread::sleep_for(std::chrono::milliseconds(300));
    }

    const std::string _name = "annabel";
    RelayPeer _guest;
    Ear<GameDataEvent> _worlds{_guest};
    Ear<SyncTimeEvent> _clocks{_guest};
    Ear<GameSettingsChangeEvent> _settings{_guest};
    Ear<ResponseChunkEvent> _answers{_guest};
    Ear<ChunkDataEvent> _columns{_guest};
    Ear<WorldChangeEvent> _changes{_guest};
    Ear<UpdateTileEntityEvent> _updates{_guest};
    Ear<SpawnEntityEvent> _spawns{_guest};
    Ear<DeathEntityEvent> _deaths{_guest};
    Ear<DisposeEntityEvent> _disposals{_guest};
    Ear<MoveCreatureEvent> _moves{_guest};
    Ear<HitEntityEvent> _hits{_guest};
    Ear<ShootEvent> _shots{_guest};
    Ear<UpdatePositionEvent> _positions{_guest};
};

TEST_F(HostingTest, AGuestIsGivenTheWorld) {
    Join();
    GameData received;
    EXPECT_TRUE(WorldRecord::Read(_worlds.Heard[0].Data, received, Locator()).IsWhole);
    const WorldData& world = Locator().GameData()->WorldData;
    EXPECT_EQ(received.WorldData.WorldName, world.WorldName);
    ASSERT_EQ(received.GetPlayers().size(), 2u);
    EXPECT_EQ(received.GetPlayers()[1]->PlayerId, _name);
    const PlayerData& guest = *received.GetPlayers()[1];
    EXPECT_EQ(guest.RespawnPosition, world.WorldSpawnPosition);
    const Engine::Vector3 way =
        Vantor::Cubora::Utils::ToV3(guest.SpawnPosition - Locator().LocalPlayer()->CurrentPosWorld());
    EXPECT_NEAR(way.Length(), 3, 1) << "beside the host, who still stands at the spawn point";
    EXPECT_NEAR(
        (Engine::Quat::Euler(0, guest.PlayerRotation.x, 0) * Engine::Vector3(0, 0, 1) + way.Normalised()).Length(), 0,
        0.4f)
        << "and looks at him";
    EXPECT_EQ(Session().GetPlayers().size(), 2u);
    EXPECT_EQ(Session().MaxEntitiesToSpawn(), 25);

    _guest.Shutdown();
    Session().Stop();
    EXPECT_FALSE(Locator().GameData()->IsPeer2Peer());
    EXPECT_TRUE(Locator().LocalPlayer()) << "the host plays on";
}

TEST_F(HostingTest, WhoNeverPlayedLeavesNoRecord) {
    Join();
    EXPECT_TRUE(Locator().GameData()->HasPlayerData(_name));
    _guest.Shutdown();
    Await("he is forgotten", [&] { return !Locator().GameData()->HasPlayerData(_name); });
    EXPECT_EQ(Session().GetPlayers().size(), 1u);
}

TEST_F(HostingTest, NobodyIntroducesSomebodyElse) {
    Join();
    ExpectErrors(1);
    auto handshake = HandshakeEvent::Create(GlobalTargets::OnlyServer);
    handshake.UserId = "somebody";
    _guest.Send(handshake);
    Await("it is noticed", [&] { return !errors.empty(); });
    EXPECT_EQ(Session().GetPlayers().size(), 2u);
}

TEST_F(HostingTest, WhoGreetsWithoutEndIsAnsweredAFewTimes) {
    Join();
    ExpectErrors(1);
    auto handshake = HandshakeEvent::Create(GlobalTargets::OnlyServer);
    handshake.UserId = _name;
    for (int i = 0; i < 200; i++) _guest.Send(handshake);
    handshake.UserId = "somebody";
    _guest.Send(handshake);
    Await("all are heard", [&] { return !errors.empty(); });
    const size_t known = _worlds.Heard.size();
    Await("an answer", [&] { return _worlds.Heard.size() > known || _worlds.Heard.size() > 1; });
    for (int i = 0; i < 50; i++) Await("a moment", [] { return true; });
    EXPECT_LT(_worlds.Heard.size(), 20u);
}

// Not every game asks for its columns again.
TEST_F(HostingTest, WhoIsBackBuildsOn) {
    Locator().GameData()->GetPlayerData(_name);
    Join();
    const Vector3i spot = At(2);
    auto change = WorldChangeEvent::Create(GlobalTargets::Others);
    change.Data = {{spot, BlockData(ItemId::Dirt)}};
    _guest.Send(change);
    Await("the host has it", [&] { return World().GetBlockData(spot).ItemId() == ItemId::Dirt; });
}

// What he asked for in a world that was closed meanwhile isn't on its way any more.
TEST_F(HostingTest, AGuestIsServedInTheNextWorldToo) {
    const Chunk2i far(At().x & ~15, (At().z & ~15) + 640, 0);
    Join();
    Ask(far);
    Await("he is told that it comes", [&] { return !_answers.Heard.empty(); });
    LeaveWorld();
    _guest.Shutdown();
    _columns.Heard.clear();  // on a fast machine it was there already
    PlayNewWorld(GameType::Creative);
    Join();
    Ask(far);
    Await("the column comes", [&] { return !_columns.Heard.empty(); });
}

TEST_F(HostingTest, LandThatAGuestAwaitsGoesWhenTheWorldIsClosed) {
    const Chunk2i far(At().x & ~15, (At().z & ~15) + 640, 0);
    Join();
    Ask(far);
    Await("it is being made", [&] { return World().GetChunk(far); });
    Session().Stop();
    Until([&] { return !World().GetChunk(far); });
}

TEST_F(HostingTest, LandThatAGuestAskedForIsNotMadeOnceHeHasLeft) {
    constexpr int Columns = 60, Apart = 48;
    const Chunk2i first(At().x & ~15, (At().z & ~15) + 640, 0),
        last(first.Pos.x + (Columns - 1) * Apart, first.Pos.z, 0);
    Join();
    for (int i = 0; i < Columns; i++) Ask(Chunk2i(first.Pos.x + i * Apart, first.Pos.z, 0));
    Await("the first is being made", [&] { return World().GetChunk(first); });
    _guest.Shutdown();
    Await("he is gone", [] { return Session().GetPlayers().size() == 1; });
    Until([&] { return !World().GetChunk(first); });
    Ticks(400);
    EXPECT_FALSE(Locator().SaveManager()->IsChunkSaved(last));
}

TEST_F(HostingTest, WhoHasNotShakenHandsIsGivenNoLand) {
    const Chunk2i here(At().x & ~15, At().z & ~15, 0), beside(here.Pos.x + 16, here.Pos.z, 0);
    Connect();
    Ask(here);
    ShakeHands();
    Ask(beside);
    Await("what he asks for then comes", [&] { return !_answers.Heard.empty() && !_columns.Heard.empty(); });
    EXPECT_EQ(_answers.Heard[0].X, beside.Pos.x);
}

TEST_F(HostingTest, AnOpenWorldWaitsForFriends) {
    Open();
    Engine::Clock::SkipAhead(1000);
    Ticks(5);
    EXPECT_TRUE(Session().IsRunning());
}

TEST_F(HostingTest, TheWorldIsSavedHoweverLongGuestsQuarrel) {
    bool& isUnsaved = Locator().GameData()->WorldData.IsNew;
    isUnsaved = true;
    const auto quarrel = [](int ticks) {
        for (; ticks > 0; ticks -= 10) {
            Session().Records().OnDeed("ann", {ItemSet::GetItemClone(ItemId::Diamond, 0, 1)}, {});
            Ticks(10);
        }
    };
    quarrel(1000);
    EXPECT_TRUE(isUnsaved) << "while she has what another took before her";
    quarrel(5500);
    EXPECT_FALSE(isUnsaved);
}

// Near the host, far from him, and what both change there.
TEST_F(HostingTest, TheLandIsShared) {
    Join();
    const Vector3i spot = At(2);
    const Chunk2i near(spot.x & ~15, spot.z & ~15, 0), far(near.Pos.x + 640, near.Pos.z, 0);
    Put(spot, BlockData(ItemId::Cobblestone));
    Ask(near);
    Ask(near);
    Ask(far);
    Await("both columns come", [&] { return _columns.Heard.size() == 2; });
    EXPECT_EQ(_columns.Heard[0].X, near.Pos.x);
    EXPECT_GT(_columns.Heard[1].Data.size(), 100u);

    const auto cellOf = [&](Vector3i cell) {
        for (auto event = _changes.Heard.rbegin(); event != _changes.Heard.rend(); ++event)
            for (const auto& change : event->Data)
                if (change.WorldPos == cell) return change.Block.ItemId();
        return ItemId::Void;
    };
    Put(spot, BlockData(ItemId::Stone));
    Await("the guest hears of it", [&] { return cellOf(spot) == ItemId::Stone; });

    auto change = WorldChangeEvent::Create(GlobalTargets::Others);
    const Vector3i unseen = spot + Vector3i(160, 0, 0);
    change.Data = {{spot, BlockData(ItemId::Dirt)}, {unseen, BlockData(ItemId::Dirt)}};
    _guest.Send(change);
    Await("the host has it and says so", [&] { return cellOf(spot) == ItemId::Dirt; });
    EXPECT_EQ(World().GetBlockData(spot).ItemId(), ItemId::Dirt);
    EXPECT_NE(World().GetBlockData(unseen).ItemId(), ItemId::Dirt) << "he was never given that land";
}

// A guest turned the gate that the host has just dug.
TEST_F(HostingTest, ADugBlockDoesNotComeBack) {
    Join();
    const Vector3i spot = At(2);
    Put(spot, BlockData(ItemId::Oak_fence_gate));
    Ask(Chunk2i(spot.x & ~15, spot.z & ~15, 0));
    Await("the column comes", [&] { return !_columns.Heard.empty(); });
    auto change = WorldChangeEvent::Create(GlobalTargets::Others);
    change.Data = {{spot, BlockData({.ItemId = ItemId::Oak_fence_gate, .AdditionalData = 1})}};
    SendAhead(change);
    Put(spot, BlockDatas::AirBlock);
    Ticks(5);
    EXPECT_EQ(World().GetBlockData(spot).ItemId(), ItemId::Air);
    Await("the guest hears so",
          [&] { return !_changes.Heard.empty() && _changes.Heard.back().Data.back().Block.ItemId() == ItemId::Air; });
}

TEST_F(HostingTest, AGuestWhoClaimsTooMuchStopsNobody) {
    constexpr size_t Cells = 60'000;
    constexpr double LongestFrame = 5;  // in real seconds
    Locator().GameData()->WorldData.GameType = GameType::Survival;
    Join();
    auto change = WorldChangeEvent::Create(GlobalTargets::Others);
    change.Data.assign(Cells, {At(2), BlockData(ItemId::Dirt)});
    change.Origins.assign(Cells, {BlockData(ItemId::Stone)});
    const auto start = std::chrono::steady_clock::now();
    SendAhead(change);
    Ticks(5);
    EXPECT_LT(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count(), LongestFrame);
}

// Another program may number its only part.
TEST_F(HostingTest, AGuestsSmallPaintingFallsWithItsWall) {
    const Vector3i wall = At(2), place = wall + Vector3i::Back;
    Put(wall, BlockData(ItemId::Stone));
    Join();
    Ask(Chunk2i(place.x & ~15, place.z & ~15, 0));
    Await("the land comes", [&] { return !_columns.Heard.empty(); });
    auto change = WorldChangeEvent::Create(GlobalTargets::Others);
    change.Data = {{place, BlockData({.ItemId = ItemId::Painting,
                                      .Height = 1,
                                      .Width = 1,
                                      .Face = Direction::South,
                                      .Overlay = Direction::North,
                                      .AdditionalData = 1})}};
    _guest.Send(change);
    const auto hangs = [&] { return World().GetBlockData(place).ItemId() == ItemId::Painting; };
    Await("it hangs there", hangs);
    Dig(wall);
    EXPECT_FALSE(hangs());
}

// Whoever has the invitation gets that far.
TEST_F(HostingTest, WhoHasNotShakenHandsLeavesNothing) {
    Locator().GameData()->WorldData.GameType = GameType::Survival;
    Connect();
    const Engine::Vector3 stood = Player().TrPosition();
    auto change = WorldChangeEvent::Create(GlobalTargets::Others);
    change.Data = {{At(2), BlockData(ItemId::Dirt)}};
    change.Origins = {{BlockData(ItemId::Diamond_Ore)}};
    auto boat = SpawnEntityEvent::Create(GlobalTargets::OnlyServer);
    boat.IsClientSpawn = true;
    boat.Position = At(4);
    boat.ChunkX = At(4).x & ~15;
    boat.ChunkZ = At(4).z & ~15;
    boat.Id = EntityId::Boat;
    boat.Guid = Guid::NewGuid();
    auto blow = HitPlayerEvent::Create(GlobalTargets::Others);
    blow.Damage = 3;
    blow.Direction = {1, 0, 0};
    _guest.Send(boat);
    _guest.Send(blow);
    _guest.Send(change);
    Await("he is told what stands there", [&] { return !_changes.Heard.empty(); });
    Ticks(10);
    EXPECT_FALSE(Session().Records().HasDeeds(_name));
    EXPECT_FALSE(Locator().SpawnManager()->GetEntity(boat.Guid));
    ShakeHands();
    _changes.Heard.clear();
    _guest.Send(blow);
    _guest.Send(change);
    Await("he is told again", [&] { return !_changes.Heard.empty(); });
    Ticks(10);
    EXPECT_EQ(Player().TrPosition(), stood) << "nobody strikes unseen";
}

class SharedContainersTest : public HostingTest {
protected:
    using Type = TileEntityType;

    static UpdateTileEntityEvent Event(Type type, Vector3i place, int32_t eventType, ItemId item = ItemId::Void,
                                       int count = 0) {
        auto event = UpdateTileEntityEvent::Create(GlobalTargets::Everyone);
        event.WorldPos = place;
        event.TileEntityType = static_cast<int32_t>(type);
        event.EventType = eventType;
        event.Item = DataMapper::Convert(item == ItemId::Void ? nullptr : ItemSet::GetItemClone(item, 0, 1).get());
        event.Count = count;
        return event;
    }
    static ITileEntityManager& Tiles() { return *Locator().TileEntityManager(); }
    // Guests know of it.
    static void Put(Vector3i cell, const BlockData& block) {
        HostingTest::Put(cell, block);
        ChangeOutbox* changes = ChangeOutbox::Current();
        const Vector3iD place(cell, int16_t(DimensionType::Upper));
        Await("the block is told", [=] { return !changes || !changes->Blocks().IsAhead(place); });
    }
    static std::shared_ptr<Chest> ChestWith(int diamonds) {
        Put(At(2), BlockData(ItemId::Chest));
        auto chest = Tiles().GetChest(At(2));
        chest->AddItem(ItemSet::GetItemClone(ItemId::Diamond, 0, diamonds), {.sendToNetwork = false});
        return chest;
    }
    // Everything sent before has been heard.
    void Settle() {
        const size_t heard = _updates.Heard.size();
        Put(At(6), BlockData(ItemId::Cauldron));
        Tiles().GetCauldron(At(6))->SetContent({});
        Session().TileEntityRpc().SendUpdateCauldron(*Tiles().GetCauldron(At(6)));
        Await("the last update",
              [&] { return _updates.Heard.size() > heard && _updates.Heard.back().WorldPos == At(6); });
        Await("the host hears it, too", [] { return Session().TileEntityRpc().UnsettledDeeds() == 0; });
        Ticks(5);
    }
    // The player's own, and what lies about.
    static int Loose(ItemId id) {
        int count = Owned(id);
        for (const auto& item : Locator().DropManager()->Items()) count += item->ItemId == id ? item->StackCount() : 0;
        return count;
    }
    // In the guest's record.
    int Recorded(ItemId id) const {
        int count = 0;
        for (const auto& player : Locator().GameData()->GetPlayers())
            for (const ItemData& stack : player->InventoryItems)
                if (player->PlayerId == _name && stack.ItemId == id) count += stack.StackCount;
        return count;
    }
    static const Item& Held(ItemId id) {
        return **std::ranges::find(Player().Backpack().GetItems(), id, &Item::ItemId);
    }

    Ear<RequestTileEvent> _requests{_guest};
    Ear<ResponseTileEvent> _furnaces{_guest};
};

TEST_F(SharedContainersTest, TwoHandsInOneChestNeitherDoubleNorLoseAnItem) {
    Join();
    const auto chest = ChestWith(5);
    const int32_t add = int32_t(BackpackEventType::Add), remove = int32_t(BackpackEventType::Remove);
    SendAhead(Event(Type::Chest, At(2), remove, ItemId::Diamond, 3));
    chest->CheckItem(Player(), *chest->GetItems()[0], 5);
    EXPECT_EQ(Owned(ItemId::Diamond), 5) << "at once";
    Settle();
    EXPECT_EQ(Owned(ItemId::Diamond), 2) << "the guest was first";
    EXPECT_TRUE(chest->IsEmpty());

    // He puts them back, while the guest looks for more than there is.
    SendAhead(Event(Type::Chest, At(2), remove, ItemId::Diamond, 3));
    chest->PutToChest(Player(), Held(ItemId::Diamond), 2);
    Settle();
    EXPECT_EQ(Owned(ItemId::Diamond), 0);
    EXPECT_EQ(chest->ItemAvailable(ItemId::Diamond), 2);

    // The guest fills the last slot, before the host does.
    for (int slot = 1; slot < Chest::SlotCount - 1; slot++)
        chest->AddItem(ItemSet::GetItemClone(ItemId::Iron_Pickaxe, 0, 1), {.sendToNetwork = false, .merge = false});
    SendAhead(Event(Type::Chest, At(2), add, ItemId::Stone, 7));
    const auto coal = Give(ItemId::Coal, 4);
    chest->PutToChest(Player(), *coal, 4);
    EXPECT_EQ(Owned(ItemId::Coal), 0);
    Settle();
    EXPECT_EQ(chest->ItemAvailable(ItemId::Stone), 7);
    EXPECT_EQ(chest->ItemAvailable(ItemId::Coal), 0);
    EXPECT_EQ(Owned(ItemId::Coal), 4) << "it comes back";
}

// Whoever is killed right behind it tells nothing more, nor does a newcomer whom the host doesn't see yet.
TEST_F(SharedContainersTest, WhatAGuestMovedIsInHisRecordAtOnce) {
    Join();
    const auto chest = ChestWith(5);
    _guest.Send(Event(Type::Chest, At(2), int32_t(BackpackEventType::Remove), ItemId::Diamond, 9));
    Await("the guest took them", [&] { return chest->IsEmpty(); });
    EXPECT_EQ(Recorded(ItemId::Diamond), 5);
    _guest.Send(Event(Type::Chest, At(2), int32_t(BackpackEventType::Add), ItemId::Diamond, 2));
    Await("the guest laid some back", [&] { return !chest->IsEmpty(); });
    EXPECT_EQ(Recorded(ItemId::Diamond), 3);
    _guest.Shutdown();
    Await("the guest has left", [this] { return !Session().GetPlayer(_name); });
    EXPECT_EQ(Recorded(ItemId::Diamond), 3);
}

TEST_F(SharedContainersTest, WhatAGuestTookFromABrokenContainerDoesNotFallOut) {
    Join();
    ChestWith(5);
    SendAhead(Event(Type::Chest, At(2), int32_t(BackpackEventType::Remove), ItemId::Diamond, 3));
    Dig(At(2));
    EXPECT_EQ(Loose(ItemId::Diamond), 5) << "at once";
    Settle();
    EXPECT_EQ(Loose(ItemId::Diamond), 2);

    // The next one there has nothing to do with it.
    Put(At(2), BlockData(ItemId::Chest));
    Dig(At(2));
    Put(At(2), BlockData(ItemId::Chest));
    _guest.Send(Event(Type::Chest, At(2), int32_t(BackpackEventType::Add), ItemId::Stone, 7));
    Await("the stone is in", [] { return Tiles().GetChest(At(2))->ItemAvailable(ItemId::Stone) == 7; });

    Put(At(3), BlockData(ItemId::Furnace));
    Tiles().GetFurnace(At(3))->AddIngredientInternal(*ItemSet::GetItemClone(ItemId::Sand, 0, 1), 4, false);
    SendAhead(Event(Type::Furnace, At(3), int32_t(FurnaceEventType::RemoveIngredient)));
    Dig(At(3));
    Settle();
    EXPECT_EQ(Loose(ItemId::Sand), 0);
}

// A chest is dug just when somebody else reaches into it.
TEST_F(SharedContainersTest, WhatIsPutIntoABrokenContainerIsThereOnce) {
    Join();
    const int32_t add = int32_t(BackpackEventType::Add);
    for (const int diamonds : {0, 5}) {  // it was empty, or not
        SCOPED_TRACE(diamonds);
        ChestWith(diamonds);
        const int before = Loose(ItemId::Stone);
        SendAhead(Event(Type::Chest, At(2), add, ItemId::Stone, 7));
        Dig(At(2));
        Settle();
        EXPECT_EQ(Loose(ItemId::Stone) - before, 7) << "the guest was first";

        SendAhead(Event(Type::Chest, At(2), add, ItemId::Stone, 7));
        Settle();
        EXPECT_EQ(Loose(ItemId::Stone) - before, 7) << "now he keeps them";

        ChestWith(diamonds);
        SendAhead(Event(Type::Chest, At(2), add, ItemId::Stone, 7));
        SendAhead(Event(Type::Chest, At(2), int32_t(BackpackEventType::Remove), ItemId::Stone, 4));
        Dig(At(2));
        Settle();
        EXPECT_EQ(Loose(ItemId::Stone) - before, 10) << "he has taken four out again";
    }

    Put(At(3), BlockData(ItemId::Brewing_stand));
    const auto potion = ItemSet::GetItemClone(ItemId::Potion, 0, 1);
    Tiles().GetBrewingStand(At(3))->Add(BrewingSlot::LeftBottle, nullptr, *potion, 1, false);
    SendAhead(Event(Type::BrewingStand, At(3), int32_t(BrewingStandEventType::MiddleBottle), ItemId::Potion, 1));
    Dig(At(3));
    Put(At(5), BlockData({.ItemId = ItemId::Item_Frame, .Face = Direction::South}));
    SendAhead(Event(Type::ItemFrame, At(5), 0, ItemId::Apple, int(FrameDeed::Hung)));
    Dig(At(5));
    Settle();
    EXPECT_EQ(Loose(ItemId::Potion), 2);
    EXPECT_EQ(Loose(ItemId::Apple), 1);

    const auto chest = ChestWith(5);
    const int diamonds = Loose(ItemId::Diamond);
    Ask(Chunk2i(At(2).x & ~15, At(2).z & ~15, 0));
    Await("the column comes", [&] { return !_columns.Heard.empty(); });
    auto dug = WorldChangeEvent::Create(GlobalTargets::Others);
    dug.Data = {{At(2), BlockDatas::AirBlock}};
    SendAhead(dug);
    const auto coal = Give(ItemId::Coal, 4);
    chest->PutToChest(Player(), *coal, 4);
    chest->CheckItem(Player(), *chest->GetItems()[0], 3);
    Settle();
    EXPECT_EQ(Owned(ItemId::Coal), 4) << "it comes back";
    EXPECT_EQ(Loose(ItemId::Diamond), diamonds) << "the guest has them all";
}

// Whose program names it a thousand times in one event.
TEST_F(SharedContainersTest, AGuestWhoBreaksAChestAgainAndAgainHasItsContentOnce) {
    Join();
    ChestWith(5);
    Ask(Chunk2i(At(2).x & ~15, At(2).z & ~15, 0));
    Await("the column comes", [&] { return !_columns.Heard.empty(); });
    auto dug = WorldChangeEvent::Create(GlobalTargets::Others);
    dug.Data.assign(1000, {At(2), BlockDatas::AirBlock});
    _guest.Send(dug);
    Await("the chest is gone", [] { return World().GetBlockData(At(2)).ItemId() == ItemId::Air; });
    EXPECT_EQ(Recorded(ItemId::Diamond), 5);
}

TEST_F(SharedContainersTest, WhoeverEmptiesAFurnaceSecondGetsNothing) {
    Join();
    Put(At(2), BlockData(ItemId::Furnace));
    const auto furnace = Tiles().GetFurnace(At(2));
    const int32_t take = int32_t(FurnaceEventType::RemoveIngredient);
    _guest.Send(Event(Type::Furnace, At(2), int32_t(FurnaceEventType::AddIngredient), ItemId::Sand, 6));
    Await("the sand is in", [&] { return furnace->Ingredient() != nullptr; });
    SendAhead(Event(Type::Furnace, At(2), take));
    furnace->TakeIngredient(Player());
    EXPECT_EQ(Owned(ItemId::Sand), 6);
    Settle();
    EXPECT_EQ(Owned(ItemId::Sand), 0);
    EXPECT_FALSE(furnace->Ingredient());

    Give(ItemId::Sand, 4);
    furnace->AddIngredient(Player(), Held(ItemId::Sand), 4);
    Settle();
    ASSERT_TRUE(furnace->Ingredient());
    EXPECT_EQ(furnace->Ingredient()->StackCount(), 4);

    // Each device's own furnace glows.
    _guest.Send(Event(Type::Furnace, At(2), int32_t(FurnaceEventType::AddFuel), ItemId::Coal, 1));
    Await("it burns", [] { return World().GetBlockData(At(2)).ItemId() == ItemId::Burning_Furnace; });
    Settle();
    for (const WorldChangeEvent& event : _changes.Heard)
        for (const auto& change : event.Data) EXPECT_NE(change.Block.ItemId(), ItemId::Burning_Furnace);

    // Once more when it came back: the first may lack what was underway.
    _furnaces.Heard.clear();
    _guest.Send(Event(Type::Furnace, At(2), int32_t(FurnaceEventType::AddFuel), ItemId::Coal, 1));
    Await("the host tells what it holds", [&] { return _furnaces.Heard.size() >= 2; });
}

// The guest puts the fire out, lights it again and cooks, while the host lays one more on it.
TEST_F(SharedContainersTest, FoodOnAFireIsNotDoubled) {
    Join();
    Put(At(2), BlockData(ItemId::Campfire));
    Ask(Chunk2i(At(2).x & ~15, At(2).z & ~15, 0));
    Await("the column comes", [&] { return !_columns.Heard.empty(); });
    const auto fire = Tiles().GetCampfire(At(2));
    Give(ItemId::Potato_Item);
    fire->Use(Player());
    Settle();
    for (const uint8_t isOut : {1, 0}) {
        auto change = WorldChangeEvent::Create(GlobalTargets::Everyone);
        change.Data = {{At(2), BlockData({.ItemId = ItemId::Campfire, .AdditionalData = isOut})}};
        _guest.Send(change);
    }
    SendAhead(Event(Type::Chest, At(2), int32_t(BackpackEventType::Add), ItemId::Potato_Item, 1));
    fire->Use(Player());
    Settle();
    EXPECT_EQ(fire->Contents().size() + Locator().DropManager()->Items().size(), 3u);
}

// Each by an eighth, at the same time: who was second hasn't hung up another.
TEST_F(SharedContainersTest, AFramedPieceThatTwoTurnIsNotDoubled) {
    Join();
    Put(At(2), BlockData({.ItemId = ItemId::Item_Frame, .Face = Direction::South}));
    const auto frame = Tiles().GetItemFrame(At(2));
    frame->SetItem(ItemSet::GetItemClone(ItemId::Diamond, 0, 1).get());
    for (int turn = 1; turn <= ItemFrame::RotationSteps; turn++) {
        SendAhead(Event(Type::ItemFrame, At(2), turn % ItemFrame::RotationSteps, ItemId::Diamond, 2));
        BlockOf(World().GetBlockData(At(2))).Use(&Player(), At(2), Engine::Vector3::Up, Locator());
        Settle();
    }
    EXPECT_TRUE(frame->Item());
    EXPECT_EQ(Owned(ItemId::Diamond), 0);
}

TEST_F(SharedContainersTest, WhatIsHungIntoABrokenFrameIsThereOnce) {
    Join();
    Locator().GameData()->WorldData.GameType = GameType::Survival;
    Put(At(2), BlockData({.ItemId = ItemId::Item_Frame, .Face = Direction::South}));
    Ask(Chunk2i(At(2).x & ~15, At(2).z & ~15, 0));
    Await("the column comes", [&] { return !_columns.Heard.empty(); });
    Settle();
    auto change = WorldChangeEvent::Create(GlobalTargets::Everyone);
    change.Data = {{At(2), BlockDatas::AirBlock}};
    SendAhead(change);
    Give(ItemId::Diamond);
    BlockOf(World().GetBlockData(At(2))).Use(&Player(), At(2), Engine::Vector3::Up, Locator());
    for (int i = 0; i < 3; i++) Settle();
    EXPECT_EQ(World().GetBlockData(At(2)).ItemId(), ItemId::Air);
    EXPECT_EQ(Loose(ItemId::Diamond), 1);
}

TEST_F(SharedContainersTest, AGuestChangesWhatStandsAround) {
    Join();
    Put(At(2), BlockData(ItemId::Cauldron));
    Put(At(3), BlockData(ItemId::Brewing_stand));
    Put(At(4), BlockData(ItemId::Monster_Spawner));
    Put(At(5), BlockData({.ItemId = ItemId::Item_Frame, .Face = Direction::South}));
    Put(At(6), BlockData(ItemId::Dropper));
    ExpectErrors(4);
    _guest.Send(Event(Type(7), At(2), 0));
    _guest.Send(Event(Type::BrewingStand, At(3), 4));
    _guest.Send(Event(Type::Cauldron, At(2), 0, ItemId::Potion, 9));
    _guest.Send(Event(Type::MobSpawner, At(4), -5));

    _guest.Send(Event(Type::Cauldron, At(2), 17, ItemId::Potion, 2));
    _guest.Send(Event(Type::BrewingStand, At(3), int32_t(BrewingStandEventType::MiddleBottle), ItemId::Potion, 1));
    _guest.Send(Event(Type::MobSpawner, At(4), int32_t(EntityId::Pig)));
    _guest.Send(Event(Type::Chest, At(6), int32_t(BackpackEventType::Add), ItemId::Diamond, 3));  // as any slots
    _guest.Send(Event(Type::ItemFrame, At(5), 3, ItemId::Diamond));
    Await("the frame is filled", [] { return Tiles().GetItemFrame(At(5))->Item() != nullptr; });
    const CauldronContent content = Tiles().GetCauldron(At(2))->Content();
    EXPECT_EQ(content.Level, 2);
    EXPECT_EQ(content.CustomColor, 17);
    EXPECT_EQ(content.PotionId, CauldronContent::Liquid);
    EXPECT_TRUE(Tiles().GetBrewingStand(At(3))->MiddleBottle());
    EXPECT_EQ(Tiles().GetMobSpawner(At(4))->EntityId(), EntityId::Pig);
    EXPECT_EQ(Tiles().GetItemFrame(At(5))->ItemRotation(), 3);
    EXPECT_EQ(Tiles().GetDropper(At(6))->ItemAvailable(ItemId::Diamond), 3);

    // He tells how the stand looked before he heard of the bottle.
    Ask(Chunk2i(At(3).x & ~15, At(3).z & ~15, 0));
    Await("the column comes", [&] { return !_columns.Heard.empty(); });
    const auto bottles = [] { return World().GetBlockData(At(3)).AdditionalData(); };
    EXPECT_EQ(bottles(), 2);
    auto look = WorldChangeEvent::Create(GlobalTargets::Everyone);
    look.Dimension = DimensionType::Upper;
    look.Data = {{At(3), BlockData({.ItemId = ItemId::Brewing_stand, .AdditionalData = 4})},
                 {At(3) + Vector3i::Up, BlockData(ItemId::Stone)}};
    _guest.Send(look);
    Await("he built", [] { return World().GetBlockData(At(3) + Vector3i::Up).ItemId() == ItemId::Stone; });
    Ticks(1);
    EXPECT_EQ(bottles(), 2);

    // That the slot is empty is told by no item, and yet what was taken.
    Tiles().GetBrewingStand(At(3))->Take(BrewingSlot::MiddleBottle, &Player());
    Await("that is told", [&] { return _updates.Heard.back().TileEntityType == int32_t(Type::BrewingStand); });
    EXPECT_EQ(_updates.Heard.back().Item.ItemId, ItemId::Void);
    ASSERT_EQ(SharedTiles::TakenBy(_updates.Heard.back()).size(), 1u);
    EXPECT_EQ(SharedTiles::TakenBy(_updates.Heard.back())[0]->ItemId, ItemId::Potion);
}

// The host hasn't loaded the chest, so he asks for all of it.
TEST_F(SharedContainersTest, WhatOnlyAGuestHasLoadedIsKeptForTheHost) {
    Join();
    const Vector3i far = At(640);
    _guest.Send(Event(Type::Chest, far, int32_t(BackpackEventType::Add), ItemId::Diamond, 1));
    Await("the host asks", [&] { return !_requests.Heard.empty(); });
    EXPECT_EQ(_requests.Heard[0].ItemId, ItemId::Chest);
    auto answer = ResponseTileEvent::Create(_requests.Heard[0].RaisedBy);
    answer.X = far.x;
    answer.Y = far.y;
    answer.Z = far.z;
    answer.TileData = {0, 0, 0, 0};
    _guest.Send(answer);
    const DiffController& diffs = *Locator().GameData()->Diffs;
    Await("it is kept", [&] { return diffs.GetTile(far).has_value(); });
    answer.X++;
    _guest.Send(answer);
    Settle();
    EXPECT_FALSE(diffs.GetTile(far + Vector3i(1, 0, 0))) << "nobody asked for that";
}

// The column would no longer fit into a message.
TEST_F(SharedContainersTest, NobodyMakesTheHostsChestEndless) {
    Join();
    const Vector3i far = At(640);
    _guest.Send(Event(Type::Chest, far, int32_t(BackpackEventType::Add), ItemId::Diamond, 1));
    Await("the host asks", [&] { return !_requests.Heard.empty(); });
    Place({float(far.x), float(far.y), float(far.z)}, 0);
    Await("the land is there", [] { return MissingChunks() == 0; });
    Put(far, BlockData(ItemId::Chest));
    const auto chest = Tiles().GetChest(far);
    chest->SetTileName(std::string(300 << 10, 'x'));
    auto answer = ResponseTileEvent::Create(_requests.Heard[0].RaisedBy);
    answer.X = far.x;
    answer.Y = far.y;
    answer.Z = far.z;
    answer.TileData = *DiffController::SerializeTile(ItemId::Chest, far, Locator());
    chest->SetTileName("");
    _guest.Send(answer);
    _guest.Send(Event(Type::Chest, far, int32_t(BackpackEventType::Add), ItemId::Stone, 7));
    Await("the stone is in", [&] { return chest->ItemAvailable(ItemId::Stone) == 7; });
    EXPECT_EQ(chest->TileName(), "");
}

class SharedCreaturesTest : public HostingTest {
protected:
    static SpawnManagerBase& Spawner() { return *Locator().SpawnManager(); }
    static SpawnEntityEvent Pig(const Guid& guid, bool isClientSpawn) {
        const Vector3i cell = At(3);
        auto event = SpawnEntityEvent::Create(GlobalTargets::OnlyServer);
        event.IsClientSpawn = isClientSpawn;
        event.ChunkX = cell.x & ~15;
        event.ChunkZ = cell.z & ~15;
        event.Id = EntityId::Pig;
        event.Position = cell;
        event.Guid = guid;
        return event;
    }
    static int CountOf(const Guid& guid) {
        int count = 0;
        for (Chunk* chunk : World().GetAllChunks())
            count += int(std::ranges::count(chunk->Entities().Items(), guid, &Entity::Guid));
        return count;
    }

    const Guid _pig = Guid::NewGuid();
};

TEST_F(SharedCreaturesTest, AGuestsHitHurtsOnce) {
    Join();
    const Guid claimed = Guid::NewGuid();
    _guest.Send(Pig(claimed, false));  // only the host says what is there
    _guest.Send(Pig(_pig, true));
    Await("the host has it", [&] { return Spawner().GetEntity(_pig) != nullptr; });
    Await("the guest hears so", [&] { return !_spawns.Heard.empty(); });
    EXPECT_EQ(_spawns.Heard[0].Guid, _pig);
    EXPECT_FALSE(_spawns.Heard[0].IsClientSpawn);
    _guest.Send(Pig(_pig, true));
    auto& pig = dynamic_cast<LivingCreature&>(*Spawner().GetEntity(_pig));
    const float health = pig.CurHealth();

    auto hit = HitEntityEvent::Create(GlobalTargets::Others);
    hit.Guid = _pig;
    hit.Damage = 3;
    _guest.Send(hit);
    Await("it hurts", [&] { return pig.CurHealth() < health; });
    Ticks(20);
    EXPECT_EQ(pig.CurHealth(), health - 3);
    EXPECT_EQ(CountOf(_pig), 1);
    EXPECT_EQ(CountOf(claimed), 0);
    hit.Damage = 100;
    _guest.Send(hit);
    Await("it dies", [&] { return !_deaths.Heard.empty(); });
    EXPECT_EQ(_deaths.Heard[0].Guid, _pig);
}

// As behind a panel, or while the host rises from death.
TEST_F(SharedCreaturesTest, WhatComesWhileNobodyMaySpawnComesLater) {
    Join();
    UIManager::Instance().Show(PanelType::GameMenuPanel);
    Spawner().Stop();
    SendAhead(Pig(_pig, true));
    Ticks(20);
    EXPECT_FALSE(Spawner().GetEntity(_pig));
    Spawner().Start();
    Await("the host has it", [&] { return Spawner().GetEntity(_pig) != nullptr; });
}

// Whatever he asks for: what is there has a body and is there once, and the game goes on.
TEST_F(SharedCreaturesTest, AHostileGuestLeavesNothingHalfMade) {
    Join();
    for (const EntityId id : ValuesOf<EntityId>())
        for (const std::vector<int32_t>& data : {std::vector<int32_t>(), {-1}, std::vector<int32_t>(9, INT32_MAX)})
            for (const int height : {0, -1000, 1000}) {
                SpawnEntityEvent odd = Pig(Guid::NewGuid(), true);
                odd.Id = id;
                odd.AdditionalData = data;
                odd.AgeLove = int16_t(data.size() * 10'000);
                odd.Position.y += height;
                _guest.Send(odd);
                _guest.Send(odd);
            }
    Await("the host has heard all",
          [&] { return std::ranges::count(_spawns.Heard, EntityId::Creeper, &SpawnEntityEvent::Id) > 0; });
    Ticks(40);
    for (Chunk* chunk : World().GetAllChunks())
        for (const Entity* entity : chunk->Entities().Items()) {
            EXPECT_TRUE(entity->View() && entity->View()->Entity() == entity) << entity->ToString();
            EXPECT_EQ(CountOf(entity->Guid()), 1) << entity->ToString();
            EXPECT_EQ(Spawner().GetEntity(entity->Guid()), entity) << entity->ToString();
            EXPECT_EQ(entity->Chunk(), chunk) << entity->ToString();
            EXPECT_TRUE(entity->VoxelPosition().y >= 0 && entity->VoxelPosition().y < Chunk::SIZE_Y)
                << entity->ToString() << entity->VoxelPosition().y;
        }
    ExpectErrors(errors.size());
}

// Friends see and hear it, and its blocks come as changed cells.
TEST_F(SharedCreaturesTest, ArrowsAndBlastsAreTold) {
    Join();
    EntityData record{.Id = EntityId::Skeleton, .Pos = At(3), .Guid = _pig};
    Spawner().SpawnEntity(World().GetChunk(At(3)), record, {.stored = true});
    Await("the skeleton is there", [&] { return Spawner().GetEntity(_pig) != nullptr; });
    auto& skeleton = dynamic_cast<LivingCreature&>(*Spawner().GetEntity(_pig));
    dynamic_cast<CreatureBrains&>(*skeleton.Controller()).Attack(Player().PlayerMob());
    Await("its arrow is told", [&] { return !_shots.Heard.empty(); });
    EXPECT_EQ(_shots.Heard[0].ItemId, ItemId::Arrow);
    EXPECT_GT(_shots.Heard[0].Speed, 0);

    record = {.Id = EntityId::Creeper, .Pos = At(0, 0, 40), .AdditionalData = {10, 1}, .Guid = Guid::NewGuid()};
    Spawner().SpawnEntity(World().GetChunk(record.Pos), record, {.stored = true});
    Await("its fuse has burnt down", [&] {
        return std::ranges::any_of(_spawns.Heard, [&](const SpawnEntityEvent& event) {
            return event.Guid == record.Guid && event.AdditionalData->at(0) == 0;
        });
    });
    Await("it is gone", [&] { return _disposals.Heard.back().Guid == record.Guid; });
}

// The guest's weak device bears 25 of them.
TEST_F(SharedCreaturesTest, StoredOnesWithoutAPlaceWaitInTheirColumn) {
    constexpr int Cows = 30, Most = 25;
    Join();
    Chunk& column = *World().GetChunk(At(3));
    const auto stored = [] {  // some walk over to the next column
        size_t count = 0;
        for (Chunk* chunk : World().GetAllChunks())
            count += EntitySerializerExtensions::RecordsOf(*chunk, Locator()).size();
        return count;
    };
    const auto read = [&](EntityId id) {
        EntityData record;
        record.Id = id;
        record.Pos = At(3);
        if (id == EntityId::PeacefulFish) record.AdditionalData = {0};  // it may be saved before it lives
        Spawner().SpawnEntity(&column, record, {.stored = true});
    };
    for (int i = 0; i < Cows; i++) read(EntityId::Cow);
    read(EntityId::PeacefulFish);
    Ticks(40);
    EXPECT_EQ(Spawner().AnimalCounter(), Most);
    EXPECT_EQ(stored(), Cows + 1u);

    const std::vector<Entity*> alive = column.Entities().Items();
    for (int i = 0; i < 3; i++) Spawner().DisposeEntity(&column, alive[size_t(i)]);
    Ticks(40);
    EXPECT_EQ(Spawner().AnimalCounter(), Most) << "there was room for three";
    EXPECT_EQ(stored(), Cows + 1u - 3);
    _guest.Shutdown();
    Session().Stop();
    Ticks(40);
    EXPECT_EQ(Spawner().AnimalCounter(), Cows - 3);
    EXPECT_EQ(Spawner().FishCounter(), 1);
}

// What the host tells, and what comes with the columns.
TEST_F(SharedCreaturesTest, AGuestSeesEachCreatureOnce) {
    Locator().GameData()->IsPeer2PeerClient = true;
    EntityCallbacks& host = Session().EntityRpc();
    EntityData stored;
    stored.Id = EntityId::Pig;
    stored.Pos = At(3);
    stored.Guid = _pig;
    Spawner().SpawnEntity(World().GetChunk(At(3)), stored, {.dummy = true, .stored = true});
    host.OnEvent(Pig(_pig, false));
    Ticks(5);
    host.OnEvent(Pig(_pig, false));
    Ticks(5);
    EXPECT_EQ(CountOf(_pig), 1);

    MoveCreatureEvent move;
    move.Guid = _pig;
    move.Position = {1, 2, 3};
    host.OnEvent(move);
    ASSERT_TRUE(Spawner().GetEntity(_pig));
    EXPECT_EQ(Spawner().GetEntity(_pig)->NetTrPosition, Engine::Vector3(1, 2, 3));
    const size_t lying = Locator().DropManager()->Items().size();
    DeathEntityEvent death;
    death.Guid = _pig;
    host.OnEvent(death);
    host.OnEvent(death);
    Ticks(80);
    EXPECT_EQ(CountOf(_pig), 0);
    EXPECT_EQ(Locator().DropManager()->Items().size(), lying) << "the loot is the host's";
    Locator().GameData()->IsPeer2PeerClient = false;
}

}  // namespace
