#include <cstdlib>
#include <random>

#include "ContainerTest.h"

namespace Vantor::Cubora {

namespace {

// Ore runs from a double chest on a border through a furnace, hoppers and a dropper into a chest in the next column.
// A random player meddles with it; CHAIN_MINUTES=60 lets that go on for an hour.
class Chain : public ContainerTest {
protected:
    static constexpr int Iron = 6 * 64;

    struct Piece {
        ItemId Block;
        Vector3i Place;
        Direction Face;
    };

    void SetUp() override {
        ContainerTest::SetUp();
        DropableItem::MortalDrop = false;
        _pieces = {{ItemId::Chest, Border(-1, 3), Direction::South}, {ItemId::Chest, Border(0, 3), Direction::South},
                   {ItemId::Hopper, Border(-1, 2), Direction::Down}, {ItemId::Furnace, Border(-1, 1), Direction::South},
                   {ItemId::Hopper, Border(-1, 0), Direction::East}, {ItemId::Hopper, Border(0, 0), Direction::East},
                   {ItemId::Dropper, Border(1, 0), Direction::East}, {ItemId::Chest, Border(2, 0), Direction::East}};
        for (const Piece& piece : _pieces) Build<ITileEntity>(piece.Block, piece.Place, piece.Face);
        for (int i = 0; i < Iron / 64; i++) Tiles().GetChest(Border(-(i % 2), 3))->AddItem(Stack(ItemId::Iron_Ore, 64));
    }
    void TearDown() override {
        DropableItem::MortalDrop = true;
        ContainerTest::TearDown();
    }

    // As ore or as ingots, wherever it is.
    int CountIron() const {
        int count = 0;
        for (ItemId id : {ItemId::Iron_Ore, ItemId::Iron_Ingot}) {
            count += Owned(id) + Lying(id);
            for (const Piece& piece : _pieces)
                if (const auto held = Tiles().GetContainer(piece.Place)) count += held->GetItemCount(id, 0, false);
        }
        return count + Count(Smelter()->Ingredient()) + Count(Smelter()->Product());
    }
    static std::shared_ptr<Furnace> Smelter() { return Tiles().GetFurnace(Border(-1, 1)); }

    void Work(int ticks) {
        if (Count(Smelter()->Fuel()) < 2) Smelter()->AddFuelInternal(*Stack(ItemId::Coal), 8, false);
        for (int i = 0; i < ticks; i += 10) {
            for (ItemId besideDropper : {ItemId::Block_of_Redstone, ItemId::Air}) {
                Put(Border(1, 0, 1), BlockData(besideDropper));
                Ticks(5);
            }
        }
    }
    void Take() {
        const auto chest = Tiles().GetChest(Border(2));
        _delivered += !chest->IsEmpty();
        if (!chest->IsEmpty()) chest->CheckItem(Player(), *chest->GetItems()[0], 1);
    }
    // Ingots go back as ore, so that the chain never runs dry.
    static void PutBack() {
        for (const auto& lying : IDropManager::ItemList(Locator().DropManager()->Items())) {
            if (lying->ItemId == ItemId::Iron_Ore || lying->ItemId == ItemId::Iron_Ingot)
                Player().Backpack().AddItem(Stack(ItemId::Iron_Ore, lying->StackCount()));
            lying->Dispose();
        }
        for (const auto& stack : std::vector(Player().Backpack().GetItems()))
            if (stack->ItemId == ItemId::Iron_Ore)
                Tiles().GetChest(Border(0, 3))->PutToChest(Player(), *stack, stack->StackCount());
    }
    void Rebuild() {
        const Piece& piece = _pieces[_chance() % _pieces.size()];
        Break(piece.Place);
        Ticks(10);
        Build<ITileEntity>(piece.Block, piece.Place, piece.Face);
    }
    // Sometimes only so far that one of the two columns goes.
    void WalkAway() {
        TravelTo(At(_chance() % 2 ? 300 : 48 + int(_chance() % 4) * 16));
        Ticks(120);
        TravelTo(At());
    }

    std::vector<Piece> _pieces;
    std::mt19937 _chance{3};
    int _delivered = 0;
};

}  // namespace

TEST_F(Chain, EveryItemIsAccountedFor) {
    const char* minutes = std::getenv("CHAIN_MINUTES");
    const auto now = [] { return Locator().EngineEvents()->Time(); };
    const int64_t end = now() + (minutes ? std::atoi(minutes) : 2) * 60 * IEngineEvents::TicksInSeconds;
    for (int round = 1; now() < end; round++) {
        Work(20 + int(_chance() % 100));
        Take();
        if (_chance() % 3 == 0) PutBack();
        if (_chance() % 5 == 0) Rebuild();
        if (round % 12 == 6) WalkAway();
        if (round % 40 == 12) PlayAgain();
        ASSERT_EQ(CountIron(), Iron) << "in round " << round;
    }
    EXPECT_GT(_delivered, 0);
}

}  // namespace Vantor::Cubora
