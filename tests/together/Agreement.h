/*
 * Gathers what one game knows of its world and compares it with what the invited games know. The
 * static functions describe the game in which they run, so that a guest can run the same ones
 * through Companion::Do, which takes no captures; they answer with values, texts or lists.
 * DifferenceTo lays a guest's lists beside this game's, and ExpectTheSameEverywhere repeats that
 * for all guests until nothing differs or its time is up. The other helpers set up beacons, deal
 * with vehicles and handle the backpack for the tests that build on this.
 */
#pragma once
#include <fmt/format.h>

#include "entities/EntityData.h"
#include "entities/LivingCreature.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/CrossbowHelper.h"
#include "entities/vehicles/Cart.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "player/IStation.h"
#include "shared/util/EnumNames.h"
#include "tileentities/Chest.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/KindManagers.h"
#include "tileentities/TileKinds.h"
#include "together/HostedWorld.h"
#include "world/blocks/Is.h"
#include "world/processes/IBeaconManager.h"

namespace Vantor::Cubora {

// Games that are compared: in the end all know the same world, and each thing is there once.
class Agreement : public HostedWorld {
protected:
    using HostedWorld::HostedWorld;

    static ITileEntityManager& Tiles() { return *Locator().TileEntityManager(); }
    // The manager of a kind's first block answers for the whole kind. The cast is to a reference,
    // so a manager of another type throws.
    static std::vector<std::shared_ptr<ITileEntity>> EntitiesOf(const TileKind& kind) {
        return dynamic_cast<BaseTileEntityManager&>(*Tiles().GetTileEntityManager(kind.Blocks.front())).Entities();
    }

    // One half of a door or a bed stands for both, as one part of a painting does for all.
    static ItemId KindAt(Vector3i cell) {
        const BlockData block = World().GetBlockData(cell);
        if (block.ItemId() == ItemId::Painting && block.AdditionalData() > 0) return ItemId::Air;
        const bool hasHalves = Is::DoorType(block.ItemId()) || block.ItemId() == ItemId::Bed;
        // The & binds before the &&, so only the lowest bit of the decor id counts: 2 gives the
        // block itself, 3 gives air.
        return hasHalves && block.DecorId() & 1 ? ItemId::Air : block.ItemId();
    }

    // --- A beacon, and one of its effects

    static void BuildBeacon(Vector3i top) {
        for (int x = -1; x <= 1; x++)
            for (int z = -1; z <= 1; z++) Put(top + Vector3i(x, -1, z), BlockData(ItemId::Block_of_Iron));
        Put(top, BlockData(ItemId::Beacon));
        // At 20 ticks to a second this is five seconds, so one such look falls into it.
        Ticks(100);  // it looks at its pyramid every four seconds
    }
    // Switched off first, so that the choice is made anew also where an effect was active. The 0
    // is the dimension.
    static void ChooseEffect(Vector3i top, BeaconEffectType effect) {
        Locator().BeaconManager()->DisableBeacon({top, 0});
        Locator().BeaconManager()->EnableBeacon({top, 0}, effect, BeaconEffectType::None);
    }
    // None stands for three cases: no beacon is known there, it is switched off, or no effect was
    // chosen.
    static BeaconEffectType ChosenEffect(Vector3i top) {
        const auto info = Locator().BeaconManager()->GetBeaconInfo({top, 0});
        return info && info->Enabled ? info->PrimaryEffect : BeaconEffectType::None;
    }

    // --- Vehicles, by the items that they are set out with

    static constexpr ItemId Vehicles[] = {ItemId::Boat, ItemId::Minecart, ItemId::CartChest, ItemId::CartHopper,
                                          ItemId::CartTNT};
    // A boat is no cart, so it can't go through the table of carts.
    static EntityId KindOf(ItemId vehicle) {
        return vehicle == ItemId::Boat ? EntityId::Boat : Cart::ItemId2EntityId(vehicle);
    }
    // What carts carry.
    static std::vector<std::shared_ptr<Item>> Freight() {
        // The list shares the stacks with the carts and copies none, so it shows their counts as
        // they are when it is read.
        std::vector<std::shared_ptr<Item>> stacks;
        for (const Entity* entity : Locator().SpawnManager()->Entities().WithNewcomers())
            if (const auto load = entity->GetEntityData().backpack)
                std::ranges::copy(load->GetItems(), std::back_inserter(stacks));
        return stacks;
    }
    // Wants to use it, walks into it, or hits it. It may be gone before he is there, and the world with it.
    static void Meet(Pooled<Entity> entity, int deed) {
        // Deed 0 uses it once, 1 walks against it, and each other number strikes. The handle is
        // asked again before each round, as the first blow may have ended the entity.
        constexpr int Blows = 2;
        StandAt(entity->VoxelPosition() + Vector3i(0, 0, -2));
        Player().SetEntitySelected(entity.Get());
        if (deed == 0) return Player().UseEntity();
        for (int blow = 0; entity && blow < Blows; blow++) {
            LookAt(entity->RealBoundBox().centre);
            deed == 1 ? HoldKeys({'w'}, 8) : Tap();
            Ticks(int(PlayerMob::AttackCooldown) / 2);
        }
    }

