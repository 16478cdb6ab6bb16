#pragma once
#include "frame/records/FixedConstants.h"
#include "shared/types/Direction.h"
#include "tileentities/ItemContainer.h"

namespace Vantor::Cubora {

enum class UIElement : int32_t;

// Nine slots, of which a signal sends one item out through its face. Dispensers and hoppers build on it.
class Dropper : public ItemContainer {
public:
    using ItemContainer::ItemContainer;

    Direction FaceDirection() const { return _faceDirection; }
    void SetFaceDirection(Direction direction) { _faceDirection = direction; }
    void UpdateData(const BlockData& cell) override { SetFaceDirection(cell.FaceDirection()); }
    // The cell in front.
    Vector3i FacePoint() const;
    // What its panel calls it.
    virtual UIElement DefaultUIElement() const;

    // --- Its slots
    int Size() const override { return Constants::DROPPER_SIZE; }
    // From the player's backpack, and into it; what finds no room stays.
    void PutToDropper(IPlayerController& player, const Item& item, int count);
    void CheckItem(IPlayerController& player, const Item& item, int count);

    // One item of any of its stacks goes into the container in front, or else into the world.
    virtual void Eject();

protected:
    // Null when there is nothing to send out, or nowhere to send it.
    Stack SelectItem() const;
    // A copy of one of them leaves; the stack stays as it is.
    void EjectItem(const Item& stack);
    // The stack loses one item, if it is still here. The level stays.
    void DecreaseItemCount(const Stack& stack);

private:
    void UpdateLevel() override;

    Direction _faceDirection = Direction::South;
};

}  // namespace Vantor::Cubora
