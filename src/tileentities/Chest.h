#pragma once
#include "frame/records/FixedConstants.h"
#include "shared/types/Direction.h"
#include "tileentities/ItemContainer.h"

namespace Vantor::Cubora {

// A chest, or one half of a double chest. The primary half has the slots 0 to 26, the other one 27 to 53.
class Chest : public ItemContainer {
public:
    static constexpr int SlotCount = Constants::CHEST_SIZE;
    // The decor of its cell.
    enum Half : uint8_t { Single = 0, Primary = 1, Secondary = 2 };

    Chest() = default;
    // Nothing keeps the lid of one shut that isn't `closeable`, as in a cart.
    Chest(IServiceLocator& container, Vector3i position, std::string blockName, bool closeable = true)
        : ItemContainer(container, position, std::move(blockName)), _closeable(closeable) {}

    Direction FaceDirection = Direction::South;

    // --- Its slots
    int Size() const override { return SlotCount; }
    int MinBackpackId() const override { return IsPrimary() ? 0 : SlotCount; }
    void AddItem(Stack item, AddOptions options = {}) override;
    void FillUpChest(const std::vector<Stack>& items);
    void InvokeOnChange() override;

    // --- Both halves, the primary first
    std::vector<Stack> AllChestItems() const;
    int ItemAvailable(ItemId itemId) const override;
    // From the player's backpack; what finds no room stays there.
    void PutToChest(IPlayerController& player, const Item& item, int count);
    // Into the player's backpack.
    void CheckItem(IPlayerController& player, const Item& item, int count);
    // Gathers the contents in the primary half, as far as they fit.
    virtual void CheckNeighbour();

    // --- Pairing; any thread, under the ContentsLock
    bool IsDuple() const { return !_dupleNeighbor.expired(); }
    std::shared_ptr<Chest> DupleNeighbor() const { return _dupleNeighbor.lock(); }
    bool IsPrimary() const;
    // The second is null for a single chest.
    std::array<std::shared_ptr<Chest>, 2> Halves();
    // From the primary half to the other one; zero for a facing that no chest has.
    static Vector3i StepToSecondary(Direction facing);
    void MakeDuple(const std::shared_ptr<Chest>& neighbor);
    void MakeSingle();
    // What was moved never pairs again.
    bool ForcedSingle() const { return _forcedSingle; }
    void Move(Vector3i newPos) override;
    // Both halves of a double chest face alike.
    void UpdateData(const BlockData& cell) override {
        if (!IsDuple()) FaceDirection = cell.FaceDirection();
    }

    // --- The lid
    // Whether something above either half keeps it shut now.
    virtual bool GetClosed();
    // The same as of the last change above it.
    bool Closed() const { return _closeable && _closed; }
    void UpdateClosed();
    // The same from any thread, in the next frames.
    void ScheduleUpdateClosed();

    bool UnLock() override { return !ItemContainer::UnLock(); }

private:
    void UpdateLevel() override;
    void SetClosed(bool closed);
    bool IsPreventOpen(Vector3i pos) const;
    static void PutToPrimary(Chest& primary, Chest& neighbor);

    std::weak_ptr<Chest> _dupleNeighbor;
    bool _forcedSingle = false, _closeable = true, _closed = false;
};

}  // namespace Vantor::Cubora