    // --- What a player does with his things

    // As one who takes his time for it: what he did to containers before is settled.
    static void LoadCrossbow() {
        Backpack& bag = Player().Backpack();
        // Finds only stacks without meta data, so a crossbow that is loaded already isn't loaded
        // again. It returns a share of the stack, which keeps it alive while it is removed below.
        const auto own = [&bag](ItemId id) {
            const auto found = std::ranges::find_if(
                bag.GetItems(), [id](const auto& stack) { return stack->ItemId == id && !stack->MetaData; });
            return found == bag.GetItems().end() ? nullptr : *found;
        };
        const auto crossbow = own(ItemId::Crossbow), arrow = own(ItemId::Arrow);
        // Nothing has been touched yet at this point, so leaving here changes no count.
        if (!crossbow || !arrow || Session().TileEntityRpc().UnsettledDeeds() > 0) return;
        const auto loaded = CrossbowHelper::GetArmedCrossbow(crossbow.get(), arrow.get());
        // One crossbow goes and one comes back, but the arrow is no item of its own any more. Who
        // counts arrows must add LoadsOf.
        bag.RemoveItem(*crossbow, 1);
        bag.RemoveItem(*arrow, 1);
        bag.AddItem(loaded);
    }
    // Works only with an item that takes a slot of its own each time. With one that stacks, the
    // number of stacks would stop growing and the loop would never end.
    static void FillBackpack() {
        while (int(Player().Backpack().GetItems().size()) < Player().Backpack().Size()) Give(ItemId::Iron_Pickaxe);
    }

    // --- What there is in one game

    // Arrows in crossbows.
    static int LoadsOf(const auto& stacks) {
        // Counts stacks and not items, passes over empty slots, and takes each stack with meta
        // data for a loaded crossbow.
        return int(std::ranges::count_if(stacks, [](const auto& stack) { return stack && stack->MetaData; }));
    }

