/*
 * Acts for the player: finds a place to stand through Scout, puts the player there, looks at a
 * point and taps or holds. Three loops carry the rest. Search repeats an attempt in ever new parts
 * of the land, Insist repeats one at the same place after dealing with creatures there, and
 * Undisturbed repeats work in the panels after an interruption. Success is read from blocks, items
 * or open panels. Require throws when a limit is reached, and of these loops only Undisturbed
 * catches that. Searches spread out from _start, so Settle has to come first.
 */
#include "whole/Survivor.h"

#include <ctime>
#include <deque>

#include "common/Utils.h"
#include "common/Vector3Extension.h"
#include "common/pools/Pooled.h"
#include "engine/core/Transform.h"
#include "entities/LivingCreature.h"
#include "entities/ai/IDropManager.h"
#include "items/DropableItem.h"
#include "player/PlayerTeleportationController.h"
#include "shared/util/EnumNames.h"
#include "support/Screen.h"
#include "support/Steps.h"
#include "tileentities/Furnace.h"
#include "tileentities/ITileEntityManager.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/inventory/slots/BaseItemViewer.h"
#include "world/blocks/Is.h"
#include "world/processes/evolution/EvolutionPass.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

namespace {

using Newcomer::BlockAt, Newcomer::Feet, Newcomer::IsSolid;

constexpr int64_t TicksADay = 24'000;
constexpr int Attempts = 20;
constexpr float Wounded = 10;
// Distances from monsters: for going on with something, and for beginning what can be done elsewhere.
constexpr float TooClose = 7, FarEnough = 16;

bool IsLoading() {
    return UIManager::Instance().LoadingScreenPanel().IsOpen();
}

// Five ticks at the price of one frame, as on a slow device.
void LongFrame() {
    Engine::Step(0.25f);
    Engine::Settle();
}

// Lies 0.49 from the centre, just inside the block, so rounding gives this block and not its
// neighbour: the top of (4, 60, 7) is (4, 60.49, 7).
Engine::Vector3 OnFace(Vector3i block, Vector3i face) {
    return Utils::ToV3(block) + Utils::ToV3(face) * 0.49f;
}

// Planks are named after their tree.
std::string SearchWord(ItemId id) {
    return id == ItemId::Wooden_Planks ? "planks" : ItemSet::GetItem(id, 0)->GetDescription();
}

// In whichever variant the ingredients allow.
bool CraftOnce(ItemId id) {
    // One item can have several recipes in the list. The number owned tells whether one worked, so
    // a tap without effect leads on to the next.
    const int before = Newcomer::Owned(id);
    const auto list = Engine::Scenes::Find("CraftPage/Areas/Recipes/List");
    for (const auto& slot : list->GetComponentsInChildren<BaseItemViewer>()) {
        if (!slot->Item() || slot->Item()->ItemId != id || !Screen::Tap(slot->GetObject())) continue;
        if (Screen::Tap("CraftButton") && Newcomer::Owned(id) > before) return true;
    }
    return false;
}

}  // namespace

// LAND chooses another world.
void Survivor::SetUp() {
    if (!CanRepeat() && !Steps::IsScheduledJob()) GTEST_SKIP() << "long, and luck has its part where no run repeats";
    StartProgram(7);
    Settle(FromEnvironment("LAND", 143));
}

void Survivor::Settle(int64_t land) {
    CreateWorld(land, GameType::Survival);
    EnterWorld();
    Until([] { return MissingChunks() == 0 && World().IsWorldBuilded() && !IsLoading(); });
    Ticks(20);
    _start = Feet();
}

void Survivor::TearDown() {
    if (IsSkipped()) return;
    if (HasFailure() && Locator().GameInjected()) Tell("failure");
    PlayTest::TearDown();
}

void Survivor::Require(bool holds, const std::string& what) {
    if (!holds) throw std::runtime_error("Can't " + what + ", standing at " + Feet().ToString());
}

// The goal is tested before any tick, so one that already holds costs no time; the last argument
// is the number of ticks that may pass.
void Survivor::Await(const Goal& reached, const std::string& what, int ticks) {
    for (; !reached(); Ticks(1)) Require(ticks-- > 0, what);
}

