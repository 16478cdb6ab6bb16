/*
 * Supplies its base class with crafting tables, which need nothing but their position because they
 * hold no items.
 */
#pragma once

#include "tileentities/CraftingTable.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

class CraftingTableManager : public KindManager<CraftingTable> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<CraftingTable> Create(const NewEntity& wanted) override {
        return std::make_shared<CraftingTable>(wanted.Place.Pos);
    }
};

}  // namespace Vantor::Cubora
