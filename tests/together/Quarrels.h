/*
 * Lets several players build, dig, farm and trade at random in one small yard, and then checks
 * that the number of things is still right. In each game a Quarreler draws deeds from a seeded
 * generator until a shared end time and notes them in a diary. Belongings and InLand turn
 * backpacks, dropped things, blocks and containers into Counts, which have one number for each row
 * of Kinds. Compare adds these up over all owners and names the rows that are off, and Story
 * merges the diaries by time to show how it came to that. Counting makes sense only once all have
 * stopped.
 */
#pragma once
#include <algorithm>
#include <random>

#include "player/Hotbar.h"
#include "tileentities/Bed.h"
#include "tileentities/Chest.h"
#include "together/Agreement.h"
#include "world/blocks/Is.h"

namespace Vantor::Cubora {

// Friends who want the same few cells: what one of them builds, digs and turns there the others do too, in the same
// moment. Nothing gets lost in that, and nothing is there twice.
class Quarrels : public Agreement {
protected:
    using Agreement::Agreement;

    // The yard, and a field behind it.
    static constexpr int Side = 3, Height = 3;
    // The yard takes z 0 to 2 and the field begins at 4, so row 3 stays free between them.
    static Vector3i FieldOf(Vector3i yard) { return yard + Vector3i(0, 0, Side + 1); }

    // Whatever falls out as what it was, even when something fell onto it. The first ones are the most contested.
    static constexpr ItemId Blocks[] = {ItemId::Sand,
                                        ItemId::Painting,
                                        ItemId::Anvil,
                                        ItemId::Cobblestone,
                                        ItemId::Wooden_door,
                                        ItemId::Oak_fence_gate,
                                        ItemId::Wooden_Trapdoor,
                                        ItemId::Oak_Fence,
                                        ItemId::Rail,
                                        ItemId::Chest,
                                        ItemId::Bed,
                                        ItemId::Torch,
                                        ItemId::Concrete_Powder,
                                        ItemId::Carpet,
                                        ItemId::Wooden_Pressure_Plate,
                                        ItemId::Powered_Rail,
                                        ItemId::Redstone,
                                        ItemId::Piston,
                                        ItemId::Lantern,
                                        ItemId::Flower_Pot_Block,
                                        ItemId::Dandelion,
                                        ItemId::Lever};
    // A smaller number keeps only the front of the list, so the same cells are fought over with
    // fewer kinds. It must not exceed the size of Blocks, as the span requires.
    static void EquipForQuarrels(size_t kinds = std::size(Blocks)) {
        for (const ItemId single : {ItemId::Iron_Pickaxe, ItemId::Bed, ItemId::Bed}) Give(single);
        for (const ItemId block : std::span(Blocks).first(kinds)) Give(block, 8);
    }
    // Ripe again where nothing grows.
    static int Plant(Vector3i yard) {
        // The result tells how many crops are new. They count in the row of wheat, so whoever
        // compares later has to add them to what he expects.
        int planted = 0;
        for (int x = 0; x < Side; x++) {
            const Vector3i cell = FieldOf(yard) + Vector3i(x, 0, 0);
            if (BlockAt(cell) != ItemId::Air) continue;
            // Laid before the crops, as Farm sometimes digs the ground away too.
            Put(cell + Vector3i::Down, BlockData(ItemId::Farmland));
            Put(cell, BlockData(ItemId::Crops, 7));
            planted++;
        }
        return planted;
    }

    // What one of them does, in his own game.
    class Quarreler {
    public:
        using Diary = std::vector<std::pair<double, std::string>>;
        // Static, so there is one diary for each game and it outlives the Quarreler. Story fetches
        // and empties it.
        static inline Diary Notes;

        // The same seed draws the same numbers, but what comes of them still depends on what the
        // others do meanwhile.
        Quarreler(Vector3i yard, unsigned seed) : _yard(yard), _random(seed) {}