void Survivor::Insist(const std::string& what, Vector3i place, const Goal& attempt) {
    // The first attempt is free and 20 more may follow, each after a defence of the place.
    for (int tries = 0; !attempt(); tries++) {
        Require(tries < Attempts, what + " at " + place.ToString());
        BackToTheGame();  // a quest may have been completed meanwhile
        DefendAround(place);
    }
}

Survivor::Goal Survivor::Has(ItemId id, int count) {
    return [=] { return Owned(id) >= count; };
}

void Survivor::Tell(const std::string& chapter) {
    std::cout << chapter << ": after " << int(Engine::Clock::Now()) << " s of play (" << std::clock() / CLOCKS_PER_SEC
              << " s of CPU), health " << Stats().Health() << ", hunger " << Stats().Hunger() << ", level "
              << Stats().Level() << ", " << Player().Backpack().GetItems().size() << " stacks" << std::endl;
}

// --- Ways

void Survivor::GoTo(Vector3i feet) {
    // Death is noticed here, on the next way, and is told with its cause.
    Require(!Stats().IsDead(), "survive " + ToString(Stats().LastHitType()));
    if (Engine::Distance(Player().TrPosition(), Utils::ToV3(feet)) > 0.05f) StandAt(feet);
    Congratulations();
}

void Survivor::TravelTo(Vector3i place) {
    constexpr int Aloft = 120;
    place.y = Aloft;
    do {
        // Putting the player back up again and again keeps them from falling while the chunks
        // load.
        StandAt(place);
    } while (!World().GetChunk(place) || MissingChunks() > 0);
    // The mask gives the column within the chunk for negative places too: -3 & 15 is 13. The
    // height given by the caller plays no part.
    place.y = World().GetChunk(place)->GetHeight(place.x & 15, place.z & 15) + 1;
    auto feet = Scout::Nearest(place, 8, Scout::CanStand);
    feet ? GoTo(*feet) : Flee();
    // Over the sea, the next way begins at once.
    if (Scout::CanStand(Feet())) Pass(1);
}

void Survivor::Search(const std::string& what, const Goal& attempt) {
    constexpr int Parts = 100;
    constexpr float Stride = 56, GoldenAngle = 137.5f;
    // The first attempt is made on the spot, without a way. Part 0 is _start itself, part 4 lies
    // 56 * 2 = 112 cells out and part 99 about 557. The root keeps the places evenly dense, and
    // the golden angle keeps them from lining up.
    for (int part = 0; !attempt(); part++) {
        Require(part < Parts, "find " + what);
        const Engine::Vector3 way = Engine::Quat::Euler(0, GoldenAngle * float(part), 0) * Engine::Vector3::Forward;
        TravelTo(_start + RoundToV3i(way * Stride * std::sqrt(float(part))));
    }
}

void Survivor::Cross(Vector3i portal) {
    const DimensionType from = Player().PlayerData()->DimensionType;
    StandAt(portal);
    // A changed dimension alone isn't enough: entering and loading have to be over too.
    Await([=] { return Player().PlayerData()->DimensionType != from && !Player().IsEnteringPortal() && !IsLoading(); },
          "pass the portal");
    Ticks(20);
    BackToTheGame();
}

// --- Waits

void Survivor::Pass(int seconds) {
    for (int frame = 0; frame < 4 * seconds; frame++) LongFrame();
}

void Survivor::Recover() {
    constexpr int Full = 20, Peckish = 17, LongestRest = 90;
    auto eat = [this] {
        // A full stomach is 20. Until the first counted meal 19 is low enough, afterwards 17, and
        // the value is read again before each food.
        for (ItemId food : {ItemId::Bread, ItemId::Steak, ItemId::Apple})
            if (Stats().Hunger() <= (Meals == 0 ? Full - 1 : Peckish) && Owned(food) > 0) Eat(food);
    };
    if (Stats().Health() > Wounded + 4) return eat();
    for (int second = 0; second < LongestRest && Stats().Health() < 20; second++, Pass(1)) {
        if (!Scout::MonstersNear(Feet(), FarEnough).empty()) Flee();
        eat();
        if (Stats().Hunger() <= Peckish) break;
    }
}

