// Four players lay hands on one thing in the same moment: one of them gets it.
#include "engine/graphics/Camera.h"
#include "entities/ai/IDropManager.h"
#include "items/DropableItem.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "player/building/BuildManager.h"
#include "player/building/IBuildManager.h"
#include "tileentities/Chest.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemFrame.h"
#include "together/HostedWorld.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

// Each game has a backpack of its own, so a thing that two players both got shows only in the sum
// over all games. The tests therefore let everybody act at one moment and then compare that sum
// with what a single success would leave.
struct OneBlock : HostedWorld {
    OneBlock() : HostedWorld(GameType::Survival) {}

    // The guests are asked one after another, so the numbers stem from slightly different moments.
    // ExpectInAll asks repeatedly for that reason.
    int CountEverywhere(ItemId id) {
        int count = CountOf(id);
        for (Companion* guest : _guests) count += guest->Do([](ItemId wanted) { return CountOf(wanted); }, id);
        return count;
    }
    // Who was second hears so after a moment.
    void ExpectInAll(ItemId id, int count) {
        for (int tries = 0; tries < 100 && CountEverywhere(id) != count; tries++) Ticks(2);
        EXPECT_EQ(CountEverywhere(id), count) << "of item " << int(id);
    }
    // All do it in one frame, and hear of each other.
    template <class Deed>
    void Together(Deed, Vector3i cell) {
        // The deed arrives only as a type and is made anew here, which C++20 allows for lambdas
        // without captures. So act captures nothing either, and what it needs travels as
        // arguments.
        const auto act = [](Vector3i place, double moment) {
            while (SharedTime::Now() < moment) Ticks(1);
            Deed()(place);
        };
        // Lies ahead so that the guests have received the deed before the moment comes.
        const double moment = SharedTime::Now() + 1;
        for (Companion* guest : _guests) guest->Begin(act, cell, moment);
        // Has to stand between Begin and Finish: after Finish this game would act last and alone.
        act(cell, moment);
        for (Companion* guest : _guests) guest->Finish();
        // The clock runs slowly while the games exchange what they did, then goes back to 10.
        SharedTime::SetPace(1);
        Ticks(20);
        SharedTime::SetPace(10);
    }
    static size_t StacksIn(Vector3i cell) {
        const auto entity = Locator().TileEntityManager()->GetTileEntity(World().GetBlockDataPosition(cell, false));
        // Blocks that hold nothing count as zero stacks, so AwaitEverywhere can treat wool and
        // chests alike.
        return entity ? entity->Contents().size() : 0;
    }
    // With as many stacks in it as here.
    void AwaitEverywhere(ItemId block, Vector3i cell) {
        Until([=] { return BlockAt(cell) == block; });
        for (Companion* guest : _guests)
            guest->Do(
                [](ItemId wanted, Vector3i place, size_t stacks) {
                    Until([=] { return BlockAt(place) == wanted && StacksIn(place) == stacks; });
                },
                block, cell, StacksIn(cell));
    }
    // Nobody builds where somebody seems to stand, and on a busy machine they hear late that he has gone.
    static void AwaitAllBesideMe() {
        // A proxy whose player isn't there yet counts as not arrived, which also keeps the null
        // pointer from being used.
        Until([] {
            return std::ranges::all_of(Session().GetPlayers(), [](const NetworkPlayerProxy* proxy) {
                const INetworkPlayer* player = proxy->Player();
                return player && Engine::Distance(player->TrPosition(), Player().TrPosition()) < 1;
            });
        });
    }
    // Between two frames: on a busy machine somebody would hear of the others' blocks before a tap did anything.
    static void BuildAtOnce() {
        // Half the picture's size is its middle, where LookAt has aimed before.
        const Engine::Camera& camera = *Player().Camera()->MainCamera();
        Player().BuildManager()->Build(Engine::Vector2(float(camera.PixelWidth()), float(camera.PixelHeight())) / 2,
                                       false);
    }
};

TEST_F(OneBlock, IsDugOrBuiltByOneOfThem) {
    constexpr BlockData Ripe(ItemId::Crops, 7);
    // Falls also chooses the preparation: Diamond fills the chest first, Gold_Ingot is hung into
    // the frame.
    struct Case {
        BlockData Block;
        ItemId Falls;
        int Count;
    };
    // The order matters, since the backpacks keep what earlier cases brought. The chest with the
    // diamonds leaves one chest behind, so the next case expects two.
    const Case cases[] = {
        {BlockData(ItemId::Wool), ItemId::Wool, 1},
        {Ripe, ItemId::Wheat, 1},
        {BlockData(ItemId::Chest), ItemId::Diamond, 5},
        {BlockData(ItemId::Chest), ItemId::Chest, 2},  // with the one before
        {BlockData({.ItemId = ItemId::Item_Frame, .Face = Direction::South}), ItemId::Gold_Ingot, 1},
    };
    Open();
    InviteAll();
    int place = 0;
    for (const auto& [block, falls, count] : cases) {
        // The cells are At(2, 0, 4), At(4, 0, 4) and so on to At(10, 0, 4), so a free one lies
        // between two chests.
        const Vector3i cell = At(place += 2, 0, 4);
        Put(cell, block);
        if (falls == ItemId::Diamond)
            Locator().TileEntityManager()->GetChest(cell)->AddItem(ItemSet::GetItemClone(falls, 0, count));
        if (falls == ItemId::Gold_Ingot) {
            const auto frame = Locator().TileEntityManager()->GetItemFrame(cell);
            frame->SetItem(ItemSet::GetItemClone(falls, 0, 1).get());
            Session().TileEntityRpc().SendUpdateItemFrame(frame, FrameDeed::Hung);
        }
        AwaitEverywhere(block.ItemId(), cell);
        Together([](Vector3i all) { Dig(all); }, cell);
        ExpectInAll(falls, count);
    }

    // --- Each puts his own block there
    const Vector3i cell = At(0, 0, 8);
    // Taken before anybody gets more wool. Four players receive one each and one block is built,
    // which leaves before + 3.
    const int before = CountEverywhere(ItemId::Wool);
    Together(
        [](Vector3i wanted) {
            StandAt(wanted + Vector3i(0, 0, -2));
            Give(ItemId::Wool);
            LookAt(wanted + Vector3i::Down, Vector3i::Up);
        },
        cell);
    AwaitAllBesideMe();
    // Every game checks for itself, because one may already know where all stand while another
    // doesn't.
    for (Companion* guest : _guests) guest->Do([] { AwaitAllBesideMe(); });
    Together([](Vector3i) { BuildAtOnce(); }, cell);
    AwaitEverywhere(ItemId::Wool, cell);
    ExpectInAll(ItemId::Wool, before + 3);
}

TEST_F(OneBlock, APotTakesThePlantOfOneOfThem) {
    const Vector3i pot = At(2, 0, 4);
    Put(pot, BlockData(ItemId::Flower_Pot_Block));
    Open();
    InviteAll();
    AwaitEverywhere(ItemId::Flower_Pot_Block, pot);
    Together(
        [](Vector3i cell) {
            Give(ItemId::Dandelion);
            // Goes straight to the block without aiming, so that only the moment decides. Of four
            // dandelions one ends in the pot and three stay.
            BlockOf(World().GetBlockData(cell)).Use(&Player(), cell, Engine::Vector3::Up, Locator());
        },
        pot);
    ExpectInAll(ItemId::Dandelion, 3);
}

}  // namespace Vantor::Cubora
