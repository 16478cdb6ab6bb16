#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "player/avatar/PlayerMob.h"

namespace Vantor::Cubora {

// A body that isn't steered from this device; every camera sees it.
class UnsteeredPlayerMob : public PlayerMob {
public:
    using PlayerMob::Init;
    using PlayerMob::PlayerMob;
    void Init(const Engine::Ref<Engine::SceneObject>& model) override;
};

// It only stands there, in the light of its place.
class DummyPlayerMob : public UnsteeredPlayerMob {
public:
    using UnsteeredPlayerMob::UnsteeredPlayerMob;
    void OnUpdate() override { SetLight(); }
    bool ProduceImpact(float, Vector3, Item*, DamageType, Entity*) override { return false; }

protected:
    void OnStart() override { RunFrames(true); }
};

// It falls and gets hurt, but its commands do nothing.
class ServerPlayerMob : public UnsteeredPlayerMob {
public:
    using UnsteeredPlayerMob::UnsteeredPlayerMob;
    void OnMove(Vector2 dir) {}
    void Jump(bool jump) {}
    void EnableFly(bool enable) override {}
    void OnDeath() override;
    void OnResurrect() override;

protected:
    void OnStart() override;
};

}  // namespace Vantor::Cubora
