// LUCK and MONKEY_MINUTES choose other runs.
#include <random>

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintData.h"
#include "blueprints/BlueprintManager.h"
#include "entities/SpawnEgg.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "player/building/IBuildManager.h"
#include "support/Screen.h"
#include "together/Agreement.h"
#include "together/CutLine.h"
#include "ui/UIManager.h"
#include "world/blocks/BlockHelper.h"

namespace Vantor::Cubora {

// Four players in one small yard, where each does at random what the others do too.
struct Yard : Agreement {
    // The containers stand in the row z = 0: chests at x 0 to 2, furnaces at 3 and 4, the brewing
    // stand at 5. The players build and dig in the rows behind it, z 1 to 7.
    static constexpr int Side = 8, Chests = 3, Furnaces = 2;
    // The arrow must stay last: Valued and ExpectValuables add the loaded crossbows to the last of
    // these counts.
    static constexpr ItemId Valuables[] = {ItemId::Diamond, ItemId::Gold_Ingot, ItemId::Iron_Pickaxe, ItemId::Crossbow,
                                           ItemId::Arrow};
    static constexpr ItemId Fuels[] = {ItemId::Coal, ItemId::Stick};
    // Each game is a program of its own and so has its own two numbers; Valued subtracts them
    // there.
    static inline int GivenIron = 0, GivenPotions = 0;  // to this game's player; the iron as ore

    explicit Yard(GameType type = GameType::Creative) : Agreement(type) {}

    template <class Kind>
    static Kind& Found(const std::shared_ptr<Kind>& entity, Vector3i place) {
        // A missing container ends the play with a message that names the block found in its
        // place, which tells more than a null pointer would.
        if (entity) return *entity;
        throw std::runtime_error(fmt::format("Block {} stands in place of a container at {} {} {}",
                                             int(World().GetBlockData(place).ItemId()), place.x, place.y, place.z));
    }
    static Chest& ChestAt(Vector3i yard, int number) {
        const Vector3i place = yard + Vector3i(number, 0, 0);
        return Found(Locator().TileEntityManager()->GetChest(place), place);
    }
    static Furnace& FurnaceAt(Vector3i yard, int number) {
        const Vector3i place = yard + Vector3i(Chests + number, 0, 0);
        return Found(Locator().TileEntityManager()->GetFurnace(place), place);
    }

    // Its base covers x -9 to -7, clear of the cells from 0 to 7 where the players dig.
    static Vector3i BeaconOf(Vector3i yard) { return yard + Vector3i(-8, 1, 4); }
    static BrewingStand& StandOf(Vector3i yard) {
        const Vector3i place = yard + Vector3i(Chests + Furnaces, 0, 0);
        return Found(Locator().TileEntityManager()->GetBrewingStand(place), place);
    }

    // What one of them does, in his own game.
    class Hands {
    public:
        Hands(Vector3i yard, unsigned seed) : _yard(yard), _random(seed) {}

        void Play(int ticks) {
            const int64_t end = Locator().EngineEvents()->Time() + ticks;
            while (Locator().EngineEvents()->Time() < end && !HasFailure()) {
                // A move that is listed twice comes twice as often: of 19 entries two are Dig and
                // one is Rest.
                constexpr void (Hands::*Moves[])() = {&Hands::Build, &Hands::Build, &Hands::Dig,   &Hands::Dig,
                                                      &Hands::Use,   &Hands::Store, &Hands::Fetch, &Hands::Fetch,
                                                      &Hands::Heat,  &Hands::Stoke, &Hands::Empty, &Hands::Brew,
                                                      &Hands::Brew,  &Hands::Rest,  &Hands::Load,  &Hands::Settle,
                                                      &Hands::Hit,   &Hands::Bless, &Hands::Plan};
                (this->*Moves[Below(std::size(Moves))])();
                // A move may leave a panel open, and the next taps would then miss the world.
                if (!UIManager::Instance().IsOpen(PanelType::PlayerHUDPanel)) UIManager::Instance().ReturnToMainPanel();
            }
        }

