#pragma once

#include <memory>

#include "entities/vehicles/CargoCart.h"

namespace Vantor::Cubora {

class Chest;
class HopperInCart;
class IHopperPipe;
class ItemContainer;

// Carries a container, which the hoppers that it passes fill and empty.
class ContainerCart : public CargoCart {
public:
    void GetEntityData(EntityData& entityData) const override;
    using CargoCart::GetEntityData;
    void OnUpdate() override;
    void Dispose() override;

protected:
    using CargoCart::CargoCart;

    // The container takes over what the record holds.
    void Load(std::shared_ptr<ItemContainer> cargo, std::shared_ptr<IHopperPipe> pipe, const EntityData& entityData);
    // Null when the player can't open it.
    ClientPlayerController* UserOf(IPlayerController& player) const;

    UIElement GetUsableActionCore(Item* item, IPlayerController& player) override;
    RedstoneActivationData GetActivationData(bool on) const override;
    void DoDeathDrop(bool isBurning) override;

private:
    void ConnectHoppers(const std::shared_ptr<IHopperPipe>& pipe);
    void OnChange();

    std::shared_ptr<ItemContainer> _cargo;
    std::shared_ptr<IHopperPipe> _pipe;
};

class CartChest : public ContainerCart {
public:
    explicit CartChest(IServiceLocator* container) : ContainerCart(container, EntityId::CartChest) {}

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) override;
    const std::shared_ptr<Cubora::Chest>& Chest() const { return _chest; }

protected:
    void DoUsableActionCore(Item* item, IPlayerController& player) override;

private:
    std::shared_ptr<Cubora::Chest> _chest;
};

// Fills itself from containers above it and from what lies near, unless an activator rail locks it.
class CartHopper : public ContainerCart {
public:
    explicit CartHopper(IServiceLocator* container) : ContainerCart(container, EntityId::CartHopper) {}

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) override;
    void OnUpdate() override;
    const std::shared_ptr<HopperInCart>& Dropper() const { return _hopper; }

protected:
    void DoUsableActionCore(Item* item, IPlayerController& player) override;

private:
    std::shared_ptr<HopperInCart> _hopper;
    int64_t _frames = 0;  // the hopper's clock
};

}  // namespace Vantor::Cubora
