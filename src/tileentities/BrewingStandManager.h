#pragma once

#include "tileentities/BrewingStand.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

class BrewingStandManager : public KindManager<BrewingStand> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<BrewingStand> Create(const NewEntity& wanted) override;
};

}  // namespace Vantor::Cubora