    private:
        // From 0 to count - 1; the count must not be 0, so lists that may be empty are checked
        // before OneOf.
        int Below(size_t count) { return int(_random() % count); }
        template <class List>
        auto OneOf(const List& list) {
            return std::begin(list)[Below(std::size(list))];
        }
        static int HeightAt(Vector3i cell) {
            // The & 15 gives the place within the column also for negative coordinates: -3 becomes
            // 13.
            return Engine::Need(World().GetChunk(cell)).GetHeight(cell.x & 15, cell.z & 15);
        }
        // The top of a column of cells that holds none of the containers, seen from nearby.
        Vector3i FaceSomeCell() {
            // Below(Side - 1) gives 0 to 6, so z runs from 1 to 7 and never meets the row of
            // containers.
            Vector3i cell = _yard + Vector3i(Below(Side), 0, 1 + Below(Side - 1));
            cell.y = HeightAt(cell);
            // Two cells to the left or right, as Below(2) * 4 - 2 is -2 or 2, and at most one cell
            // aside. So he never stands in the cell that he faces.
            Vector3i stand = cell + Vector3i(Below(2) * 4 - 2, 0, Below(3) - 1);
            stand.y = HeightAt(stand) + 1;
            StandAt(stand);
            LookAt(cell);
            return cell;
        }

        void Build() {
            constexpr ItemId Blocks[] = {
                ItemId::Stone,  ItemId::Dirt,        ItemId::Sand,      ItemId::Torch,
                ItemId::Rail,   ItemId::Wooden_door, ItemId::Oak_Fence, ItemId::Wooden_Trapdoor,
                ItemId::Glass,  ItemId::Sign_item,   ItemId::Lever,     ItemId::Water_Bucket,
                ItemId::Carpet, ItemId::Ladder};
            FaceSomeCell();
            const auto block = Give(OneOf(Blocks));
            Tap();
            // A sign asks for its text at once. The number makes it likely that two signs differ,
            // so a text that ends up on the wrong one shows.
            if (UIManager::Instance().IsOpen(PanelType::SignPanel)) {
                EXPECT_TRUE(Screen::Type("Input", fmt::format("{} was here", _random() % 1000)));
                EXPECT_TRUE(Screen::Tap("OkButton"));
            }
            // What wasn't placed is taken away again, otherwise the backpack would fill up with
            // building blocks.
            Player().Backpack().RemoveItem(*block, block->StackCount());
        }
        void Dig() {
            // Stops two cells below the yard, so that long runs don't turn it into a deep pit.
            if (FaceSomeCell().y >= _yard.y - 2) Hold(4);
        }
        void Use() {
            FaceSomeCell();
            Tap();
        }
        void Rest() { Ticks(Below(10)); }
        void Bless() { ChooseEffect(BeaconOf(_yard), BeaconEffectType(Below(2))); }
        // A post, or the end of such a plan.
        void Plan() {
            const auto& plans = Locator().GameData()->Blueprints;
            // With no plan there is nothing to wipe, and OneOf would divide by zero, so the list
            // is checked first.
            if (!plans.empty() && Below(2)) {
                Locator().BlueprintManager()->WipeOnWorker(OneOf(plans)->Guid);
                return Ticks(2);
            }
            // The three blocks must fit the size of 1 x 3 x 1.
            const auto post =
                std::make_shared<Blueprint>(std::vector(3, BlockData(Below(2) ? ItemId::Stone : ItemId::Dirt)),
                                            std::vector<uint8_t>(), Vector3i(1, 3, 1));
            Schedule(
                [post, foot = FaceSomeCell() + Vector3i::Up] {
                    const BlueprintInfo info = post->Build(foot, false, BlueprintRotation::Degree0);
                    Locator().BlueprintManager()->CreateBlueprintInstance(info, DimensionType::Upper);
                },
                Priority::High);
            Ticks(2);
        }
        void Load() { LoadCrossbow(); }

        // With animals and vehicles.
        void Settle() {
            constexpr EntityId Kinds[] = {EntityId::Pig, EntityId::Sheep, EntityId::Slime, EntityId::Trader};
            FaceSomeCell();
            if (Below(2)) return TapWith(*Give(ItemId::Spawn_Egg, 1, SpawnEgg::GetDecorId(OneOf(Kinds))));
            const ItemId vehicle = OneOf(Vehicles);
            // A cart needs a rail, which goes into the same cell just before it.
            if (Cart::IsCart(vehicle)) TapWith(*Give(ItemId::Rail));
            TapWith(*Give(vehicle));
        }
        // The stack is only borrowed: the pointer that Give returned lives until the whole call is
        // over, and so through the tap and the removal.
        void TapWith(const Item& stack) {
            Tap();
            Player().Backpack().RemoveItem(stack, stack.StackCount());
        }
        void Hit() {
            const auto near = Locator().SpawnManager()->GetNearbyEntities(_yard);
            // Of the eight numbers 0 uses the entity, 1 walks into it, and the other six strike
            // it.
            if (!near.empty()) Meet(OneOf(near), Below(8));
        }

