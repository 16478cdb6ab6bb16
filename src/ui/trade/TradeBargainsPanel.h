#pragma once

#include <memory>
#include <vector>

#include "engine/ui/ScrollView.h"
#include "ui/trade/BargainViewer.h"

namespace Vantor::Cubora {

struct TradePanelOptions;

// The trader's offers, of which the player selects one and trades it.
class TradeBargainsPanel : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    void Open(std::shared_ptr<const TradePanelOptions> options);
    void Close();

    // In the order in which they stand.
    const std::vector<Engine::Ref<BargainViewer>>& Rows() const { return _bargainViewers; }
    // Null without one.
    BargainViewer* SelectedBargain() const;

private:
    void Trade();
    // Null without one.
    BargainViewer* RowOf(int id) const;
    // Unless it has its row.
    void AddBargain(const Bargain* bargain);
    void AddMissingBargains();
    void RemoveBargain(int id);
    void SelectFirst();
    void DimTradeButton();

    Engine::Ref<Engine::RectTransform> _bargainsLayoutGroup;
    Engine::Ref<Engine::ScrollView> _scrollRect;
    Engine::Ref<Engine::Button> _tradeButton;
    Engine::Ref<SelectableGroup> _selectableGroup;
    std::vector<Engine::Ref<BargainViewer>> _bargainViewers;
    std::shared_ptr<const TradePanelOptions> _options;
    // What was selected when a panel, as that of a completed quest, covered this one.
    std::weak_ptr<const TradePanelOptions> _lastOptions;
    int _lastSelected = 0;
    Engine::Subscriber _opening;
};

}  // namespace Vantor::Cubora
