#pragma once

#include <array>

#include "common/pools/Pooled.h"
#include "entities/LivingCreature.h"
#include "entities/ai/CreatureAction.h"
#include "entities/ai/HazardKind.h"
#include "frame/tasks/TaskContainer.h"

namespace Vantor::Cubora {

// Decides what a creature does, by running one action at a time. This is what all kinds share: they roam, flee, fight
// back, follow, breed and die; a kind overrides what it does otherwise, and is listed in EntityModels.cpp. Brains are
// pooled with their creature: what belongs to one life is set in Init. Main thread.
class CreatureBrains : public ICreatureController, public IMovable, public Engine::Subscriber {
public:
    using Vector3 = Engine::Vector3;

    // In blocks.
    static constexpr int FULL_WATER_DEPTH = 3;  // spare
    // Seconds that a blow waits for the model to swing.
    static constexpr float AttackTimeTimeout = 2;

    // Each hit that a creature survives: the player who dealt it or null, its type, the damage, and the victim.
    static inline Engine::Event<IPlayerController*, DamageType, float, LivingCreature&> GlobalHitEvent;
    // When the world is left.
    static void Clear() { GlobalHitEvent.Clear(); }

    explicit CreatureBrains(IServiceLocator* container);
    ~CreatureBrains() override;

    IServiceLocator* const Container;

    // --- Its creature. All but the first two throw without one.

    LivingCreature* Creature() const final { return _creature; }
    void SetCreature(LivingCreature* creature) final { _creature = creature; }
    LivingCreature& Body() const { return Engine::Need(_creature); }
    // Null for a creature with other brains, or none.
    static CreatureBrains* Of(const Entity* entity);

    EntityId Id() const { return Body().Id(); }
    const CreatureInfo& Info() const { return Body().Info(); }
    EntityGo* View() const { return Body().View(); }
    Engine::Animator* Animator() const { return Body().Animator(); }
    Cubora::Chunk* Chunk() const { return Body().Chunk(); }
    Cubora::MovementController& MovementController() const { return Body().MovementController(); }
    Vector3 Position() const final { return Body().Position(); }
    void SetPosition(Vector3 position) { Body().SetPosition(position); }
    Vector3i VoxelPosition() const { return Body().VoxelPosition(); }
    float CurHealth() const { return Body().CurHealth(); }
    void SetCurHealth(float value) { Body().SetCurHealth(value); }
    bool IsDead() const { return CurHealth() <= 0; }
    IVehicle* Vehicle() const { return Body().Vehicle(); }
    void SetVehicle(IVehicle* vehicle) { Body().SetVehicle(vehicle); }  // spare
    bool HasOwner() const { return Body().HasOwner(); }
    const std::string& OwnerId() const { return Body().OwnerId; }
    std::vector<int32_t>& AdditionalData() const { return Body().AdditionalData; }
    void RaiseAdditionalDataChanged() { Body().RaiseAdditionalDataChanged(); }

    static constexpr int16_t AdultDelimiter = LivingCreature::ADULT_DELIMITER;
    int16_t AgeLove() const { return Body().AgeLove(); }
    void SetAgeLove(int16_t value) { Body().SetAgeLove(value); }
    virtual bool IsAdult() const { return Body().IsAdult(); }
    bool IsInLove() const { return Body().IsInLove(); }
    void EnableLoveMode() { Body().EnableLoveMode(); }

    // --- What the kind is like

    bool HasPlayerDriver() const override { return false; }
    float RunSpeedUp() const override { return 1; }
    bool IsAlwaysVisible() const override { return false; }
    float MaxHealth() const override;
    virtual int GetArmor() const;
    Engine::Box BoundBox() const final { return _boundBox; }
    Engine::Box BoundBoxHead() const override { return {}; }
    bool IsRunAnimationExist() const override { return false; }
    bool CanSoar() const override { return false; }
    bool CanFlyInWater() const override { return false; }
    bool WillFollowLeash() const override { return true; }
    ItemId NativeBlock() const override { return ItemId::Air; }
    bool NeedSaveWithPlayer(const std::string& playerId) const override { return false; }
    // Whether it walks up to its target.
    virtual bool WithChase() const { return true; }
    virtual bool NeedGoFromHazard(HazardKind hazardKind) const { return true; }
    // The greater is the more urgent.
    virtual int HazardPriority(HazardKind kind) const { return _hazardPriorityTab.at(static_cast<size_t>(kind)); }

    // --- Life

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnTick(int64_t tick) override;
    void UpdateCreature() override;
    void PlanAction() override;
    void VehicleChanged() final;
    void OnPutToPool() override {}
    void Dispose() override;
    // The record of a child that is about to be born.
    virtual void TuneChildData(CreatureBrains& partner, EntityData& data) {}

    // Null between two.
    CreatureAction* ActiveAction() const { return _activeAction; }
    // The active action if it is of this class or below it.
    template <class Action>
    Action* Doing() const {
        return dynamic_cast<Action*>(_activeAction);
    }
    // The next tick plans anew.
    void ReleaseAction() { SetActiveAction(nullptr); }

    // --- Moving