void Survivor::Flee() {
    // The free distance is 24, wider than the 16 that Recover asks for, so a small move of a
    // monster doesn't start the flight again. Without such a place the player stays.
    for (Vector3i ground : Scout::Blocks(ItemId::Grass_Block, Scout::Surface)) {
        const Vector3i feet = ground + Vector3i::Up;
        if (Scout::CanStand(feet) && Scout::MonstersNear(feet, 1.5f * FarEnough).empty()) return GoTo(feet);
    }
}

void Survivor::WaitUntilTime(int64_t timeOfDay) {
    IEngineEvents& clock = *Locator().EngineEvents();
    // Moves only forward: from 13,000 to 1,000 it adds 12,000, and nothing when the hour is
    // already right. Adding a day before the last remainder keeps the result from going negative.
    clock.AddTime((timeOfDay - clock.Time() % TicksADay + TicksADay) % TicksADay);
    Ticks(2);
}

// Its random ticks come one after the other.
void Survivor::LetGrow(Vector3i crop) {
    constexpr int Ripe = 7, MostDraws = 5000;
    EvolutionPass pass(Locator());

    // The soil gets its tick before the crop in each draw. Growth is a matter of chance, hence the
    // high limit, which also ends the loop when something else has taken the crop's place.
    for (int draw = 0; World().GetBlockData(crop).DecorId() != Ripe; draw++) {
        Require(draw < MostDraws, "grow " + ToString(BlockAt(crop)));
        EvolvedBlocks evolved;
        for (Vector3i cell : {crop + Vector3i::Down, crop})
            pass.ProcessBlock(evolved, World().GetBlockDataPosition(cell, false), {});
        World().UpdateBlockWithRender(evolved);
        Engine::Settle();
    }
}

// --- Blocks

bool Survivor::Dig(Vector3i cell, int obstacles) {
    constexpr int TicksToBegin = 12, LongestDig = 60;
    const ItemId block = BlockAt(cell);
    // Plants are low.
    const Engine::Vector3 point = Utils::ToV3(cell) + Engine::Vector3::Down * (IsSolid(cell) ? 0 : 0.35f);
    const auto stance = Scout::Stance({.Point = point, .Cell = cell, .Obstacles = obstacles});
    if (!stance || block == ItemId::Air) return false;
    GoTo(*stance);
    LookAt(point);
    const auto tool = Player().ItemInHand();
    int ticks = 0;
    // The counter counts calls of this condition. The first 12 add nothing, and later ones add a
    // long frame while the block still stands. Pushed away, left with another tool, covered by a
    // panel or with a monster within 7, the player lets go early.
    HoldUntil([&] {
        if (++ticks > TicksToBegin && BlockAt(cell) == block) LongFrame();
        return ticks > LongestDig || BlockAt(cell) != block || Feet() != stance || Player().ItemInHand() != tool ||
               !UIManager::Instance().IsOpen(PanelType::PlayerHUDPanel) ||
               !Scout::MonstersNear(Feet(), TooClose).empty();
    });
    return BlockAt(cell) != block;
}

bool Survivor::Mine(Vector3i cell, ItemId tool) {
    // What falls drops through the air below the cell, so the place to pick it up is sought at the
    // bottom.
    Vector3i landing = cell;
    while (BlockAt(landing + Vector3i::Down) == ItemId::Air) landing.y--;
    if (!Scout::IsSafeToDig(cell) || !Scout::PlaceToPickUp(Utils::ToV3(landing))) return false;
    if (!Scout::MonstersNear(cell, FarEnough).empty()) return false;
    TakeInHand(tool);
    if (!Dig(cell, 2)) return false;
    PickUpAround(cell);
    // Tells that the block is gone, not that its drop was collected, so Gather asks its goal after
    // each.
    return true;
}

