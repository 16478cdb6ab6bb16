/*
 * Offers the tutorial in a world that has just loaded and runs it as the outermost stage, with
 * flight, weather and building as stages inside it. A routine on the player waits for the world,
 * then instantiates the template and begins it. While it runs, OnUpdate decides whether the lesson
 * is on screen and finishes steps that the player's state completes without a click. Begin
 * switches off adverts and building and Finish switches them back, while leaving the world undoes
 * only what outlasts it.
 */
#include "ui/tutorial/TutorialBasic.h"

#include "engine/core/Scenes.h"
#include "engine/resources/Assets.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Toggle.h"
#include "environment/WeatherController.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "player/ClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/avatar/IInputController.h"
#include "player/avatar/PlayerMob.h"
#include "player/building/BuildManager.h"
#include "quests/QuestsJournal.h"
#include "services/AdvertisingController.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/hud/ControlsPanel.h"
#include "ui/hud/HudWorld.h"
#include "ui/hud/PlayerHUDPanel.h"
#include "ui/hud/WeatherPanel.h"
#include "ui/tutorial/LessonSettings.h"
#include "ui/tutorial/TutorialStageBuilding.h"
#include "ui/tutorial/TutorialSteps.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora::Tutorial {

REGISTER_COMPONENT(TutorialBasic);

namespace {

constexpr const char *FoldToggle = "TopRight/StateToggle", *WeatherToggle = "WeatherPanel/WeatherToggle";
constexpr Engine::Vector2 SkipAtTheLeft{20, -190}, SkipAtTheRight{-20, -290}, SkipBelowCard{0, 294};

Engine::Ref<TutorialBasic> current;

// Creative and survival worlds have a flag each, so passing in one leaves the tutorial on offer in
// the other.
auto& PassedPreference() {
    PrefsManager& prefs = PrefsManager::I();
    return HudWorld::Current().Creative ? prefs.TutorialBasicCreativePassed : prefs.TutorialBasicSurvivalPassed;
}

bool IsInFront(PanelType type) {
    UIManager& panels = UIManager::Instance();
    return panels.ActivePanel() && panels.ActivePanel()->Type() == type && !panels.LoadingScreenPanel().IsOpen();
}

void SwitchToggle(const char* path, bool on) {
    if (const auto object = Engine::Scenes::Find(path)) object->GetComponent<Engine::Toggle>()->SetOn(on);
}

Engine::Routine BeginWhenTheWorldShows() {
    IServiceLocator& locator = IServiceLocator::Current();
    // GameInjected is asked first, so the world is looked up only once it holds.
    while (!locator.GameInjected() || !locator.World()->IsWorldBuilded() || !IsInFront(PanelType::PlayerHUDPanel))
        co_yield Engine::NextFrame;
    // Comes before the decision, so settings noted in a session that was cut short return even in
    // a world that gets no tutorial.
    LessonSettings::Restore();
    if (PassedPreference().Get() || HudWorld::Current().Multiplayer) co_return;
    const auto original = Engine::Assets::LoadTemplate("UI/Tutorial/TutorialBasic");
    const auto object = Engine::Instantiate(*original, &UIManager::Instance().GetTransform());
    // The object's name is what Finish reports to analytics, so the new object takes its
    // template's.
    object->SetName(original->Name());
    object->GetComponent<TutorialBasic>()->Begin();
}

}  // namespace

void TutorialBasic::OfferTo(ClientPlayerController& player) {
    player.StartRoutine(BeginWhenTheWorldShows());
}

bool TutorialBasic::IsWelcoming() {
    return current && current->_stepStart->IsOpen();
}

void TutorialBasic::Fields(Engine::FieldList& fields) {
    TutorialStageBase::Fields(fields);
    fields("stepJump", _stepJump)("stageFly", _stageFly)("stepDoubleClickJump", _stepDoubleClickJump);
    fields("stepDoubleClickFly", _stepDoubleClickFly)("showButtons", _showButtons)("stageWeather", _stageWeather);
    fields("stageBuilding", _stageBuilding)("stepStart", _stepStart)("stepTutorialFinish", _stepTutorialFinish);
}

void TutorialBasic::OnCreate() {
    TutorialStageBase::OnCreate();
    ChooseLessons();
    current = this;
    FollowFlight();
    IServiceLocator::Current().EjectedGame().Subscribe(this, [this] { OnEjectedGame(); });
}

// Filters the steps the base class has collected, so it has to run after that. The flight and
// weather stages are decided by the world alone, before the last line is reached. A player who
// passed in survival and enters a creative world without weather is left with flight and the
// closing step.
void TutorialBasic::ChooseLessons() {
    const bool creative = HudWorld::Current().Creative;
    const bool knowsBasics = creative && PrefsManager::I().TutorialBasicSurvivalPassed.Get();
    const bool hasWeather = WeatherPanel::IsWeatherEnabled() &&
                            !IServiceLocator::Current().WeatherController()->IsWeatherDisabledOnDevice();
    std::erase_if(_steps, [&](const TutorialStepBase* step) {
        if (step == _stageFly.Get()) return !creative;
        if (step == _stageWeather.Get()) return !hasWeather;
        return knowsBasics && step != _stepTutorialFinish.Get();
    });
}