    // One number for all cells of a column, so that whole columns needn't travel between the games
    // while they agree. This rests on std::hash giving the same number for the same bytes in each
    // game.
    static std::vector<std::pair<Chunk2i, uint64_t>> Land() {
        std::vector<std::pair<Chunk2i, uint64_t>> columns;
        for (const Chunk* chunk : World().GetAllChunks()) {
            // A column that is still being made or lit is left out, and so isn't compared at all.
            if (!IsStable(chunk) || !chunk->State().IsHasLight()) continue;
            const auto* cells = reinterpret_cast<const char*>(chunk->Blocks());
            columns.emplace_back(chunk->WorldPos(),
                                 std::hash<std::string_view>()({cells, Chunk::BLOCKS_COUNT * sizeof(BlockData)}));
        }
        return columns;
    }
    // The column must be loaded here. The cells are copied, so the answer can be sent to another
    // program.
    static std::vector<BlockData> CellsOf(Chunk2i column) {
        const BlockData* cells = Engine::Need(World().GetChunk(column)).Blocks();
        return {cells, cells + Chunk::BLOCKS_COUNT};
    }
    // Sorted, so the order of the slots makes no difference, but the division into stacks does:
    // six of item 15 in one stack give "6 15:0", in two equal ones "3 15:0, 3 15:0".
    static std::string Listed(const std::vector<std::shared_ptr<Item>>& stacks) {
        std::vector<std::string> parts;
        for (const auto& stack : stacks)
            if (stack)
                parts.push_back(fmt::format("{} {}:{}", stack->StackCount(), int(stack->ItemId), stack->DecorId));
        std::ranges::sort(parts);
        return fmt::format("{}", fmt::join(parts, ", "));
    }
    // What it keeps besides items.
    static std::string StateOf(const ITileEntity& entity) {
        if (const auto* sign = dynamic_cast<const Sign*>(&entity)) return sign->Text();
        // An empty frame gives 0 whatever its rotation was, so a rotation left behind is no
        // difference.
        if (const auto* frame = dynamic_cast<const ItemFrame*>(&entity))
            return std::to_string(frame->Item() ? frame->ItemRotation() : 0);
        if (const auto* spawner = dynamic_cast<const MobSpawner*>(&entity)) return ToString(spawner->EntityId());
        if (const auto* cauldron = dynamic_cast<const Cauldron*>(&entity)) return std::to_string(cauldron->Level());
        if (const auto* campfire = dynamic_cast<const Campfire*>(&entity)) return campfire->Lit() ? "lit" : "out";
        return "";
    }
    // A line for each tile entity within 40 steps of the place that keeps something.
    static std::vector<std::string> Kept(Vector3i place) {
        std::vector<std::string> lines;
        for (const TileKind& kind : TileKinds())
            for (const auto& entity : EntitiesOf(kind)) {
                const Vector3i from = entity->WorldPos() - place;
                // Measured along x and z separately, which makes a square; the height doesn't
                // matter.
                if (std::max(std::abs(from.x), std::abs(from.z)) > 40) continue;
                const std::string items = Listed(entity->Contents()), state = StateOf(*entity);
                // An empty chest gets no line, so a game that knows of it agrees with one that
                // doesn't yet. An empty frame still has the state "0" and is listed.
                if (items.empty() && state.empty()) continue;
                lines.push_back(fmt::format("{} at {} {} {}: {} {}", ToString(kind.Blocks.front()), from.x, from.y,
                                            from.z, items, state));
            }
        // Each game may have learned of its entities in another order.
        std::ranges::sort(lines);
        return lines;
    }

    // Halves of double chests whose other half isn't there, or isn't theirs.
    static std::string TornChests() {
        std::string torn;
        for (const auto& entity : EntitiesOf(*TileKindOf(ItemId::Chest))) {
            const auto& chest = dynamic_cast<const Chest&>(*entity);
            // The entity says which half it takes itself for, and the decor id of the block says
            // which half is shown. Both must name the same one.
            const int half = !chest.IsDuple() ? Chest::Single : chest.IsPrimary() ? Chest::Primary : Chest::Secondary;
            const Vector3i place = chest.WorldPos();
            if (const int shown = World().GetBlockData(place).DecorId(); shown != half)
                torn += fmt::format("{} {} {}: {}, shown as {}; ", place.x, place.y, place.z, half, shown);
        }
        return torn;
    }

    // A line for each creature and each vehicle, and where it is.
    using Movers = std::vector<std::pair<std::string, Engine::Vector3>>;
    // The text identifies the mover, guid included, and must be equal in both games. The position
    // stands apart from it, because that may differ a little.
    static Movers MoversIn(const std::vector<Chunk2i>& columns) {
        Movers movers;
        for (const Entity* entity : Locator().SpawnManager()->Entities().WithNewcomers()) {
            const auto* body = dynamic_cast<const DamageableEntity*>(entity);
            if (!body || !body->Chunk() || !std::ranges::count(columns, body->Chunk()->WorldPos())) continue;
            const auto* creature = dynamic_cast<const LivingCreature*>(body);
            if (body->IsDead()) continue;
            const LeadData* lead = creature ? creature->LeadKnot.get() : nullptr;
            // A lead in a player's hand reads like no lead, "tied to 0 0"; only a fence post gives
            // a place.
            const Engine::Vector3 size = body->BoundBox().Size(),
                                  post = lead && !lead->player ? lead->FencePos : Engine::Vector3();
            movers.emplace_back(fmt::format("{}{}, {}, {:.2f} wide, tied to {:.0f} {:.0f}",
                                            creature && !creature->IsAdult() ? "young " : "", ToString(body->Id()),
                                            body->Guid().ToString(), size.x, post.x, post.z),
                                body->Position());
        }
        return movers;
    }

    // --- All games together

