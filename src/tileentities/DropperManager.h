#pragma once

#include "tileentities/Dropper.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

class DropperManager : public KindManager<Dropper> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<Dropper> Create(const NewEntity& wanted) override;
};

}  // namespace Vantor::Cubora