        void Play(int ticks) {
            for (const auto& lying : Locator().DropManager()->Items())
                lying->Age = 0;  // or it would vanish in long runs
            // Twenty ticks make one unit of shared time, so Play(200) ends 10 later. The end is
            // checked between deeds, and the last one may run past it.
            const double end = SharedTime::Now() + ticks * 0.05;
            StandAside();
            while (SharedTime::Now() < end && !HasFailure()) DoSomething();
        }
        void DoSomething() {
            // How often a deed stands here is its weight: of 14 entries 4 build, 4 dig, 3 use, 2
            // farm and 1 collects.
            constexpr void (Quarreler::*Deeds[])() = {&Quarreler::BuildOne, &Quarreler::BuildOne, &Quarreler::BuildOne,
                                                      &Quarreler::BuildOne, &Quarreler::DigOne,   &Quarreler::DigOne,
                                                      &Quarreler::DigOne,   &Quarreler::DigOne,   &Quarreler::UseOne,
                                                      &Quarreler::UseOne,   &Quarreler::UseOne,   &Quarreler::Farm,
                                                      &Quarreler::Farm,     &Quarreler::Collect};
            // Filled up before each deed, so that a long run doesn't wear the player down.
            Stats().SetHunger(20);
            Stats().SetHealth(20);
            (this->*Deeds[Below(std::size(Deeds))])();
            Ticks(1 + Below(5));
        }

    private:
        // From 0 to count - 1. The count must not be zero, so callers with a list that can be
        // empty check it first.
        int Below(size_t count) { return int(_random() % count); }
        template <class List>
        auto OneOf(const List& list) {
            return std::begin(list)[Below(std::size(list))];
        }
        // The first stack of that kind, or null when he has none left, which every caller has to
        // expect.
        static std::shared_ptr<Item> Own(ItemId id) {
            const auto& stacks = Player().Backpack().GetItems();
            const auto found = std::ranges::find(stacks, id, &Item::ItemId);
            return found == stacks.end() ? nullptr : *found;
        }
        void Note(const char* deed, ItemId what, Vector3i cell) const {
            // Relative to the yard, so that notes from different games and runs can be compared.
            const Vector3i place = cell - _yard;
            Notes.emplace_back(SharedTime::Now(),
                               fmt::format("{} {} at {} {} {}", deed, ToString(what), place.x, place.y, place.z));
        }
        // Puts him at x -2 or 4, while the yard takes 0 to 2, so that he doesn't stand where the
        // others want to build.
        void StandAside() { StandAt(_yard + Vector3i(Below(2) ? -2 : Side + 1, 0, Below(Side))); }

