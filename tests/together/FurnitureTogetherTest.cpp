// Furniture in an open world: one piece has one number on every device.
#include "engine/graphics/Texture.h"
#include "frame/panels/ContainerPanelOptions.h"
#include "furniture/FurnitureInfo.h"
#include "furniture/FurnitureManager.h"
#include "support/Screen.h"
#include "together/HostedWorld.h"
#include "ui/inventory/slots/BaseItemsPanel.h"

namespace Vantor::Cubora {

// Lets a host and a guest set up furniture in one creative world and checks that both read the
// same piece in the same cell. A block holds just a number, DecorId, which each game looks up in
// its own FurnitureManager, so the names agree only if the numbering does. Place picks a piece by
// name from the inventory and sets it on the ground, and PieceAt turns the block back into a name.
// The shared cube is made before the world opens, so the guest must find it in her list on
// joining.
struct FurnitureAmongFriends : HostedWorld {
    FurnitureAmongFriends() : HostedWorld(GameType::Creative) {}

    static FurnitureManager& Known() { return *Locator().FurnitureManager(); }
    static std::string PieceAt(Vector3i cell) {
        const BlockData block = World().GetBlockData(cell);
        // A cell without furniture and a number unknown to this game both end as an empty name, so
        // either fails the comparison.
        const auto piece = block.ItemId() == ItemId::Furniture ? Known().FindItem(block.DecorId()) : nullptr;
        return piece ? piece->GetDescription() : "";
    }
    // The names on the page of shared pieces; the one that is asked for goes into the hand.
    static std::vector<std::string> PickShared(const std::string& wanted) {
        auto options = std::make_shared<InventoryPanelOptions>();
        options->Player = &Player();
        UIManager::Instance().Show(PanelType::InventoryPanel, options);
        Screen::Wait(0.1f);
        EXPECT_TRUE(Screen::Tap("SharedFurnitureTab"));
        std::vector<std::string> names;
        BaseItemViewer* found = nullptr;
        const auto viewers =
            Engine::Scenes::Find("SharedFurniturePage/List")->GetComponent<BaseItemsPanel>()->Viewers();
        for (BaseItemViewer* viewer : viewers) {
            names.push_back(viewer->Item()->GetDescription());
            if (names.back() == wanted) found = viewer;
        }
        // The && keeps a null viewer from being tapped when no name matched.
        EXPECT_TRUE(found && Screen::Tap(found->GetObject())) << wanted;
        Screen::Escape();
        return names;
    }
    static void Place(const std::string& piece, Vector3i cell) {
        PickShared(piece);
        StandAt(cell + Vector3i(0, 0, -2));
        LookAt(cell + Vector3i::Down);
        Ticks(10);
        Tap();
    }
};

TEST_F(FurnitureAmongFriends, EverybodySeesTheSamePieces) {
    Companion& ann = Invite("Ann");
    const FurnitureInfo cube{
        .Name = "Cube", .BoxSize = 1, .Dimensions = {1, 1, 1}, .BlockDatas = {BlockData(ItemId::Stone)}};
    Locator().SharedFurnitureManager()->CreateFurniture(*Engine::Make<Engine::Texture>(), cube);
    Open();
    const std::string room = Session().RoomId();
    const auto join = [](std::string id) {
        Enter(id, SharedTime::Ports().Relay);
        std::vector<std::string> names;
        for (const auto& piece : Known().FurnitureItems()) names.push_back(piece->GetDescription());
        return names;
    };
    const std::vector<std::string> names = ann.Do(join, room);
    // Twelve pieces come before the cube, so this number changes with the set of pieces.
    EXPECT_EQ(names.size(), 13u);
    EXPECT_EQ(names.back(), "Cube");

    const Vector3i hers = At(3, 0, 3), his = At(-3, 0, 3), cubes = At(0, 0, 5);
    ann.Do([](Vector3i cell) { Place("Armchair", cell); }, hers);
    Place("Piano", his);
    ann.Do([](Vector3i cell) { Place("Cube", cell); }, cubes);
    Ticks(20);
    const std::vector<std::string> all{"Armchair", "Piano", "Cube"};
    // The extra parentheses keep the commas in the braces from splitting the macro's arguments.
    EXPECT_EQ((std::vector{PieceAt(hers), PieceAt(his), PieceAt(cubes)}), all);
    EXPECT_EQ(ann.Do(
                  [](Vector3i a, Vector3i b, Vector3i c) {
                      return std::vector{PieceAt(a), PieceAt(b), PieceAt(c)};
                  },
                  hers, his, cubes),
              all);

    ann.Do([] { LeaveWorld(); });
    // The order counts too: in another order, the numbers in the blocks would mean other pieces.
    EXPECT_EQ(ann.Do(join, room), names) << "after her return";
    EXPECT_EQ(ann.Do([](Vector3i cell) { return PieceAt(cell); }, hers), "Armchair");
    EXPECT_EQ(ann.Do([] { return Owned(ItemId::Furniture) > 0; }), true);
}

}  // namespace Vantor::Cubora
