#pragma once

#include <map>
#include <span>

#include "items/ItemSet.h"

namespace Vantor::Cubora {

// The table behind ItemSet: it makes all templates and keeps them by what they are looked up with.
class ItemCatalogue {
public:
    using Template = ItemSet::Template;
    using Templates = ItemSet::Templates;

    ItemCatalogue();

    Templates All;
    Templates Food, Equipment, Decoration, Blocks, Other, Mechanisms;

    // Kinds with one template for every decor.
    std::map<ItemId, Template> Singles;
    // By decor.
    std::map<ItemId, Templates> Families;
    // Bottles without an effect, by kind and decor; bottles and arrows with one also by level, some of which are null.
    std::map<std::pair<ItemId, uint8_t>, Template> PlainPotions;
    std::map<std::pair<ItemId, uint8_t>, Templates> Potions;
    // From level 1 on.
    std::map<EnchantmentType, Templates> Books;

    struct Row;

private:
    // Into no list when it is null.
    void Add(std::span<const Row> rows, Templates* list);
    Template Keep(Template item, Templates* list);
    void AddGear();
    void AddPotions();
    void AddBooks();
};

}  // namespace Vantor::Cubora
