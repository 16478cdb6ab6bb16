#include "tileentities/pipes/HopperPipes.h"

#include <algorithm>

#include "common/helpers/Helper.h"
#include "crafting/CraftManager.h"
#include "tileentities/Hopper.h"
#include "tileentities/Stacks.h"

namespace Vantor::Cubora {

// --- Droppers, dispensers and hoppers

std::shared_ptr<Item> ContainerPipe::GetItem() const {
    return Target->IsEmpty() ? nullptr : Stacks::Copy(*Target->GetItems().front(), 1);
}

bool ContainerPipe::AddItem(std::shared_ptr<Item> it) {
    if (Helper::CanSwapCount(*it, *Target) < 1) return false;
    Target->AddItem(std::move(it));
    if (auto* hopper = dynamic_cast<Hopper*>(Target.get())) hopper->RestartPushDelay();
    return true;
}

// --- Chests

std::shared_ptr<Chest> ChestPipe::FirstFilledHalf() const {
    for (const auto& half : Target->Halves())
        if (half && !half->IsEmpty() && half->IsInPlay()) return half;
    return nullptr;
}

std::shared_ptr<Item> ChestPipe::GetItem() const {
    const auto half = FirstFilledHalf();
    return half ? Stacks::Copy(*half->GetItems().front(), 1) : nullptr;
}

// By its slot: the column of the other half may have begun to go since the offer.
void ChestPipe::RemoveItem(const Item& item) {
    for (const auto& half : Target->Halves())
        if (half && half->ContainsItem(&item)) return half->RemoveItem(item, 1);
}

bool ChestPipe::AddItem(std::shared_ptr<Item> it) {
    for (const auto& half : Target->Halves()) {
        if (!half || Helper::CanSwapCount(*it, *half) < 1 || !half->IsInPlay()) continue;
        half->AddItem(std::move(it));
        return true;
    }
    return false;
}

// --- Furnaces

std::shared_ptr<Item> FurnacePipe::GetItem() const {
    if (Target->AdditionalFuel()) return Target->AdditionalFuel()->Clone();
    return Target->Product() ? Stacks::Copy(*Target->Product(), 1) : nullptr;
}

void FurnacePipe::RemoveItem(const Item&) {
    if (Target->AdditionalFuel()) return Target->RemoveFuelByHopper();
    Target->RemoveProductByHopper();
}

bool FurnacePipe::AddItem(std::shared_ptr<Item> it) {
    if (_down) {
        const auto& held = Target->Ingredient();
        if (held && (held->ItemId != it->ItemId || Stacks::Room(*held) == 0)) return false;
        if (!CraftManager::Instance().IsFurnaceIngredient(*it) || !Target->IsSameProduct(*it)) return false;
        Target->AddIngredientFromHopper(*it, 1);
    } else {
        const auto& held = Target->Fuel();
        if (it->BurningTime == 0 || (held && (!held->IsSameItem(*it) || Stacks::Room(*held) == 0))) return false;
        Target->AddFuelFromHopper(*it, 1);
    }
    return true;
}

// --- Brewing stands

static bool IsAmongTemplates(const ItemSet::Templates& kinds, const Item& item) {
    return std::ranges::any_of(kinds, [&](const auto& kind) { return kind->IsSameItem(item); });
}

std::shared_ptr<Item> BrewingPipe::GetItem() const {
    for (BrewingSlot slot : BrewingStand::BottleSlots)
        if (Target->At(slot)) return Stacks::Copy(*Target->At(slot), 1);
    return nullptr;
}

void BrewingPipe::RemoveItem(const Item&) {
    for (BrewingSlot slot : BrewingStand::BottleSlots)
        if (Target->At(slot)) return Target->SetByHopper(slot, nullptr);
}

bool BrewingPipe::AddItem(std::shared_ptr<Item> it) {
    if (_down) {
        if (Target->Ingredient() || !IsAmongTemplates(CraftManager::Instance().PotionIngridients(), *it)) return false;
        Target->SetByHopper(BrewingSlot::Ingredient, std::move(it));
        return true;
    }
    for (BrewingSlot slot : BrewingStand::BottleSlots) {
        if (Target->At(slot)) continue;
        if (!CanPlaceBottle(*it, Target->Ingredient().get())) return false;
        Target->SetByHopper(slot, std::move(it));
        return true;
    }
    return false;
}

bool BrewingPipe::CanPlaceBottle(const Item& bottle, const Item* ingridient) {
    const CraftManager& recipes = CraftManager::Instance();
    if (!IsAmongTemplates(recipes.Potions(), bottle)) return false;
    return !ingridient || std::ranges::any_of(recipes.GetPotionRecipes(), [&](const auto& recipe) {
        return recipe->Bottle()->IsSameItem(bottle) && recipe->Ingridient()->IsSameItem(*ingridient);
    });
}

}  // namespace Vantor::Cubora
