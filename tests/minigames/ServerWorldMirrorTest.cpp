/*
 * Checks how ServerWorldMirror keeps the player's world and the server's in step when both can
 * change the same cell. The fixture plays both sides: Build changes the world as the player would
 * and lets the mirror queue a message, Tell and Diff hand it the server's words, and RecordedLine
 * keeps what would have been sent. The player's own blocks show at once and wait for their answers
 * in order; RollBack drops those still waiting and leaves what the server is known to have.
 */
#include "network/minigames/ServerWorldMirror.h"

#include <deque>
#include <random>

#include "entities/ai/IDropManager.h"
#include "items/DropableItem.h"
#include "network/minigames/DataMapper.h"
#include "network/minigames/IMultiplayerClient.h"
#include "shared/messages/PlayerMessages.h"
#include "shared/messages/SessionMessages.h"
#include "shared/util/Utils.h"
#include "support/PlayTest.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/Sign.h"

namespace Vantor::Cubora {

// A line on which nothing travels.
struct RecordedLine : IMultiplayerClient {
    void UpdateMovementData(const PlayerDataMessage&) override {}
    void Init(const std::string&, int, int) override {}
    void Start() override {}
    void Stop() override {}
    // Reads whatever is queued as a block change, so the tests count on the mirror queuing nothing
    // else.
    void AddGlobalMessageToSendQueue(std::vector<uint8_t> message) override {
        Sent.push_back(SetBlockMessage::Deserialize(message));
    }
    void Reconnect(bool) override {}
    void SendMessageImmediately(const std::vector<uint8_t>&) override {}
    void Close() override {}
    void AddSubscription(int64_t, Chunk2i chunkPos) override { Subscriptions.push_back(chunkPos); }
    void RemoveSubscription(int64_t, Chunk2i) override {}
    void ClearSubscriptions() override { Subscriptions.clear(); }

    std::vector<SetBlockMessage> Sent;
    std::vector<Chunk2i> Subscriptions;
};

// The user of a message decides how it is taken: Own confirms a waiting change, Other is somebody
// else's change, and Refusal turns the oldest waiting one down.
constexpr int64_t Own = 5, Other = 6, Refusal = 0;

struct MirroredWorld : PlayTest {
    MirroredWorld() : PlayTest(GameType::Creative) {}
    void SetUp() override {
        PlayTest::SetUp();
        Mirror = std::make_unique<ServerWorldMirror>(Locator(), Line);
        Mirror->Start(Own, true);
    }
    void TearDown() override {
        // Tasks still queued run while the mirror exists, and the mirror goes before PlayTest
        // takes down the world it works on.
        Ticks(2);  // its last tasks
        Mirror = nullptr;
        PlayTest::TearDown();
    }

    static MinigameBlock Block(ItemId id) {
        MinigameBlock block;
        block.BlockData = DataMapper::ConvertToMinigameBlock(BlockData(id));
        return block;
    }
    // The player builds, and the world announces it.
    void Build(ItemId id) {
        Put(Cell(), BlockData(id));
        Ticks(2);
    }
    // Leaves ReferenceBlock empty, so the mirror itself has to find out what was there before.
    void Tell(int64_t user, ItemId id) {
        SetBlockMessage message;
        message.UserId = user;
        message.WorldPos = Cell();
        message.CurrentBlock = Block(id);
        Mirror->Apply(message);
    }
    static Vector3i Cell() { return At(2, 0, 2); }
    static ItemId There(Vector3i cell = Cell()) { return World().GetBlockData(cell).ItemId(); }
    static ChunkDiffMessage Diff(std::vector<std::pair<Vector3i, ItemId>> blocks) {
        ChunkDiffMessage message;
        // Clearing the low four bits gives the corner of a column 16 wide, below zero too: 21
        // becomes 16 and -5 becomes -16. The diff stands for the whole column, so a cell that
        // isn't listed is as it was in the beginning.
        message.Filter = Orbweave::Utils::MakeLong(Cell().x & ~15, Cell().z & ~15);
        for (const auto& [cell, id] : blocks) message.Blocks[cell].CurrentBlock = Block(id);
        return message;
    }

