/*
 * Plays one generated world through as a single test, from an empty backpack to the way back from
 * the Nether. The chapters run in a fixed order, because later ones live on what earlier ones left
 * in the backpack and on the shared places _home, Table, Oven and _gate. The actions come from
 * Survivor, whose helpers repeat an attempt until it works and throw when it can't be done, which
 * ends the play there. At the end the world is left and reopened, and belongings, position and
 * portal are compared.
 */
#include "common/Utils.h"
#include "common/pools/Pooled.h"
#include "entities/LivingCreature.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/humans/Trader.h"
#include "environment/DayNightTimeManager.h"
#include "support/Screen.h"
#include "ui/trade/BargainViewer.h"
#include "ui/trade/TradeBargainsPanel.h"
#include "whole/Survivor.h"
#include "world/processes/PortalManager.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;
using Newcomer::BlockAt, Newcomer::Feet;
using Scout::Depths, Scout::Rock, Scout::Surface, Scout::Topsoil;

class Survival : public Survivor {
protected:
    static constexpr Vector3i Up = Vector3i::Up, Down = Vector3i::Down;
    static constexpr int64_t Morning = 1000;

    void FellTrees() {
        Gather(Wood, Surface, Air, Has(Wood, 10));
        Craft(Wooden_Planks, 32);
        Craft(Crafting_Table);
        _home = ClearSite(Feet(), {5, 3, 5});
        // Table is set before Build is called, and from here on Craft goes to that table instead
        // of the backpack's own page. The table itself therefore has to be crafted before.
        Build(Crafting_Table, *(Table = _home + Vector3i(1, 0, 1)));
        Craft(Stick, 16);
        Craft(Wooden_Axe);
        Craft(Wooden_Pickaxe);
    }

    void QuarryStone() {
        Gather(Stone, Topsoil, Wooden_Pickaxe, Has(Cobblestone, 3));
        Craft(Stone_Pickaxe);
        Gather(Stone, Topsoil, Stone_Pickaxe, Has(Cobblestone, 20));
        Craft(ItemId::Furnace);
        Craft(Stone_Sword);
        Craft(Stone_Hoe);
        Build(ItemId::Furnace, *(Oven = _home + Vector3i(1, 0, 3)));
    }

    void SmeltIron() {
        constexpr int Ingots = 17;
        // Smelt burns one coal for eight items, rounded up: 17 ores take 3, and the at most 8
        // pieces of beef in the next chapter take 1, which makes these 4.
        Gather(Coal_Ore, Rock, Stone_Pickaxe, Has(Coal, 4));
        Gather(Iron_Ore, Rock, Stone_Pickaxe, Has(Iron_Ore, Ingots));
        Smelt(Iron_Ore, Ingots);
        Require(Owned(Iron_Ingot) >= Ingots, "smelt iron");
        for (ItemId gear : {Iron_Pickaxe, Iron_Sword, Bucket, Iron_Chestplate}) Craft(gear);
        Wear(Iron_Chestplate);
        EXPECT_GT(Stats().Armor(), 0);
    }

    void HuntAndCook() {
        const auto hasCow = [] { return Owned(Leather) > 0 && Owned(Raw_Beef) > 0; };
        Hunt(Iron_Sword, {{EntityId::Cow, hasCow}, {EntityId::Sheep, Has(Wool, 3)}});
        Smelt(Raw_Beef, std::min(Owned(Raw_Beef), 8));
        EXPECT_GT(Owned(Steak), 0);
    }

