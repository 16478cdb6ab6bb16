/*
 * Declares a horse that players can tame, dress and ride, and an elephant that reuses all of it.
 * The elephant only swaps the tables, the bag's name and the saddled height, and turns jumping
 * off. What Init checks and fills lies in the data entries numbered by Entry, while reins, jump
 * strength and the saddle bone are plain members for the current ride and view.
 */
#pragma once

#include <span>
#include "entities/catalogue/animals/Mount.h"

namespace Engine {
class Transform;
}

namespace Vantor::Cubora {

// Tamed by mounting it until it gives in. With a saddle it follows its rider's controls and jumps.
class Horse : public Mount, public ITameable {
public:
    using Mount::Mount;

    // Raised with the new state, and only when it really changes.
    Engine::Event<bool> IsSaddledChanged;
    // Also raised with 0 when a charge ends, unless the strength was already there.
    Engine::Event<float> JumpStrengthChanged;

    // Mount's own versions can't stand in for those of ITameable, an unrelated base, so these two
    // forward to them.
    bool HasOwner() const override { return Mount::HasOwner(); }
    const std::string& OwnerId() const override { return Mount::OwnerId(); }
    void SetIsSaddled(bool value);
    // The chance in percent that it lets itself be tamed.
    int Tamper() const { return Data(TamperEntry); }
    // Air for none.
    ItemId Armor() const;
    // Stores any id, but Armor() gives back only those found in Bardings().
    void SetArmor(ItemId id);
    int GetArmor() const override;
    // 0 to 1; it builds up while the rider holds the button.
    float JumpStrength() const { return _jumpStrength; }

    void SetRider(LivingCreature& rider) override;
    void ResetRider() override;
    // Ignored without a saddle. The value lasts until the next RideUpdate.
    void Move(Engine::Vector2 input) override;
    void Jump() override;
    void JumpRelease() override;
    float RunSpeedUp() const override;

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnTick(int64_t tick) override;
    void PlanAction() override;
    void TuneChildData(CreatureBrains& partner, EntityData& data) override;
    void DoDeathDrop(bool isBurning) override;
    void Dispose() override;
    void InitView() override;
    void SetMeshRendererVisibility(bool value, EntityGo* view, bool first) override;
    void SetLight(const ModelLight& light) override;

protected:
    // Temper is added to the taming chance in percent. Growth counts only for a foal.
    struct Food {
        ItemId id;
        int health, temper, growth;
        bool breeds = false;
    };
    struct Barding {
        ItemId id;
        int points;
        const char* texture;
    };
    // Every check of food goes through this table, so overriding it is enough to change a diet.
    // The rows must outlive the call, because FoodOf returns a pointer to one.
    virtual std::span<const Food> Foods() const;
    virtual std::span<const Barding> Bardings() const;
    virtual const char* BagName() const { return "Bag"; }

    bool IsFood(ItemId id) const override { return FoodOf(id); }
    bool IsItemAttracted(const IPlayerController& player, ItemId id) const override;
    UIElement Offer(ItemId held, const IPlayerController& player) const override;
    void Perform(UIElement action, Item* item, IPlayerController& player) override;
    void StartPanic(Vector3 dir) override;

    float BareAgentHeight() const override { return 1.6f; }
    Vector3 Seat() const override;
    CreatureAction::TickResult RideTick() override;
    void RideUpdate() override;

private:
    // The order is the layout of the stored data. Entries must stay last, as it is the count that
    // Init compares with: shorter data is reset.
    enum Entry : size_t { FlagsEntry, TamperEntry, ArmorEntry, CoatEntry, Entries };
    // Shares the flags with Saddled, which is 1, so it needs a bit of its own. Saddled and ridden
    // together make 17.
    static constexpr int32_t Rided = 16;

    // Null for anything else.
    const Food* FoodOf(ItemId id) const;
    const Barding* BardingOf(ItemId id) const;
    bool Wants(const Food& food, const IPlayerController& player) const;
    void Feed(const Food& food);
    void AddTemper(int temper);
    void PutOnArmor(const Item& armor, IPlayerController& player);
    void TryTame(IPlayerController& player);
    Engine::Routine Buck(Pooled<LivingCreature> body);

    void StartRide();
    void SetJumpStrength(float value);
    Engine::Routine ChargeJump();
    void StopJump();

    // Written by Move, then used and cleared by RideUpdate.
    Engine::Vector2 _reins;
    float _jumpStrength = 0;
    Engine::Ref<Engine::Transform> _saddleBone;
    // Both tasks capture this object, so Dispose stops them.
    TaskContainer<> _jumpTask{[this] { return ChargeJump(); }};
    TaskContainer<Pooled<LivingCreature>> _buckTask{[this](Pooled<LivingCreature> body) { return Buck(body); }};
};

// A larger mount, which doesn't jump.
class Elephant : public Horse {
public:
    using Horse::Horse;
    // As the charge is never started, the strength stays 0.
    void Jump() override {}
    void JumpRelease() override {}

protected:
    std::span<const Food> Foods() const override;
    std::span<const Barding> Bardings() const override;
    const char* BagName() const override { return "Chest"; }
    float SadledAgentHeight() const override { return 4.92f; }
};

}  // namespace Vantor::Cubora
