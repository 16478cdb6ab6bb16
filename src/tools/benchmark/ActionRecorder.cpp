/*
 * Records the local player's walk and replays it in laps to measure the frame rate. The engine's
 * update event drives OnUpdate, which hands the frame to RecordFrame or ReplayFrame according to
 * _state. A replay goes from ReplayRecord through StartLap, a short wait and SetOff to one action
 * per frame, until FinishLap starts the next lap or FinishRun shows the report. Init has to come
 * first, since it sets the player and loads the walk; Release ends a recording and forgets the
 * player.
 */
#include "tools/benchmark/ActionRecorder.h"

#include <fmt/format.h>

#include <filesystem>
#include <numeric>

#include "common/PathHelper.h"
#include "engine/core/Engine.h"
#include "entities/movement/MovementController.h"
#include "frame/DebugVantor.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/IInputController.h"
#include "player/avatar/PlayerMob.h"
#include "ui/DialogPanelOptions.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

using Engine::Need;
using Engine::Vector2;
using Engine::Vector3;

namespace {

// During this pause _state is still Standby, so its frames are neither replayed nor measured.
constexpr Engine::Seconds BeforeALap{1};
// The share of a new frame in the smoothed frame time: after 0.020 s, a frame of 0.030 s gives
// 0.021 s, or about 47.6 frames a second.
constexpr float Smoothing = 0.1f;

// Asks for the current world at each call, so a walk has to be saved while its world is still the
// current one.
std::string PathOfWalk() {
    const WorldData& world = IServiceLocator::Current().GameData()->WorldData;
    return PathHelper::WorldFilePath(WalkRecording::FileName, world.WorldName, world.WorldId);
}

}  // namespace

void ActionRecorder::Init(IClientPlayerController* player) {
    _player = player;
    LoadWalk();
    _state = State::Standby;
    Engine::Event<>& frames = IServiceLocator::Current().EngineEvents()->OnUpdate();
    frames.Remove(this, &ActionRecorder::OnUpdate);  // a world is built anew after a long way
    frames.Add(this, &ActionRecorder::OnUpdate);
}

void ActionRecorder::Release() {
    // Has to come before _player is cleared, because StopRecord asks it for the camera.
    if (_state == State::Record) StopRecord();
    _state = State::Standby;
    // A lap that is still waiting would otherwise call SetOff with a null _player.
    _wait.Dispose();
    _player = nullptr;
}

void ActionRecorder::LoadWalk() {
    // Cleared first, so that a world whose file is absent or unreadable does not keep the walk of
    // the world before it.
    _walk = {};
    const std::string path = PathOfWalk();
    if (!std::filesystem::exists(path)) return;
    try {
        _walk = WalkRecording::Load(path);
        DebugVantor::Log("Benchmark loaded from: " + path);
    } catch (const std::exception& error) {
        DebugVantor::LogError(
            fmt::format("LoadFromFile failed! path to file is: {0} Error message is: {1}", path, error.what()));
    }
}

void ActionRecorder::OnUpdate() {
    if (Engine::Clock::Delta() <= 0) return;  // a frame in which no time passed measures nothing
    if (_state == State::Record) RecordFrame();
    if (_state == State::Replay) ReplayFrame();
}

// --- Recording

void ActionRecorder::StartRecord() {
    DebugVantor::Log("Start record");
    _state = State::Record;
    _walk = {_player->TrPosition(), _player->TrRotation().EulerAngles(), {}};
    _fpsValues.clear();
    _dragged = {};
    // Several drags can arrive within one frame; they are summed here, and RecordFrame turns the
    // sum into a single Look.
    Need(_player->Camera()).Dragged.Add(this, [this](Vector2 pixels) { _dragged = _dragged + pixels; });
}

// Does nothing unless a recording runs. A Look or a Move without a direction is dropped, which
// lets RecordFrame dereference the direction of the last Move without a test.
void ActionRecorder::RecordAction(ActionType action, std::optional<Vector3> direction) {
    if (_state != State::Record) return;
    if (action == ActionType::Jump) _walk.Actions.emplace_back(action);
    if ((action == ActionType::Look || action == ActionType::Move) && direction)
        _walk.Actions.emplace_back(action, direction);
}

void ActionRecorder::RecordFrame() {
    if (_dragged != Vector2()) RecordAction(ActionType::Look, Vector3(_dragged.x, _dragged.y, 0));
    _dragged = {};
    // Looks from the back for the newest Move, or takes the start if there is none. A frame in
    // which the player neither moves nor looks adds nothing, so standing still takes up no frames
    // in the replay.
    const auto moved =
        std::ranges::find(_walk.Actions.rbegin(), _walk.Actions.rend(), ActionType::Move, &RecordedAction::ActionType);
    const Vector3 last = moved == _walk.Actions.rend() ? _walk.StartPos : *moved->Direction;
    if (_player->TrPosition() != last) RecordAction(ActionType::Move, _player->TrPosition());
}

void ActionRecorder::StopRecord() {
    _state = State::Standby;
    // The camera may already be gone when the world is being left, so here, unlike in StartRecord,
    // it is optional.
    if (CameraController* camera = _player->Camera()) camera->Dragged.RemoveAllOf(this);
    DebugVantor::Log("Stop record");
    const std::string path = PathOfWalk();
    try {
        _walk.Save(path);
        DebugVantor::Log("Benchmark saved to: " + path);
    } catch (const std::exception& error) {
        DebugVantor::LogError(
            fmt::format("SerializeActions failed! Path to file is: {0} Error message is: {1}", path, error.what()));
    }
}

