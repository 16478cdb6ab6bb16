/*
 * Moves items into and out of a furnace's slots for players, hoppers and other devices, and works
 * out the experience a product gives. A player's move checks the furnace first, settles the
 * backpack side, then calls the Internal or Remove method that changes _state; hoppers mostly go
 * through the same methods. Every change happens under ContentsLock, which nested calls take
 * again, and leads to OnContentsChanged. What touches the player when something is taken is handed
 * to ContentsLock::Afterwards. Passing sendToNetwork as false keeps a move from being sent to
 * peers.
 */
#include <algorithm>

#include "crafting/CraftManager.h"
#include "frame/DebugVantor.h"
#include "frame/RandomManager.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "player/Backpack.h"
#include "player/IPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/ItemHandling.h"
#include "quests/QuestsJournal.h"
#include "services/FirebaseAnalyticsController.h"
#include "tileentities/ContentsLock.h"
#include "tileentities/Furnace.h"
#include "tileentities/Stacks.h"

namespace Vantor::Cubora {

namespace {

struct SmeltingReward {
    static constexpr int AnyDecor = -1;

    ItemId Product;
    float Experience;  // for each item
    // A row that keeps AnyDecor fits every variant of its product; a row with a number fits that
    // variant alone.
    int DecorId = AnyDecor;
};

// clang-format off
constexpr SmeltingReward SmeltingRewards[] = {
    {ItemId::Stone, 0.1f}, {ItemId::Glass, 0.1f}, {ItemId::Coal, 0.1f}, {ItemId::Gold_Nugget, 0.1f},
    {ItemId::Iron_nugget, 0.1f}, {ItemId::Stone_Bricks, 0.1f, 0},
    {ItemId::Wooden_Planks, 0.15f}, {ItemId::Sponge, 0.15f},
    {ItemId::Dye, 0.2f, 2}, {ItemId::Dye, 0.2f, 4},
    {ItemId::Brick, 0.3f},
    {ItemId::Hardened_Clay, 0.35f}, {ItemId::Cooked_Porkchop, 0.35f}, {ItemId::Cooked_Fish, 0.35f},
    {ItemId::Steak, 0.35f}, {ItemId::Cooked_Chicken, 0.35f}, {ItemId::Baked_Potato, 0.35f},
    {ItemId::Cooked_Rabbit, 0.35f}, {ItemId::Cooked_Bear, 0.35f}, {ItemId::Cooked_Lion, 0.35f},
    {ItemId::Iron_Ingot, 0.7f},
    {ItemId::Diamond, 1}, {ItemId::Gold_Ingot, 1}, {ItemId::Emerald, 1},
};
// clang-format on

}  // namespace

// Five iron ingots give 0.7 * 5 = 3.5 points: 3 for certain, and a fourth when the draw falls
// below 0.5.
int Furnace::GetExp(const Item& product) {
    // The first fitting row wins. A product without one, such as a Dye whose DecorId is neither 2
    // nor 4, earns nothing.
    const auto* reward = std::ranges::find_if(SmeltingRewards, [&](const SmeltingReward& row) {
        return row.Product == product.ItemId && (row.DecorId == row.AnyDecor || row.DecorId == product.DecorId);
    });
    if (reward == std::end(SmeltingRewards)) return 0;
    const float points = reward->Experience * float(product.StackCount());
    const int whole = static_cast<int>(points);
    return whole + (RandomManager::NextFloat() < points - float(whole) ? 1 : 0);
}

// An empty product slot accepts any ingredient, even one without a recipe; once a product waits, a
// missing recipe means false.
bool Furnace::IsSameProduct(const Item& ingredient) const {
    if (!Product()) return true;
    const ItemSet::Template cooked = CraftManager::Instance().GetCookedItem(ingredient);
    return cooked && Stacks::AreAlike(*cooked, *Product());
}

// The stack that this fuel joins; null when it begins one.
Furnace::Stack Furnace::FuelStackFor(const Item& fuel) const {
    // Without a main stack nothing is joined, even if the additional slot holds the same fuel, so
    // the new fuel goes into the main slot. A main stack of none counts as held.
    for (const Stack& held : {Fuel(), AdditionalFuel()})
        if (Fuel() && held && Stacks::AreAlike(*held, fuel)) return held;
    return nullptr;
}

// --- A player's moves

void Furnace::AddIngredient(IPlayerController& player, const Item& ingredient, int count, bool sendToNetwork) {
    ContentsLock lock;
    // Checked before the withdrawal, so that nothing leaves the backpack for a furnace that is
    // gone or holds another ingredient.
    if (!IsInPlay() || (Ingredient() && !Stacks::AreAlike(*Ingredient(), ingredient))) return;
    // AddIngredientInternal adds nothing when the count exceeds the room, so the count is cut
    // before items are withdrawn: with room for 4, a wish for 10 becomes 4.
    if (Ingredient()) count = std::min(count, Stacks::Room(*Ingredient()));
    if (const Stack taken = Stacks::Withdraw(player.Backpack(), ingredient, count))
        AddIngredientInternal(*taken, count, sendToNetwork);
}

void Furnace::AddFuel(IPlayerController& player, const Item& fuel, int count, bool sendToNetwork) {
    ContentsLock lock;
    if (!IsInPlay()) return;
    // Only fuel that joins a stack is limited by that stack's room; other fuel starts a stack of
    // its own.
    if (const Stack joined = FuelStackFor(fuel)) count = std::min(count, Stacks::Room(*joined));
    if (const Stack taken = Stacks::Withdraw(player.Backpack(), fuel, count))
        AddFuelInternal(*taken, count, sendToNetwork);
}

void Furnace::CheckSlot(IPlayerController& player, const Stack& item) {
    if (!item || item->StackCount() < 1) return;
    // The clone is needed because the caller empties the slot right after this, and RemoveFuel may
    // set the very same stack to 0. The player is captured by reference and must still exist when
    // this runs.
    ContentsLock::Afterwards([&player, container = Container, stack = item->Clone()] {
        // The room is measured before the backpack is filled, since afterwards it would be
        // smaller. Of 10 items with room for 6, the quests hear of 6.
        const Stack taken = Stacks::Copy(*stack, Helper::CanSwapCount(*stack, player.Backpack()));
        Helper::TakeItemToBackpack(player, stack, *container);
        if (taken->StackCount() > 0) player.QuestsJournal().ProcessCraft(*taken, taken->StackCount());
    });
}

void Furnace::TakeIngredient(IPlayerController& player, bool sendToNetwork) {
    ContentsLock lock;
    if (!IsInPlay() || !Ingredient()) return;
    CheckSlot(player, Ingredient());
    RemoveIngredient(sendToNetwork);
}

void Furnace::TakeFuel(IPlayerController& player, bool sendToNetwork) {
    ContentsLock lock;
    if (!IsInPlay()) return;
    // An empty slot needs no check here: CheckSlot passes over null and over the stack of none
    // that marks a burning unit, so that unit is never handed out.
    CheckSlot(player, Fuel());
    CheckSlot(player, AdditionalFuel());
    RemoveFuel(sendToNetwork);
}

void Furnace::TakeProduct(IPlayerController& player, bool sendToNetwork) {
    ContentsLock lock;
    if (!IsInPlay() || !Product()) return;
    // Drawn once, while the product is still in its slot, so that the logged and the granted
    // experience agree.
    const int experience = GetExp(*Product());
    ContentsLock::Afterwards([&player, experience] { player.PlayerStats()->ChangeExperience(experience); });
    DebugVantor::Log("Experience from Furnace: " + std::to_string(experience));
    CheckSlot(player, Product());
    RemoveProduct(sendToNetwork);
}

// --- Without a backpack

void Furnace::AddIngredientInternal(const Item& ingredient, int count, bool sendToNetwork) {
    ContentsLock lock;
    if (TileEntityCallbacks* peers = sendToNetwork ? Peers() : nullptr)
        peers->SendUpdateFurnace(*this, &ingredient, count, FurnaceEventType::AddIngredient);
    if (!Ingredient()) {
        _state.Ingredient = Stacks::Copy(ingredient, count);
        Ingredient()->BackpackId = IngredientId;
        // A new ingredient starts from zero, while one that joins a stack below leaves the
        // progress of the item under way alone.
        _state.CookingTick = 0;
        RaiseOnChange();
        // Fuel that lay waiting starts to burn now that there is something to cook.
        if (BurningTick() == 0 && HasBurningFuel()) ChangeBurningStatus(true);
    } else if (Stacks::AreAlike(*Ingredient(), ingredient) && count <= Stacks::Room(*Ingredient())) {
        Ingredient()->SetStackCount(Ingredient()->StackCount() + count);
        RaiseOnChange();
    }
    OnContentsChanged();
}

void Furnace::AddFuelInternal(const Item& fuel, int count, bool sendToNetwork) {
    ContentsLock lock;
    if (TileEntityCallbacks* peers = sendToNetwork ? Peers() : nullptr)
        peers->SendUpdateFurnace(*this, &fuel, count, FurnaceEventType::AddFuel);
    // Three cases: the fuel joins a like stack if all of it fits, goes to the additional slot
    // beside another kind, or becomes the main stack.
    if (const Stack joined = FuelStackFor(fuel)) {
        if (count <= Stacks::Room(*joined)) joined->SetStackCount(joined->StackCount() + count);
    } else if (Fuel()) {
        SetAdditionalFuel(Stacks::Copy(fuel, count));
        RaiseOnChange();
    } else {
        _state.Fuel = Stacks::Copy(fuel, count);
        Fuel()->BackpackId = FuelId;
        // New main fuel is used at once only if an ingredient waits; otherwise it lies unspent
        // until AddIngredientInternal finds it.
        if (HasBurningFuel() && Ingredient()) {
            ConsumeFuel();
            RaiseOnChange();
        }
    }
    OnContentsChanged();
}

void Furnace::RemoveIngredient(bool sendToNetwork) {
    ContentsLock lock;
    // Has to come before the slot is cleared and reads the fuel, which HasBurningFuel vouches for.
    if (_isActive && HasBurningFuel())
        FirebaseAnalyticsController::Instance().SendCraft(nullptr, CraftType::Furnace, 0, Fuel()->ItemId, "Cancel");
    if (TileEntityCallbacks* peers = sendToNetwork ? Peers() : nullptr)
        peers->SendUpdateFurnace(*this, nullptr, 0, FurnaceEventType::RemoveIngredient);
    _state.Ingredient = nullptr;
    _state.CookingTick = 0;
    // Tells listeners that the progress fell back to 0.
    OnCooking.Raise(0);
    OnContentsChanged();
}

// The unit that burns burns on.
void Furnace::RemoveFuel(bool sendToNetwork) {
    ContentsLock lock;
    if (TileEntityCallbacks* peers = sendToNetwork ? Peers() : nullptr)
        peers->SendUpdateFurnace(*this, nullptr, 0, FurnaceEventType::RemoveFuel);
    // During a burn the stack stays with a count of 0, so the furnace still knows its fuel;
    // without a burn the slot becomes null and the fire status goes off.
    if (HasBurningFuel() && BurningTick() != 0) {
        Fuel()->SetStackCount(0);
    } else {
        _state.Fuel = nullptr;
        ChangeBurningStatus(false);
    }
    _state.AdditionalFuel = nullptr;
    OnContentsChanged();
}

void Furnace::RemoveProduct(bool sendToNetwork) {
    ContentsLock lock;
    if (TileEntityCallbacks* peers = sendToNetwork ? Peers() : nullptr)
        peers->SendUpdateFurnace(*this, nullptr, 0, FurnaceEventType::RemoveProduct);
    _state.Product = nullptr;
    OnContentsChanged();
}

// The given stack itself goes into the slot, so the caller shares it from then on. Null empties
// the slot, and peers aren't told.
void Furnace::FillItemSlot(Stack item, FurnaceSlot slot) {
    ContentsLock lock;
    (slot == FurnaceSlot::Product ? _state.Product
     : slot == FurnaceSlot::Fuel  ? _state.Fuel
                                  : _state.Ingredient) = item;
    OnSlotChanged.Raise(item.get(), slot);
    OnContentsChanged();
}

std::vector<Furnace::Stack> Furnace::TakeAll(FurnaceSlot slot) {
    ContentsLock lock;
    std::vector<Stack> taken;
    // Cloned before the removal below, because RemoveFuel can set the held stack to 0. A stack of
    // none is left out of the result.
    for (const Stack& held : {At(slot), slot == FurnaceSlot::Fuel ? AdditionalFuel() : nullptr})
        if (held && held->StackCount() > 0) taken.push_back(held->Clone());
    switch (slot) {
        case FurnaceSlot::Ingredient: RemoveIngredient(false); break;
        case FurnaceSlot::Fuel: RemoveFuel(false); break;
        case FurnaceSlot::Product: RemoveProduct(false); break;
    }
    return taken;
}

// What has no recipe comes out as it went in.
bool Furnace::IsMadeFrom(const Item& product, const Item& ingredient) {
    const ItemSet::Template cooked = CraftManager::Instance().GetCookedItem(ingredient);
    return Stacks::AreAlike(product, cooked ? *cooked : ingredient);
}

// The variable missing counts what has yet to be found. If 5 ingots were taken elsewhere, and 3
// lie here with 4 ore, the product gives 3 and the ore 2; 2 ore stay and 5 ingots are returned.
std::vector<Furnace::Stack> Furnace::TakeAsElsewhere(FurnaceSlot slot, const Item& taken) {
    ContentsLock lock;
    int missing = taken.StackCount();
    const auto takeFrom = [&](const Stack& held) {
        const int part = std::min(missing, held->StackCount());
        held->SetStackCount(held->StackCount() - part);
        missing -= part;
    };
    const bool isHere = At(slot) && Stacks::AreAlike(*At(slot), taken);
    if (isHere) takeFrom(At(slot));
    std::vector<Stack> also;
    if (slot == FurnaceSlot::Fuel) {
        if (!isHere && AdditionalFuel() && Stacks::AreAlike(*AdditionalFuel(), taken)) {
            takeFrom(AdditionalFuel());  // it is next there
        } else if (!isHere) {
            // Neither slot holds that kind, so both are emptied and their own contents returned
            // instead.
            return TakeAll(slot);
        } else {
            // The burning unit can stand in for one that is missing: if 8 were taken there and 7
            // lie here, the fire gives up its unit and all 8 are returned.
            if (missing > 0 && BurningTick() > 0) {  // not lit there yet
                missing--;
                _state.BurningTick = 0;
            }
            // Taking fuel empties both slots, so the second stack goes along whole.
            if (const Stack second = std::exchange(_state.AdditionalFuel, nullptr)) also.push_back(second);
        }
    } else if (slot == FurnaceSlot::Product) {
        if (Ingredient() && IsMadeFrom(taken, *Ingredient())) takeFrom(Ingredient());
    } else if (Product() && IsMadeFrom(*Product(), taken)) {
        takeFrom(Product());
    }
    // The main fuel is left out, since a stack of none there can stand for the unit that burns.
    for (Stack* emptied : {&_state.Ingredient, &_state.Product, &_state.AdditionalFuel})
        if (*emptied && (*emptied)->StackCount() < 1) *emptied = nullptr;
    if (!Ingredient()) _state.CookingTick = 0;
    OnContentsChanged();
    // Only what was really found is returned, in the form it was taken: ore that made up for
    // ingots comes back as ingots.
    if (missing < taken.StackCount()) also.push_back(Stacks::Copy(taken, taken.StackCount() - missing));
    return also;
}

// --- A hopper's moves

void Furnace::AddIngredientFromHopper(const Item& item, int count) {
    AddIngredientInternal(item, count, true);
    OnSlotChanged.Raise(Ingredient().get(), FurnaceSlot::Ingredient);
}

void Furnace::AddFuelFromHopper(const Item& fuel, int count) {
    AddFuelInternal(fuel, count, true);
    // Reports the main stack even when the fuel went into the additional slot.
    OnSlotChanged.Raise(Fuel().get(), FurnaceSlot::Fuel);
}

void Furnace::RemoveFuelByHopper() {
    ContentsLock lock;
    _state.AdditionalFuel = nullptr;
    OnContentsChanged();
    OnSlotChanged.Raise(Fuel().get(), FurnaceSlot::Fuel);
}

void Furnace::RemoveProductByHopper() {
    ContentsLock lock;
    // The caller must make sure that a product is there.
    Product()->SetStackCount(Product()->StackCount() - 1);
    // The last item goes through RemoveProduct, which clears the slot, so the event below carries
    // null.
    Product()->StackCount() > 0 ? OnContentsChanged() : RemoveProduct(true);
    OnSlotChanged.Raise(Product().get(), FurnaceSlot::Product);
}

}  // namespace Vantor::Cubora
