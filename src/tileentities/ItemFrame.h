#pragma once

#include <cstdint>
#include <mutex>

#include "engine/core/Object.h"
#include "engine/maths/Maths.h"
#include "tileentities/IComparatorInput.h"
#include "tileentities/parts/ShownTileEntity.h"

namespace Vantor::Cubora {

class Item;
class ItemGO;

// One item on a wall, which a tap turns. Any thread reads.
class ItemFrame : public ShownTileEntity, public IComparatorInput {
public:
    static constexpr uint8_t RotationSteps = 8;

    ItemFrame();
    ItemFrame(IServiceLocator& container, Vector3i worldPos, const BlockData& cell);
    ~ItemFrame() override;

    // As it was stored; nobody is told.
    void Init(uint8_t rotation, std::shared_ptr<Cubora::Item> item);

    // Null for an empty frame.
    virtual std::shared_ptr<Cubora::Item> Item() const;
    std::vector<std::shared_ptr<Cubora::Item>> Contents() const override { return {Item()}; }
    // Frames a copy of one piece, upright.
    virtual void SetItem(const Cubora::Item* item);
    // In eighths of a turn, 0 to 7.
    virtual uint8_t ItemRotation() const { return _itemRotation; }
    virtual void SetItemRotation(uint8_t rotation, bool updateChanges);
    // One more than the step last asked for; 0 until the item was turned.
    uint8_t Level() const override { return _level; }

    // Of the model: angles about x, y and z.
    static Engine::Vector3 GetRotation(const Cubora::Item& item, Direction face, uint8_t step);

protected:
    void ShowView() override;
    void HideView() override;

private:
    void Hold(std::shared_ptr<Cubora::Item> item);

    mutable std::mutex _itemLock;
    std::shared_ptr<Cubora::Item> _item;
    std::atomic<uint8_t> _itemRotation{0}, _level{0};
    Engine::Ref<ItemGO> _itemGo;
};

}  // namespace Vantor::Cubora