        // The highest of a column that isn't air, or the ground.
        Vector3i SomeTop() {
            // Searches down from the top layer, y + 2. An empty column ends at y - 1, which is the
            // ground, and DigOne leaves that alone.
            Vector3i cell = _yard + Vector3i(Below(Side), Height - 1, Below(Side));
            while (cell.y >= _yard.y && BlockAt(cell) == ItemId::Air) cell.y--;
            return cell;
        }
        void BuildOne() {
            const Vector3i ground = SomeTop();
            const auto stack = Own(OneOf(Blocks));
            // Digs when the drawn kind is used up or the column is full. A top at y + 2 is the
            // limit, so nothing is built above the cells that are searched.
            if (!stack || ground.y >= _yard.y + Height - 1) return DigOne();
            const Engine::Vector3 look = Below(4) ? Engine::Vector3::Forward : Engine::Vector3::Right;
            // A painting goes on the side of the block that faces him, anything else on top. The
            // note therefore names the block itself for a painting and the cell above it
            // otherwise.
            const bool hangs = stack->ItemId == ItemId::Painting;
            if (Build(stack, ground, look, hangs ? -look : Engine::Vector3::Up))
                Note("built", stack->ItemId, ground + (hangs ? Vector3i::Zero : Vector3i::Up));
        }
        void DigOne() {
            Vector3i cell = SomeTop();
            // Any cell from the top down to the lowest layer: with the top at y + 2, Below(3)
            // takes off 0, 1 or 2. So blocks also lose what they rest on.
            if (cell.y > _yard.y) cell.y -= Below(size_t(cell.y - _yard.y + 1));
            // Asked again because there may be a gap below the top.
            if (cell.y >= _yard.y && BlockAt(cell) != ItemId::Air) DigNow(cell);
        }
        // With bare hands nothing would fall out of a stone.
        void DigNow(Vector3i cell) {
            const auto pickaxe = Own(ItemId::Iron_Pickaxe);
            if (!pickaxe) return;
            Player().Hotbar().SetItem(*pickaxe);
            // Noted before digging, since afterwards the cell no longer tells what was there.
            Note("digs", BlockAt(cell), cell);
            Dig(cell);
        }
        void UseOne() {
            // Ten draws among 27 cells; if none hits a chest or something that turns, the deed is
            // dropped.
            for (int tries = 0; tries < 10; tries++) {
                const Vector3i cell = _yard + Vector3i(Below(Side), Below(Height), Below(Side));
                const BlockData block = World().GetBlockData(cell);
                if (block.ItemId() == ItemId::Chest) return Trade(cell);
                if (!Is::DoorType(block.ItemId()) && !Is::FenceGate(block.ItemId()) && !Is::TrapDoorType(block))
                    continue;
                Note("turns", block.ItemId(), cell);
                return Use(cell);
            }
        }
        // One piece at a time goes between backpack and chest. Without gold he can only take; with
        // gold a coin toss decides whether he puts one in. The total stays the same either way.
        void Trade(Vector3i cell) {
            const auto chest = Tiles().GetChest(cell);
            if (!chest) return;
            const auto own = Own(ItemId::Gold_Ingot);
            Note(own ? "fills" : "empties", ItemId::Chest, cell);
            if (own && Below(2))
                chest->PutToChest(Player(), *own, 1);
            else if (!chest->IsEmpty())
                chest->CheckItem(Player(), *chest->GetItems()[0], 1);
        }
        void Farm() {
            const Vector3i cell = FieldOf(_yard) + Vector3i(Below(Side), 0, 0);
            // Seven times in eight the plant itself is dug, otherwise the ground under it, which
            // takes away the plant's hold.
            if (BlockAt(cell) != ItemId::Air) return DigNow(Below(8) ? cell : cell + Vector3i::Down);
            const auto potato = Own(ItemId::Potato_Item);
            if (!potato) return;
            Player().Hotbar().SetItem(*potato);
            Note("sows", potato->ItemId, cell);
            // Sowing means using the ground with the potato in hand, so the cell below is the one
            // that is used.
            Use(cell + Vector3i::Down);
        }
        // What lies about on his device.
        void Collect() {
            const auto lying = Locator().DropManager()->Items();
            if (lying.empty()) return;
            StandAt(Utils::ToV3i(OneOf(lying)->ItemPosition()));
            // Time to pick it up before he leaves the yard again.
            Ticks(2);
            StandAside();
        }

        const Vector3i _yard;
        std::mt19937 _random;
    };

    // --- How much there is of each kind

    // In every form in which it occurs. The rest is used up, or falls out by dice.
    static inline const std::vector<ItemId> Kinds[] = {
        {ItemId::Sand},
        {ItemId::Painting},
        {ItemId::Anvil},
        {ItemId::Cobblestone},
        {ItemId::Wooden_door},
        {ItemId::Oak_fence_gate},
        {ItemId::Wooden_Trapdoor},
        {ItemId::Oak_Fence},
        {ItemId::Rail},
        {ItemId::Chest, ItemId::CartChest},
        {ItemId::Bed},
        {ItemId::Torch},
        {ItemId::Concrete_Powder},
        {ItemId::Carpet},
        {ItemId::Wooden_Pressure_Plate},
        {ItemId::Powered_Rail},
        {ItemId::Redstone},
        {ItemId::Piston},
        {ItemId::Lantern},
        {ItemId::Flower_Pot_Block},
        {ItemId::Dandelion},
        {ItemId::Lever},
        {ItemId::Potato_Item, ItemId::Potato_Block, ItemId::Baked_Potato},
        {ItemId::Wheat, ItemId::Crops},
        {ItemId::Diamond},
        {ItemId::Gold_Ingot},
        {ItemId::Iron_Ore, ItemId::Iron_Ingot},
        {ItemId::Crossbow},
        {ItemId::Arrow},
        {ItemId::Iron_Pickaxe},
        {ItemId::Lead},
        {ItemId::Boat},
        {ItemId::Minecart, ItemId::CartChest, ItemId::CartHopper, ItemId::CartTNT},
        {ItemId::Hopper, ItemId::CartHopper},
        {ItemId::TNT, ItemId::CartTNT}};

