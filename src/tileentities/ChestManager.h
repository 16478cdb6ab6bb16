#pragma once

#include "tileentities/Chest.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

class ChestManager : public KindManager<Chest> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<Chest> Create(const NewEntity& wanted) override;
};

}  // namespace Vantor::Cubora