    RecordedLine Line;
    std::unique_ptr<ServerWorldMirror> Mirror;
};

TEST_F(MirroredWorld, TellsWhatThePlayerBuilds) {
    Build(ItemId::Stone);
    Build(ItemId::Dirt);
    ASSERT_EQ(Line.Sent.size(), 2u);
    EXPECT_EQ(Line.Sent[0].UserId, Own);
    EXPECT_EQ(Line.Sent[0].WorldPos, Cell());
    EXPECT_EQ(Line.Sent[0].CurrentBlock, Block(ItemId::Stone));
    ASSERT_TRUE(Line.Sent[0].ReferenceBlock);
    EXPECT_EQ(Line.Sent[0].ReferenceBlock->BlockData->ItemId, 0) << "air was there";
    EXPECT_FALSE(Line.Sent[1].ReferenceBlock) << "the server knows it";

    // What others do isn't sent back.
    Tell(Other, ItemId::Sand);
    Ticks(2);
    EXPECT_EQ(Line.Sent.size(), 2u);
}

// Else it would lack in the next change what was there in the beginning, and stay as a ghost after a lost line.
TEST_F(MirroredWorld, ForgetsACellThatIsAsInTheBeginning) {
    const auto isKnown = [&] {
        MinigameBlock known;
        return Mirror->Changes().ContainsBlock(Cell(), DimensionType::Upper, known);
    };
    Build(ItemId::Stone);
    Build(ItemId::Air);
    // Confirms both changes in their order. After the second the server has air again, as at the
    // start, so the record of the cell must go.
    Tell(Own, ItemId::Stone);
    Tell(Own, ItemId::Air);
    EXPECT_FALSE(isKnown());
    Build(ItemId::Dirt);
    ASSERT_TRUE(Line.Sent.back().ReferenceBlock);
    EXPECT_EQ(Line.Sent.back().ReferenceBlock->BlockData->ItemId, 0);

    // Somebody else's change says what was there only when it was the first.
    Tell(Own, ItemId::Dirt);
    Tell(Other, ItemId::Air);
    EXPECT_FALSE(isKnown());
    // The message names no earlier block, so the mirror must note the air that the sand replaces;
    // only then can the empty diff bring it back.
    Tell(Other, ItemId::Sand);
    Mirror->Apply(Diff({}));
    Ticks(2);
    EXPECT_EQ(There(), ItemId::Air);
}

struct Word {
    int64_t User;
    ItemId Block;
};
struct Dispute {
    const char* Name;
    std::vector<ItemId> Built;
    std::vector<Word> Told;
    // Stands is what the world shows while changes may still wait, AfterRollBack what is left once
    // they are dropped.
    ItemId Stands, AfterRollBack;
};

TEST_F(MirroredWorld, EndsWithTheBlockThatTheServerHas) {
    using enum ItemId;
    // An answer settles only the oldest waiting change. With Stone and Dirt built, Own Stone
    // leaves Dirt waiting: Dirt stands, and RollBack gives Stone. Own Dirt doesn't match the Stone
    // in front, so both keep waiting and RollBack gives Air. Glass from another is noted beneath a
    // waiting Stone, which stays visible since its answer is still to come; if none comes,
    // RollBack uncovers the Glass.
    const Dispute disputes[] = {
        {"nothing came back", {Stone}, {}, Stone, Air},
        {"confirmed", {Stone}, {{Own, Stone}}, Stone, Stone},
        {"the second waits", {Stone, Dirt}, {{Own, Stone}}, Dirt, Stone},
        {"both confirmed", {Stone, Dirt}, {{Own, Stone}, {Own, Dirt}}, Dirt, Dirt},
        {"the wrong one resolves nothing", {Stone, Dirt}, {{Own, Dirt}}, Dirt, Air},
        {"another was first", {Stone}, {{Other, Glass}, {Own, Stone}}, Stone, Stone},
        {"another was first, and no answer came", {Stone}, {{Other, Glass}}, Stone, Glass},
        {"another was second", {Stone}, {{Own, Stone}, {Other, Glass}}, Glass, Glass},
        {"refused", {Stone}, {{Refusal, Air}}, Air, Air},
        {"the first refused, the second taken", {Stone, Dirt}, {{Refusal, Air}, {Own, Dirt}}, Dirt, Dirt},
    };
    for (const Dispute& dispute : disputes) {
        SCOPED_TRACE(dispute.Name);
        for (ItemId id : dispute.Built) Build(id);
        for (const Word& word : dispute.Told) Tell(word.User, word.Block);
        Ticks(2);
        EXPECT_EQ(There(), dispute.Stands);
        Mirror->RollBack();
        Ticks(2);
        EXPECT_EQ(There(), dispute.AfterRollBack);
        // Nothing waits after RollBack, so this only sets the cell back to air for the next row.
        Tell(Refusal, Air);
    }
}

TEST_F(MirroredWorld, TakesAColumnAsItIs) {
    const Vector3i second = Cell() + Vector3i::Up, ground = Cell() + Vector3i::Down;
    const ItemId soil = There(ground);
    Mirror->Apply(
        Diff({{Cell(), ItemId::Stone}, {ground, ItemId::Sand}, {Cell() + Vector3i(64, 0, 0), ItemId::Stone}}));
    Ticks(2);
    EXPECT_EQ(There(), ItemId::Stone);
    EXPECT_EQ(There(ground), ItemId::Sand);
    EXPECT_EQ(There(Cell() + Vector3i(64, 0, 0)), ItemId::Air) << "it lies in another column";
    EXPECT_TRUE(Line.Sent.empty());

    // What others removed while the line was down goes too.
    Mirror->Apply(Diff({{second, ItemId::Stone}}));
    Ticks(2);
    EXPECT_EQ(There(), ItemId::Air);
    EXPECT_EQ(There(ground), soil);
    EXPECT_EQ(There(second), ItemId::Stone);
    Mirror->Apply(Diff({}));
    Ticks(2);
    EXPECT_EQ(There(second), ItemId::Air);
    MinigameBlock known;
    EXPECT_FALSE(Mirror->Changes().ContainsBlock(second, DimensionType::Upper, known));
}

// Two build in one cell, and the line breaks at any moment, with all that is under way.
TEST_F(MirroredWorld, AgreesWithTheServerInTheEnd) {
    World().TurnOffEvolution();  // grass would wither
    constexpr ItemId Kinds[] = {ItemId::Air, ItemId::Stone, ItemId::Dirt};
    struct Told {
        int64_t User;
        ItemId Block;
        bool IsColumn = false;
    };
    std::mt19937 random(static_cast<unsigned>(Luck()));
    ItemId known = ItemId::Air;              // by the server
    std::deque<std::optional<ItemId>> said;  // without a block he asks for the column
    std::deque<Told> told;
    // The server takes the oldest message and answers it. A request for the column is answered
    // with the block as it is at that moment.
    const auto hear = [&] {
        if (said.front()) known = *said.front();
        told.push_back({Own, known, !said.front()});
        said.pop_front();
    };
    const auto tell = [&] {
        const Told word = told.front();
        told.pop_front();
        if (!word.IsColumn) return Tell(word.User, word.Block);
        Mirror->Apply(word.Block == ItemId::Air ? Diff({}) : Diff({{Cell(), word.Block}}));
    };
    const auto happen = [&](size_t what) {
        // 0 to 2 build, 3 to 5 let another change the block at the server, 6 and 7 let the server
        // hear, 8 to 10 deliver its oldest word, and 11 breaks the line. A 4, for example, makes
        // it Kinds[1], Stone. Building what already stands is skipped, so that said holds only
        // real changes.
        if (what < 3 && There() != Kinds[what]) {
            Build(Kinds[what]);
            said.emplace_back(Kinds[what]);
        } else if (what >= 3 && what < 6) {
            known = Kinds[what - 3];
            told.push_back({Other, known});
        } else if (what >= 6 && what < 8 && !said.empty()) {
            hear();
        } else if (what >= 8 && what < 11 && !told.empty()) {
            tell();
        } else if (what == 11) {
            said.clear();
            told.clear();
            Mirror->RollBack();
            said.emplace_back();
        }
    };
    // Each round has 3 to 14 events and starts from the block the last one left. The loop ends at
    // the first failure, whose story lists the round and its events.
    for (int round = 0; round < 60 && !HasFailure(); round++) {
        std::string story = std::to_string(round) + ":";
        for (size_t left = 3 + random() % 12; left > 0; left--) {
            const size_t what = random() % 12;
            story += " " + std::to_string(what);
            happen(what);
        }
        SCOPED_TRACE(story);
        while (!said.empty()) hear();
        while (!told.empty()) tell();
        // Both queues are empty now, said before told because each message heard adds an answer.
        // With nothing under way, the two sides must agree.
        EXPECT_EQ(There(), known);
        const ComplexFilter column(float(Cell().x), float(Cell().z), 0);
        // Replace hands back the column's record and puts an empty one in its place, so the next
        // line restores it. One cell is due if the server has something other than air, else none.
        const WorldChagesData recorded = Mirror->Changes().Replace(column, {});
        Mirror->Changes().Replace(column, recorded);
        EXPECT_EQ(recorded.Blocks.size(), size_t(known != ItemId::Air));
        for (const auto& [cell, state] : recorded.Blocks) EXPECT_EQ(state.ReferenceBlock, Block(ItemId::Air));
    }
}

TEST_F(MirroredWorld, DropsEachItemOnce) {
    ExpectErrors(2);  // for the unknown one
    ChunkDiffMessage diff = Diff({});
    MinigameItem gold;
    gold.ItemId = ItemId::Gold_Ingot;
    gold.StackCount = 3;
    const Guid guid = Guid::NewGuid();
    diff.Items[guid] = {Cell() + Vector3i(2, 0, 0), gold};
    MinigameItem unknown;
    unknown.ItemId = ItemId(9999);
    diff.Items[Guid::NewGuid()] = {Cell(), unknown};
    // The second pass brings the same Guid, so the gold isn't dropped again, while the unknown
    // item gives an error each time, two in all.
    for (int i = 0; i < 2; i++) Mirror->Apply(diff);
    Ticks(2);
    ASSERT_EQ(Locator().DropManager()->Items().size(), 1u);
    const auto lying = Locator().DropManager()->GetItem(guid);
    ASSERT_TRUE(lying);
    EXPECT_EQ(lying->StackCount(), 3);
}

TEST_F(MirroredWorld, WritesSigns) {
    ChunkDiffMessage diff = Diff({{Cell(), ItemId::Standing_Sign}});
    diff.Blocks[Cell()].CurrentBlock.TileEntityData =
        MinigameTileEntityData().Serialize(uint8_t(ItemId::Standing_Sign), "Mind the wolf");
    diff.Blocks[Cell()].CurrentBlock.TileEntityData->ItemId = uint8_t(ItemId::Standing_Sign);
    Mirror->Apply(diff);
    const auto sign = Locator().TileEntityManager()->GetSign(Cell(), ItemId::Standing_Sign);
    ASSERT_TRUE(sign);
    EXPECT_EQ(sign->Text(), "Mind the wolf");

    // Now the way back: applying the diff queued nothing, so the single message comes from this
    // call.
    Mirror->SendTileEntity(ItemId::Standing_Sign, Cell(), World().GetBlockData(Cell()));
    ASSERT_EQ(Line.Sent.size(), 1u);
    ASSERT_TRUE(Line.Sent[0].CurrentBlock.TileEntityData);
    EXPECT_EQ(Line.Sent[0].CurrentBlock.TileEntityData->Deserialize(), "Mind the wolf");
}

TEST_F(MirroredWorld, ABadSignCostsOnlyItself) {
    for (const std::vector<uint8_t>& text : {std::vector<uint8_t>{63}, std::vector<uint8_t>(100'000, 'x')}) {
        ChunkDiffMessage diff = Diff({{Cell(), ItemId::Standing_Sign}, {Cell() + Vector3i::Right, ItemId::Stone}});
        diff.Blocks[Cell()].CurrentBlock.TileEntityData =
            MinigameTileEntityData().Serialize(uint8_t(ItemId::Standing_Sign), std::string(text.begin(), text.end()));
        diff.Blocks[Cell()].CurrentBlock.TileEntityData->ItemId = uint8_t(ItemId::Standing_Sign);
        // Puts the raw byte in place of the serialized data; the long text stays as Serialize made
        // it.
        if (text.size() == 1) diff.Blocks[Cell()].CurrentBlock.TileEntityData->Data = text;
        Mirror->Apply(diff);
        EXPECT_EQ(World().GetBlockData(Cell() + Vector3i::Right).ItemId(), ItemId::Stone);
        EXPECT_EQ(Locator().TileEntityManager()->GetSign(Cell(), ItemId::Standing_Sign)->Text(), "");
    }
    ExpectErrors(2);
}

TEST_F(MirroredWorld, AsksForEachColumnThatIsThere) {
    Mirror->SubscribeAgain();
    EXPECT_EQ(Line.Subscriptions.size(), size_t(World().GetAllChunksCount()));
    Line.Subscriptions.clear();
    // One that is up to date gets its light at once, when more land has come around it.
    Mirror->Apply(Diff({}));
    const Chunk& chunk = *World().GetChunk(Cell());
    // The empty diff has brought this column up to date, as its Filter names the chunk that holds
    // Cell(), so no new request is due.
    Mirror->Subscribe(chunk.WorldPos());
    EXPECT_TRUE(Line.Subscriptions.empty());
}

}  // namespace Vantor::Cubora
