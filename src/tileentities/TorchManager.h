#pragma once

#include "tileentities/KindManager.h"
#include "tileentities/Torch.h"

namespace Vantor::Cubora {

class TorchManager : public KindManager<Torch> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<Torch> Create(const NewEntity& wanted) override;
};

}  // namespace Vantor::Cubora
