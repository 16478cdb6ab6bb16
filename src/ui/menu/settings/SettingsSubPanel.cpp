/*
 * Ties sliders to settings: Bind stores how to read a value and hooks up how to write it, and each
 * opening reads them all again.
 */
#include "ui/menu/settings/SettingsSubPanel.h"

#include "frame/services/IServiceLocator.h"
#include "ui/ScreenHelpers.h"

namespace Vantor::Cubora {

IGameSettings& SettingsSubPanel::Settings() {
    return *IServiceLocator::Current().GameSettings();
}

void SettingsSubPanel::Bind(Engine::Slider& slider, Range range, std::function<float()> read,
                            std::function<void(float)> write) {
    // The range is set before the writer is attached, so setting it up can't write to the
    // settings.
    Helper::InitializeSlider(slider, range.min, range.max, range.whole);
    slider.valueChanged.Add(this, std::move(write));
    _bindings.push_back({&slider, std::move(read)});
}

void SettingsSubPanel::Open(PanelOptionsPtr options) {
    Panel::Open(options);
    _scroll->SetVerticalPosition(1);
    // Set silently, or showing a value would write it back.
    for (const Binding& binding : _bindings) binding.slider->SetValueSilently(binding.read());
}

}  // namespace Vantor::Cubora
