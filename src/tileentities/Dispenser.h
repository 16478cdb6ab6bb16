#pragma once
#include "engine/maths/Maths.h"
#include "tileentities/Dropper.h"

namespace Vantor::Cubora {

struct EntityData;

// A dropper that uses some kinds of items as a player would.
class Dispenser : public Dropper {
public:
    static constexpr int BowMaxDamage = 2, BowCritDamage = 3;

    using Dropper::Dropper;

    UIElement DefaultUIElement() const override;
    // With copies.
    void FillUp(const std::vector<Stack>& items);
    // Not while a player has its panel open.
    void Eject() override;
    // Of what it shoots, in degrees.
    Engine::Vector3 GetRotation() const;

private:
    // --- What becomes of the chosen stack
    void Dispense(const Stack& stack);
    void DropOne(const Stack& stack);
    void Dress(const Stack& piece);
    void Scoop(const Stack& vessel);
    void Pour(const Stack& bucket);
    void SetOut(const Stack& stack, const EntityData& record);
    void ShootProjectile(const Stack& stack);
    void Fertilise(const Stack& dye);
    void Kindle(const Stack& flint);
    void PrimeTNT(const Stack& stack);
    void Hatch(const Stack& egg);
    void Shear(const Stack& shears);

    BlockData Front() const { return CellOf(FacePoint()); }
    bool IsFrontOpen() const;
    void SetFront(const BlockData& cell) const;
    EntityData RecordInFront(ItemId item) const;
    // Into a free slot, or else in front of it.
    void GiveBack(ItemId id);
};

}  // namespace Vantor::Cubora
