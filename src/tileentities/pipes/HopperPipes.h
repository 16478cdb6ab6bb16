#pragma once
#include "shared/types/Direction.h"
#include "tileentities/BrewingStand.h"
#include "tileentities/Chest.h"
#include "tileentities/Dropper.h"
#include "tileentities/Furnace.h"
#include "tileentities/pipes/IHopperPipe.h"

namespace Vantor::Cubora {

// Doesn't keep its target: two hoppers may be connected to each other.
template <class Kind>
class PipeTo : public IHopperPipe {
public:
    explicit PipeTo(const std::shared_ptr<Kind>& target) : _target(target) {}

    Vector3i WorldPos() const final { return Target()->WorldPos(); }
    bool IsConnected() const final {
        const auto target = _target.lock();
        return target && target->IsInPlay();
    }

protected:
    // Throws when it is gone.
    std::shared_ptr<Kind> Target() const { return std::shared_ptr<Kind>(_target); }

private:
    std::weak_ptr<Kind> _target;
};

// To a dropper, a dispenser or a hopper.
class ContainerPipe : public PipeTo<Cubora::Dropper> {
public:
    ContainerPipe(const std::shared_ptr<Cubora::Dropper>& container, bool canGetItems)
        : PipeTo(container), _canGetItems(canGetItems) {}

    std::shared_ptr<Cubora::Dropper> Dropper() const { return Target(); }  // spare
    void RemoveItem(const Item& item) override { Target()->RemoveItem(item, 1); }
    std::shared_ptr<Item> GetItem() const override;
    bool AddItem(std::shared_ptr<Item> it) override;
    bool CanGetItems() const override { return _canGetItems; }

private:
    bool _canGetItems;
};

// To both halves, the primary first.
class ChestPipe : public PipeTo<Cubora::Chest> {
public:
    using PipeTo::PipeTo;

    std::shared_ptr<Cubora::Chest> Chest() const { return Target(); }  // spare
    void RemoveItem(const Item& item) override;
    std::shared_ptr<Item> GetItem() const override;
    bool AddItem(std::shared_ptr<Item> it) override;

private:
    // Null when both are empty.
    std::shared_ptr<Cubora::Chest> FirstFilledHalf() const;
};

// Ingredients go in from above and fuel from the sides; what is left of the fuel and the product come out.
class FurnacePipe : public PipeTo<Furnace> {
public:
    FurnacePipe(const std::shared_ptr<Furnace>& furnace, Direction hopperFace)
        : PipeTo(furnace), _down(hopperFace == Direction::Down) {}

    void RemoveItem(const Item& item) override;
    std::shared_ptr<Item> GetItem() const override;
    bool AddItem(std::shared_ptr<Item> it) override;

private:
    bool _down;
};

// The ingredient goes in from above and bottles from the sides; only bottles come out.
class BrewingPipe : public PipeTo<BrewingStand> {
public:
    BrewingPipe(const std::shared_ptr<BrewingStand>& stand, Direction hopperFace)
        : PipeTo(stand), _down(hopperFace == Direction::Down) {}

    void RemoveItem(const Item& item) override;
    std::shared_ptr<Item> GetItem() const override;
    bool AddItem(std::shared_ptr<Item> it) override;

    // The ingredient may be missing.
    static bool CanPlaceBottle(const Item& bottle, const Item* ingridient);

private:
    bool _down;
};

}  // namespace Vantor::Cubora
