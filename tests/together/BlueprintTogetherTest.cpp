// Blueprints that are placed in an open world, at once or as plans.
#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintAnimation.h"
#include "blueprints/BlueprintData.h"
#include "blueprints/BlueprintEntity.h"
#include "blueprints/BlueprintManager.h"
#include "blueprints/CellBox.h"
#include "blueprints/camera/IBlueprintCameraController.h"
#include "common/Utils.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "shared/types/EntityId.h"
#include "tileentities/Chest.h"
#include "tileentities/IBaseTileEntityManager.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemFrame.h"
#include "tileentities/MobSpawner.h"
#include "tileentities/Sign.h"
#include "together/HostedWorld.h"
#include "world/blocks/kinds/RailBlocks.h"

namespace Vantor::Cubora {

struct BlueprintsAmongFriends : HostedWorld {
    BlueprintsAmongFriends() : HostedWorld(GameType::Creative) {}

    static constexpr ItemId Kinds[] = {ItemId::Standing_Sign, ItemId::Item_Frame, ItemId::Monster_Spawner};

    static void Build(Vector3i corner) {
        ITileEntityManager& tiles = *Locator().TileEntityManager();
        for (int x = 0; ItemId kind : Kinds) {
            const Vector3i cell = corner + Vector3i(x++, 0, 0);
            World().SetBlock(cell, BlockData(kind));
            tiles.GetTileEntityManager(kind)->Repair(cell);
        }
        tiles.GetSign(corner, ItemId::Standing_Sign)->ChangeText("Home");
        tiles.GetItemFrame(corner + Vector3i(1, 0, 0))->SetItem(ItemSet::GetItemClone(ItemId::Apple, 0).get());
        tiles.GetMobSpawner(corner + Vector3i(2, 0, 0))->ReplaceMob(EntityId::Pig, false);
    }
    static std::string ContentsAt(Vector3i corner) {
        ITileEntityManager& tiles = *Locator().TileEntityManager();
        const auto sign = tiles.GetSign(corner, ItemId::Standing_Sign);
        const auto frame = tiles.GetItemFrame(corner + Vector3i(1, 0, 0));
        const auto spawner = tiles.GetMobSpawner(corner + Vector3i(2, 0, 0));
        return fmt::format("{}, {}, {}", sign ? sign->Text() : "no sign",
                           frame && frame->Item() ? ToString(frame->Item()->ItemId) : "nothing",
                           spawner ? ToString(spawner->EntityId()) : "no spawner");
    }
};

TEST_F(BlueprintsAmongFriends, FriendsSeeWhatItsSignsFramesAndSpawnersHold) {
    Build(At(-5, 0, 5));
    const auto row = std::make_shared<Blueprint>();
    row->Take(At(-5, 0, 5), {3, 1, 1}, BlueprintRotation::Degree0);
    Open();
    Companion& ann = InviteGuest("Ann");
    const Vector3i plot = At(2, 0, 5);
    Schedule([row, plot] { row->Build(plot, true, BlueprintRotation::Degree0); }, Priority::High);
    Ticks(20);
    const std::string all = "Home, Apple, Pig";
    EXPECT_EQ(ContentsAt(plot), all);
    EXPECT_EQ(ann.Do([](Vector3i corner) { return ContentsAt(corner); }, plot), all);
}

// One is planned there, and one is built at once.
TEST_F(BlueprintsAmongFriends, TakeNothingOfWhatFriendsKeepThereLater) {
    const Vector3i plots[] = {At(3, 0, 5), At(3, 0, 8)};
    const auto chestAt = [](Vector3i cell) { return Locator().TileEntityManager()->GetChest(cell); };
    for (const Vector3i plot : plots) {
        Put(plot, BlockData(ItemId::Chest));
        chestAt(plot)->AddItem(ItemSet::GetItemClone(ItemId::Apple, 0, 2));
    }
    Open();
    Companion& ann = InviteGuest("Ann");
    const auto chest = std::make_shared<Blueprint>(std::vector(1, BlockData(ItemId::Chest)), std::vector<uint8_t>(),
                                                   Vector3i(1, 1, 1));
    for (const Vector3i plot : plots) {
        const bool isBuilt = plot == plots[1];
        Schedule([=] { chest->Build(plot, isBuilt, BlueprintRotation::Degree0); }, Priority::High);
        Ticks(20);
        ann.Do(
            [](Vector3i cell) {
                if (BlockAt(cell) != ItemId::Chest) Put(cell, BlockData(ItemId::Chest));
                Locator().TileEntityManager()->GetChest(cell)->PutToChest(Player(), *Give(ItemId::Diamond, 5), 5);
                Ticks(20);
            },
            plot);
        EXPECT_EQ(chestAt(plot)->ItemAvailable(ItemId::Diamond), 5);
    }
    EXPECT_EQ(Lying(ItemId::Apple), 4);
    EXPECT_EQ(Lying(ItemId::Diamond), 0);
}

// Two tracks side by side, which aren't joined at their ends.
TEST_F(BlueprintsAmongFriends, LieAsTheyWereDrawnWhoeverPlacesThem) {
    static constexpr Vector3i Size(4, 1, 3);
    static const auto shapesAt = [](Vector3i corner) {
        std::string shapes;
        for (int x = 1; x <= 2; x++)
            for (int z = 0; z < Size.z; z++)
                shapes += fmt::format("{} ", World().GetBlockData(corner + Vector3i(x, 0, z)).AdditionalData());
        return shapes;
    };
    static const auto place = [](Vector3i corner) {
        std::vector<BlockData> cells(size_t(Size.x * Size.z));
        for (int x = 1; x <= 2; x++)
            for (int z = 0; z < Size.z; z++)
                cells[CellBox::IndexOf(Size, {x, 0, z})] =
                    BlockData({.ItemId = ItemId::Rail, .Height = 1, .AdditionalData = BlockRail::NORTH_SOUTH});
        const auto tracks = std::make_shared<Blueprint>(cells, std::vector<uint8_t>(), Size);
        Schedule([=] { tracks->Build(corner, true, BlueprintRotation::Degree0); }, Priority::High);
        Ticks(20);
    };
    Open();
    Companion& ann = InviteGuest("Ann");
    place(At(0, 0, 5));
    ann.Do([](Vector3i corner) { place(corner); }, At(6, 0, 5));
    Ticks(20);
    EXPECT_EQ(shapesAt(At(6, 0, 5)), shapesAt(At(0, 0, 5)));
}

// Three stones in a row.
struct PlansAmongFriends : HostedWorld {
    PlansAmongFriends() : HostedWorld(GameType::Creative) {}

