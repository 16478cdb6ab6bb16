#pragma once

#include "tileentities/Campfire.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

class CampfireManager : public KindManager<Campfire> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<Campfire> Create(const NewEntity& wanted) override;
};

}  // namespace Vantor::Cubora