void Survivor::Gather(ItemId block, Scout::Layer layer, ItemId tool, const Goal& goal) {
    Search(ToString(block), [&] {
        if (goal()) return true;
        auto liesOpen = [&](Vector3i cell) { return BlockAt(cell) == block && Scout::Touches(cell, ItemId::Air); };
        for (Vector3i find : Scout::Blocks(block, layer)) {
            // Follows the vein.
            for (std::deque<Vector3i> vein{find}; !vein.empty(); vein.pop_front()) {
                const Vector3i cell = vein.front();
                // Cells are queued unchecked and may come more than once. This test at their turn
                // drops those already dug, while neighbours laid open by the digging pass it.
                if (!liesOpen(cell) || !Mine(cell, tool)) continue;
                Recover();
                if (goal()) return true;
                for (Vector3i face : Scout::Faces) vein.push_back(cell + face);
            }
        }
        return goal();
    });
}

void Survivor::PickUpAround(Vector3i cell) {
    constexpr float Around = 6;
    constexpr int LongestFall = 6, LongestFlight = 4;  // long frames
    LongFrame();
    for (const auto& item : std::vector(Locator().DropManager()->Items())) {
        if (Engine::Distance(item->ItemPosition(), Utils::ToV3(cell)) > Around) continue;
        for (int i = 0; i < LongestFall && item->IsInPlay() && !item->OnGround; i++) LongFrame();
        if (!item->IsInPlay()) continue;
        const auto place = Scout::PlaceToPickUp(item->ItemPosition());
        if (!place || !Scout::MonstersNear(*place, TooClose).empty()) continue;
        GoTo(*place);
        for (int i = 0; i < LongestFlight && item->IsInPlay(); i++) LongFrame();
    }
    Congratulations();
}

bool Survivor::TapFace(Vector3i block, Vector3i face) {
    const Vector3i before = block + face;
    // Excluded are the column where the new block would go and places behind the face. For the top
    // of a block at height 60, feet at 60 put the eyes at 61, which is 0.51 in front and allowed;
    // feet at 59 put them 0.49 behind.
    auto isInTheWayOrBehind = [=](Vector3i feet) {
        const Engine::Vector3 eyes = Utils::ToV3(feet + Vector3i::Up);
        return (feet.x == before.x && feet.z == before.z) ||
               Engine::Dot(eyes - OnFace(block, face), Utils::ToV3(face)) < 0.3f;
    };
    const auto stance = Scout::Stance({.Point = OnFace(block, face), .Cell = block, .Taken = isInTheWayOrBehind});
    if (!stance) return false;
    GoTo(*stance);
    LookAt(block, face);
    Tap();
    Ticks(6);
    // Only the tap is reported. What it did is for the caller to check.
    return true;
}

void Survivor::Build(ItemId block, Vector3i cell) {
    Apply(block, cell, block);
}

void Survivor::Apply(ItemId item, Vector3i cell, ItemId result) {
    Insist("make " + ToString(result), cell, [=] {
        if (BlockAt(cell) == ItemId::Shrub) Dig(cell, 2);
        // Taken again in every attempt, since DefendAround in between can leave a sword in the
        // hand.
        TakeInHand(item);
        for (Vector3i face : Scout::Faces)
            if (IsSolid(cell - face) && TapFace(cell - face, face)) break;
        return BlockAt(cell) == result;
    });
}

Vector3i Survivor::ClearSite(Vector3i near, Vector3i size) {
    std::optional<Vector3i> site;
    TravelTo(near);
    Search("level ground", [&] { return (site = Scout::LevelSite(near, size)).has_value(); });
    for (int x = 0; x < size.x; x++)
        for (int z = 0; z < size.z; z++)
            if (BlockAt(*site + Vector3i(x, 0, z)) != ItemId::Air) Dig(*site + Vector3i(x, 0, z), 2);
    return *site;
}

