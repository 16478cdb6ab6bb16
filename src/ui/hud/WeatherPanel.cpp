/*
 * Turns the creative player's clicks into requests to the weather controller. The rain and snow
 * toggles exclude each other, and lightning is a plain button. Whenever the outer toggle changes,
 * both inner ones are first set from the controller's present weather, as it may differ from what
 * was last clicked here.
 */
#include "ui/hud/WeatherPanel.h"

#include "common/Utils.h"
#include "environment/WeatherController.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(WeatherPanel);

static void AskForWeather(WeatherType weather) {
    IServiceLocator::Current().WeatherController()->SetCreativeWeather(weather);
}

void WeatherPanel::Fields(Engine::FieldList& fields) {
    fields("weatherToggle", _weatherToggle)("innerWeatherContainer", _innerWeatherContainer);
    fields("lightningButton", _lightningButton)("snowToggle", _snowToggle)("rainToggle", _rainToggle);
}

void WeatherPanel::OnCreate() {
    _weatherToggle->valueChanged.Add(this, &WeatherPanel::CheckWeather);
    _lightningButton->clicked.Add(this, [] { AskForWeather(WeatherType::Lightning); });
    Bind(*_rainToggle, WeatherType::Rain, *_snowToggle);
    Bind(*_snowToggle, WeatherType::Snow, *_rainToggle);
}

void WeatherPanel::Bind(Engine::Toggle& toggle, WeatherType weather, Engine::Toggle& other) {
    // The other toggle is captured by reference, so it has to live as long as this subscription.
    toggle.valueChanged.Add(this, [weather, &other](bool on) {
        // Silently, or the other toggle's own handler would run and ask for WaitForEvent in
        // between. Going from snow to rain thus sends a single request, for Rain.
        if (on) other.SetOnSilently(false);
        AskForWeather(on ? weather : WeatherType::WaitForEvent);
    });
}

bool WeatherPanel::IsWeatherEnabled() {
    IServiceLocator& locator = IServiceLocator::Current();
    const GameData& game = *locator.GameData();
    return locator.GameSettings()->Performance() == DevicePerformance::High &&
           game.WorldData.GameType == GameType::Creative && Rules::HasWeather(game) &&
           !Utils::IsMinigameWorld(game.WorldData.MultiplayerType);
}

void WeatherPanel::Activate(bool state) {
    // With state false the check is skipped, so hiding the panel needs no game data.
    GetObject().SetActive(state && IsWeatherEnabled());
}

void WeatherPanel::CheckWeather(bool state) {
    const WeatherType weather = IServiceLocator::Current().WeatherController()->WeatherType();
    // Set without notice, since these only reflect the weather; a normal change would send it back
    // as a new request. For weather other than snow or rain both end up off.
    _snowToggle->SetOnSilently(weather == WeatherType::Snow);
    _rainToggle->SetOnSilently(weather == WeatherType::Rain);
    _innerWeatherContainer->SetActive(state);
}

}  // namespace Vantor::Cubora
