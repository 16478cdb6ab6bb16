#pragma once

#include "tileentities/Hopper.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

class HopperManager : public KindManager<Hopper> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<Hopper> Create(const NewEntity& wanted) override;
};

}  // namespace Vantor::Cubora
