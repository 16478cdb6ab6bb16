#pragma once
#include <functional>

#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "frame/settings/IGameSettings.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

constexpr int UnseenChunks = 4;  // of the render distance: its rim is loaded, but not drawn

// A page of the settings: sliders that show a setting at each opening, and write it the moment they move.
class SettingsSubPanel : public Panel {
public:
    void Fields(Engine::FieldList& fields) override { fields("scroll", _scroll); }
    void Open(PanelOptionsPtr options) override;

protected:
    struct Range {
        float min = 0, max = 1;
        bool whole = false;
    };
    static constexpr Range Share{0, 1, false}, Switch{0, 1, true};

    using Panel::Panel;

    // A reset replaces the service, so it is never kept.
    static IGameSettings& Settings();
    void Bind(Engine::Slider& slider, Range range, std::function<float()> read, std::function<void(float)> write);
    template <class Value>
    void Bind(Engine::Slider& slider, Range range, Value (IGameSettings::*read)() const,
              void (IGameSettings::*write)(Value)) {
        Bind(
            slider, range, [read] { return static_cast<float>((Settings().*read)()); },
            [write](float value) { (Settings().*write)(static_cast<Value>(value)); });
    }

private:
    struct Binding {
        Engine::Ref<Engine::Slider> slider;
        std::function<float()> read;
    };

    Engine::Ref<Engine::ScrollView> _scroll;
    std::vector<Binding> _bindings;
};

}  // namespace Vantor::Cubora
