/*
 * Connects the graphics controls to the game settings and keeps those that depend on each other in
 * step. A change of quality refreshes the brightness and the render distance with its range. The
 * distance has its own handler instead of Bind, because its slider also reports temporary values.
 * Raising either quality or distance can bring up the warning for weak devices, at most once per
 * opening. Quick toggling of the frame rate indicator raises the target frame rate.
 */
#include "ui/menu/settings/GraphicsSettingsSubPanel.h"

#include <fmt/format.h>

#include "engine/core/Engine.h"
#include "environment/ISoundManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/DeviceAnalyzer.h"
#include "frame/texts/Localized.h"
#include "ui/ScreenHelpers.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(GraphicsSettingsSubPanel);

// Compared with the slider's value, which leaves out UnseenChunks.
constexpr float ChunksForWeakDevices = 9;
constexpr float DegreesPerFieldOfViewStep = 10;
constexpr float QuickToggleSeconds = 0.2f;
constexpr int QuickTogglesPerMode = 11, HighestProfileMode = 2, FrameRatePerMode = 60;

void GraphicsSettingsSubPanel::Fields(Engine::FieldList& fields) {
    SettingsSubPanel::Fields(fields);
    fields("renderDistance", _renderDistance)("renderDistanceText", _renderDistanceText)("fieldOfView", _fieldOfView);
    fields("performance", _performance)("performanceContainer", _performanceContainer)("brightness", _brightness);
    fields("bobbing", _bobbing)("fpsIndicator", _fpsIndicator)("blockDistactionIndicator", _blockDistactionIndicator);
    fields("blockDistactionIndicatorContainer", _blockDistactionIndicatorContainer);
}

void GraphicsSettingsSubPanel::OnCreate() {
    using S = IGameSettings;
    _renderDistance->OnAdvancedValueChanged.Add(this, &GraphicsSettingsSubPanel::OnRenderDistanceChanged);
    Bind(
        *_fieldOfView, {.min = 3, .max = 10}, [] { return Settings().FieldOfView() / DegreesPerFieldOfViewStep; },
        [](float value) { Settings().SetFieldOfView(value); });
    Bind(
        *_performance,
        {.min = float(DevicePerformance::ExtraLow), .max = float(DevicePerformance::High), .whole = true},
        [] { return float(Settings().Performance()); }, [this](float value) { OnPerformanceChanged(value); });
    Bind(*_brightness, Share, &S::Brightness, &S::SetBrightness);
    Bind(*_bobbing, Switch, &S::Bobbing, &S::SetBobbing);
    Bind(*_fpsIndicator, Switch, &S::FPSIndicator, &S::SetFPSIndicator);
    Bind(*_blockDistactionIndicator, Switch, &S::BlockDestructionIndicator, &S::SetBlockDestructionIndicator);
    // Runs for switching on and off alike, so both count towards the gesture.
    _fpsIndicator->valueChanged.Add(this, [this](float) { CountFpsToggle(); });
}

void GraphicsSettingsSubPanel::Open(PanelOptionsPtr options) {
    SettingsSubPanel::Open(options);
    SetUpRenderDistance();
    ShowBrightness();
    IServiceLocator& locator = IServiceLocator::Current();
    const bool inCreative = locator.GameInjected() && locator.GameData()->WorldData.GameType == GameType::Creative;
    _blockDistactionIndicatorContainer->SetActive(!inCreative);
    _performanceContainer->SetActive(!locator.GameInjected());
    // Armed anew at each opening, and only on devices rated below medium.
    _showPerformanceWarning = DeviceAnalyzer::Instance().TotalPerformance() < DevicePerformance::Medium;
}

// --- Render distance

void GraphicsSettingsSubPanel::SetUpRenderDistance() {
    const auto chunks = float(Settings().RenderDistance() - UnseenChunks);
    // The range comes before the value, so that the value is placed within the current limits.
    SetRenderDistanceRange(true);
    _renderDistance->SetAdvancedValue(chunks, false);
    ShowRenderDistance(chunks);
}

void GraphicsSettingsSubPanel::SetRenderDistanceRange(bool whole) {
    Helper::InitializeSlider(*_renderDistance, float(Settings().MinRenderDistance() - UnseenChunks),
                             float(Settings().MaxWorldSize() - UnseenChunks), whole);
}

void GraphicsSettingsSubPanel::ShowRenderDistance(float chunks) {
    _renderDistanceText->SetText(fmt::format("{0}: {1}", Localized(UIElement::RenderDistance),
                                             LocalizedCount(UIElement::Chunks, Engine::RoundToInt(chunks))));
}

void GraphicsSettingsSubPanel::OnRenderDistanceChanged(float val, bool tempVal) {
    ShowRenderDistance(val);
    // The text follows temporary values, but the setting waits for the final one.
    if (tempVal) return;
    const int old = Settings().RenderDistance();
    Settings().SetRenderDistance(int(val) + UnseenChunks);
    // The stored distance is compared, so a value the setting didn't take as an increase gives no
    // warning. Going from 8 to 12 warns; 12 to 10 doesn't, nor does 6 to 9, since 9 is not above
    // the limit.
    if (val > ChunksForWeakDevices && Settings().RenderDistance() > old) TryShowPerformanceWarning();
}

// --- Quality

void GraphicsSettingsSubPanel::OnPerformanceChanged(float val) {
    // The old quality is read before the setter runs, as the warning below depends on the
    // direction of the change.
    const DevicePerformance chosen = DevicePerformance(val), old = Settings().Performance();
    if (chosen == old) return;
    Settings().SetPerformance(chosen);
    ShowBrightness();
    if (chosen > old && chosen > DevicePerformance::Low) TryShowPerformanceWarning();
    // Reads the distance and its limits again, in case they differ under the new quality.
    SetUpRenderDistance();
}

// Below medium quality it is fixed.
void GraphicsSettingsSubPanel::ShowBrightness() {
    _brightness->SetValueSilently(Settings().Brightness());
    _brightness->SetInteractable(Settings().Performance() >= DevicePerformance::Medium);
}

void GraphicsSettingsSubPanel::TryShowPerformanceWarning() {
    // The exchange disarms the warning as it is tested, so later calls stay silent until the next
    // opening.
    if (std::exchange(_showPerformanceWarning, false))
        Menus::ShowNotice(UIElement::LowDeviceMessage, Localized(UIElement::Continue));
}

// --- The gesture for a higher frame rate

void GraphicsSettingsSubPanel::CountFpsToggle() {
    const float now = Engine::Clock::Now();
    const bool quick = now - std::exchange(_fpsTogglesCounterLastToggled, now) <= QuickToggleSeconds;
    // The first toggle after a pause counts as 0, so 11 is reached at the twelfth toggle of a
    // series whose gaps are each at most 0.2 seconds. One slower toggle starts it over.
    _fpsTogglesCounter = quick ? _fpsTogglesCounter + 1 : 0;
    if (_fpsTogglesCounter < QuickTogglesPerMode || ExtremeProfileMode >= HighestProfileMode) return;
    _fpsTogglesCounter = 0;
    // Mode 1 asks for 60 frames per second and mode 2 for 120, after which the gesture has no
    // further effect. As the counter was reset, each mode needs its own series.
    Engine::Clock::SetTargetFrameRate(++ExtremeProfileMode * FrameRatePerMode);
    // The distance slider now takes fractions too, until SetUpRenderDistance restores whole steps.
    SetRenderDistanceRange(false);
    IServiceLocator::Current().SoundsManager()->PlayLvlUp();
}

}  // namespace Vantor::Cubora
