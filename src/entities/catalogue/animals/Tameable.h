#pragma once

#include "entities/catalogue/animals/Animal.h"
#include "frame/texts/UIElement.h"
#include "shared/types/ColorId.h"

namespace Vantor::Cubora {

class VoxelPtr;

enum class SitModeType { None = 0, Owner = 1, Self = 2 };

// A companion: once tamed it wears a collar, sits when told, and otherwise stays near its owner and is saved with them.
class Tameable : public Animal, public ITameable {
public:
    static constexpr int DistToPlayerToFollow = 10;

    using Animal::Animal;

    bool HasOwner() const override { return Animal::HasOwner(); }
    const std::string& OwnerId() const override { return Animal::OwnerId(); }
    // Empty for a wild one.
    void SetOwnerId(const std::string& id);
    bool IsSitting() const { return HasFlag(Sitting); }
    // By order; it plans anew.
    virtual void SetIsSitting(bool value);
    SitModeType SitMode() const;
    void SetSitMode(SitModeType mode) { SetFlag(SelfDecidedSit, mode == SitModeType::Self); }
    ColorId CollarColor() const { return ColorId(uint8_t(Data(CollarEntry))); }
    void SetCollarColor(ColorId color);
    // Lava, deep water or a deep drop lies below the cell.
    bool NeedCorrectPathAtHazard(VoxelPtr cell) const;

    bool IsAlwaysVisible() const override { return HasOwner(); }
    bool WillFollowLeash() const override { return !IsSitting(); }
    bool NeedSaveWithPlayer(const std::string& playerId) const override;
    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnTick(int64_t tick) override;
    void PlanAction() override;
    void TuneChildData(CreatureBrains& partner, EntityData& data) override;
    void RaiseInWaterStateChanged(InLiquidState state) override;
    void OnDead() override;
    void SetMeshRendererVisibility(bool value, EntityGo* view, bool first) override;
    void SetLight(const ModelLight& light) override;

protected:
    enum Entry : size_t { FlagsEntry, CollarEntry, TextureEntry };
    enum StateFlags : int32_t { Angry = 1, Sitting = 2, CatColor1 = 4, CatColor2 = 8, SelfDecidedSit = 32 };
    static constexpr int OwnerFollowDistance = 5;

    // Whether food would do anything for it.
    bool WantsToEat() const;

    // Null for a wild one, and while the owner isn't in the world.
    IPlayerController* Owner() const;
    // The owner was set.
    virtual void InitOwner();
    // Each tick.
    virtual void IteractWithPlayer(IPlayerController& player);
    // The player has offered what tames it: whether that works, and what follows then.
    virtual bool GivesIn() const = 0;
    virtual void OnTamed(IPlayerController& player) = 0;

    bool TryBreed(LivingCreature& entity) override;
    void Perform(UIElement action, Item* item, IPlayerController& player) override;
    UIElement SitOrFollow() const { return IsSitting() ? UIElement::UseMobFollow : UIElement::UseMobSit; }
    void Bite(LivingCreature& target, DamageType type);
    void FollowItem(IPlayerController& player);
    void RoamAround(LivingCreature& owner);
    // The plan of one that sits; in a liquid it gets up and out.
    void KeepSitting();
    void TryTeleportToOwner();

private:
    void Feed(const Item& food);
    void TryTame(const Item& bait, IPlayerController& player);
};

}  // namespace Vantor::Cubora
