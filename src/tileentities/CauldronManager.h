#pragma once

#include "tileentities/Cauldron.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

class CauldronManager : public KindManager<Cauldron> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<Cauldron> Create(const NewEntity& wanted) override;
};

}  // namespace Vantor::Cubora
