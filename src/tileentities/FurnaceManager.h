#pragma once

#include "tileentities/Furnace.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

class FurnaceManager : public KindManager<Furnace> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<Furnace> Create(const NewEntity& wanted) override;
};

}  // namespace Vantor::Cubora
