#pragma once
#include "ui/containers/ContainerPanel.h"
#include "ui/inventory/slots/SurvivalItemsPanel.h"

namespace Vantor::Cubora {

class Chest;

// A chest or a double chest as one list.
class ChestItemPanel : public BaseSurvivalItemsPanel {
public:
    void Open(std::shared_ptr<Chest> chest, BaseItemViewer::InteractionParams callbacks);
    void Close() override;

protected:
    std::vector<std::shared_ptr<Item>> GetItems() const override;
    int GetCapacity() const override;

private:
    std::shared_ptr<Chest> _chest;
};

// A chest, a double chest or a chest cart beside the backpack.
class ChestPanel : public ContainerPanel {
public:
    ChestPanel() : ContainerPanel(PanelType::ChestPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    void FollowEndOf(Chest& otherHalf);
    void Store(const Item& stack, int count);
    void Fetch(const Item& stack, int count);
    void Refresh();

    Engine::Ref<SurvivalItemsPanel> _backpackViewer;
    Engine::Ref<ChestItemPanel> _chestViewer;
    std::shared_ptr<Chest> _chest;
};

}  // namespace Vantor::Cubora
