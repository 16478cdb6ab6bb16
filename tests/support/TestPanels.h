#pragma once
#include <utility>
#include <vector>

#include "ui/UIManager.h"

// Notes the panels that are opened, in place of the game's manager for as long as it lives.
class TestPanels : public Vantor::Cubora::UIManager {
public:
    using PanelType = Vantor::Cubora::PanelType;
    using PanelOptions = Vantor::Cubora::PanelOptions;

    TestPanels() { SetInstance(this); }
    ~TestPanels() override { SetInstance(nullptr); }

    void Show(PanelType type, std::shared_ptr<PanelOptions> options) override {
        Shown.emplace_back(type, std::move(options));
    }

    // The options of the only panel that was opened since the last call; null unless it is of this type.
    template <class Options>
    std::shared_ptr<Options> Take(PanelType type) {
        auto shown = std::exchange(Shown, {});
        return shown.size() == 1 && shown[0].first == type ? std::dynamic_pointer_cast<Options>(shown[0].second)
                                                           : nullptr;
    }

    std::vector<std::pair<PanelType, std::shared_ptr<PanelOptions>>> Shown;
};