void Survivor::Use(Vector3i block) {
    Insist("use " + ToString(BlockAt(block)), block, [=] {
        const Engine::Vector3 point = Utils::ToV3(block) + Engine::Vector3::Down * 0.1f;
        if (const auto stance = Scout::Stance({.Point = point, .Cell = block, .Clearance = 11})) {
            GoTo(*stance);
            LookAt(point);
            Tap();
            Ticks(2);
        }
        return !UIManager::Instance().IsOpen(PanelType::PlayerHUDPanel);
    });
}

// --- Things

void Survivor::TakeInHand(ItemId id) {
    // Air stands for no particular tool and leaves the hand as it is.
    if (id == ItemId::Air || (Player().ItemInHand() && Player().ItemInHand()->ItemId == id)) return;
    Require(Owned(id) > 0, "hold " + ToString(id) + " without one");
    Undisturbed([=] { Newcomer::TakeInHand(id); });
}

void Survivor::Eat(ItemId food) {
    TakeInHand(food);
    const int portions = Owned(food), hunger = Stats().Hunger();
    HoldUntil([=] { return Owned(food) < portions; });
    Meals += Stats().Hunger() > hunger;
    BackToTheGame();
}

void Survivor::Wear(ItemId armour) {
    Undisturbed([=] {
        // When a repeat finds the armour already put on, nothing is left to do.
        if (Owned(armour) == 0) return;
        Newcomer::Tap("BackpackButton");
        Newcomer::Tap("ArmorTab");
        TapItem("ArmorPage/List", armour);
    });
}

// A blow or a completed quest takes the panel away from under the pointer.
void Survivor::Undisturbed(const std::function<void()>& work) {
    // The work starts over from the game view, up to four times in all, so it has to bear being
    // repeated. Craft does, as it counts what is owned.
    for (int triesLeft = 3;; triesLeft--) {
        BackToTheGame();
        if (!Scout::MonstersNear(Feet(), TooClose).empty()) Flee();
        const float health = Stats().Health();
        try {
            work();
            return BackToTheGame();
        } catch (const std::runtime_error&) {
            // Without a sign of interruption the error is the work's own and goes on to the caller
            // at once.
            const bool wasDisturbed = Stats().Health() < health || Screen::Shows("OktButton") ||
                                      !Scout::MonstersNear(Feet(), FarEnough).empty();
            if (!wasDisturbed || triesLeft == 0) throw;
        }
    }
}

void Survivor::Visit(Vector3i station) {
    BackToTheGame();
    if (!World().GetChunk(station)) TravelTo(station);
    Use(station);
}

void Survivor::Craft(ItemId id, int count) {
    Undisturbed([&] { CraftOnThePage(id, count); });
}

void Survivor::CraftOnThePage(ItemId id, int count) {
    // Reads the number owned anew, so a recipe that yields several needs fewer rounds, and enough
    // in the backpack needs none.
    while (Owned(id) < count) {
        if (!Screen::Shows("CraftButton")) {
            BackToTheGame();
            if (Table) Visit(*Table);
            for (const char* button : {"BackpackButton", "CraftTab"})
                if (!Table) Newcomer::Tap(button);
        }
        if (!Screen::Shows("RecipeSearch")) Newcomer::Tap("Visibility/Switch");
        Require(Screen::Type("RecipeSearch", SearchWord(id)), "search the recipes");
        Screen::PressKey(Engine::Key::Return);
        Require(CraftOnce(id), "craft " + ToString(id));
        Congratulations();
    }
}

void Survivor::Smelt(ItemId raw, int count) {
    constexpr int TicksAnItem = 210, ItemsACoal = 8;
    Visit(Oven.value());
    TapItem("Backpack", raw, count);
    Newcomer::Tap("Slots/Fuel");
    // Rounds up: 17 items need (17 + 7) / 8 = 3 coals.
    TapItem("Backpack", ItemId::Coal, (count + ItemsACoal - 1) / ItemsACoal);
    const auto furnace = Locator().TileEntityManager()->GetFurnace(*Oven);
    // Ticks the furnace alone, 3,570 times for 17 items, without stepping the rest of the world.
    for (int tick = 0; tick < count * TicksAnItem; tick++) furnace->OnTick(Locator().EngineEvents()->Time());
    Ticks(1);
    Newcomer::Tap("Slots/Result");
    BackToTheGame();
}

