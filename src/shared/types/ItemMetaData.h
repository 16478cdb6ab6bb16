#pragma once

#include "shared/types/ItemData.h"
#include "shared/types/ItemMetaDataType.h"

namespace Vantor::Orbweave {

// Extra data of an item stack's kind.
class ItemMetaData {
public:
    virtual ~ItemMetaData() = default;
    virtual ItemMetaDataType Type() const = 0;

    // This record as a T, null when it is none.
    template <class T>
    T* OfType() {
        return dynamic_cast<T*>(this);
    }
};

class CrossbowItemMetaData : public ItemMetaData {
public:
    ItemMetaDataType Type() const override { return ItemMetaDataType::CrossbowProjectile; }

    ItemData Projectile;  // the loaded one
};

}  // namespace Vantor::Orbweave