        // As the panels do it.
        Chest& SomeChest() { return ChestAt(_yard, Below(Chests)); }
        Furnace& SomeFurnace() { return FurnaceAt(_yard, Below(Furnaces)); }
        // Null when there is nothing. Otherwise it shares the stack, which thus outlives its
        // removal from the container.
        std::shared_ptr<Item> SomeStack(const Backpack& source) {
            return source.IsEmpty() ? nullptr : OneOf(source.GetItems());
        }
        void Store() {
            const auto stack = SomeStack(Player().Backpack());
            // From one item up to the whole stack: of 20 arrows, 1 to 20.
            if (stack) SomeChest().PutToChest(Player(), *stack, 1 + Below(size_t(stack->StackCount())));
            Ticks(1);
        }
        void Fetch() {
            Chest& chest = SomeChest();
            const auto stack = SomeStack(chest);
            if (stack) chest.CheckItem(Player(), *stack, 1 + Below(size_t(stack->StackCount())));
            Ticks(1);
        }
        void Heat() {
            // Each ore is counted as given, so there must be a slot for it to arrive in. If the
            // furnace doesn't take it, it stays in the backpack and is counted there.
            if (!HasRoom()) return;
            SomeFurnace().AddIngredient(Player(), *Give(ItemId::Iron_Ore), 1);
            GivenIron++;
            Ticks(1);
        }
        void Brew() {
            const auto slot = BrewingSlot(Below(4));
            // Takes something out half of the time, and also whenever a potion to be counted might
            // find no room.
            if (Below(2) || !HasRoom()) {
                StandOf(_yard).Take(slot, &Player());
            } else if (slot == BrewingSlot::Ingredient) {
                StandOf(_yard).Add(slot, &Player(), *Give(ItemId::Nether_Wart_Item), 1);
            } else {
                StandOf(_yard).Add(slot, &Player(), *Give(ItemId::Potion), 1);
                GivenPotions++;
            }
            Ticks(1);
        }
        static bool HasRoom() { return int(Player().Backpack().GetItems().size()) < Player().Backpack().Size(); }
        void Stoke() {
            // Fuel is in none of the counts, so unlike ore it needs no check for room.
            SomeFurnace().AddFuel(Player(), *Give(OneOf(Fuels)), 1);
            Ticks(1);
        }
        void Empty() {
            Furnace& furnace = SomeFurnace();
            switch (Below(3)) {
                case 0: furnace.TakeIngredient(Player()); break;
                case 1: furnace.TakeFuel(Player()); break;
                default: furnace.TakeProduct(Player());
            }
            Ticks(1);
        }

        const Vector3i _yard;
        // The same seed gives the same numbers on each platform, so a player's choices can be
        // repeated from the luck of the run.
        std::mt19937 _random;
    };

    // --- What there is in one game

    // Of each kind; then the iron, in all its forms, and the potions, less what this player was given.
    static std::vector<int> Valued() {
        std::vector<int> counts;
        for (const ItemId id : Valuables) counts.push_back(CountOf(id));
        counts.back() += LoadsOf(Player().Backpack().GetItems()) + LoadsOf(Locator().DropManager()->Items());
        // Ore and ingots are counted together, since smelting turns one into the other. A single
        // player's number may be negative: if he was given 3 ores and all lie in a furnace, it is
        // -3, and ExpectValuables adds the 3 from there.
        counts.push_back(CountOf(ItemId::Iron_Ore) + CountOf(ItemId::Iron_Ingot) - GivenIron);
        counts.push_back(CountOf(ItemId::Potion) - GivenPotions);
        return counts;
    }
    // Asks this game only. The guests see the same containers and carts, so asking them too would
    // count each item once more for each guest.
    int Stored(std::initializer_list<ItemId> ids) const {
        std::vector<std::shared_ptr<Item>> stacks = StandOf(_yard).Contents();
        std::ranges::copy(Freight(), std::back_inserter(stacks));
        for (int i = 0; i < Chests; i++) std::ranges::copy(ChestAt(_yard, i).GetItems(), std::back_inserter(stacks));
        for (int i = 0; i < Furnaces; i++)
            std::ranges::copy(FurnaceAt(_yard, i).Contents(), std::back_inserter(stacks));
        int count = 0;
        // The contents may have empty slots, which are null.
        for (const auto& stack : stacks)
            if (stack && std::ranges::count(ids, stack->ItemId)) count += stack->StackCount();
        return count;
    }

