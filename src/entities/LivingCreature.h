#pragma once

#include <memory>
#include <unordered_map>
#include <unordered_set>

#include "engine/core/Routine.h"
#include "entities/DamageableEntity.h"
#include "entities/LeadData.h"
#include "entities/ai/ICreatureController.h"
#include "entities/movement/Headway.h"
#include "shared/types/AnimantionType.h"
#include "shared/types/ExhaustionType.h"
#include "shared/types/PotionType.h"

namespace Engine {
class LineRenderer;
}

namespace Vantor::Cubora {

class EffectManager;
class Particle;

// Everything that lives: animals, monsters, traders and the players' bodies. What tells the kinds apart is their
// brains, to which the creature leaves most decisions.
class LivingCreature : public DamageableEntity {
public:
    using LeadData = Cubora::LeadData;
    static constexpr Engine::Seconds BlinkOnHitTime{0.5f};
    static constexpr int16_t IN_LOVE_DELIMITER = 10000, ADULT_DELIMITER = 0;

    explicit LivingCreature(IServiceLocator* container = nullptr, EntityId id = EntityId::NotSet);
    ~LivingCreature() override;

    // Its brains; they are bound before Init.
    ICreatureController* Controller() const { return _controller.get(); }
    void SetController(std::unique_ptr<ICreatureController> controller);

    // --- Life
    // For a player's body, which has no record.
    void Init();  // spare
    // It always finishes by itself, whatever the options say.
    void Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) override;
    void InitView() override;
    bool CheckSkipTick() override;
    void OnTick(int64_t tick) override;
    void OnUpdate() override;
    void GetEntityData(EntityData& entityData) const override;
    using Entity::GetEntityData;
    void ShowRecord(const EntityData& entityData) override;
    void Dispose() override;
    void OnPutToPool() override;
    void OnEjectedGame() override;
    // A player entered another cell: a monster that is far away and unseen goes.
    void OnPlayerWorldPosChange() { DespawnWhenFar(); }

    // --- Health and effects
    IEffectManager* Effects() const override;
    float MaxHealth() const override { return Brains().MaxHealth(); }
    // Not to the dead.
    void RestoreHealth(float health);
    bool ProduceImpact(float damage, Engine::Vector3 dir, Item* item, DamageType damageType, Entity* who) override;
    bool IsFireresistant() const override;
    bool HasImmunity(PotionType type) const;
    virtual void IncreaseExhaustion(ExhaustionType type) {}
    void InvisiblityChanged() { InvisiblityChangedCore(); }
    // The brains keep these.
    DamageType LastHitType = DamageType::None;
    static constexpr float NeverHit = -1e6f;
    float LastPlayerHitTime = NeverHit;  // engine seconds

    // --- Age and love. The counter is below 0 for a child, above IN_LOVE_DELIMITER in love, and between them while the
    // creature rests from breeding; each tick brings it nearer to 0.
    int16_t AgeLove() const { return _ageLove; }
    void SetAgeLove(int16_t value) { _ageLove = value; }
    bool IsAdult() const { return _ageLove >= ADULT_DELIMITER; }
    bool IsInLove() const { return _ageLove > IN_LOVE_DELIMITER; }
    void EnableLoveMode();
    // Only shows the hearts again.
    void ReactivateLoveMode();
    void DisableLoveMode();
    void MakeBreeded();

    // --- Owner and enemies
    std::string OwnerId;
    bool HasOwner() const { return !OwnerId.empty(); }
    virtual bool NeedSaveWithPlayer(const std::string& playerId) { return Brains().NeedSaveWithPlayer(playerId); }
    // Who takes whom for an enemy.
    static inline std::unordered_map<const LivingCreature*, std::unordered_set<const LivingCreature*>> EnemyTable;
    // Of each other; nothing for none.
    void AddEnemy(LivingCreature* other);
    bool IsEnemy(const LivingCreature* other) const;
    void ClearEnemyData();
    // Whether the two touch, or no block stands between them within the distance of a chase.
    bool CanReachTarget(const LivingCreature& target) const;

