#pragma once

#include <optional>

#include "items/projectiles/BaseProjectile.h"

namespace Vantor::Cubora {

class ClientPlayerController;

// The unseen carrier of a riptide throw: it drags the local player along while the way ahead is free.
class Cannonrider : public BaseProjectile {
public:
    Cannonrider(IServiceLocator& container, Vector3 pos, const Item& item, int16_t age = 0);

protected:
    Engine::Ref<Cubora::ItemGO> GetItemGo() override;
    void SetItemGoPosition(Vector3 position) override;
    bool CheckIfNeedToBeDisposedWhenFinished(const VoxelPtr&) const override { return true; }
    void OnFlyFinished(bool, Entity*, Vector3i) override { Dispose(); }

private:
    // Null once the player has let go.
    Engine::Ref<ClientPlayerController> _player;
    std::optional<Vector3> _previousValidTeleportPos;
};

}  // namespace Vantor::Cubora
