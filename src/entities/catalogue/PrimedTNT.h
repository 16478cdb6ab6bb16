#pragma once

#include <string>

#include "entities/Entity.h"

namespace Vantor::Cubora {

// A block of TNT whose fuse burns. The ticks that are left are its additional data.
class PrimedTNT : public Entity {
public:
    static constexpr uint8_t EXPLOSION_POWER = 4, DEFAULT_FUSE_TIME = 0;

    explicit PrimedTNT(IServiceLocator* container);

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) override;
    void OnTick(int64_t tick) override;
    void OnUpdate() override;
    void Moved(Engine::Vector3 pos, bool isNewVoxelPosition) override;
    // Blasts push it; nothing harms it.
    bool ProduceImpact(float damage, Engine::Vector3 dir, Item* item, DamageType damageType, Entity* who) override;

    Engine::Box BoundBox() const override { return {{}, Engine::Vector3::One * 0.5f}; }
    bool IsAlwaysVisible() const override { return true; }
    // It glows by itself.
    void SetLight(const ModelLight&) override {}

protected:
    void Flash();

private:
    void Explode();

    std::string _ownerId;  // who lit it; may be empty
    uint8_t _ticksCounter = 0;
};

// The same as a guest sees it: the host's decides.
class PrimedTNTDummy : public PrimedTNT {
public:
    explicit PrimedTNTDummy(IServiceLocator* container) : PrimedTNT(container) {}

    void ShowTick() override { Flash(); }
    bool ProduceImpact(float, Engine::Vector3, Item*, DamageType, Entity*) override { return false; }
};

}  // namespace Vantor::Cubora