    // What is seen in both must be the same in both, and nearly in the same place.
    static std::string DifferenceOf(const Movers& here, const Movers& there) {
        constexpr float Near = 3;
        std::string difference;
        // Runs once from each side, so that what is missing on either is found. Only the first run
        // compares places, otherwise each distance would be reported twice.
        const auto check = [&](const char* where, const Movers& own, const Movers& others, bool comparesPlaces) {
            for (const auto& [what, place] : own) {
                const auto same = std::ranges::find(others, what, &Movers::value_type::first);
                // Without a partner there is no distance to measure: a mover is reported either as
                // missing or as too far off, where 2.9 blocks still pass and 3.1 don't.
                if (same == others.end())
                    difference +=
                        fmt::format("  only {} {} at {:.0f} {:.0f} {:.0f}\n", where, what, place.x, place.y, place.z);
                else if (comparesPlaces && Distance(place, same->second) > Near)
                    difference += fmt::format("  {} is {:.1f} blocks off\n", what, Distance(place, same->second));
            }
        };
        check("here", here, there, true);
        check("there", there, here, false);
        return difference;
    }
    // Empty when that game has what this one has.
    std::string DifferenceTo(Companion& guest, Vector3i place) {
        std::string difference;
        const auto own = Kept(place), theirs = guest.Do([](Vector3i at) { return Kept(at); }, place);
        // Looks in one direction only, so it is called twice with the lists exchanged.
        const auto list = [&](const char* where, const auto& a, const auto& b) {
            for (const std::string& line : a)
                if (!std::ranges::count(b, line)) difference += fmt::format("  {} {}\n", where, line);
        };
        list("here ", own, theirs);
        list("there", theirs, own);
        std::unordered_map<Chunk2i, uint64_t> here;
        for (const auto& [column, sum] : Land()) here[column] = sum;
        _comparedColumns = 0;
        for (const auto& [column, sum] : guest.Do([] { return Land(); })) {
            // Guests needn't have the same land loaded; a column that only one of them has is no
            // difference.
            if (!here.contains(column)) continue;
            _comparedColumns++;
            if (here[column] == sum) continue;
            // Only now do all cells of this column travel, as the sums have shown that it differs.
            const auto cells = CellsOf(column), others = guest.Do([](Chunk2i at) { return CellsOf(at); }, column);
            int shown = 0;
            // Five cells are enough to see what is wrong; a column that differs as a whole would
            // flood the report.
            for (size_t i = 0; i < cells.size() && shown < 5; i++) {
                if (cells[i] == others[i]) continue;
                shown++;
                difference += fmt::format("  column {} {}, cell {}: here {} {:x}, there {} {:x}\n", column.Pos.x,
                                          column.Pos.z, i, int(cells[i].ItemId()), std::bit_cast<uint64_t>(cells[i]),
                                          int(others[i].ItemId()), std::bit_cast<uint64_t>(others[i]));
            }
        }
        // Movers are compared only in columns that both games have, since a game can't be expected
        // to know those outside its land.
        std::vector<Chunk2i> shared;
        for (const auto& column : guest.Do([] { return Land(); }))
            if (here.contains(column.first)) shared.push_back(column.first);
        difference += DifferenceOf(MoversIn(shared),
                                   guest.Do([](std::vector<Chunk2i> columns) { return MoversIn(columns); }, shared));
        return difference.empty() ? "" : guest.Name() + ":\n" + difference;
    }
    // A second after the last change nothing is on its way any more; on a busy machine it takes longer.
    void ExpectTheSameEverywhere(Vector3i place) {
        constexpr int MostSeconds = 10;
        SharedTime::SetPace(1);
        int seconds = 0;
        std::string differences;
        // Compares everything anew after each 20 ticks, at least once and at most ten times,
        // because a difference may be news that is still on its way.
        do {
            Ticks(20);
            differences.clear();
            for (Companion* guest : _guests) differences += DifferenceTo(*guest, place);
        } while (!differences.empty() && ++seconds < MostSeconds);
        // The faster pace stays after this call, so a test that plays on at pace 1 must set it
        // again.
        SharedTime::SetPace(10);
        EXPECT_EQ(differences, "");
        EXPECT_EQ(TornChests(), "");
        for (Companion* guest : _guests) EXPECT_EQ(guest->Do([] { return TornChests(); }), "") << guest->Name();
        std::cout << _comparedColumns << " columns agree after " << seconds + 1 << " s" << std::endl;
    }

    // Of so many ticks; more by hand.
    static int Rounds(int ticks) { return std::max(1, FromEnvironment("MONKEY_MINUTES", 0) * 1200 / ticks); }

    // Begun anew for each guest, so in the end it holds the count for the last one.
    int _comparedColumns = 0;
};

}  // namespace Vantor::Cubora