    void SleepInABed() {
        Craft(ItemId::Bed);
        const Vector3i bed = ClearSite(_home, {3, 3, 3}) + Vector3i(1, 0, 1);
        Build(ItemId::Bed, bed);
        WaitUntilTime(DayNightTimeManager::Sunset + 400);
        Use(bed);
        Require(Player().InBed(), "lie down");
        Await([] { return !Player().InBed(); }, "wake up");
        BackToTheGame();
        // Waking after the turn of the day shows that the night was slept through: the count
        // within the day has begun again near 0.
        EXPECT_LT(Locator().EngineEvents()->Time() % 24'000, Morning);
    }

    // Far from home, which creatures of the night would otherwise haunt for days.
    void FightAtNight() {
        TravelTo(_home + Vector3i(0, 0, 128));
        TakeInHand(Iron_Sword);
        WaitUntilTime(DayNightTimeManager::Sunset + 2000);
        // The height keeps out creatures in caves, and the count keeps out groups, as Fight takes
        // on one foe at a time.
        auto isLoneWalker = [](LivingCreature& creature) {
            return (creature.Id() == EntityId::Zombie || creature.Id() == EntityId::Spider) &&
                   creature.Position().y > Surface.Lowest &&
                   Scout::MonstersNear(creature.VoxelPosition(), 12).size() <= 2;
        };
        Search("a monster", [&] {
            // Creatures may turn up while waiting, so a place gets up to 30 seconds. Without
            // footing, as over the sea, the search moves on at once.
            for (int second = 0; second < 30 && Scout::CanStand(Feet()); second++, Pass(1))
                if (const auto foes = Scout::Creatures(isLoneWalker); !foes.empty() && Fight(*foes[0])) return true;
            return false;
        });
        WaitUntilTime(Morning);
        TravelTo(_home);
    }

    void FillBucket() {
        Search("water", [] {
            TakeInHand(Bucket);
            // Only water with air above it is tapped, from the top. The filled bucket in the
            // backpack decides, as TapFace tells only that it tapped.
            for (Vector3i cell : Scout::Blocks(Flowing_Water, Surface))
                if (BlockAt(cell + Up) == Air && TapFace(cell, Up) && Owned(Water_Bucket) > 0) return true;
            return false;
        });
    }

    void GrowWheat(Vector3i crop) {
        Gather(Shrub, Surface, Air, Has(Seeds));
        if (!World().GetChunk(crop)) TravelTo(crop);
        // The order matters: the hoe has to prepare the ground before the seeds are tapped onto
        // the same face.
        for (ItemId tool : {Stone_Hoe, Seeds}) {
            TakeInHand(tool);
            TapFace(crop + Down, Up);
        }
        // Nothing was sown, so this season is given up. BakeBread returns to the same cell three
        // seasons later, if it still needs wheat.
        if (BlockAt(crop) != Crops) return DefendAround(crop);
        LetGrow(crop);
        Dig(crop);
        PickUpAround(crop);
    }
    void BakeBread() {
        FillBucket();
        // The well is the ground block itself, one below the cleared layer. With the field at (10,
        // 64, 10) it lies at (12, 63, 11), and the crops stand at x 11, 12 and 13, y 64, z 12, all
        // within a step of the water.
        const Vector3i field = ClearSite(_home, {5, 2, 4}), well = field + Vector3i(2, -1, 1);
        const auto isStoodOn = [well](LivingCreature& who) { return who.VoxelPosition() == well + Up; };
        Insist("dig a well", well, [=] { return Scout::Creatures(isStoodOn).empty() && Dig(well, 1); });
        Apply(Water_Bucket, well, Flowing_Water);

        for (int season = 0; Owned(Wheat) < 3; season++) {
            Require(season < 12, "grow wheat");
            GrowWheat(well + Vector3i(season % 3 - 1, 1, 1));
        }
        Craft(Bread);
    }

    // Null when it doesn't buy coal.
    static const Bargain* CoalOffer(LivingCreature& creature) {
        // A creature whose controller is no Trader gives null, so this also serves as the filter
        // in TradeInAVillage.
        if (const auto* trader = dynamic_cast<Trader*>(creature.Controller()))
            for (const Bargain* offer : trader->GetBargains())
                if (offer->IsContributeItem(*ItemSet::GetItem(Coal, 0))) return offer;
        return nullptr;
    }
    static bool SellCoalTo(LivingCreature& trader) {
        const auto wanted = CoalOffer(trader);
        if (!wanted) return false;  // he has changed his mind meanwhile
        // Only the id is kept: the panel's rows are matched by it after ticks have passed, and the
        // pointer isn't used again.
        const int offer = wanted->Id;
        if (!Approach(trader)) return false;
        Ticks(3);
        if (!Screen::Tap("ActionButton")) return false;
        Ticks(2);
        if (const auto offers = Engine::Scenes::FindFirst<TradeBargainsPanel>()) {
            const auto rows = offers->Rows();  // a trade makes new ones
            const auto row = std::ranges::find_if(rows, [&](const auto& each) { return each && each->Id() == offer; });
            if (row != rows.end() && Screen::Tap((*row)->GetObject())) Newcomer::Tap("TradeButton");
        }
        BackToTheGame();
        return Owned(Emerald) > 0;
    }
    void TradeInAVillage() {
        constexpr int HighestPrice = 24, Villages = 12;
        Gather(Coal_Ore, Rock, Iron_Pickaxe, Has(Coal, HighestPrice));
        for (int far = 0; far < Villages; far++) {
            Vector2i village;
            Require(WorldHelper::FindNearestVillage({_home.x + 500 * far, _home.z}, 2000, village), "find a village");
            TravelTo({village.x + 8, 0, village.z + 8});
            Pass(2);
            const auto buyers = Scout::Creatures(CoalOffer);
            // Handles instead of the found creatures, since one may vanish while another is dealt
            // with; such a handle tests false.
            for (const auto& buyer : std::vector<Pooled<LivingCreature>>(buyers.begin(), buyers.end()))
                if (buyer && SellCoalTo(*buyer)) return TravelTo(_home);
        }
        Require(false, "sell coal");
    }

    void MineDiamonds() {
        Gather(Diamond_Ore, Depths, Iron_Pickaxe, Has(Diamond, 5));
        Gather(Lapis_Lazuli_Ore, Depths, Iron_Pickaxe, Has(Dye));
        Craft(Diamon_Pickaxe);
    }

    // Pours the water on the shore beside it, and takes it back.
    static void Quench(Vector3i lava) {
        // Takes the first side where one can stand and the water really leaves the bucket. Without
        // such a side the lava stays as it is, which the caller checks.
        for (Vector3i side : {Vector3i::Forward, Vector3i::Right, Vector3i::Back, Vector3i::Left}) {
            const Vector3i shore = lava + side;
            if (!Scout::CanStand(shore + Up)) continue;
            TakeInHand(Water_Bucket);
            if (!TapFace(shore, Up) || Owned(Water_Bucket) > 0) continue;
            const Vector3i feet = Feet();
            for (int tick = 0; tick < 40; tick += 2) StandAt(feet);
            TakeInHand(Bucket);
            StandAt(feet);
            LookAt(shore + Up, Vector3i::Zero);
            Tap();
            for (int tick = 0; tick < 60; tick += 2) StandAt(feet);
            return;
        }
    }
    void MakeObsidian() {
        // The portal frame takes 10 of these, so 4 remain for the crafting that comes before it.
        const Goal enough = Has(Obsidian, 14);
        Search("lava", [&] {
            if (Owned(Water_Bucket) == 0) FillBucket();
            for (Vector3i lava : Scout::Blocks(Flowing_Lava, Depths)) {
                const bool isShallow = Newcomer::IsSolid(lava + Down) && BlockAt(lava + Up) == Air;
                // The list is older than the last quenching, so the cell is looked at again.
                // Without a filled bucket the rest is passed over, and the next attempt begins
                // with FillBucket.
                if (BlockAt(lava) != Flowing_Lava || !isShallow || Owned(Water_Bucket) == 0) continue;
                Quench(lava);
                if (BlockAt(lava) != Obsidian) continue;
                // The water may turn more than the one cell to obsidian, so this whole height is
                // harvested before the next lava.
                for (Vector3i cell : Scout::Blocks(Obsidian, {lava.y, lava.y}))
                    if (Mine(cell, Diamon_Pickaxe) && enough()) return true;
            }
            return false;
        });
    }

    void EnchantTheSword() {
        Gather(Sugar_Canes, Surface, Air, Has(Sugar_Canes, 3));

        for (ItemId part : {Paper, Book, Enchantment_Table}) Craft(part);
        const Vector3i table = ClearSite(_home, {3, 3, 3}) + Vector3i(1, 0, 1);
        Build(Enchantment_Table, table);
        Use(table);
        const int level = Stats().Level();
        TapItem("Backpack", Iron_Sword);
        Newcomer::Tap("Slots/Sacrifice");
        TapItem("Backpack", Dye);
        Newcomer::Tap("Offer1");
        Newcomer::Tap("Slots/Result");
        BackToTheGame();
        TakeInHand(Iron_Sword);
        EXPECT_FALSE(Player().ItemInHand()->ItemProperties.Enchantment.Enchantments.empty());
        EXPECT_LT(Stats().Level(), level);
    }

    // With corners of cobblestone, and from steps of it. Returns a cell inside.
    Vector3i BuildAPortal() {
        Gather(Gravel, Rock, Wooden_Axe, Has(Flint));
        // Six go into the steps, 1 + 2 + 3, and four into the corners.
        Gather(Stone, Topsoil, Iron_Pickaxe, Has(Cobblestone, 10));
        Craft(Flint_and_Steel);
        const Vector3i site = ClearSite(_home, {4, 6, 4});
        for (int step = 0; step < 3; step++)
            for (int y = 0; y <= step; y++) Build(Cobblestone, site + Vector3i(step, y, 2));
        // Posts come before the beam between them, as Apply needs a solid neighbour to tap: at the
        // top, the cell at x 1 leans on the corner at x 0. Cells 1 and 2 at heights 1 to 3 stay
        // open for the portal.
        for (int y = 0; y < 5; y++)
            for (int x : {0, 3, 1, 2}) {
                const bool isPost = x == 0 || x == 3, isBeam = y == 0 || y == 4;
                if (isPost || isBeam) Build(isPost && isBeam ? Cobblestone : Obsidian, site + Vector3i(x, y, 0));
            }
        Apply(Flint_and_Steel, site + Vector3i(1, 1, 0), Portal);
        return site + Vector3i(1, 1, 0);
    }
    void VisitTheNether() {
        _gate = BuildAPortal();
        Cross(_gate);
        ASSERT_EQ(Player().PlayerData()->DimensionType, DimensionType::Nether);
        const Vector3i wayBack = Locator().PortalManager()->Portals().back().Corners.at(0);
        Gather(Nether_Quartz_Ore, {10, 110}, Diamon_Pickaxe, Has(Nether_Quartz));
        Cross(wayBack);
        EXPECT_EQ(Player().PlayerData()->DimensionType, DimensionType::Upper);
        EXPECT_LT(Vector3i::Distance(Feet(), _gate), 4);
    }

    // Sums the stacks by item, so a different order or split of stacks after loading makes no
    // difference.
    static std::map<ItemId, int> Belongings() {
        std::map<ItemId, int> all;
        for (const auto& stack : Player().Backpack().GetItems()) all[stack->ItemId] += stack->StackCount();
        return all;
    }

    Vector3i _home, _gate;
};

TEST_F(Survival, IsPlayedThroughFromEmptyHands) {
    ASSERT_TRUE(Player().Backpack().IsEmpty());
    // Runs a chapter, then eats or rests, brings on the morning if it is past noon, and reports. A
    // chapter that throws isn't reported here.
    auto play = [this](const std::string& chapter, const std::function<void()>& deeds) {
        deeds();
        Recover();
        // Every chapter has the day before it.
        if (Locator().EngineEvents()->Time() % 24'000 > DayNightTimeManager::Noon) WaitUntilTime(Morning);
        Tell(chapter);
    };
    play("wood", [this] { FellTrees(); });
    play("stone", [this] { QuarryStone(); });
    play("iron", [this] { SmeltIron(); });
    play("meat", [this] { HuntAndCook(); });
    play("bed", [this] { SleepInABed(); });
    play("night", [this] { FightAtNight(); });
    play("farm", [this] { BakeBread(); });
    play("trade", [this] { TradeInAVillage(); });
    play("diamonds", [this] { MineDiamonds(); });
    play("obsidian", [this] { MakeObsidian(); });
    play("enchanting", [this] { EnchantTheSword(); });
    play("home", [this] { VisitTheNether(); });
    EXPECT_GT(Meals, 0);

    const int world = Locator().GameData()->WorldData.WorldId;
    const auto belongings = Belongings();
    LeaveWorld();
    OpenWorld(world);
    EnterWorld();
    // Blocks and position can be compared only once the chunks around are there again.
    Until([] { return World().IsWorldBuilded() && MissingChunks() == 0; });
    EXPECT_EQ(Belongings(), belongings);
    EXPECT_LT(Vector3i::Distance(Feet(), _gate), 4);
    EXPECT_EQ(BlockAt(_gate), Portal);
    EXPECT_FALSE(Stats().IsDead());
}

}  // namespace

}  // namespace Vantor::Cubora
