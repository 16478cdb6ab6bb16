#pragma once
#include <memory>
#include <vector>
#include "entities/LivingCreature.h"
#include "entities/views/CellLight.h"
#include "world/storage/SurroundingBlock.h"

namespace Vantor::Cubora {

class ClientPlayerController;
class IPlayerController;
class Particle;
class PlayerGo;

enum class JumpButtonState { Idle = 0, JumpPressed = 1, JumpReleased = 2 };

// The body through which the world meets a player. It moves in every frame as it is told to, and leaves health and
// hunger to the player. Main thread.
class PlayerMob : public LivingCreature {
public:
    using Vector2 = Engine::Vector2;
    using Vector3 = Engine::Vector3;
    static constexpr int64_t AttackCooldown = 10;  // ticks

    PlayerMob(IPlayerController* owner, IServiceLocator* container);
    ~PlayerMob() override;
    // With a copy of the model, which carries a PlayerGo; the body starts to move once the world is built.
    virtual void Init(const Engine::Ref<Engine::SceneObject>& model);
    using LivingCreature::Init;
    void OnEjectedGame() override;

    // Whose body it is, and the same where that is the local player.
    IPlayerController* const PlayerController;
    Cubora::ClientPlayerController* const ClientPlayerController;
    // Null before Init.
    const Engine::Ref<Cubora::PlayerGo>& PlayerGo() const { return _playerGo; }

    // --- Commands; a vehicle takes them over.
    // x sideways, y forward; only the direction counts.
    void Move(Vector2 input);
    // It lets go by itself two frames later.
    void Jump();
    void JumpRelease();
    JumpButtonState JumpState() const { return _jumpState; }
    void MoveVertical(float dir) override;
    void EnableFly(bool enable) override;
    void EnableRun(bool enable);
    float RunSpeedUp() const override { return _runSpeedUp; }
    void SetRunSpeedUp(float value) override { _runSpeedUp = value; }
    void SetVehicle(IVehicle* vehicle) override;
    bool IsBoatDriving() const;

    // The cells near a ray, until the next call.
    const std::vector<SurroundingBlock>& GetDigBlocks(const Engine::Ray& ray, float dist);

    // --- Life and death
    float MaxHealth() const override { return 20; }
    float CurHealth() const override;
    void SetCurHealth(float value) override;
    void RestoreHealth(float health);  // spare
    // The player decides what comes of it; always false.
    bool ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) override;
    void IncreaseExhaustion(ExhaustionType type) override;
    void Push(float value, Vector3 dir) override;
    void ResetFireState() { SetInFire(FireState::None); }
    void ResetDamageFromFalling() { DamageController().ResetDamageFromFalling(); }
    void ResetParameters() override;
    virtual void OnDeath();
    virtual void OnResurrect();
    void PlayDeathAnimation();
    bool IsDeathAnimPlaying() const { return _isDeathAnimPlaying; }
    Engine::Event<> DeathAnimPlayingFinished;

    // --- Light. A torch or lantern in the hand lights what is around it.
    const std::shared_ptr<Item>& ItemInHand() const { return _itemInHand; }
    void SetItemInHand(std::shared_ptr<Item> item);
    bool DynamicLightEnabled() const { return _dynamicLightEnabled; }
    uint8_t CurrentLightLevel() const override { return _dynamicLightEnabled ? 255 : _lastLight.Level; }
    // From the cell of the head.
    void SetLight();
    void SetLight(const ModelLight& light) override;
    ModelLight GetHeadActualLight() const;

    // --- For the entity model
    void OnUpdate() override;
    void OnTick(int64_t tick) override;
    void OnEntityPositionUpdated(Vector3i pos, LivingCreature& entity) override {}
    void OnVoxelPositionChanged(Vector3i pos) override;
    void GroundedChanged() override;
    void LandedFromHighAltitude() override;
    void PlayAnimation(AnimantionType type) override {}

protected:
    void CreateCuller() override {}
    void DisposeCuller() override {}
    bool CheckSplashParticles() override;
    void ProgressStepCycle() override;
    void RaiseInWaterStateChanged(InLiquidState state) override;
    void RaiseFireStateChangedEvent(FireState state) override;
    void OnVehicleChanged() override;
    void InvisiblityChangedCore() override;

    // The part of Init that all kinds of body share.
    void InitBody(const Engine::Ref<Engine::SceneObject>& model, float viewHeight);
    // The view has started.
    virtual void OnStart();
    void RunFrames(bool run);
    void RunTicks(bool run);

private:
    void StartLiving();
    void CorrectStartPosition();
    void PushCarts(Vector2 input);
    void AdvanceJumpButton();
    bool IsHeldStill() const;
    void ShowMove(Vector3 input);
    void OnDeathAnimFinished();

    bool HeldItemShines();
    void UpdateDynamicLight();
    void ShowLight();

    Engine::Ref<Cubora::PlayerGo> _playerGo;
    // Raised by a task and by the view, which may both outlive the body.
    Engine::Event<> _start, _deathAnimEnd;
    JumpButtonState _jumpState = JumpButtonState::Idle;
    float _runSpeedUp = 1;
    bool _isDeathAnimPlaying = false;
    std::vector<SurroundingBlock> _digBlocks;

    std::shared_ptr<Item> _itemInHand;
    bool _dynamicLightEnabled = false;
    float _torchDelay = 0;  // seconds that a torch burns on in a liquid
    ModelLight _lastLight;

    float _stepSoundLastTime = 0;
    bool _wasInWaterCell = false, _isInWaterCell = false;  // of the cell below the head
    Engine::Ref<Particle> _lastBubbleParticle;
};

}  // namespace Vantor::Cubora
