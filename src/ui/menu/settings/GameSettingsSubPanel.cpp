/*
 * Binds the sound, camera, difficulty and daylight sliders to the game settings and chooses which
 * rows to show. The binding is done once in OnCreate, while Open looks at the state of the game
 * each time. Outside a game it can offer the comics; inside one, the rows depend on the world's
 * type, its multiplayer mode and the rules.
 */
#include "ui/menu/settings/GameSettingsSubPanel.h"

#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "services/GameAnalyticsController.h"
#include "ui/UIManager.h"
#include "ui/menu/comics/ComicsPanel.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(GameSettingsSubPanel);

static void ShowComicsFromSettings() {
    // Open hides the button's row in this case as well; this test covers a change made while the
    // page is open.
    if (ComicsPanel::IsComicsDisabled()) return;
    GameAnalyticsController::Instance().SendWatchComics(false);
    auto options = std::make_shared<ComicsPanelOptions>();
    options->OnComicsClosed = [] { UIManager::Instance().RaiseBackClicked(false); };
    options->IsFromSettings = true;
    UIManager::Instance().Show(PanelType::ComicsPanel, std::move(options));
}

void GameSettingsSubPanel::Fields(Engine::FieldList& fields) {
    SettingsSubPanel::Fields(fields);
    fields("soundVolume", _soundVolume)("musicVolume", _musicVolume);
    fields("camType", _camType)("camTypeContainer", _camTypeContainer);
    fields("levelsDifficulty", _levelsDifficulty)("levelsDifficultyContainer", _levelsDifficultyContainer);
    fields("alwaysDay", _alwaysDay)("alwaysDayContainer", _alwaysDayContainer);
    fields("comicsButton", _comicsButton)("comicsContainer", _comicsContainer);
}

void GameSettingsSubPanel::OnCreate() {
    using S = IGameSettings;
    Bind(*_soundVolume, Share, &S::SoundVolume, &S::SetSoundVolume);
    Bind(*_musicVolume, Share, &S::MusicVolume, &S::SetMusicVolume);
    Bind(*_camType, {.max = 2, .whole = true}, &S::CamType, &S::SetCamType);
    // The slider ends at the number of Hard, so a difficulty with a higher number couldn't be
    // chosen here.
    Bind(*_levelsDifficulty, {.max = float(LevelDifficulty::Hard), .whole = true}, &S::Difficulty, &S::SetDifficulty);
    Bind(*_alwaysDay, Switch, &S::AlwaysDay, &S::SetAlwaysDay);
    _comicsButton->clicked.Add(this, ShowComicsFromSettings);
}

void GameSettingsSubPanel::Open(PanelOptionsPtr options) {
    SettingsSubPanel::Open(options);
    IServiceLocator& locator = IServiceLocator::Current();
    _comicsContainer->SetActive(!locator.GameInjected() && !ComicsPanel::IsComicsDisabled() &&
                                UIManager::HasPanel(PanelType::ComicsPanel));
    // Returning here also keeps GameData from being read without a game.
    if (!locator.GameInjected()) return _alwaysDayContainer->SetActive(false);

    const GameData& game = *locator.GameData();
    const bool alone = game.WorldData.MultiplayerType == MultiplayerType::None;
    const bool watches = game.WorldData.MultiplayerType == MultiplayerType::Spectator;
    _levelsDifficultyContainer->SetActive(alone && Rules::SetsDifficulty(game));
    // A spectator of a creative world who is no guest gets the daylight row, but neither
    // difficulty nor camera, which need a game played alone.
    _alwaysDayContainer->SetActive(game.WorldData.GameType == GameType::Creative && (alone || watches) &&
                                   !Rules::IsGuest(game));
    _camTypeContainer->SetActive(alone);
}

}  // namespace Vantor::Cubora
