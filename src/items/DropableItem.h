#pragma once

#include <atomic>
#include <functional>
#include <optional>

#include "common/LockExtensions.h"
#include "engine/core/Object.h"
#include "engine/maths/Maths.h"
#include "items/DropType.h"
#include "items/Item.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class Chunk;
class ClientPlayerController;
struct DropableItemCfg;
class IPlayerController;
class IServiceLocator;
class ItemGO;

// A stack that lies in the world: it falls, settles, drifts, ages and is picked up. The drop manager makes and drives
// it, and the column that it lies in saves it. Always held by a shared_ptr; Clone gives a plain stack for a backpack.
// Main thread, but for Dispose and for reading what is saved.
class DropableItem : public Item, public std::enable_shared_from_this<DropableItem> {
public:
    using Vector3 = Engine::Vector3;
    // Whether an item is dropped at its own position or onto a stack.
    enum class PosType { Voxel = 0, Stacked = 1 };
    struct BlockUnderData {
        bool IsOk = false;
        Vector3 Position;
    };

    // Held while a stack passes from one column or player to another, and while those of a column are copied for its
    // file: a column may leave on a worker at any moment, and each stack is in one place then.
    static inline TimedLock Passing;
    // Whether items age and vanish.
    static inline bool MortalDrop = true;

    // Nothing yet; Init makes something of it.
    explicit DropableItem(IServiceLocator& container);
    // At rest.
    DropableItem(IServiceLocator& container, Vector3 pos, const Item& item, int16_t age,
                 std::shared_ptr<ItemMetaData> metaData);
    DropableItem(IServiceLocator& container, Vector3 pos, Vector3 rot, Vector3 meshRot, Cubora::DropType dropType,
                 const Item& item, int16_t age, bool canBeAddedToInventory, std::shared_ptr<ItemMetaData> metaData);
    virtual ~DropableItem();
    // From a legacy chunk file.
    void Init(const ItemCfg& item, const DropableItemCfg& record);

    // The column whose list holds the item.
    std::atomic<Cubora::Chunk*> Chunk = nullptr;
    // Null until it is dropped; somebody else's once it is disposed.
    Engine::Ref<Cubora::ItemGO> ItemGO;
    std::atomic<int16_t> Age = 0;  // in ticks
    std::atomic<bool> OnGround = false;
    // Not while it is being thrown.
    bool CanBeMovedToPlayer = true;
    // It was the local player's or in a container that he broke, or some of it.
    bool IsFromBackpack = false;
    Vector3 ItemMeshScale;

    // With the id of the player.
    Engine::Event<DropableItem&, const std::string&> OnPickUp;
    // It has settled.
    Engine::Event<DropableItem&> MovementFinished;

    Vector3 ItemPosition() const;
    void SetItemPosition(Vector3 position);
    // In degrees: of its view, and of the mesh in that.
    Vector3 ItemRotation() const { return _rotation; }
    void SetItemRotation(Vector3 degrees) { _rotation = degrees; }
    Vector3 ItemMeshRotation() const { return _meshRotation; }
    void SetItemMeshRotation(Vector3 degrees) { _meshRotation = degrees; }
    Cubora::DropType DropType() const { return _dropType; }
    void SetDropType(Cubora::DropType dropType) { _dropType = dropType; }
    // Else it vanishes when it is picked up.
    bool CanBeAddedToInventory() const { return _canBeAddedToInventory; }
    void SetCanBeAddedToInventory(bool value) { _canBeAddedToInventory = value; }
    // False once it is gone or its column is being unloaded. The column's file has it then, so nobody else may take it.
    bool IsInPlay() const;

    // --- Moving. A speed of 0 or less keeps the view's.

    // Gives it a view and a column, and sets it going as its drop type says.
    void Drop(PosType posType, Vector3 pos, Vector3 direction);
    void Jump(Vector3 direction, float force);
    void MoveTo(Vector3 targetPos, float speed, std::function<void()> onItemMoveFinished = {});
    void MoveTo(IPlayerController& player, float speed, std::function<void()> onItemMoveFinished = {});
    void OnItemPositionChanged();
    void OnItemMovemenFinished(int attempt = 0);
    void OnItemJumpEnded();
    // Moves the item to the chunk that it lies in, and returns that chunk; null when it isn't loaded.
    Cubora::Chunk* CorrectItemChunk(Cubora::Chunk* currentOwner);
    // The same; outside of the loaded world the item is disposed.
    void UpdateCurrentChunk();
    // Where it comes to rest above the next collider; not ok without a stable chunk.
    BlockUnderData CheckBlockUnder(Vector3i cell) const;
    void TryMoveInLiquid();

    // --- From the drop manager

    void OnTick(int64_t tickCount);
    void OnUpdate();
    void OnBlockChanged(const std::vector<Vector3i>& worldBlockPos, const std::vector<BlockData>& oldData,
                        const std::vector<BlockData>& newData);
    void OnPlayerPositionChanged(ClientPlayerController& player, Vector3i cur);

    // --- Leaving the world

    // Sends it flying to a player who is near and has room.
    virtual bool CheckIfCanPickup(ClientPlayerController& player, Vector3 playerPos);
    // Takes so many off the stack.
    void Pickup(int count, const std::string& playerId);
    // Fire and cactuses destroy it.
    bool CheckDestruction();
    // Takes the item out of the world. Any thread, any number of times.
    virtual void Dispose();
    // From a minigame's list of changes.
    virtual void RemoveDropFromRepository();

    // --- Arrows and tridents

    static constexpr bool ProjectileCanStuckInBlock(Orbweave::ItemId itemId) {
        return itemId == Orbweave::ItemId::Arrow || itemId == Orbweave::ItemId::Trident;
    }
    // The cell that it sticks in; zero while that can't be known.
    Vector3i ArrowAnchor();
    void SetArrowAnchor(Vector3i cell) { _arrowAnchor = cell; }
    void CalculateArrowAnchor();

    std::string ToString();  // spare

protected:
    IServiceLocator& Container;

private:
    using Step = std::function<void()>;
    // A movement's call back to the item, which may be gone by then.
    Step Callback(std::function<void(DropableItem&)> action);
    Step Follower();
    Step Settler(int attempt, Step before = {});
    Step Lander();

    Vector3 ViewPosition() const;
    bool FollowView();
    Vector3i Cell() const;
    Cubora::Chunk* ChunkAt(Vector3i cell) const;
    BlockData BlockAt(Vector3i cell) const;
    // False when it stays where it is, since one of the two columns is leaving.
    bool EnterChunk(Cubora::Chunk& target);
    void SetOut(Vector3 direction);
    void PlaceAtRest();
    void Land(float height);
    void ComeLoose();
    void FallDown();
    void OnSingleBlockChanged(Vector3i wpos, const BlockData& oldBlock, const BlockData& newBlock);
    void OnOwnCellChanged(const BlockData& oldBlock, const BlockData& newBlock);
    bool IsHeldBy(Vector3i wpos);
    void FlyToPlayer(ClientPlayerController& player, Vector3 target, float speed);

    std::atomic<float> _x = 0, _y = 0, _z = 0;
    Vector3 _rotation, _meshRotation;
    std::atomic<Cubora::DropType> _dropType = Cubora::DropType::InstantPlace;
    bool _canBeAddedToInventory = true;
    std::optional<Vector3i> _arrowAnchor;
    std::atomic<bool> _disposed = false;
};

}  // namespace Vantor::Cubora