    static constexpr int Stones = 3;
    static void Plan(Vector3i corner) {
        const auto row = std::make_shared<Blueprint>(std::vector(Stones, BlockData(ItemId::Stone)),
                                                     std::vector<uint8_t>(), Vector3i(Stones, 1, 1));
        Schedule(
            [row, corner] {
                const BlueprintInfo info = row->Build(corner, false, BlueprintRotation::Degree0);
                Manager().CreateBlueprintInstance(info, DimensionType::Upper);
            },
            Priority::High);
        Ticks(20);
    }
    static void Remove() {
        Manager().WipeOnWorker(Locator().GameData()->Blueprints.at(0)->Guid);
        Ticks(20);
    }
    static int Plans() {
        return int(Locator().GameData()->Blueprints.size() + BlueprintEntity::ActiveEntities().size());
    }
    static int Planned(Vector3i corner) {
        int count = 0;
        for (int x = 0; x < Stones; x++) count += World().GetBlockData(corner + Vector3i(x, 0, 0)).IsBlueprint();
        return count;
    }
    static BlueprintManager& Manager() { return *Locator().BlueprintManager(); }
    // As a finished building.
    static bool IsShown() { return Locator().BlueprintCamera()->Animation()->IsBusy(); }
};

TEST_F(PlansAmongFriends, LeadNobodyElseAndAreBuiltByAll) {
    Plan(At(3, 0, 5));
    Open();
    Companion& ann = InviteGuest("Ann");
    ann.Do(
        [](Vector3i corner) {
            EXPECT_EQ(Planned(corner), Stones);
            EXPECT_EQ(Plans(), 0);
            for (int x = 0; x < Stones; x++) Put(corner + Vector3i(x, 0, 0), BlockData(ItemId::Stone));
        },
        At(3, 0, 5));
    Until([] { return Plans() == 0; });
}

TEST_F(PlansAmongFriends, GoWithTheirGuestAndLeaveWhatOthersBuilt) {
    Open();
    Companion &ann = InviteGuest("Ann"), &ben = InviteGuest("Ben");
    const auto plan = [](Vector3i corner) { Plan(corner); };
    ann.Do(plan, At(3, 0, 5));
    Until([] { return Planned(At(3, 0, 5)) == Stones; });
    Put(At(4, 0, 5), BlockData(ItemId::Wooden_Planks));
    ann.Do([] {
        EXPECT_EQ(Plans(), 2);
        Ticks(20);
        Remove();
    });
    Until([] { return Planned(At(3, 0, 5)) == 0; });
    EXPECT_EQ(World().GetBlockData(At(4, 0, 5)).ItemId(), ItemId::Wooden_Planks);

    ann.Do(plan, At(3, 0, 8));
    ben.Do(plan, At(3, 0, 11));
    Until([] { return Planned(At(3, 0, 8)) + Planned(At(3, 0, 11)) == 2 * Stones; });
    ann.Do([] { LeaveWorld(); });
    Until([] { return Planned(At(3, 0, 8)) == 0; });
    std::filesystem::remove_all(ben.Kill());
    Until([] { return PlayersHere() == 1; });
    EXPECT_EQ(Planned(At(3, 0, 11)), Stones) << "until the world closes";
    Plan(At(3, 0, 14));
    Session().Stop();
    Ticks(5);
    EXPECT_EQ(Planned(At(3, 0, 11)), 0);
    EXPECT_EQ(Planned(At(3, 0, 14)), Stones);
}

// One is built meanwhile, and one isn't.
TEST_F(PlansAmongFriends, EndAlsoWhileTheirGuestIsFarAway) {
    Open();
    Companion& ann = InviteGuest("Ann");
    ann.Do(
        [](Vector3i corner, Vector3i other, Vector3i far) {
            Plan(corner);
            Plan(other);
            Place(Utils::ToV3(far), 0);
            Until([] { return MissingChunks() == 0; });
        },
        At(3, 0, 5), At(3, 0, 8), At(2000));
    Until([] { return Planned(At(3, 0, 8)) == Stones; });
    for (int x = 0; x < Stones; x++) Put(At(3 + x, 0, 5), BlockData(ItemId::Stone));
    ann.Do([] {
        Until([] { return Plans() == 2; });
        EXPECT_FALSE(IsShown()) << "there is nothing to see";
        LeaveWorld();
    });
    Until([] { return Planned(At(3, 0, 8)) == 0; });
    EXPECT_EQ(World().GetBlockData(At(3, 0, 5)).ItemId(), ItemId::Stone);
}

TEST_F(PlansAmongFriends, LetTheirLandGoOnceTheyAreBuilt) {
    Open();
    Companion& ann = InviteGuest("Ann");
    ann.Do(
        [](Vector3i corner, Vector3i far) {
            Plan(corner);
            Place(Utils::ToV3(far), 0);
            Until([] { return MissingChunks() == 0; });
        },
        At(3, 0, 5), At(2000));
    for (int x = 0; x < Stones; x++) Put(At(3 + x, 0, 5), BlockData(ItemId::Stone));
    ann.Do([](Vector3i corner) { Until([corner] { return !World().GetChunk(corner); }); }, At(3, 0, 5));
}

TEST_F(PlansAmongFriends, AreNotFinishedByWhoSpoilsThem) {
    Open();
    Companion& ann = InviteGuest("Ann");
    for (const ItemId other : {ItemId::Air, ItemId::Wooden_Planks}) {
        Plan(At(3, 0, 5));
        ann.Do(
            [](Vector3i corner, ItemId id) {
                for (int x = 0; x < Stones; x++)
                    Put(corner + Vector3i(x, 0, 0), BlockData(x == 0 ? ItemId::Stone : id));
            },
            At(3, 0, 5), other);
        Until([] { return Plans() == 0 || IsShown(); });
        EXPECT_FALSE(IsShown());
    }
}

}  // namespace Vantor::Cubora