    // --- All games together

    void ExpectValuables(const std::vector<int>& expected) {
        std::vector<int> counts = Valued();
        const auto add = [&](size_t kind, int count) { counts[kind] += count; };
        for (Companion* guest : _guests) {
            const auto theirs = guest->Do([] { return Valued(); });
            for (size_t kind = 0; kind < counts.size(); kind++) add(kind, theirs.at(kind));
        }
        // Iron and potions follow the valuables, at 5 and 6, in the order in which Valued appends
        // them.
        add(std::size(Valuables), Stored({ItemId::Iron_Ore, ItemId::Iron_Ingot}));
        add(std::size(Valuables) + 1, Stored({ItemId::Potion}));
        for (size_t kind = 0; kind < std::size(Valuables); kind++) add(kind, Stored({Valuables[kind]}));
        // Arrows in crossbows that a cart carries; Valued has added those in backpacks and on the
        // ground.
        add(std::size(Valuables) - 1, LoadsOf(Freight()));
        EXPECT_EQ(counts, expected) << "in chests, in backpacks and on the ground";
    }

    // --- The scene

    void Furnish() {
        // Set first, because all helpers below reckon from it.
        _yard = At(2, 0, 2);
        BuildBeacon(BeaconOf(_yard));
        for (int i = 0; i < Furnaces; i++) Put(_yard + Vector3i(Chests + i, 0, 0), BlockData(ItemId::Furnace));
        Put(_yard + Vector3i(Chests + Furnaces, 0, 0), BlockData(ItemId::Brewing_stand));
        for (int i = 0; i < Chests; i++) {
            Put(_yard + Vector3i(i, 0, 0), BlockData(ItemId::Chest));
            Chest& chest = ChestAt(_yard, i);
            // These amounts, times the number of chests, are what the test expects after each
            // round: 150 diamonds, 60 ingots, 3 pickaxes, 3 crossbows and 60 arrows.
            chest.AddItem(ItemSet::GetItemClone(ItemId::Diamond, 0, 50));
            chest.AddItem(ItemSet::GetItemClone(ItemId::Gold_Ingot, 0, 20));
            chest.AddItem(ItemSet::GetItemClone(ItemId::Iron_Pickaxe, 0, 1));
            chest.AddItem(ItemSet::GetItemClone(ItemId::Crossbow, 0, 1));
            chest.AddItem(ItemSet::GetItemClone(ItemId::Arrow, 0, 20));
        }
    }
    // In columns that this game has.
    static int PlannedCells() {
        int count = 0;
        for (const Chunk* chunk : World().GetAllChunks())
            if (IsStable(chunk))
                count += int(std::ranges::count_if(CellsOf(chunk->WorldPos()), &BlockData::IsBlueprint));
        return count;
    }
    void LetAllPlay(unsigned luck) {
        // The guests only begin here, so that they play while this game does; waiting for each
        // would make them play in turn. Each gets a seed of its own: from luck 0 three guests get
        // 1 to 3 and this player 4.
        for (Companion* guest : _guests)
            guest->Begin([](Vector3i yard, unsigned own) { Hands(yard, own).Play(TicksOfARound); }, _yard, ++luck);
        Hands(_yard, ++luck).Play(TicksOfARound);
        // Waits until all are done, and brings their failures here.
        for (Companion* guest : _guests) guest->Finish();
    }

