/*
 * Drives the running game on behalf of play-test scenarios: it resets the state, waits for
 * conditions, operates widgets and writes a log. Construction empties the log and calls Clear.
 * Waits on a condition come down to WaitUntil and timed widget actions to ActAndSleep, while Chain
 * joins two such routines into one. The context handed through them is a shared trail of call
 * sites, whose text goes into the failures. Allowance keeps the time for Sleep and WaitUntil, so
 * that slow frames don't use up a timeout.
 */
#include "tools/spare/playtests/PlayTestUtils.h"

#include <fmt/format.h>
#include <filesystem>
#include <fstream>

#include "common/PathHelper.h"
#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "engine/platform/Folders.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "frame/DebugVantor.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "frame/tasks/ThreadProcessor.h"
#include "services/OncePerRun.h"
#include "start/GameStarter.h"
#include "world/render/MeshBuilder.h"

namespace Vantor::Cubora::PlayTests {

using Engine::Routine;
using Engine::SceneObject;

// --- The reset and the log

PlayTestUtils::PlayTestUtils(const std::string& suite, const std::string& scenario)
    : _log(fmt::format("{}/{}_{}.log", OutDir, suite, scenario)) {
    // The folder has to exist before the log is opened, since an output stream makes no
    // directories.
    std::filesystem::create_directories(OutDir);
    std::filesystem::create_directories(Constants::PlayTestUtilsInputDir);
    // Opening it for writing cuts off what an earlier run left; LogLine only appends from here on.
    std::ofstream emptied(_log);
    Clear();
}

// Puts the game back to a blank start. The folder's name is checked before anything is touched,
// because the whole folder is deleted further down. Only the last part of the path counts, so a
// path that ends in a separator has an empty name and is refused.
void PlayTestUtils::Clear() {
    const std::filesystem::path save = Engine::Folders::Persistent();
    if (save.filename() != PathHelper::EditorSavePath) {
        throw PlayTestFailure("Play tests need a data folder of their own, called \"save\"; this is " + save.string());
    }
    // Background work is stopped before the objects and services that it could be using are taken
    // away.
    ThreadProcessor::Instance().StopPool();
    MeshBuilder::Stop();
    ClearObjects();
    IServiceLocator::SetInstance(nullptr);
    OncePerRun::DropAll();
    GameStarter::Started = false;
    std::filesystem::remove_all(save);
    // The folder itself went with its contents, so it is made again for whatever saves next.
    std::filesystem::create_directories(save);
    Engine::Preferences::DeleteAll();
    // Has to follow DeleteAll, so that the manager takes up the emptied preferences and not the
    // earlier ones.
    PrefsManager::Reload();
}

void PlayTestUtils::ClearObjects() {
    Engine::Scenes::DestroyAllRoots();
}

void PlayTestUtils::LogLine(const std::string& line) const {
    // The temporary stream closes at the end of the statement, so each line is in the file before
    // the scenario goes on, even if the game breaks off later.
    std::ofstream(_log, std::ios::app) << line << '\n';
}

// Calls itself with ever longer paths; `root` is true just for the outermost call, which writes
// the heading. For "A" with an active child "B" that has an active child "C", the lines are A/B
// and then A/B/C. An inactive child is left out together with everything below it.
void PlayTestUtils::LogObject(const Name& name, bool root) const {
    if (root) LogLine("\n-- " + name + " active objects:");
    auto object = Engine::Scenes::Find(name);
    if (!object) return LogLine("  - " + name + " - not found");
    for (Engine::Transform* child : object->GetTransform().Children()) {
        if (!child->GetObject().ActiveSelf()) continue;
        const Name path = name + "/" + child->GetObject().Name();
        LogLine("  - " + path);
        LogObject(path, false);
    }
}

// The default argument is evaluated where the scenario makes the call, and handing `caller` on
// keeps that place. Without it, UpdateContext would note this line instead.
Context PlayTestUtils::CreateContext(bool debug, Caller caller) {
    return UpdateContext(std::make_shared<PlayTestContext>(debug), caller);
}

// Adds to the context that is passed in and returns the same pointer, so routines that share a
// context write one trail. A null context is allowed and stays null.
Context PlayTestUtils::UpdateContext(const Context& current, Caller caller) {
    if (current) current->Add(caller);
    return current;
}

void PlayTestUtils::Attempt(const std::string& message, const std::function<void()>& action) {
    try {
        action();
    } catch (const std::exception&) {
        // Must be called inside the handler, as it nests the exception being handled. What isn't a
        // std::exception passes through without the message.
        std::throw_with_nested(PlayTestFailure(message));
    }
}

void PlayTestUtils::Attempt(const Context& context, const std::function<void()>& action) {
    // The text is made before the action runs, so the trail in a failure ends where the action
    // began.
    Attempt(TextOf(context), action);
}

// --- Waiting

PlayTestUtils::Allowance::Allowance(float limit) : _start(Engine::Clock::Now()), _limit(limit) {}

float PlayTestUtils::Allowance::Elapsed() const {
    return Engine::Clock::Now() - _start;
}

// Slow frames push the limit back; the elapsed time stays as measured. With 0.05 s allowed, a
// frame of 0.3 s turns a limit of 5 s into 5.25 s. It has to be called once after each frame
// waited, since it looks only at the latest frame.
void PlayTestUtils::Allowance::AfterFrame() {
    const float excess = Engine::Clock::Delta() - MaxAllowedDeltaTime;
    if (excess <= 0) return;
    _limit += excess;
    DebugVantor::LogWarning(fmt::format("::timeout prolonged by {}s", excess));
}

// The steps are taken by value, so the coroutine owns them for as long as one of them is running.
Routine PlayTestUtils::Chain(std::vector<Routine> steps) {
    for (Routine& step : steps) co_yield step;
}

Routine PlayTestUtils::Sleep(Context, float seconds) {
    Allowance time(seconds);
    // The test comes after the frame, so zero or negative seconds still let one frame pass.
    do {
        co_yield Engine::NextFrame;
        time.AfterFrame();
    } while (seconds > 0 && !time.Over());
}

// The condition is tested before the time, so one that comes true in the very frame in which the
// time runs out still counts. An empty message makes a timeout look like success to the caller,
// who must then check for himself.
Routine PlayTestUtils::WaitUntil(Context context, std::function<bool()> condition, float timeout, std::string message) {
    Allowance time(timeout);
    for (bool first = true; !condition(); first = false) {
        if (time.Elapsed() > time.Limit()) {
            if (message.empty()) co_return;
            throw PlayTestFailure(message + "\n" + TextOf(context));
        }
        // Noted in the first round alone: a wait of a hundred frames adds one entry to the trail,
        // and one whose condition holds at once adds none.
        if (first) UpdateContext(context);
        co_yield Engine::NextFrame;
        time.AfterFrame();
    }
}

// The condition copies the name, because it goes on being called after this function has returned.
// Without the exception, the empty message selects WaitUntil's quiet ending.
Routine PlayTestUtils::WaitForActive(Context context, Name name, float timeout, bool exceptionAfterTimeout) {
    return WaitUntil(
        context, [name] { return IsActive(name); }, timeout,
        exceptionAfterTimeout ? "WaitForActive: timeout! Obj is: " + name : "");
}

Routine PlayTestUtils::WaitForDeactive(Context context, Name name, float timeout) {
    return WaitUntil(
        context, [name] { return !IsActive(name); }, timeout, "WaitForDeactive: timeout! Obj is: " + name);
}

// When the exception is switched off, the sleep follows even if the object never appeared.
Routine PlayTestUtils::WaitForActiveAndSleep(Context context, Name name, float timeout, bool exceptionAfterTimeout,
                                             float sleepTime) {
    return Chain(
        {WaitForActive(UpdateContext(context), name, timeout, exceptionAfterTimeout), Sleep(context, sleepTime)});
}

Routine PlayTestUtils::WaitForSceneActive(Context context, Name name, float timeout) {
    return WaitUntil(
        context, [name] { return Engine::Scenes::ActiveName() == name; }, timeout, "WaitUntilSceneActive: timeout!");
}

Routine PlayTestUtils::WaitForConditionTrue(Context context, std::function<bool()> condition, float timeout) {
    return WaitUntil(context, std::move(condition), timeout, "WaitForConditionTrue: timeout!");
}

// --- Looking things up

bool PlayTestUtils::IsActive(const Name& name) {
    // The answer rests on Find alone; the object's own active flag isn't asked for here.
    return Engine::Scenes::Find(name) != nullptr;
}

// Valid indexes run from 0 to ChildCount() - 1. A missing parent and an index outside that range
// end in the same failure.
SceneObject& PlayTestUtils::GetObjectByIndexInParent(const Name& parent, int index) {
    auto object = Engine::Scenes::Find(parent);
    if (object && index >= 0 && index < object->GetTransform().ChildCount())
        return object->GetTransform().Child(index)->GetObject();
    throw PlayTestFailure("GetObjectByIndexInParent! Parent is: " + parent + " Child object is null");
}

// No parent gives nullopt and a logged error, a parent without children an empty list. Inactive
// children are included, unlike in LogObject. The pointers own nothing and hold only while the
// objects exist.
std::optional<std::vector<SceneObject*>> PlayTestUtils::GetFirstLevelChildren(const Name& parent) {
    auto object = Engine::Scenes::Find(parent);
    if (!object) {
        DebugVantor::LogError("GetFirstLevelChildren() parent is: " + parent + " Message is: no such object");
        return std::nullopt;
    }
    std::vector<SceneObject*> children;
    for (Engine::Transform* child : object->GetTransform().Children()) children.push_back(&child->GetObject());
    return children;
}

// --- Widgets

template <class T>
static T& WidgetOn(SceneObject* obj, bool fits, const char* failure) {
    // `fits` tells whether the caller's kind and value suit this widget. A wrong kind, a null or
    // inactive object and a missing component all lead to the one failure below.
    T* widget = fits && obj && obj->ActiveSelf() ? obj->GetComponent<T>().Get() : nullptr;
    if (!widget) throw PlayTestFailure(failure + (obj ? obj->Name() : "null"));
    return *widget;
}

static std::string AsText(const WidgetValue& value) {
    // Seven significant digits keep the text short: 0.1f becomes "0.1", where std::to_string would
    // give "0.100000".
    if (auto* number = std::get_if<float>(&value)) return fmt::format("{:.7g}", *number);
    return std::holds_alternative<int>(value) ? std::to_string(std::get<int>(value)) : std::get<std::string>(value);
}

void PlayTestUtils::Click(Widget kind, SceneObject* obj) {
    constexpr const char* Failure = "Click fail! Obj is: ";
    // Kinds other than Button have nothing to click and fail through `fits`.
    if (kind != Widget::Toggle) return WidgetOn<Engine::Button>(obj, kind == Widget::Button, Failure).clicked.Raise();
    auto& toggle = WidgetOn<Engine::Toggle>(obj, true, Failure);
    // Switched off first, so that switching it on is a change even for a toggle that was on
    // already.
    toggle.SetOn(false);
    toggle.SetOn(true);
}

void PlayTestUtils::SetToggle(SceneObject* obj) {
    WidgetOn<Engine::Toggle>(obj, true, "SetToggle failed! Obj is: ").SetOn(true);
}

void PlayTestUtils::SetValue(Widget kind, SceneObject* obj, const WidgetValue& value) {
    constexpr const char* Failure = "SetValue fail! Obj is: ";
    const bool numeric = !std::holds_alternative<std::string>(value);
    // A text counts as 0 here, but that number is never used: the numeric widgets refuse a text
    // through `fits`.
    const float number = !numeric                             ? 0
                         : std::holds_alternative<int>(value) ? float(std::get<int>(value))
                                                              : std::get<float>(value);
    switch (kind) {
        case Widget::Slider: return WidgetOn<Engine::Slider>(obj, numeric, Failure).SetValue(number);
        // Scrollbars and dropdowns only have their listeners told; the widget's own value isn't
        // set here. A dropdown's number loses its fraction, so 2.7 selects 2.
        case Widget::Scrollbar: return WidgetOn<Engine::ScrollBar>(obj, numeric, Failure).valueChanged.Raise(number);
        case Widget::Dropdown: return WidgetOn<Engine::DropDown>(obj, numeric, Failure).valueChanged.Raise(int(number));
        // Button and Toggle end up here too and fail, as they take no value. A text field accepts
        // numbers, written by AsText.
        default: return WidgetOn<Engine::TextField>(obj, kind == Widget::TextField, Failure).SetText(AsText(value));
    }
}

void PlayTestUtils::Click(Widget kind, const Name& name) {
    // The lookup is part of the attempt, so its failures carry the name as well.
    Attempt("Click failed on gameObject with name: " + name, [&] { Click(kind, Engine::Scenes::Find(name).Get()); });
}

void PlayTestUtils::SetToggle(const Name& name) {
    Attempt("SetToggle failed on gameObject with name: " + name, [&] { SetToggle(Engine::Scenes::Find(name).Get()); });
}

void PlayTestUtils::SetValue(Widget kind, const Name& name, const WidgetValue& value) {
    Attempt("SetValue failed on gameObject with name: " + name + " and value: " + AsText(value),
            [&] { SetValue(kind, Engine::Scenes::Find(name).Get(), value); });
}

// A failed click by name arrives in three layers: the context's text outside, then the message
// with the name, then the one from WidgetOn. A wait of 0 still gives the game one frame to react.
Routine PlayTestUtils::ActAndSleep(Context context, std::function<void()> action, float waitSecs) {
    Attempt(context, action);
    Routine sleep = Sleep(UpdateContext(context), waitSecs);
    co_yield sleep;
}

Routine PlayTestUtils::ClickAndSleep(Context context, Widget kind, Name name, float waitSecs) {
    return ActAndSleep(
        context, [=] { Click(kind, name); }, waitSecs);
}

Routine PlayTestUtils::ClickAndSleep(Context context, Widget kind, Engine::Ref<SceneObject> obj, float waitSecs) {
    // The reference is resolved when the click happens and not when the routine is made.
    return ActAndSleep(
        context, [=] { Click(kind, obj.Get()); }, waitSecs);
}

Routine PlayTestUtils::SetToggleAndWait(Context context, Name name, float waitSecs) {
    return ActAndSleep(
        context, [=] { SetToggle(name); }, waitSecs);
}

Routine PlayTestUtils::SetToggleAndWait(Context context, Engine::Ref<SceneObject> obj, float waitSecs) {
    return ActAndSleep(
        context, [=] { SetToggle(obj.Get()); }, waitSecs);
}

Routine PlayTestUtils::SetValueAndWait(Context context, Widget kind, Name name, WidgetValue value, float waitSecs) {
    return ActAndSleep(
        context, [=] { SetValue(kind, name, value); }, waitSecs);
}

Routine PlayTestUtils::WaitForActiveAndClick(Context context, Widget kind, Name name, float waitAfter, float timeout) {
    // WaitForActive keeps its default of throwing on a timeout, so a missing object is reported as
    // such and not as a failed click.
    return Chain({WaitForActive(UpdateContext(context), name, timeout), ClickAndSleep(context, kind, name, waitAfter)});
}

Routine PlayTestUtils::WaitForActiveAndSetToggle(Context context, Name name, float waitAfter, float timeout) {
    return Chain({WaitForActive(UpdateContext(context), name, timeout), SetToggleAndWait(context, name, waitAfter)});
}

Routine PlayTestUtils::WaitForActiveAndSetValue(Context context, Widget kind, Name name, WidgetValue value,
                                                float waitAfter, float timeout) {
    return Chain(
        {WaitForActive(UpdateContext(context), name, timeout), SetValueAndWait(context, kind, name, value, waitAfter)});
}

}  // namespace Vantor::Cubora::PlayTests
