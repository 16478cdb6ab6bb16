#pragma once

#include <cstdint>
#include <memory>

#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class Item;

class ItemFrame : public BaseTileEntity {
public:
    // Null for an empty frame.
    virtual std::shared_ptr<Cubora::Item> Item() const = 0;
    // Frames a copy of one piece.
    virtual void SetItem(const Cubora::Item* item) = 0;
    // In eighths of a turn, 0 to 7.
    virtual uint8_t ItemRotation() const = 0;
    virtual void SetItemRotation(uint8_t rotation, bool updateChanges) = 0;
};

}  // namespace Vantor::Cubora
