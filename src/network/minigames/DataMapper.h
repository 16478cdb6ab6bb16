#pragma once
#include <memory>

#include "shared/types/ItemData.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Item;

// Between the game's own types and the records that are stored and sent.
class DataMapper {
public:
    // No item and the empty slot stand for each other.
    static ItemData Convert(const Item* item);
    static std::shared_ptr<Item> Convert(const ItemData& data);
};

}  // namespace Vantor::Cubora
