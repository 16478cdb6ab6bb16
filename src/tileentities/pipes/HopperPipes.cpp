/*
 * Lets a hopper pull from and push into the containers around it through a common interface.
 * Pulling takes two calls: GetItem offers a copy and RemoveItem then takes the original out, so
 * both must pick the same place. AddItem tests first and changes the container only when it
 * returns true. Target() holds the container alive just for the one call, so IsConnected has to be
 * asked anew before the next.
 */
#include "tileentities/pipes/HopperPipes.h"

#include <algorithm>

#include "crafting/CraftManager.h"
#include "player/ItemHandling.h"
#include "tileentities/Hopper.h"
#include "tileentities/Stacks.h"

namespace Vantor::Cubora {

// --- Droppers, dispensers and hoppers

std::shared_ptr<Item> ContainerPipe::GetItem() const {
    const auto container = Target();
    return container->IsEmpty() ? nullptr : Stacks::Copy(*container->GetItems().front(), 1);
}

bool ContainerPipe::AddItem(std::shared_ptr<Item> it) {
    const auto container = Target();
    if (Helper::CanSwapCount(*it, *container) < 1) return false;
    // One that has something to hand on already keeps its rhythm.
    auto* hopper = container->IsEmpty() ? dynamic_cast<Hopper*>(container.get()) : nullptr;
    // Emptiness was read before this call, since afterwards the container is no longer empty.
    container->AddItem(std::move(it));
    if (hopper) hopper->RestartPushDelay();
    return true;
}

// --- Chests

std::shared_ptr<Chest> ChestPipe::FirstFilledHalf() const {
    const auto chest = Target();
    // A half that is missing, empty or out of play is passed over, so the second is offered when
    // the first has nothing.
    for (const auto& half : chest->Halves())
        if (half && !half->IsEmpty() && half->IsInPlay()) return half;
    return nullptr;
}

std::shared_ptr<Item> ChestPipe::GetItem() const {
    const auto half = FirstFilledHalf();
    return half ? Stacks::Copy(*half->GetItems().front(), 1) : nullptr;
}

// By its slot: the column of the other half may have begun to go since the offer.
void ChestPipe::RemoveItem(const Item& item) {
    const auto chest = Target();
    for (const auto& half : chest->Halves())
        if (half && half->ContainsItem(&item)) return half->RemoveItem(item, 1);
}

bool ChestPipe::AddItem(std::shared_ptr<Item> it) {
    const auto chest = Target();
    for (const auto& half : chest->Halves()) {
        if (!half || Helper::CanSwapCount(*it, *half) < 1 || !half->IsInPlay()) continue;
        // The item is moved away only here, right before returning, so the next half is never
        // tested with a null pointer.
        half->AddItem(std::move(it));
        return true;
    }
    return false;
}

// --- Furnaces

std::shared_ptr<Item> FurnacePipe::GetItem() const {
    const auto furnace = Target();
    if (furnace->AdditionalFuel()) return furnace->AdditionalFuel()->Clone();
    return furnace->Product() ? Stacks::Copy(*furnace->Product(), 1) : nullptr;
}

// The argument goes unread: leftover fuel comes before the product as in GetItem, and a change of
// order in one needs the same in the other.
void FurnacePipe::RemoveItem(const Item&) {
    const auto furnace = Target();
    if (furnace->AdditionalFuel()) return furnace->RemoveFuelByHopper();
    furnace->RemoveProductByHopper();
}

bool FurnacePipe::AddItem(std::shared_ptr<Item> it) {
    const auto furnace = Target();
    if (_down) {
        const auto& held = furnace->Ingredient();
        // An empty slot passes; a filled one needs a like item and room for one more.
        if (held && (!Stacks::AreAlike(*held, *it) || Stacks::Room(*held) == 0)) return false;
        if (!CraftManager::Instance().IsFurnaceIngredient(*it) || !furnace->IsSameProduct(*it)) return false;
        furnace->AddIngredientFromHopper(*it, 1);
    } else {
        const auto& held = furnace->Fuel();
        if (it->BurningTime == 0 || (held && (!held->IsSameItem(*it) || Stacks::Room(*held) == 0))) return false;
        furnace->AddFuelFromHopper(*it, 1);
    }
    return true;
}

// --- Brewing stands

static bool IsAmongTemplates(const ItemSet::Templates& kinds, const Item& item) {
    return std::ranges::any_of(kinds, [&](const auto& kind) { return kind->IsSameItem(item); });
}

std::shared_ptr<Item> BrewingPipe::GetItem() const {
    const auto stand = Target();
    for (BrewingSlot slot : BrewingStand::BottleSlots)
        if (stand->At(slot)) return Stacks::Copy(*stand->At(slot), 1);
    return nullptr;
}

// Clears the first filled bottle slot, the one GetItem copied from as long as the stand didn't
// change in between.
void BrewingPipe::RemoveItem(const Item&) {
    const auto stand = Target();
    for (BrewingSlot slot : BrewingStand::BottleSlots)
        if (stand->At(slot)) return stand->SetByHopper(slot, nullptr);
}

bool BrewingPipe::AddItem(std::shared_ptr<Item> it) {
    const auto stand = Target();
    if (_down) {
        if (stand->Ingredient() || !IsAmongTemplates(CraftManager::Instance().PotionIngridients(), *it)) return false;
        stand->SetByHopper(BrewingSlot::Ingredient, std::move(it));
        return true;
    }
    for (BrewingSlot slot : BrewingStand::BottleSlots) {
        if (stand->At(slot)) continue;
        // The test looks at the bottle and the ingredient, not at the slot, so a failure here
        // would repeat for the other slots.
        if (!CanPlaceBottle(*it, stand->Ingredient().get())) return false;
        stand->SetByHopper(slot, std::move(it));
        return true;
    }
    return false;
}

bool BrewingPipe::CanPlaceBottle(const Item& bottle, const Item* ingridient) {
    const CraftManager& recipes = CraftManager::Instance();
    if (!IsAmongTemplates(recipes.Potions(), bottle)) return false;
    // With no ingredient any known potion will do; otherwise some recipe must pair the two.
    return !ingridient || std::ranges::any_of(recipes.GetPotionRecipes(), [&](const auto& recipe) {
        return recipe->Bottle()->IsSameItem(bottle) && recipe->Ingridient()->IsSameItem(*ingridient);
    });
}

}  // namespace Vantor::Cubora
