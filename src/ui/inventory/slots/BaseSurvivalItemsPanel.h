#pragma once

#include "ui/inventory/slots/BaseItemsPanel.h"

namespace Vantor::Cubora {

// One slot for each place of a store; the stacks fill the first, and keep their slots until the list is filled anew.
class BaseSurvivalItemsPanel : public BaseItemsPanel {
public:
    using ItemFilter = std::function<bool(const Item&)>;

    // Each slot gets the callbacks. Without a filter every stack shows.
    void Open(BaseItemViewer::InteractionParams callbacks, ItemFilter filter = {});
    void Close() override;
    // Fills all slots anew; without a filter the present one stays.
    virtual void UpdateViewers(ItemFilter filter = {});
    // After a tap moved something: what was shown before stays where it is, so the next tap doesn't meet a neighbour.
    void Refresh();

protected:
    virtual std::vector<std::shared_ptr<Item>> GetItems() const = 0;
    virtual int GetCapacity() const = 0;

    bool Shows(const Item& item) const { return !_filter || _filter(item); }
    void Initialize(BaseItemViewer& viewer, std::shared_ptr<Item> item);
    // The first slot with that very stack, for null the first empty one; null without.
    BaseItemViewer* FindViewer(const Item* item) const;

private:
    std::vector<std::shared_ptr<Item>> ShownItems() const;
    void Fill(const std::vector<BaseItemViewer*>& viewers, const std::vector<std::shared_ptr<Item>>& items);

    BaseItemViewer::InteractionParams _callbacks;
    ItemFilter _filter;
};

}  // namespace Vantor::Cubora
