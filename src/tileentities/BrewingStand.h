#pragma once
#include <array>

#include "tileentities/IComparatorInput.h"
#include "tileentities/PlacedTileEntity.h"

namespace Vantor::Cubora {

class Item;

enum class BrewingSlot : uint8_t { LeftBottle = 0, MiddleBottle = 1, RightBottle = 2, Ingredient = 3 };

// Brews an ingredient into up to three bottles at once. It needs no fuel.
class BrewingStand : public PlacedTileEntity, public IComparatorInput {
public:
    using Stack = std::shared_ptr<Item>;

    static constexpr int TickToBrew = 400;
    static constexpr std::array BottleSlots{BrewingSlot::LeftBottle, BrewingSlot::MiddleBottle,
                                            BrewingSlot::RightBottle};

    // What is saved of it. Null is an empty slot.
    struct State {
        Stack Ingredient, LeftBottle, MiddleBottle, RightBottle;
        int BrewingTick = 0;
        int64_t TotalTime = 0;  // the number of its last tick
    };

    using PlacedTileEntity::PlacedTileEntity;

    // In each tick of a brew.
    Engine::Event<> BrewingTimeChange;
    Engine::Event<> BrewingFinished, BrewingCanceled;
    // A hopper or another player changed a slot.
    Engine::Event<> UpdateSlots;

    const Stack& At(BrewingSlot slot) const { return _slots.at(static_cast<size_t>(slot)); }
    const Stack& LeftBottle() const { return At(BrewingSlot::LeftBottle); }
    const Stack& MiddleBottle() const { return At(BrewingSlot::MiddleBottle); }
    const Stack& RightBottle() const { return At(BrewingSlot::RightBottle); }
    const Stack& Ingredient() const { return At(BrewingSlot::Ingredient); }
    std::vector<Stack> Contents() const override { return {_slots.begin(), _slots.end()}; }
    int BrewingTick() const { return _brewingTick; }
    int64_t TotalTime() const { return _totalTime; }
    bool CanBrewing() const;
    // Any thread.
    uint8_t Level() const override { return _level; }

    // One potion into an empty bottle slot, or as many as fit into the ingredient's. They come from the player's
    // backpack; without a player, as from another device, from nowhere.
    void Add(BrewingSlot slot, IPlayerController* player, const Item& item, int count, bool sendToNetwork = true);
    // What the backpack has no room for is thrown before the player.
    void Take(BrewingSlot slot, IPlayerController* player, bool sendToNetwork = true);
    // The brew begins anew.
    void SetByHopper(BrewingSlot slot, Stack item);
    // Shows the bottles on the block.
    void SetAdditionalData();

    // Goes on from a saved state, and catches up with the ticks since. On the worker that loads it.
    void Init(State saved);
    void OnTick(int64_t tick);

private:
    Stack& Slot(BrewingSlot slot) { return _slots.at(static_cast<size_t>(slot)); }
    int RoomFor(BrewingSlot slot, const Item& item) const;
    // Null without a recipe for the bottle and the ingredient.
    std::shared_ptr<const Item> ResultOf(BrewingSlot slot) const;
    void Advance();
    void Brew();
    void Cancel();
    void Update();
    void OnContentsChanged();
    void TellPeers(BrewingSlot slot, const Item* item, int count, bool sendToNetwork);

    std::array<Stack, 4> _slots;
    int _brewingTick = 0;
    int _ticksAtEnd = 0;
    int64_t _totalTime = 0;
    std::atomic<uint8_t> _level = 0;
};

}  // namespace Vantor::Cubora
