/*
 * Builds the item frame for a cell when KindManager asks for one; finding, registering and
 * removing are inherited.
 */
#pragma once

#include "tileentities/ItemFrame.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

class ItemFrameManager : public KindManager<ItemFrame> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<ItemFrame> Create(const NewEntity& wanted) override {
        return std::make_shared<ItemFrame>(*Container, wanted.Place.Pos, wanted.Cell);
    }
};

}  // namespace Vantor::Cubora