void TutorialBasic::FollowFlight() {
    // A skip resets this stage's index before the inner steps finish, so the handler can tell it
    // apart and leaves flight as it is. Otherwise the landing button is locked during the pause
    // before its step.
    _stepDoubleClickJump->Finished.Add(this, [this](TutorialStepBase*) {
        if (!StageInProcess()) return;  // skipped
        Player().EnableFly(true);
        _stepDoubleClickFly->SetInteractable(false);
    });
    const auto allowLanding = [this](TutorialStepBase*) { _stepDoubleClickFly->SetInteractable(true); };
    _stepDoubleClickFly->Started.Add(this, allowLanding);
    // The flight stage can end during that pause, when the landing step has no start to unlock it.
    _stageFly->Finished.Add(this, allowLanding);
}

void TutorialBasic::Begin() {
    if (StageInProcess()) return;
    // The notice of the first quest would lead away from the lesson; it comes again at the end.
    UIManager::Instance().GetPanel(PanelType::PopUpNotificationPanel)->Close(false);
    SetOnScreen(true);
    AdvertisingController::Instance().ForceDisableInterstitial = true;
    Player().BuildManager()->DisableBuilding(true);
    TutorialStageBase::Begin();
}

void TutorialBasic::OnStepStarted(TutorialStepBase* step) {
    if (step == _stepJump.Get() || step == _stageFly.Get()) Player().EnableFly(false);
    if (step == _showButtons.Get()) SwitchToggle(FoldToggle, false);
    if (step == _stageWeather.Get()) {
        IServiceLocator::Current().WeatherController()->EnableWeather(false);
        SwitchToggle(FoldToggle, true);
        SwitchToggle(WeatherToggle, false);
    }
    Player().InputController()->ResetInput();
}

void TutorialBasic::OnUpdate() {
    const bool isInBackpack = IsInFront(PanelType::InventoryPanel) && _stageBuilding->TeachesInventory();
    const bool shown = IsInFront(PanelType::PlayerHUDPanel) || isInBackpack;
    const bool isChatOpen = UIManager::Instance().IsOpen(PanelType::MiniChatPanel);
    PlaceSkipButton(isInBackpack ? SkipPlace::BelowCard : isChatOpen ? SkipPlace::Right : SkipPlace::Left);
    if (shown != IsOnScreen()) SetOnScreen(shown);
    // Nobody drowns while reading.
    IPlayerStats& stats = *Player().PlayerStats();
    if (shown && stats.Oxygen() < Vitals{}.Oxygen) stats.SetOxygen(Vitals{}.Oxygen);
    // Taking off and landing hide the very button that was pressed, and one can land by sinking too.
    const TutorialStepBase* awaited = _stageFly->CurrentStep();
    const bool flies = Player().PlayerMob().InSoarState();
    if (awaited == _stepDoubleClickJump.Get() && flies) _stepDoubleClickJump->Finish();
    if (awaited == _stepDoubleClickFly.Get() && !flies) _stepDoubleClickFly->Finish();
    // A world that was opened to friends meanwhile has none.
    if (CurrentStep() == _stageWeather.Get() && !WeatherPanel::IsWeatherEnabled()) _stageWeather->Finish();
}

// At the left, or across from the chat. The backpack would have its slots there on a narrow screen.
void TutorialBasic::PlaceSkipButton(SkipPlace place) {
    // Stores the new place and compares the old one, so the button is moved only on a change.
    if (place == std::exchange(_skipPlace, place)) return;
    const auto [corner, position] = [place]() -> std::pair<Engine::Vector2, Engine::Vector2> {
        switch (place) {
            case SkipPlace::Right: return {{1, 1}, SkipAtTheRight};
            case SkipPlace::BelowCard: return {{0.5f, 0}, SkipBelowCard};
            default: return {{0, 1}, SkipAtTheLeft};
        }
    }();
    // Anchors and pivot share one corner, so the position is the distance from it: {20, -190} lies
    // 20 in from the left and 190 below the top.
    Engine::RectTransform& button = *SkipButton().GetRectTransform();
    button.SetAnchors(corner, corner);
    button.SetPivot(corner);
    button.SetAnchoredPosition(position);
}

void TutorialBasic::SetOnScreen(bool shown) {
    // Only the canvas is switched, and IsOnScreen reads it: a step that falls due while a menu is
    // open waits in BeginAfter until this turns it on again.
    GetComponent<Engine::Canvas>()->SetEnabled(shown);
    shown ? LessonSettings::Apply() : LessonSettings::Restore();
    ControlsPanel& controls = UIManager::Instance().GetPanel<PlayerHUDPanel>(PanelType::PlayerHUDPanel)->Controls();
    controls.Open(Player());
    controls.ShiftControls();
}

void TutorialBasic::Finish(Ending ending) {
    TutorialStageBase::Finish(ending);
    SetOnScreen(false);
    AdvertisingController::Instance().ForceDisableInterstitial = false;
    Player().BuildManager()->DisableBuilding(false);
    // Set after a skip as well, so the tutorial isn't offered again in this game type.
    PassedPreference().Set(true);
    Player().QuestsJournal().AnnounceNewQuest();
}

// Left unfinished, it begins anew with the next world.
void TutorialBasic::OnEjectedGame() {
    // Finish isn't used here, as it would set the passed flag and reach for the player.
    // Subscriptions go first, so that no signal arrives while the object is taken down.
    DropSubscriptions();
    LessonSettings::RestoreGeneral();
    AdvertisingController::Instance().ForceDisableInterstitial = false;
    Hide();
    Engine::Destroy(&GetObject());
}

}  // namespace Vantor::Cubora::Tutorial
