#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "entities/catalogue/humans/Trader.h"

namespace Vantor::Cubora {

class Door;

// A trader with a life in its village: it goes indoors at night and in the rain, flees from zombies, shares its food,
// has children while there are doors enough, and as a farmer works the fields.
class Villager : public Trader {
public:
    using Trader::Trader;

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnTick(int64_t tick) override;
    void PlanAction() override;
    bool ForceMoveTo(Vector3i& pos, bool need) override;
    bool CheckChunkForPath(Cubora::Chunk* chunk, bool need) override;
    void OnEntityPositionUpdated(Vector3i pos, LivingCreature& entity) override;
    void OnVoxelPositionChanged(Vector3i pos) override;
    bool Trade(IPlayerController& playerController, int id) override;
    // One that a zombie killed may rise as one.
    Engine::Routine DeathRoutine() override;

    // `door`: the answer in a doorway.
    bool InHouse(bool door) const;
    int Carried(ItemId id) const { return Backpack.ItemAvailable(id); }

private:
    // Of what it notices.
    static constexpr float SqrSightDistance = 8 * 8;

    float SqrDistanceTo(const Entity& other) const;
    void ChooseWhatToDo();
    Engine::Routine SuccumbRoutine();

    // --- Shelter
    bool NeedToMoveInHouse() const;
    std::optional<Vector3i> FindWayThroughDoor() const;
    void TryOpenCloseDoor();
    bool OpenDoorAt(Vector3i cell);
    // `zombie` is null where it has only moved itself.
    void CheckZombiesAndTryAway(LivingCreature* zombie);

    // --- Food and love
    void Meet(Villager& other);
    bool IsFoodCooldown() const;
    // Null for nothing.
    std::shared_ptr<Item> FoodForShare(const Villager& other) const;
    Villager* TargetVillager() const;
    void UpdateTargetVillager();
    void TryShareFood();
    void TryPickUpItems();
    bool DoorsCondition() const;
    void TryEnableLoveMode(bool force);

    // --- Farming
    struct Crop;
    // Null where there is nothing to reap, and nothing to sow.
    const Crop* RipeCrop(const BlockData& block) const;
    const Crop* CropForPut() const;
    void TryGetCrop();
    void TryPutCrop();
    std::optional<Vector3i> TryFindCropPos() const;

    Pooled<LivingCreature> _nearestZombie, _targetVillager;
    bool _isFollowingToDoor = false;
    // Those that it has opened.
    std::vector<std::weak_ptr<Door>> _doors;
    std::optional<float> _lastFoodShareTime;
    unsigned _div = 0;
};

}  // namespace Vantor::Cubora
