/*
 * Ties a torch's flame to its registration: shown when the torch is registered, removed when it is
 * unregistered.
 */
#pragma once
#include "tileentities/KindManager.h"
#include "tileentities/Torch.h"

namespace Vantor::Cubora {

class TorchManager : public KindManager<Torch> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<Torch> Create(const NewEntity& wanted) override;
    void OnRegistered(Torch& torch, Vector3iD) override { torch.ShowFlame(); }
    void OnUnregistered(Torch&, Vector3iD place) override;
};

}  // namespace Vantor::Cubora
