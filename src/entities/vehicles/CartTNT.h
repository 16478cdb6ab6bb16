#pragma once

#include <string>

#include "entities/vehicles/CargoCart.h"

namespace Vantor::Cubora {

// Goes off some seconds after it is lit, or at once in a crash; but never in worlds of a server.
class CartTNT : public CargoCart {
public:
    static constexpr int NotPrimed = -1;

    explicit CartTNT(IServiceLocator* container) : CargoCart(container, EntityId::CartTNT) {}

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) override;
    void OnTick(int64_t tick) override;
    bool ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Cubora::Entity* who) override;

    // The ticks that are left.
    int Fuse() const { return AdditionalData.at(0); }

protected:
    UIElement GetUsableActionCore(Item* item, IPlayerController& player) override;
    void DoUsableActionCore(Item* item, IPlayerController& player) override;
    void OnDead() override;

private:
    bool IsLive() const;
    bool IsLitBy(const Item* item) const;
    void SetFuse(int ticks);
    void Prime();
    void BurnFuse();
    // The faster it was, the harder.
    void Explode(float speed);

    std::string _ownerId;  // may be empty
    // Ticks since it went off; none before.
    std::optional<int> _sinceBlast;
};

}  // namespace Vantor::Cubora