void Survivor::TapItem(const std::string& list, ItemId id, int times) {
    for (int i = 0; i < times; i++) Newcomer::TapItem(list, id);
}

void Survivor::Congratulations() {
    while (Screen::Shows("OktButton")) Newcomer::Tap("OktButton");
    // Instead of the seconds until it goes: it covers what is to be tapped.
    if (UIManager::Instance().IsOpen(PanelType::PopUpNotificationPanel))
        UIManager::Instance().GetPanel(PanelType::PopUpNotificationPanel)->Close(false);
}

void Survivor::BackToTheGame() {
    Congratulations();
    for (int i = 0; !UIManager::Instance().IsOpen(PanelType::PlayerHUDPanel); i++) {
        Require(i < Attempts, "get back to the game");
        Screen::Escape();
    }
}

// --- Creatures

bool Survivor::Approach(LivingCreature& creature) {
    const bool isMonster = Scout::IsMonster(creature);
    const float gap = isMonster ? 3.2f : 1.5f;
    const Pooled<LivingCreature> followed(&creature);
    auto middle = [&] { return creature.Position() + Engine::Vector3::Up * 0.2f; };
    auto isTooNear = [&](Vector3i feet) { return Engine::Distance(Utils::ToV3(feet), creature.Position()) < gap; };

    const auto stance = Scout::Stance({.Point = middle(),
                                       .Cell = RoundToV3i(middle()),
                                       .Taken = isTooNear,
                                       .Clearance = isMonster ? 0 : 10.0f,
                                       .IsCreature = true});
    if (!stance) return false;
    GoTo(*stance);
    // The creature may have moved or vanished on the way, so its handle is asked first and its
    // position read anew.
    if (followed) LookAt(middle());
    return bool(followed);
}

bool Survivor::Fight(LivingCreature& creature) {
    constexpr int MostBlows = 30, LongestDying = 20;
    const Pooled<LivingCreature> foe(&creature);
    // The handle is tested before the reference is used, and each blow needs a new approach, since
    // the foe may move. At a health of 10 or less the fight is given up.
    for (int blow = 0; blow < MostBlows && Stats().Health() > Wounded && foe && Approach(creature); blow++) {
        Tap();
        if (foe && foe->IsDead()) {
            Vector3i place;
            // Follows the dying body until it is gone, for at most 5 seconds, because the loot is
            // sought where it was last.
            for (int frame = 0; frame < LongestDying && foe; frame++, LongFrame()) place = foe->VoxelPosition();
            PickUpAround(place);
            return true;
        }
        Ticks(5);
    }
    return false;
}

void Survivor::DefendAround(Vector3i cell) {
    constexpr float Around = 15;
    const auto monsters = Scout::MonstersNear(cell, Around);
    if (monsters.empty()) return Pass(2);
    // With both owned, the iron sword comes last and stays in the hand.
    for (ItemId sword : {ItemId::Stone_Sword, ItemId::Iron_Sword})
        if (Owned(sword) > 0) TakeInHand(sword);
    for (const auto& monster : std::vector<Pooled<LivingCreature>>(monsters.begin(), monsters.end()))
        if (monster) Fight(*monster);
}

void Survivor::Hunt(ItemId weapon, const std::map<EntityId, Goal>& game) {
    auto isWanted = [&](LivingCreature& creature) { return game.contains(creature.Id()) && !game.at(creature.Id())(); };
    Search("animals", [&] {
        const auto herd = Scout::Creatures(isWanted);
        for (const auto& prey : std::vector<Pooled<LivingCreature>>(herd.begin(), herd.end())) {
            // Recover may have put food in the hand.
            TakeInHand(weapon);
            // An earlier kill may have met the goal for this kind, so it is asked again.
            if (prey && isWanted(*prey)) Fight(*prey);
            Recover();
        }
        return std::ranges::all_of(game, [](const auto& kind) { return kind.second(); });
    });
}

}  // namespace Vantor::Cubora
