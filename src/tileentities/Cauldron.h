#pragma once

#include <memory>
#include <mutex>
#include <vector>

#include "shared/types/Vector3iD.h"
#include "tileentities/BaseTileEntity.h"
#include "tileentities/IComparatorInput.h"
#include "tileentities/parts/TickHook.h"

namespace Vantor::Cubora {

class Chunk;
class IServiceLocator;
class Item;
class LivingCreature;

// Water, dyed water, lava or one kind of potion.
struct CauldronContent {
    static constexpr uint8_t MAX_LEVEL = 3, DEFAULT_WATER_COLOR = 0, LAVA_COLOR = 64;
    static constexpr int32_t Nothing = -1, Liquid = 0;

    uint8_t Level = 0;
    // Else two dyes: the earlier one in the high half.
    uint8_t CustomColor = DEFAULT_WATER_COLOR;
    // Else the kind of potion.
    int32_t PotionId = Nothing;
    uint8_t PotionLevel = 0;
    bool IsSplash = false, IsLingering = false;

    bool IsEmpty() const { return Level == 0; }
    bool IsFull() const { return Level == MAX_LEVEL; }
    bool FilledWithWater() const { return Level > 0 && CustomColor == DEFAULT_WATER_COLOR; }
    bool FilledWithLava() const { return Level > 0 && CustomColor == LAVA_COLOR; }
    bool IsPossible() const { return IsEmpty() || (Level <= MAX_LEVEL && PotionId >= Liquid && PotionId <= UINT8_MAX); }
    bool operator==(const CauldronContent&) const = default;
};

// Holds up to three portions. Its cell repeats level and colour, to be drawn. Main thread; any thread reads.
class Cauldron : public BaseTileEntity, public IComparatorInput, public std::enable_shared_from_this<Cauldron> {
public:
    static constexpr int FILL_UNDER_RAIN_TICKS = 500, TIPPED_ARROWS_QUANTITY = 16;

    Cauldron() = default;
    // With the liquid that the cell shows.
    Cauldron(IServiceLocator& container, Vector3i worldPos, const BlockData& cell);

    // From its registration to Dispose, rain fills it and it acts on who stands in it.
    void Start(int16_t dimension);
    void OnTick(int64_t tick);
    void Dispose() override;
    // It is never claimed.
    bool Lock(IPlayerController* playerController) override;

    Vector3iD Place() const { return {WorldPos(), _dimension}; }
    CauldronContent Content() const;
    // As it was stored, or as another player tells; nobody is told.
    void SetContent(const CauldronContent& content);
    uint8_t Level() const override { return Content().Level; }
    void ClearCauldron() { SetContent({}); }

    // What the item does to the cauldron, or the other way round; true when something happened.
    virtual bool Use(IPlayerController& player, Item& item);
    // Both are false when it is full of the same. What doesn't mix leaves it empty.
    bool AddLiquid(uint8_t liquidColor, bool full);
    bool AddPotion(const Item& item);

    // Of one dye alone, and of one more in a colour.
    static uint8_t GetColor(int dye) { return static_cast<uint8_t>(dye * 17); }
    static uint8_t MixColor(uint8_t color, int dye);

private:
    bool Apply(IPlayerController& player, const Item& item);
    bool FillBottle(IPlayerController& player, const Item& bottle);
    bool TipArrows(IPlayerController& player, const Item& arrows);
    bool FillBucket(IPlayerController& player, const Item& bucket);
    bool PourBucket(IPlayerController& player, const Item& bucket);
    bool PourPotion(IPlayerController& player, const Item& potion);
    bool AddColor(IPlayerController& player, const Item& dye);
    void TakePortions(int count);
    void Spoil();

    void CatchRain();
    void Bathe(LivingCreature& creature);

    bool IsCreative() const;
    void Spend(IPlayerController& player, const Item& item, int count);
    void Give(IPlayerController& player, const std::shared_ptr<Item>& item);
    Chunk* Column() const;
    void NotifyChange();

    IServiceLocator* _container = nullptr;
    int16_t _dimension = 0;
    mutable std::mutex _contentLock;
    CauldronContent _content;
    std::vector<std::shared_ptr<Item>> _got, _paid;  // by who uses it just now
    int _fillingTicks = 0;
    TickHook _ticks;
};

}  // namespace Vantor::Cubora
