/*
 * Empty implementations of the player and its statistics, without any state. Getters by value or
 * pointer mostly give the empty value of their type, such as zero, false, null or an empty string,
 * while setters and actions drop what they are given. Nothing set can therefore be read back.
 * Getters that return a reference to a part of the player have no object to offer and call
 * ThrowMissing, which shows a test what it still has to override.
 */
#pragma once
#include "engine/core/Object.h"
#include "player/IClientPlayerController.h"
#include "player/IPlayerStats.h"

namespace Vantor::Cubora {

// A player who has nothing and does nothing, for tests without the game: override what is needed.
struct IdlePlayer : Engine::Object, IClientPlayerController {
    std::string PlayerId() const override { return {}; }
    std::string Nickname() const override { return {}; }
    // The name is dropped, and Nickname stays empty afterwards. A test that checks a renaming has
    // to override both.
    void SetNickname(const std::string&) override {}
    Vector3i CurrentPosWorld() const override { return {}; }
    Vector3i CurrentPosChunk() const override { return {}; }
    int WorldSize() const override { return {}; }
    Engine::Vector3 TrPosition() const override { return {}; }
    // Written out because a quaternion of zeros is no rotation. It agrees with TrForward below:
    // the player looks straight ahead.
    Engine::Quat TrRotation() const override { return Engine::Quat::Identity; }
    // Null, so code under test that reads the data without asking first needs an override here.
    Orbweave::PlayerData* PlayerData() const override { return {}; }
    void SavePlayer() override {}
    void TakeItemInHand(std::shared_ptr<Item>) override {}
    void Init(IServiceLocator*, const std::string&, const std::string&, int, bool) override {}
    std::string PlayerOfflineId() const override { return {}; }
    // A reference must be bound to a living object and `{}` would leave it dangling, hence the
    // call to ThrowMissing. An override should return something the test itself keeps alive, such
    // as a member.
    Cubora::PlayerMob& PlayerMob() const override { Engine::ThrowMissing(); }
    // Null and not an IdleStats. A test that needs both holds its own statistics object and
    // returns its address here.
    IPlayerStats* PlayerStats() const override { return {}; }
    Cubora::Backpack& Backpack() const override { Engine::ThrowMissing(); }
    Cubora::Hotbar& Hotbar() const override { Engine::ThrowMissing(); }
    IArmor& Armor() const override { Engine::ThrowMissing(); }
    Cubora::QuestsJournal& QuestsJournal() const override { Engine::ThrowMissing(); }
    int SideSize() const override { return {}; }
    float FieldOfView() const override { return {}; }
    Engine::Transform* Head() const override { return {}; }
    Engine::Vector3 TrForward() const override { return Engine::Vector3::Forward; }
    bool IsEnteringPortal() const override { return {}; }
    void UpdateCurrentPosition() override {}
    BaseHandController* Hand() const override { return {}; }
    std::shared_ptr<Item> ItemInHand() const override { return {}; }
    void UseItemInHand(bool, ItemAction, const BlockData&) override {}
    void SelectItemInCreativeBackpack(const Item*) override {}
    void Propel(Engine::Vector3, float) override {}
    void ProduceImpactInternal(float, Engine::Vector3, const std::shared_ptr<Item>&, DamageType, Entity*) override {}
    void IncreaseExhaustionInternal(ExhaustionType) override {}
    void OnDeath(DamageType) override {}
    void Resurrect() override {}
    // Stays false even after OnDeath or SetDeceased(true), since neither records anything. Tests
    // about dying and resurrection have to keep that flag themselves.
    bool Deceased() const override { return {}; }
    void SetDeceased(bool) override {}
    // Stays false after SleepInBed and PutPlayerToBed too, so code that waits for the player to
    // lie down would wait for good.
    bool InBed() const override { return {}; }
    void SleepInBed(Vector3i, SleepingFail) override {}
    void PutPlayerToBed(Vector3i, SleepingFail) override {}
    void CancelSleep(bool) override {}
    void GetPlayerOutOfBed() override {}
    void RegisterNetworkPlayerProxy(NetworkPlayerProxy*) override {}
    void InitializeDistributorUpgrade(const DistributorData&) override {}
    void PrepareForPeer2Peer() override {}
    CameraController* Camera() const override { return {}; }
    IInputController* InputController() const override { return {}; }
    Cubora::EnvironmentManager* EnvironmentManager() const override { return {}; }
    Cubora::HandsController* HandsController() const override { return {}; }
    Cubora::BuildManager* BuildManager() const override { return {}; }
    Cubora::CreativeBackpack* CreativeBackpack() const override { return {}; }
    const Cubora::CreativeBackpackFiller& CreativeBackpackFiller() const override { Engine::ThrowMissing(); }
    PlayerLeashController& Leash() const override { Engine::ThrowMissing(); }
    void LookAtTarget(Engine::Vector3) override {}
    std::shared_ptr<Cubora::ActionButtonPanelOptions> ActionButtonPanelOptions() const override { return {}; }
    bool EnableCrosshair() const override { return {}; }
    void UseFishingRod() override {}
    void UseEntity() override {}
    void ClearInventory() override {}
    void TakeBack(const Orbweave::PlayerData&) override {}
    // The list comes by value and is released with the parameter. Items live on only where
    // somebody else still holds a pointer to them; none of them reaches the world.
    void ThrowItems(std::vector<std::shared_ptr<Item>>) override {}
    DamageType LastDamageType() const override { return {}; }
    void PrepareForMultiplayerMiniGame() override {}
    void EnterMinigameAfterDeathMode(bool) override {}
};

// Every number reads as zero, whatever was set before. Health is 0 while IsDead says false, so the
// two have to be overridden together where the code under test compares them.
struct IdleStats : IPlayerStats {
    float Health() const override { return {}; }
    void SetHealth(float) override {}
    void SetStoredHealth(float) override {}
    void RestoreHealth(float) override {}
    bool IsDead() const override { return {}; }
    bool IsFelt(float, DamageType) const override { return {}; }
    // Neither lowers health nor remembers the type, so LastHitType is the same before and after a
    // hit.
    void ReceiveDamage(float, DamageType, EntityId) override {}
    DamageType LastHitType() const override { return {}; }
    void RestoreParametersAfterDeath() override {}
    float Absorption() const override { return {}; }
    void SetAbsorption(float) override {}
    int Armor() const override { return {}; }
    void SetArmor(int) override {}
    int Oxygen() const override { return {}; }
    void SetOxygen(int) override {}
    int Hunger() const override { return {}; }
    void SetHunger(int) override {}
    float Saturation() const override { return {}; }
    void SetSaturation(float) override {}
    float Exhaustion() const override { return {}; }
    void SetExhaustion(float) override {}
    void IncreaseExhaustion(ExhaustionType) override {}
    void EatFood(const FoodProperties&) override {}
    Exp Experience() const override { return {}; }
    void ChangeExperience(int) override {}
    void PayLevel(int) override {}
    void SetTotalExperience(int64_t) override {}
    // Even subscribing needs the real object. A test of experience or levels overrides these two
    // with values it holds as members, so that the references stay valid after the call.
    ReactiveValue<Exp>& OnExperienceChange() override { Engine::ThrowMissing(); }
    ReactiveValue<int>& OnLevelChange() override { Engine::ThrowMissing(); }
    float Damage() const override { return {}; }
    void ChangeDamage(const Item*, const Item*) override {}
    int DigDistance() const override { return {}; }
    int MeleeAttackDistance() const override { return {}; }
    // Time changes nothing here: no hunger grows, no oxygen runs out and no health comes back
    // between ticks.
    void OnTick(int64_t) override {}
    void ReceiveStatsFromNetwork(const Vitals&, int) override {}
};

}  // namespace Vantor::Cubora