    // At 1200 ticks to a minute, MONKEY_MINUTES of 1 gives three rounds; without it there is one.
    static constexpr int TicksOfARound = 400;
    Vector3i _yard;
};

TEST_F(Yard, WhateverFourPlayersDoTheyEndWithTheSameWorld) {
    Furnish();
    Open();
    InviteAllFromAfar();
    for (int round = 0; round < Rounds(TicksOfARound) && !HasFailure(); round++) {
        SharedTime::SetPace(1);
        // A round uses up four seeds, so the next begins four further on. Runs with neighbouring
        // luck stay apart for 2,500 rounds.
        LetAllPlay(unsigned(Luck() * 10'000 + round * 4));
        ExpectTheSameEverywhere(_yard);
        ExpectValuables({50 * Chests, 20 * Chests, Chests, Chests, 20 * Chests, 0, 0});
    }
    // Goes through a copy, since wiping may change the list itself.
    for (const auto& plan : std::vector(Locator().GameData()->Blueprints))
        Locator().BlueprintManager()->WipeOnWorker(plan->Guid);
    // One guest leaves by herself and the session ends for the rest; neither may leave a planned
    // cell behind in this world.
    _guests.back()->Do([] { LeaveWorld(); });
    Session().Stop();
    Ticks(20);
    EXPECT_EQ(PlannedCells(), 0);
}

// Where blocks are things that one has or hasn't, four fight over nine cells.
struct SurvivalYard : Yard {
    static constexpr int BlocksOfEach = 16;

    SurvivalYard() : Yard(GameType::Survival) {}

    // Covers x -4 to -2, beside the yard, which begins at x 2.
    static Vector3i Site() { return At(-4, 0, 3); }
    static void DigAndBuild(Vector3i site, unsigned luck) {
        std::mt19937 random(luck);
        const auto below = [&](int count) { return int(random() % unsigned(count)); };
        const int64_t end = Locator().EngineEvents()->Time() + TicksOfARound;
        // Filled up each round, so that hunger doesn't get in the way of a long run.
        Stats().SetHunger(20);
        while (Locator().EngineEvents()->Time() < end && !HasFailure()) {
            const Vector3i cell = site + Vector3i(below(3), 0, below(3));
            const auto& stacks = Player().Backpack().GetItems();
            const auto wool = std::ranges::find(stacks, ItemId::Wool, &Item::ItemId);
            // What he does follows from what he sees: wool in the cell is dug out, an empty cell
            // is built on, and without wool he steps into it, where some may be lying.
            if (World().GetBlockData(cell).ItemId() == ItemId::Wool) {
                Locator().GeneralBuildManager()->Dig(cell, &Player(), false);
                Ticks(1 + below(4));
            } else if (wool == stacks.end()) {
                StandAt(cell);
            } else {
                // The iterator points into the living list of the backpack, so it is used before
                // time passes and not after.
                Player().Hotbar().SetItem(**wool);
                StandAt(site + Vector3i(1, 0, -2));
                // He aims at the ground below the cell, so the block that he places on it comes to
                // stand in the cell.
                LookAt(cell + Vector3i::Down);
                Tap();
            }
        }
    }
    // One ingot after the other, each into another chest.
    static void Fill(const std::vector<Vector3i>& chests, size_t step) {
        // Each chest gets 20 ingots, provided that the step and the number of chests have no
        // common divisor. With 20 chests, a step of 7 visits 0, 7, 14, 1, 8 and so on, and comes
        // to each once in 20.
        for (size_t i = 0; i < chests.size() * 20; i++) {
            Tiles().GetChest(chests[i * step % chests.size()])->PutToChest(Player(), *Give(ItemId::Gold_Ingot), 1);
            Ticks(1);
        }
    }
    // In this game: what its player has, and what lies about.
    static int WoolOfOne() { return CountOf(ItemId::Wool); }
    int WoolOfAll() {
        int count = WoolOfOne();
        for (Companion* guest : _guests) count += guest->Do([] { return WoolOfOne(); });
        // Blocks are counted in this game alone, because the world is the same for all. The margin
        // around the site takes in wool that was set beside the nine cells.
        for (int x = -8; x < 12; x++)
            for (int z = -8; z < 12; z++)
                for (int y = 0; y < 8; y++)
                    count += World().GetBlockData(Site() + Vector3i(x, y, z)).ItemId() == ItemId::Wool;
        return count;
    }
};

TEST_F(SurvivalYard, NoBlockIsDoubledOrLost) {
    Furnish();
    Open();
    InviteAllFromAfar();
    Give(ItemId::Wool, BlocksOfEach);
    for (Companion* guest : _guests)
        guest->Do([] {
            Give(ItemId::Wool, BlocksOfEach);
            // Comes after the wool, which therefore has its slot; the rest is full, so a guest has
            // hardly any room for what he digs up.
            FillBackpack();
        });
    // Counts on through all rounds, so no two turns in a run share a seed.
    unsigned luck = unsigned(Luck()) * 10'000;
    for (int round = 0; round < Rounds(TicksOfARound) && !HasFailure(); round++) {
        SharedTime::SetPace(1);
        for (Companion* guest : _guests)
            guest->Begin([](Vector3i site, unsigned own) { DigAndBuild(site, own); }, Site(), ++luck);
        DigAndBuild(Site(), ++luck);
        for (Companion* guest : _guests) guest->Finish();
        ExpectTheSameEverywhere(_yard);
        // Wool may be on its way from one game to another and for a moment be in none or in two.
        // It gets up to 80 ticks to settle at 64.
        for (int tries = 0; tries < 20 && WoolOfAll() != BlocksOfEach * 4; tries++) Ticks(4);
        EXPECT_EQ(WoolOfAll(), BlocksOfEach * 4);
    }
}

// What the host sends her of them is older than what she does.
TEST_F(SurvivalYard, WhatAReturningGuestPutsIntoChestsIsThere) {
    std::vector<Vector3i> chests;
    // Five by three and more: with z 0 left out there are 20 chests, 16 cells apart, so each lies
    // in a column of its own.
    for (const int x : {-32, -16, 0, 16, 32})
        for (const int z : {-32, -16, 16, 32}) chests.push_back(At(x, 0, z));
    for (const Vector3i chest : chests) Put(chest, BlockData(ItemId::Chest));
    Open();
    CutLine line(SharedTime::Ports().Relay);
    _guests = {&InviteGuest("Ann", line.Port())};
    line.Cut();
    // The host must have noticed that she is gone, otherwise what follows would be no return.
    Until([] { return PlayersHere() == 1; });
    _guests[0]->Begin(
        [](std::vector<Vector3i> places) {
            // Both waits are needed: the screen is closed before she returns as well, so waiting
            // for that alone would end at once.
            Until([] { return UIManager::Instance().LoadingScreenPanel().IsOpen(); });
            Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
            // A step of 7 against the host's 3: both fill all chests, but meet them in a different
            // order.
            Fill(places, 7);
        },
        chests);
    // Only after she has begun to watch, so that she can't miss the loading screen.
    line.Mend();
    Fill(chests, 3);
    _guests[0]->Finish();
    ExpectTheSameEverywhere(At());
}

// It goes on while other hoppers rest.
TEST_F(SurvivalYard, AHopperCartKeepsNothingThatAFriendTookFirst) {
    constexpr int Stacks = 4, StackCount = 64;
    const Vector3i rail = At(3, 0, 3), chest = rail + Vector3i::Up;
    Put(rail, BlockData(ItemId::Rail));
    Put(chest, BlockData(ItemId::Chest));
    Open();
    Companion& ann = InviteGuest("Ann");
    for (int i = 0; i < Stacks; i++)
        Tiles().GetChest(chest)->AddItem(ItemSet::GetItemClone(ItemId::Gold_Ingot, 0, StackCount));
    // She must see the gold before the cart comes, or she would have nothing to take.
    ann.Do([](Vector3i place) { Until([=] { return !Tiles().GetChest(place)->IsEmpty(); }); }, chest);
    Locator().SpawnManager()->ObligateSpawn(World().GetChunk(rail), {.Id = EntityId::CartHopper, .Pos = rail});
    ann.Do(
        [](Vector3i place) {
            Chest& box = *Tiles().GetChest(place);
            // Goes through a copy, because taking a stack removes it from the list.
            for (const auto& stack : std::vector(box.GetItems())) box.CheckItem(Player(), *stack, stack->StackCount());
        },
        chest);
    // A tick for each of the 256 items, time enough for a cart that moves one in a tick.
    Ticks(Stacks * StackCount);
    // The chest isn't counted, so it must be empty too: all 256 are with the players, on the
    // ground or in the cart.
    int count = CountOf(ItemId::Gold_Ingot) + ann.Do([] { return CountOf(ItemId::Gold_Ingot); });
    for (const auto& stack : Freight()) count += stack->StackCount();
    EXPECT_EQ(count, Stacks * StackCount);
}

// However many animals a weak device bears.
TEST_F(SurvivalYard, EveryVehicleThatIsSetOutIsThere) {
    Locator().GameSettings()->SetPerformance(DevicePerformance::ExtraLow);
    Open();
    SpawnManagerBase& spawner = *Locator().SpawnManager();
    // Fills the world up to the limit for spawned entities before the boats come.
    for (int i = 0; i < Session().MaxEntitiesToSpawn(); i++)
        spawner.ObligateSpawn(World().GetChunk(At(8)), {.Id = EntityId::Cow, .Pos = At(8)});
    Ticks(2);
    // Taken after the cows have had two ticks, so that only the boats can add to it.
    const int before = spawner.Entities().Count();
    for (const int x : {-3, 0, 3}) {
        StandAt(At(x, 0, -4));
        Give(ItemId::Boat);
        LookAt(At(x, -1, -2));
        Tap();
    }
    EXPECT_EQ(spawner.Entities().Count(), before + 3);
}

// Ann stays, Ben leaves: his falls where the host is.
TEST_F(SurvivalYard, AMealFallsOnceForWhoeverLaidItOnTheFire) {
    const Vector3i fire = At(3, 0, 3);
    Put(fire, BlockData(ItemId::Campfire));
    Open();
    for (const char* name : {"Ann", "Ben"}) {
        _guests.push_back(&InviteGuest(name));
        _guests.back()->Do(
            [](Vector3i cell) {
                Give(ItemId::Potato_Item);
                Tiles().GetCampfire(cell)->Use(Player());
                // The potato has left the backpack, so what is baked later comes from the fire and
                // not from there.
                EXPECT_EQ(Owned(ItemId::Potato_Item), 0);
            },
            fire);
    }
    // The host must know of both meals before Ben goes.
    Until([=] { return Tiles().GetCampfire(fire)->Contents().size() == 2; });
    ExpectTheSameEverywhere(fire);
    _guests[1]->Do([] { LeaveWorld(); });
    // Counted from when both meals lie there, so the later one is done too, with a second to
    // spare.
    Ticks(Campfire::COOKING_TIME + 20);
    EXPECT_TRUE(Tiles().GetCampfire(fire)->Contents().empty());
    EXPECT_EQ(CountOf(ItemId::Baked_Potato), 1);
    EXPECT_EQ(_guests[0]->Do([] { return CountOf(ItemId::Baked_Potato); }), 1);
}

TEST_F(Yard, TheHostsFurnaceCounts) {
    Furnish();
    Open();
    Companion& ann = InviteGuest("Ann");
    const auto hers = [&] {
        return ann.Do([](Vector3i yard) { return Listed(FurnaceAt(yard, 0).Contents()); }, _yard);
    };
    const auto ore = ItemSet::GetItemClone(ItemId::Iron_Ore, 0, 1);
    // Put in without a message to the others, so that the host has five ores of which she doesn't
    // know.
    FurnaceAt(_yard, 0).AddIngredientInternal(*ore, 5, false);
    Ticks(40);
    EXPECT_EQ(hers(), "") << "nobody was told";
    ann.Do([](Vector3i yard) { FurnaceAt(yard, 0).AddIngredient(Player(), *Give(ItemId::Iron_Ore), 1); }, _yard);
    // She adds one to a furnace that seems empty to her, and must end with the host's 5 + 1 and
    // not with 1. There is no fuel in it, so no ore is smelted meanwhile.
    for (int i = 0; i < 50 && hers() != "6 15:0"; i++) Ticks(2);
    EXPECT_EQ(hers(), "6 15:0");
}

// Her column may be older.
TEST_F(Yard, WhatTheHostLearnsLateOfAContainerCounts) {
    const Vector3i place = At(2, 0, 4);
    Put(place, BlockData(ItemId::Chest));
    Open();
    Companion& ann = InviteGuest("Ann");
    // Changes the chest here only. It is the next call that must bring the five diamonds to her.
    Tiles().GetChest(place)->AddItem(ItemSet::GetItemClone(ItemId::Diamond, 0, 5), {.sendToNetwork = false});
    Session().TileEntityRpc().OnLearned(place);
    const auto hers = [&] {
        return ann.Do([](Vector3i cell) { return Tiles().GetChest(cell)->ItemAvailable(ItemId::Diamond); }, place);
    };
    // Gives the news up to 100 ticks and goes on as soon as it is there.
    for (int i = 0; i < 50 && hers() == 0; i++) Ticks(2);
    EXPECT_EQ(hers(), 5);
}

}  // namespace Vantor::Cubora