    void Move(Engine::Vector2 input, bool needRun) { Body().Move(input, needRun); }  // spare
    void MoveVertical(float dir) { Body().MoveVertical(dir); }
    void SetLook(float yaw) { Body().SetLook(yaw); }
    void LookAtTarget(Vector3 target) { Body().LookAtTarget(target, 1); }
    void SetMoveOnTargetInput(Vector3 targetPosition) override { Body().Input = {0, 1, 0}; }
    void EnableFly(bool enable) override {}
    bool ForceMoveTo(Vector3i& pos, bool need) override;
    bool CheckChunkForPath(Cubora::Chunk* chunk, bool need) override { return false; }
    // Whether a step may be taken; throws but for the kinds that are moved so.
    virtual bool ConfirmMove(bool willMove, Vector3 newPos);
    void GroundedChanged() final { Body().GroundedChanged(); }
    void Moved(Vector3 pos, bool isNewVoxelPosition) override { Body().Moved(pos, isNewVoxelPosition); }

    // --- What happens around it

    void OnEntityPositionUpdated(Vector3i pos, LivingCreature& entity) override;
    void OnVoxelPositionChanged(Vector3i pos) override;
    void RaiseInWaterStateChanged(InLiquidState state) override;
    void RaiseFireStateChangedEvent(FireState state) override;
    void RaiseInLavaStateChanged(InLiquidState state) override;
    void RaiseNearCactusStateChanged(bool state) override;
    void RaiseSuffocatingStateChanged(bool state) override;
    UIElement GetUsableActionCore(Item* item, IPlayerController& playerController) override { return {}; }
    void DoUsableActionCore(Item* item, IPlayerController& playerController) override {}

    // --- Attacking

    // From the start of a blow to its end.
    bool Attacking = false;
    void StartAttack(LivingCreature& target);
    // It has rested, and the target is in range and not behind blocks.
    bool CanAttack(const LivingCreature& target) const;
    bool IsInAttackRange(const LivingCreature& target) const;
    bool IsInAttackRange(Vector3 point) const;
    // In a liquid for those who live in water, else out of it.
    bool TargetInNativeEnvironment(const LivingCreature& target) const;
    // At the present difficulty.
    int AttackDamage() const;
    // Swings; Attack follows halfway through. The kinds deal their damage there.
    virtual void AttackBegin(LivingCreature& target);
    virtual void Attack(LivingCreature& target);
    virtual void ChaseTick(LivingCreature& target) {}
    virtual void AttackTick(LivingCreature& target) {}

    // --- Being hit and dying

    // True when a thrown potion took effect in place of damage.
    bool ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) override;
    void OnHit(float damage, DamageType damageType, Vector3 dir, LivingCreature* attacker) override;
    void OnDead() override;
    void DoDeathDrop(bool isBurning) override;
    Engine::Routine DeathRoutine() override;
    static bool IsPositivePoition(PotionType type);

    // --- Its view

    void PlayAnimation(AnimantionType type) { Body().PlayAnimation(type); }
    void PlayAnimationCore(AnimantionType type) override {}
    void InitView() override;
    void OnViewTransformUpdated() override {}
    void SetMeshRendererVisibility(bool value, EntityGo* entityGo, bool first) override {}
    void SetLight(const ModelLight& light) override {}

protected:
    // A child looks for an adult of its kind; false when it follows none anew.
    virtual bool TrySetFollowAction();
    virtual bool TryBreed(LivingCreature& entity);
    virtual bool IsItemAttracted(const IPlayerController& player, ItemId itemId) const { return false; }
    virtual bool WillAttack(const LivingCreature& who) const;
    virtual bool WillHitBack(const IPlayerController& who) const;
    virtual void PlayChaseAndAttackAction(LivingCreature& target, bool checkVisibility);
    virtual void StartPanic(Vector3 dir);

    bool CanLove() const { return AgeLove() == 0; }
    bool IsInNether() const;
    bool IsCreativeWorld() const;
    int64_t Now() const;
    // The player who gets the credit if it dies now; may be null.
    IPlayerController* CreditedPlayer() const;
    void ShowHurt();
    // Null for anybody but a player's body.
    static IPlayerController* PlayerOf(const Entity* entity);
    static bool HasPotion(const LivingCreature& creature, PotionType type);
    bool WasLastHitByFire() const;
    bool IsInBoat() const;
    bool IsBoatPassenger() const;
    // Past the rules of natural spawning.
    void SpawnNearby(const EntityData& record);
    // Its creature leaves the world without dying.
    void Vanish();

    TaskContainer<> DeathTask;
    TaskContainer<Pooled<LivingCreature>> AttackBeginTask;
    Engine::Box _boundBox;
    // By HazardKind: lava before water, fire, suffocation and cactus.
    std::array<int, 5> _hazardPriorityTab{0, 2, 4, 3, 1};
    int64_t _lastDamageTick = 0, _lastAtackTime = 0;

private:
    friend class CreatureAction;
    struct Hit;

    void SetActiveAction(CreatureAction* action);
    LivingCreature* Prey() const;
    bool TryAttack(LivingCreature& target);
    void TryFollow(LivingCreature& target);
    bool IsWithin(int distance, Vector3 position) const;
    void InformNerebyCreatures(LivingCreature& target);
    Engine::Routine AttackBeginRoutine(Pooled<LivingCreature> target);

    void ReportKill(const Hit& hit) const;
    void CatchFire(const Hit& hit);
    void KnockBack(const Hit& hit);
    void RewardKiller();
    bool WasHitByPlayerLately() const;

    LivingCreature* _creature = nullptr;
    CreatureAction* _activeAction = nullptr;
    IPlayerController* _player = nullptr;
};

}  // namespace Vantor::Cubora
