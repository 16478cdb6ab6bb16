#pragma once
#include "entities/Entity.h"
#include "network/minigames/SpectatorData.h"
#include "shared/types/AnimantionType.h"
#include "shared/types/ArmorType.h"
#include "shared/types/DimensionType.h"

namespace Vantor::Orbweave {
struct HitMessage;
struct PlayerDataMessage;
struct ShootMessage;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {

class SpectatorGO;
class TPHandController;

// Another player in a world that the game server hosts. It goes where the server says, one message behind, and passes
// on what hits it. Main thread.
class Spectator : public Entity {
public:
    // Where it waits for the first word of its place.
    static constexpr Vector3i Nowhere{0, -1, 0};

    Spectator(IServiceLocator* container, EntityId id);

    // The id of the player whom it shows.
    Engine::Event<int64_t> Disposed;
    // Damage, place and direction of a hit by the local player, and the same id.
    Engine::Event<float, Engine::Vector3, Engine::Vector3, int64_t> ReceiveDamage;

    // --- Who it is
    int64_t UserId() const { return _userId; }
    const Cubora::SpectatorData& SpectatorData() const { return _data; }
    Orbweave::Team Team() const { return _data.Team; }
    // Of its body; null without one.
    TPHandController* Hand() const;  // spare
    Engine::Transform* Head() const;

    // --- What the server tells of the player
    void UpdateMovementData(const PlayerDataMessage& message, DimensionType playerDimension);
    void UpdateViewData(const std::string& nickName, Orbweave::Team team, uint8_t skin, uint8_t gender);
    void UpdateViewData(const std::string& nickName);
    // Air for nothing.
    void UpdateViewData(const MinigameItem& item, ArmorType armorType);
    void PlayAnimation(AnimantionType type, bool active);
    void ShowMessage(const std::string& message);
    void Hit(const HitMessage& message);
    void Shoot(const ShootMessage& message);
    // With `disconnect` it leaves the world once it lies.
    void Die(bool disconnect);
    void Resurrect();
    bool IsDead() const { return _isDead; }

    // --- Whether it is drawn
    // The mode allows it.
    bool CanBeVisible() const { return _canBeVisible; }
    void SetCanBeVisible(bool value) { _canBeVisible = value; }
    Engine::Ref<Engine::Transform> PlayerCamera;
    float VisibleDistaceSqr = 0;

    // --- Entity; the mode that shows it calls OnTick and OnUpdate.
    void Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) override;
    void Dispose() override;
    void OnUpdate() override;
    void OnTick(int64_t tick) override;
    Engine::Box BoundBox() const override;
    bool IsVisible() const override { return _isShown; }
    bool IsAlwaysVisible() const override;
    bool ProduceImpact(float damage, Engine::Vector3 dir, Item* item, DamageType damageType, Entity* who) override;
    // It is in the column that it stands in, whoever made it move.
    void OnVoxelPositionChanged(Vector3i) override {}

protected:
    void CreateCuller() override {}
    // Its view is shown as a whole.
    void SetMeshRendererVisibility(bool, EntityGo*, bool) override {}

private:
    SpectatorGO& Body() const;
    void GoTo(Engine::Vector3 place);
    void JumpTo(Engine::Vector3 place);
    void Leave();
    void JoinColumn();
    bool IsNearEnough() const;
    void Show(bool value);
    void Dress();
    void ShowPiece(const MinigameItem& record, ArmorType type);
    MinigameItem* SlotOf(ArmorType type);
    float AfterArmor(float damage) const;
    void OnDied(bool disconnect);

    int64_t _userId = 0;
    Cubora::SpectatorData _data;
    bool _canBeVisible = false, _isShown = false, _isDead = false;

    // The way between the last two places that the server told.
    bool _isHere = false;  // it told any, in this dimension
    Engine::Vector3 _from, _to;
    float _since = 0, _span = 0;
};

}  // namespace Vantor::Cubora
