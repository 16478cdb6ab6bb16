#pragma once

#include <cstdint>
#include <memory>

#include "entities/Entity.h"
#include "shared/types/ColorId.h"
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

// By the gunpowder in it.
NAMED_ENUM(RocketType, int32_t, LightWeight, MediumWeight, HeavyWeight)

// A firework on its way up.
class Rocket : public Entity {
public:
    // Each type comes plain and in sixteen colours.
    static constexpr uint8_t RocketColors = 17;
    static constexpr RocketType DecorToType(uint8_t decorId) {
        if (decorId < RocketColors) return RocketType::LightWeight;
        return decorId < 2 * RocketColors ? RocketType::MediumWeight : RocketType::HeavyWeight;
    }
    // False, and white, for a plain one.
    static constexpr bool RocketDecorToColorId(uint8_t rocketDecorId, ColorId& colorId) {
        const int dye = rocketDecorId % RocketColors - 1;
        colorId = static_cast<ColorId>(dye < 0 ? 0 : dye);
        return dye >= 0;
    }

    static constexpr int AttackDamage(RocketType type) { return 3 + static_cast<int>(type); }
    static constexpr float BlastRad(RocketType) { return 2; }

    explicit Rocket(IServiceLocator* container);

    // The record has its decor as additional data, and as vectors its direction and perhaps its exact start.
    void Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) override;
    void GetEntityData(EntityData& entityData) const override;
    using Entity::GetEntityData;
    void OnTick(int64_t tick) override;
    void OnUpdate() override;
    void Moved(Engine::Vector3, bool) override {}
    bool IsAlwaysVisible() const override { return true; }

    RocketType Type() const { return DecorToType(_itemDecorId); }
    // A plain one just ends.
    void Explode();
    // Once its sparks have died down, when the rocket itself is long gone.
    Engine::Event<>& ExplosionFinished() { return *_explosionFinished; }

private:
    void InitRocket(uint8_t itemDecorId, Engine::Vector3 direction);
    // Across its way.
    Engine::Vector3 Wobble() const;
    void HurtBystanders();

    uint8_t _itemDecorId = 0;
    Engine::Vector3 _dir;
    int _curLifeTime = 0;  // ticks
    float _speed = 0, _wobblePhase = 0;
    std::shared_ptr<Engine::Event<>> _explosionFinished = std::make_shared<Engine::Event<>>();
};

}  // namespace Vantor::Cubora