    // --- Steering; each is one frame's move.
    struct Steering {
        bool needRun = false;
        bool needConfirm = false;  // the brains are asked before the step is taken
        float rotationLerp = 1;
    };
    void MoveOnTarget(Engine::Vector3 finalPosition, Steering steering);
    void MoveOnTarget(Vector3i finalPosition, Steering steering);
    void Move(Engine::Vector2 moveInput, bool needRun);
    void MoveIdle();
    // Puts the creature and its view there.
    void SetTransform(Engine::Vector3 pos);
    virtual void Push(float value, Engine::Vector3 dir) { Propel(dir, value); }
    float RunSpeedUp() const override;
    void EnableFly(bool enable) override { Brains().EnableFly(enable); }
    virtual bool CanSoar() const { return Brains().CanSoar(); }
    bool ForceMoveTo(Vector3i& pos, bool need) { return Brains().ForceMoveTo(pos, need); }
    bool CheckChunkForPath(Cubora::Chunk* chunk, bool need) { return Brains().CheckChunkForPath(chunk, need); }
    // Whether the host's creature runs.
    bool NetNeedRun = false;

    void Moved(Engine::Vector3 pos, bool isNewVoxelPosition) override;
    void GroundedChanged() override;
    void OnVoxelPositionChanged(Vector3i pos) override;
    void OnEntityPositionUpdated(Vector3i pos, LivingCreature& entity) override;

    // --- Riding
    void SetVehicle(IVehicle* vehicle) override;
    bool HasPlayerDriver() const override { return Brains().HasPlayerDriver(); }
    // The old one and the new one.
    Engine::Event<IVehicle*, IVehicle*> VehicleChanged;

    // --- The lead. Null while the creature is on none.
    std::shared_ptr<LeadData> LeadKnot;
    bool CanLeash(const IPlayerController& player) const;
    void CreateLeadLine();
    void UpdateLeadLine();
    // Any thread; it happens on the main one. `drop` leaves the lead on the ground.
    virtual void RemoveLeadLine(bool drop);

    // --- What is seen and heard of it
    Engine::Animator* Animator() const;
    virtual void PlayAnimation(AnimantionType type);
    bool IsRunAnimationExist() const { return Brains().IsRunAnimationExist(); }
    Engine::Box BoundBoxHead() const override { return Brains().BoundBoxHead(); }
    bool IsAlwaysVisible() const override { return Brains().IsAlwaysVisible(); }
    void OnBecameVisible() override;
    void OnViewTransformUpdated() override;
    void SetMeshRendererVisibility(bool value, EntityGo* view, bool first) override;
    void SetLight(const ModelLight& light) override;
    Engine::Vector3 FireParticleShift() const override;
    Engine::Vector3 FireParticleSizeSpeedLifetime() const override;
    void PlayHurtSound(const Engine::Ref<Engine::AudioClip>& clip, bool isBaby) override;

protected:
    virtual void OnVehicleChanged() { Brains().VehicleChanged(); }
    virtual void InvisiblityChangedCore();
    UIElement GetUsableActionCore(Item* item, IPlayerController& player) override;
    void DoUsableActionCore(Item* item, IPlayerController& player) override;
    void CheckAnimation() override;

    void RaiseInWaterStateChanged(InLiquidState state) override;
    void RaiseFireStateChangedEvent(FireState state) override;
    void RaiseInLavaStateChanged(InLiquidState state) override;
    void RaiseNearCactusStateChangedEvent(bool state) override;
    void RaiseSuffocatingStateChangedEvent(bool state) override;

private:
    ICreatureController& Brains() const { return Engine::Need(_controller.get()); }
    void RestorePotions(const EntityData& entityData);
    void Vanish();
    bool DespawnWhenFar();
    void AgeOneTick();
    void GrowUp();
    void BecomeTrader();
    void StopHearts();

    bool SteerVehicle();
    void Step(bool needConfirm);
    void SendMoveCreatureEvent(Engine::Vector3 target, bool needRun);
    void TrampleFarmland();

    // True when the lead moved the creature.
    bool CheckLead();
    bool FollowLead();
    void Leash(Item& lead, IPlayerController& player);
    void Unleash(IPlayerController& player);
    void TakeLeadOff(bool drop);

    std::unique_ptr<ICreatureController> _controller;
    std::unique_ptr<EffectManager> _effects;
    int16_t _ageLove = 0;
    Engine::Ref<Particle> _loveParticle;
    bool _moveInFrame = false;
    Headway _headway{0.5f, 2};  // less than guests bear, who then put their copy where it wants to go

    bool _canDespawnOnBigDistance = false, _playerIsNear = false;
    int _playerAbsenceTime = 0;  // ticks

    Engine::Ref<Engine::LineRenderer> _leadLine;
    bool _followsLead = false;
    std::atomic<bool> _isLeadComingOff{false};
};

}  // namespace Vantor::Cubora
