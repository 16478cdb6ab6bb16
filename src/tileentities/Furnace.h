#pragma once
#include <vector>

#include "shared/types/Direction.h"
#include "shared/types/FurnaceSlot.h"
#include "tileentities/IComparatorInput.h"
#include "tileentities/PlacedTileEntity.h"

namespace Vantor::Cubora {

class Item;

// Burns fuel to turn one ingredient after the other into its product.
class Furnace : public PlacedTileEntity, public IComparatorInput {
public:
    using Stack = std::shared_ptr<Item>;

    static constexpr int CookedTime = 200;  // ticks
    // The BackpackId of what lies in each slot.
    enum SlotId { IngredientId = 0, FuelId = 1, ProductId = 2, AdditionalFuelId = 3 };

    // What is saved of it. Null is an empty slot.
    struct State {
        Stack Ingredient;
        // The last unit stays while it burns, as a stack of none.
        Stack Fuel;
        // A second kind of fuel, or the bucket that lava left.
        Stack AdditionalFuel;
        Stack Product;
        int BurningTick = 0;  // left of the unit that burns
        int CookingTick = 0;
        int64_t TotalTime = 0;  // the number of its last tick
    };

    using PlacedTileEntity::PlacedTileEntity;

    Direction FaceDirection = Direction::South;
    void UpdateData(const BlockData& cell) override { FaceDirection = cell.FaceDirection(); }

    Engine::Event<const Item&> OnFuelUse, OnCook;
    // What is left of the unit that burns, and how far the item is; from 0 to 1.
    Engine::Event<float> OnBurning, OnCooking;
    Engine::Event<bool, Vector3i> BurningStatusChanged;
    // By other hands than a player's. The item is null for an empty slot.
    Engine::Event<const Item*, FurnaceSlot> OnSlotChanged;

    const Stack& Ingredient() const { return _state.Ingredient; }
    const Stack& Fuel() const { return _state.Fuel; }
    const Stack& Product() const { return _state.Product; }
    const Stack& AdditionalFuel() const { return _state.AdditionalFuel; }
    const Stack& At(FurnaceSlot slot) const {
        return slot == FurnaceSlot::Ingredient ? Ingredient() : slot == FurnaceSlot::Fuel ? Fuel() : Product();
    }
    std::vector<Stack> Contents() const override { return {Ingredient(), Fuel(), Product(), AdditionalFuel()}; }
    int BurningTick() const { return _state.BurningTick; }
    int CookingTick() const { return _state.CookingTick; }
    int64_t TotalTime() const { return _state.TotalTime; }
    bool IsFurnaceActive() const { return _isActive; }
    float BurningProgress() const;
    float CookingProgress() const { return float(CookingTick()) / CookedTime; }
    // Any thread.
    uint8_t Level() const override { return _level; }
    // Whether what the item turns into can join the product that waits.
    bool IsSameProduct(const Item& ingredient) const;

    // --- A player's moves. What doesn't fit stays in the backpack, or is thrown before the player.
    void AddIngredient(IPlayerController& player, const Item& ingredient, int count, bool sendToNetwork = true);
    void AddFuel(IPlayerController& player, const Item& fuel, int count, bool sendToNetwork = true);
    void TakeIngredient(IPlayerController& player, bool sendToNetwork = true);
    // Of both slots.
    void TakeFuel(IPlayerController& player, bool sendToNetwork = true);
    // With its experience.
    void TakeProduct(IPlayerController& player, bool sendToNetwork = true);
    // A draw: the fraction of a point is a chance.
    static int GetExp(const Item& product);

    // --- The same without a backpack. The furnace keeps copies; an add that would overflow adds nothing.
    void AddIngredientInternal(const Item& ingredient, int count, bool sendToNetwork);
    void AddFuelInternal(const Item& fuel, int count, bool sendToNetwork);
    void RemoveIngredient(bool sendToNetwork);
    void RemoveFuel(bool sendToNetwork);
    void RemoveProduct(bool sendToNetwork);
    void FillItemSlot(Stack item, FurnaceSlot slot);  // spare
    // What this takes out; of fuel from both slots.
    std::vector<Stack> TakeAll(FurnaceSlot slot);
    // Repeats what a player took on another device, whose fire may be ahead of this one or behind: what lies here
    // beyond that stays, and what is missing comes from what it was made of, or became. Returns what there was.
    std::vector<Stack> TakeAsElsewhere(FurnaceSlot slot, const Item& taken);

    // --- A hopper's moves
    void AddIngredientFromHopper(const Item& item, int count);
    void AddFuelFromHopper(const Item& fuel, int count);
    // Only the additional one.
    void RemoveFuelByHopper();
    // One item.
    void RemoveProductByHopper();

    // --- Its life
    // Goes on from a saved state, and catches up with the ticks since. On the worker that loads it.
    void Init(State saved);
    void OnTick(int64_t tickCount);
    void OnPlaced(int16_t dimension) override;

private:
    // Cooking
    void Cook();
    void Burn();
    void ConsumeFuel();
    void MoveAdditionalFuelUp();
    void FinishItem();
    void CookFinished();
    bool HasBurningFuel() const;
    bool CanCook() const;
    void ChangeBurningStatus(bool status);
    void ShowStatus();

    // Slots
    Stack FuelStackFor(const Item& fuel) const;
    void SetAdditionalFuel(Stack item);
    static bool IsMadeFrom(const Item& product, const Item& ingredient);
    void CheckSlot(IPlayerController& player, const Stack& item);
    void OnContentsChanged();

    State _state;
    bool _isActive = false;
    // Whether the cell and the flame were brought in line since it came.
    bool _isShown = false;
    // What found no slot, and falls out in the next tick.
    std::vector<Stack> _displaced;
    std::atomic<uint8_t> _level = 0;
};

}  // namespace Vantor::Cubora
