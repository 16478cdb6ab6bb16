#pragma once

#include "entities/catalogue/animals/Animal.h"
#include "shared/types/ColorId.h"

namespace Vantor::Cubora {

class SheepGo;

// Carries wool that can be dyed and shorn, and grows it again by grazing.
class Sheep : public Animal {
public:
    using Animal::Animal;

    bool Wool() const { return uint8_t(Data(ShornEntry)) == 0; }
    void SetWool(bool value);
    ColorId WoolColor() const { return ColorId(uint8_t(Data(ColorEntry))); }
    // Refuses what is no colour.
    void SetWoolColor(ColorId color);
    // In ticks; -1 while none grows.
    int TimeToWool() const { return Data(RegrowthEntry); }
    void SetTimeToWool(int ticks) { SetData(RegrowthEntry, ticks); }
    // By a player, or by a dispenser.
    void Shear(Item& shears, IPlayerController* player);
    // What it stands in or on; false when that is no food.
    bool TryEatBlock();
    static bool CanEat(ItemId id) { return IsOneOf(id, {ItemId::Grass_Block, ItemId::Shrub, ItemId::Grass_Path}); }

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void InitView() override;
    void OnTick(int64_t tick) override;
    void TuneChildData(CreatureBrains& partner, EntityData& data) override;
    void DoDeathDrop(bool isBurning) override;
    void Dispose() override;

protected:
    bool IsFood(ItemId id) const override { return id == ItemId::Wheat; }
    UIElement Offer(ItemId held, const IPlayerController& player) const override;
    void Perform(UIElement action, Item* item, IPlayerController& player) override;

private:
    enum Entry : size_t { ShornEntry, ColorEntry, RegrowthEntry };

    SheepGo* WoolView() const;
    void Dye(const Item& dye, IPlayerController& player);
    Engine::Routine EatBlock(Vector3i pos);

    TaskContainer<Vector3i> _grazing{[this](Vector3i pos) { return EatBlock(pos); }};
};

}  // namespace Vantor::Cubora
