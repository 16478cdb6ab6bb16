#pragma once

#include "tileentities/Dispenser.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

class DispenserManager : public KindManager<Dispenser> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<Dispenser> Create(const NewEntity& wanted) override;
};

}  // namespace Vantor::Cubora
