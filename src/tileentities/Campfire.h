#pragma once
#include <array>

#include "tileentities/PlacedTileEntity.h"

namespace Vantor::Cubora {

class CampfireView;
class Item;

// Cooks up to four items while it burns, and sends up smoke.
class Campfire : public PlacedTileEntity {
public:
    static constexpr int COOKING_TIME = 600;  // ticks
    static constexpr size_t MAX_COOKING_CAPACITY = 4;
    static constexpr int SMOKE_HEIGHT = 10, SIGNAL_SMOKE_HEIGHT = 25;

    struct Slot {
        ItemId Item = ItemId::Air;  // for none
        int64_t FinishTick = 0;
        int64_t Cook = 0;  // in a world of friends: who laid it here; 0 for the host, or before it was open
        friend bool operator==(const Slot&, const Slot&) = default;
    };
    using Slots = std::array<Slot, MAX_COOKING_CAPACITY>;

    using PlacedTileEntity::PlacedTileEntity;

    // As it was built or saved; it shows and goes on once its column is there. Any thread.
    void Init(bool lit, const Slots& slots);
    bool Lit() const { return _lit; }
    const Slots& CookingItems() const { return _slots; }
    // With their slots.
    std::vector<std::shared_ptr<Item>> Contents() const override;
    // Higher above a hay bale.
    int ActualSmokeHeight() const;

    // Lights it, puts it out or lays food on it, by what the player holds. Laying food doesn't count as a use.
    virtual bool Use(IPlayerController& playerController);
    // As a friend does it. False without a free place, or without such food.
    bool LayOn(ItemId food, int64_t cook);
    // Raw or done; of several alike, the one in that slot.
    bool TakeOff(ItemId food, int slot);
    void Restore(const Slots& slots);
    // Not beside or under water.
    virtual void LitUp(bool changeAdditionalData);
    // The food falls off raw.
    void Extinguish();
    void DropCookingItems();

    void OnTick(int64_t tick);
    // A friend has lit it, or put it out.
    void UpdateData(const BlockData& cell) override;
    // It looks at its surroundings again in the next tick. Any thread.
    void OnSurroundingsChanged() { _mustLookAround = true; }
    // Whether that cell matters to it.
    bool Minds(Vector3i cell) const;
    void Dispose() override;

private:
    std::shared_ptr<CampfireView> View();
    void LookAround();
    bool IsWaterlogged() const;
    void CheckCollider();
    void SetLit(bool lit, bool changeAdditionalData);
    void SetSlot(size_t index, const Slot& slot);
    void Clear(size_t index);
    void Lay(IPlayerController& player, const Item& food);
    void CleanSlot(size_t index, std::shared_ptr<Item> item);
    int64_t TicksOfWaiting(const Slot& slot) const;

    Slots _slots;
    bool _lit = true;
    int64_t _wentOut = 0;  // in this tick
    std::atomic<bool> _mustLookAround = true;
    std::shared_ptr<CampfireView> _view;  // under the ContentsLock
};

}  // namespace Vantor::Cubora
