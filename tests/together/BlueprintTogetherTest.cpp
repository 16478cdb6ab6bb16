// A blueprint that is placed at once in an open world.
#include "blueprints/Blueprint.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "shared/types/EntityId.h"
#include "tileentities/IBaseTileEntityManager.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemFrame.h"
#include "tileentities/MobSpawner.h"
#include "tileentities/Sign.h"
#include "together/HostedWorld.h"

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

}  // namespace Vantor::Cubora
