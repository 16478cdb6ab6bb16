#pragma once
#include "support/PlayTest.h"
#include "whole/Scout.h"

namespace Vantor::Cubora {

class LivingCreature;

// Somebody who plays survival in generated land, with its creatures, by pointer and panels. Only ways and waits are
// shortened: they are put where they could stand, and furnace, crops and clock are hurried. They go on until they have
// what they came for, so that chance changes only how long it takes. What they can't get done throws, and tells why.
class Survivor : public PlayTest {
protected:
    using Goal = std::function<bool()>;

    void SetUp() override;
    void TearDown() override;
    // Into a new world of this seed.
    void Settle(int64_t land);

    static void Require(bool holds, const std::string& what);
    static void Await(const Goal& reached, const std::string& what, int ticks = 600);
    // Tries again after dealing with whoever is in the way there.
    static void Insist(const std::string& what, Vector3i place, const Goal& attempt);
    static Goal Has(ItemId id, int count = 1);
    // A line in the test's output.
    static void Tell(const std::string& chapter);

    // --- Ways
    static void GoTo(Vector3i feet);
    // To the ground there, however far.
    void TravelTo(Vector3i place);
    // Tries it here, and then in ever farther parts of the land, until it works.
    void Search(const std::string& what, const Goal& attempt);
    // Through the portal that has this cell.
    void Cross(Vector3i portal);

    // --- Waits
    static void Pass(int seconds);
    // Eats when hungry, and rests somewhere safe when hurt.
    void Recover();
    static void WaitUntilTime(int64_t timeOfDay);
    static void LetGrow(Vector3i crop);

    // --- Blocks
    // False when it is out of reach, or a monster came in between.
    static bool Dig(Vector3i cell, int obstacles = 0);
    // Digs it with the tool and picks up what falls.
    static bool Mine(Vector3i cell, ItemId tool);
    // Mines such blocks until the goal is reached.
    void Gather(ItemId block, Scout::Layer layer, ItemId tool, const Goal& goal);
    static void PickUpAround(Vector3i cell);
    // With what is in the hand; false when it is out of reach.
    static bool TapFace(Vector3i block, Vector3i face);
    static void Build(ItemId block, Vector3i cell);
    // Taps a face beside the cell with the item, until that fills it.
    static void Apply(ItemId item, Vector3i cell, ItemId result);
    // Finds level ground of this size, and weeds it.
    Vector3i ClearSite(Vector3i near, Vector3i size);
    static void Use(Vector3i block);

    // --- Things
    static void TakeInHand(ItemId id);
    void Eat(ItemId food);
    static void Wear(ItemId armour);
    // At the table once there is one, else by hand; until so many are owned.
    void Craft(ItemId id, int count = 1);
    void Smelt(ItemId raw, int count);
    static void TapItem(const std::string& list, ItemId id, int times = 1);
    // Through what congratulates and whatever else is open.
    static void BackToTheGame();

    // --- Creatures
    // Faces it from a few steps away; false when there is no such place.
    static bool Approach(LivingCreature& creature);
    // With what is in the hand, and picks up the loot. False when it got away.
    static bool Fight(LivingCreature& creature);
    // Fights the monsters there; without any, lets whoever is in the way move on.
    static void DefendAround(Vector3i cell);
    // Each kind until its goal is reached.
    void Hunt(ItemId weapon, const std::map<EntityId, Goal>& game);

    std::optional<Vector3i> Table, Oven;
    int Meals = 0;

private:
    static void Flee();
    static void Congratulations();

    static void Undisturbed(const std::function<void()>& work);
    void Visit(Vector3i station);
    void CraftOnThePage(ItemId id, int count);

    Vector3i _start;
};

}  // namespace Vantor::Cubora