// --- The run

void ActionRecorder::ReplayRecord() {
    // An empty walk is turned away here because a lap without samples would leave FinishLap
    // nothing to divide by.
    if (_walk.Actions.empty()) return DebugVantor::LogWarning("This world has no walk to replay");
    DebugVantor::Log("Replay record");
    _laps.clear();
    StartLap();
}

void ActionRecorder::StartLap() {
    _index = 0;
    _fpsValues.clear();
    _wait = Task(SetOffSoon(this));
}

Engine::Routine ActionRecorder::SetOffSoon(ActionRecorder* self) {
    co_yield BeforeALap;
    self->SetOff();
}

// Every lap starts from the same place and look, with the player's input off so that it cannot
// disturb the walk. The state changes last, so no action is applied before the body stands at the
// start.
void ActionRecorder::SetOff() {
    SetInput(false);
    _lapStart = Engine::Clock::Stopwatch();
    PlayerMob& body = _player->PlayerMob();
    body.SetPosition(_walk.StartPos);
    body.SetRotation(Engine::Quat::Euler(_walk.StartRot));
    Need(_player->Camera()).SetLook(_walk.StartRot.y, _walk.StartRot.x);
    _state = State::Replay;
}

void ActionRecorder::ReplayFrame() {
    // One action is applied per frame, whatever its recorded time: 600 actions take 600 measured
    // frames, and the frame after them ends the lap.
    if (_index >= _walk.Actions.size()) return FinishLap();
    Apply(_walk.Actions[_index++]);
    CalcFPS();
    _fpsValues.push_back(_fps);
}

void ActionRecorder::CalcFPS() {
    const float frame = Engine::Clock::Delta();
    // Zero means that there was no frame yet, so the first one counts in full instead of creeping
    // up from zero. OnUpdate lets only positive times through, which keeps the division below
    // finite.
    _deltaTime += (frame - _deltaTime) * (_deltaTime == 0 ? 1 : Smoothing);
    _fps = 1 / _deltaTime;
}

void ActionRecorder::Apply(const RecordedAction& action) {
    PlayerMob& body = _player->PlayerMob();
    body.MovementController().UpdateInPlace();
    if (action.ActionType == ActionType::Jump) body.Jump();
    if (!action.Direction) return;
    // A Move holds an absolute place, but a Look holds a drag relative to the present view, so
    // looks come out right only from the view that SetOff restores.
    const Vector3 way = *action.Direction;
    if (action.ActionType == ActionType::Look) Need(_player->Camera()).Look({way.x, way.y});
    if (action.ActionType == ActionType::Move) body.SetPosition(way);
}

void ActionRecorder::FinishLap() {
    _state = State::Standby;
    const float mean = std::accumulate(_fpsValues.begin(), _fpsValues.end(), 0.0f) / float(_fpsValues.size());
    // The counts overlap. With a mean of 60, a sample of 52 counts only for 5, one of 48 for 5 and
    // 10, and one of 44 for all three.
    auto spikes = [&](float depth) {
        return int(std::ranges::count_if(_fpsValues, [&](float fps) { return fps < mean - depth; }));
    };
    _laps.push_back({mean, Engine::Clock::Stopwatch() - _lapStart, spikes(5), spikes(10), spikes(15)});
    _laps.size() < TestsCount ? StartLap() : FinishRun();
}

// Dividing by TestsCount holds because FinishRun is reached only with that many laps. Rates and
// times are averaged, while spikes are totals over all laps.
std::string ActionRecorder::Report() const {
    Lap sum{};
    for (const Lap& lap : _laps) {
        sum.Fps += lap.Fps;
        sum.Seconds += lap.Seconds;
        sum.Spikes5 += lap.Spikes5;
        sum.Spikes10 += lap.Spikes10;
        sum.Spikes15 += lap.Spikes15;
    }
    return fmt::format(
        "All tests finished. Test count = {0}, Average Fps {1}, Average Time {2}, Spikes count (avg - 5; avg - 10; avg "
        "- 15) {3} / {4} / {5}",
        TestsCount, sum.Fps / TestsCount, sum.Seconds / TestsCount, sum.Spikes5, sum.Spikes10, sum.Spikes15);
}

void ActionRecorder::FinishRun() {
    const std::string report = Report();
    SetInput(true);
    BenchmarkFinished.Raise();
    DebugVantor::Log(report);
    auto options = std::make_shared<TwoButtonPanelOptions>();
    options->MessageText = report;
    options->OkButtonText = "Repeat";
    options->OkButtonAction = [this] {
        UIManager::Instance().RaiseBackClicked(false);
        ReplayRecord();
    };
    options->CancelButtonText = Localized(UIElement::Exit);
    options->CancelButtonAction = [] { IServiceLocator::Current().LoadMenu(); };
    UIManager::Instance().Show(PanelType::DialogPanel, std::move(options));
}

void ActionRecorder::SetInput(bool on) {
    Need(_player->InputController()).SetInGameplay(on);
}

}  // namespace Vantor::Cubora
