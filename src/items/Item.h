#pragma once

#include <memory>

#include "items/ItemProperties.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// A stack of one kind of item, wherever it is: in a slot, in a hand, in the world, or as the catalogue's template.
class Item {
public:
    Item(int stackCount, Orbweave::ItemId itemId, uint8_t decorId, int maxStackCount)
        : _stackCount(stackCount), _itemId(itemId), _decorId(decorId), _maxStackCount(maxStackCount) {}

    Orbweave::ItemId ItemId() const { return _itemId; }
    uint8_t DecorId() const { return _decorId; }
    int StackCount() const { return _stackCount; }
    void SetStackCount(int value) { _stackCount = value; }
    int MaxStackCount() const { return _maxStackCount; }
    const Cubora::ItemProperties& ItemProperties() const { return _itemProperties; }
    Cubora::ItemProperties& ItemProperties() { return _itemProperties; }

    std::shared_ptr<Item> Clone() const { return std::make_shared<Item>(*this); }

private:
    int _stackCount;
    Orbweave::ItemId _itemId;
    uint8_t _decorId;
    int _maxStackCount;
    Cubora::ItemProperties _itemProperties;
};

}  // namespace Vantor::Cubora