    using Counts = std::vector<int>;
    // All zeros, one for each row of Kinds and in the same order. The functions below rely on that
    // common length.
    static Counts None() { return Counts(std::size(Kinds)); }
    static void Count(Counts& counts, ItemId id, int count) {
        // An id that stands in several rows counts in each: one CartChest is a chest and also a
        // minecart. An id in no row is ignored.
        for (size_t i = 0; i < counts.size(); i++)
            if (std::ranges::count(Kinds[i], id)) counts[i] += count;
    }
    static void Count(Counts& counts, const auto& stacks) {
        for (const auto& stack : stacks)
            if (stack) Count(counts, stack->ItemId, stack->StackCount());
        // Loaded arrows are in no stack of their own and would seem lost without this.
        Count(counts, ItemId::Arrow, LoadsOf(stacks));
    }
    static void CountBlocks(Counts& counts, Vector3i from, Vector3i to) {
        for (int x = from.x; x < to.x; x++)
            for (int y = from.y; y < to.y; y++)
                for (int z = from.z; z < to.z; z++) Count(counts, KindAt({x, y, z}), 1);
    }
    // In the backpack of this game's player, and lying about in it.
    static Counts Belongings() {
        Counts counts = None();
        Count(counts, Player().Backpack().GetItems());
        Count(counts, Locator().DropManager()->Items());
        // What lies in an open station is neither in the backpack nor on the ground.
        if (Player().Station) Count(counts, Player().Station->LaidStacks());
        return counts;
    }
    // As blocks between these cells, and in whatever holds something.
    static Counts InLand(Vector3i from, Vector3i to) {
        // The two cells bound only the blocks, with the upper one left out. Containers and
        // entities are counted wherever this game has them.
        Counts counts = None();
        CountBlocks(counts, from, to);
        for (const TileKind& kind : TileKinds())
            for (const auto& entity : EntitiesOf(kind)) Count(counts, entity->Contents());
        // Newcomers are included, or something that has just appeared would be missing from the
        // sum.
        for (const Entity* entity : Locator().SpawnManager()->Entities().WithNewcomers()) {
            const auto* creature = dynamic_cast<const LivingCreature*>(entity);
            // A lead in use is no item any more and shows only in the creature it holds.
            if (creature && creature->LeadKnot) Count(counts, ItemId::Lead, 1);
            for (const ItemId vehicle : Vehicles)
                if (entity->Id() == KindOf(vehicle)) Count(counts, vehicle, 1);
        }
        Count(counts, Freight());
        return counts;
    }
    using Owners = std::vector<std::pair<std::string, Counts>>;
    static Counts Sum(const Owners& all) {
        Counts sum = None();
        for (const auto& [owner, counts] : all) std::ranges::transform(sum, counts, sum.begin(), std::plus());
        return sum;
    }
    // What isn't there once, and who has it.
    static std::string Compare(const Owners& all, const Counts& expected) {
        // Empty when all is right. A sum of 7 where 8 were expected gives a line like "7, not 8,
        // host 3, Ann 4" after the name of the row's first id.
        const Counts sum = Sum(all);
        std::string text;
        for (size_t kind = 0; kind < std::size(Kinds); kind++) {
            if (sum[kind] == expected[kind]) continue;
            text += fmt::format("{}: {}, not {}", ToString(Kinds[kind][0]), sum[kind], expected[kind]);
            for (const auto& [owner, counts] : all) text += fmt::format(", {} {}", owner, counts[kind]);
            text += "\n";
        }
        return text;
    }
    // Of all since the last call.
    std::string Story() {
        using Diary = Quarreler::Diary;
        Diary story;
        const auto add = [&](const std::string& name, const Diary& notes) {
            for (const auto& [time, note] : notes) story.emplace_back(time, name + " " + note);
        };
        // Exchanging leaves an empty diary behind, so the next story begins where this one ends.
        add("the host", std::exchange(Quarreler::Notes, {}));
        for (Companion* guest : _guests)
            add(guest->Name(), guest->Do([] { return std::exchange(Quarreler::Notes, {}); }));
        // Works across games because the times are shared ones. Being stable, it keeps the order
        // in which one player wrote notes of the same time.
        std::ranges::stable_sort(story, {}, &Diary::value_type::first);
        std::string text;
        for (const auto& [time, note] : story) text += fmt::format("{:.2f} {}\n", time, note);
        return text;
    }
};

}  // namespace Vantor::Cubora
