/*
 * Runs the engine from Start to Stop as a chain of frames on one thread. Frame is the centre: it
 * advances the clocks, then takes queued work, component callbacks, routines and registered
 * systems in a fixed order, and ends by switching scenes and freeing what died. Run repeats it
 * until Exit has been called, while Step and Settle drive it by hand. Other threads reach it
 * through a locked queue and atomic flags. Destruction has two stages: things leave play first and
 * are deleted at the end of the frame, when the lists no longer point to them.
 */
#include "engine/core/Loop.h"

#include <malloc.h>

#include <csignal>
#include <mutex>
#include <thread>

#include "engine/core/Cloner.h"
#include "engine/core/LongWait.h"
#include "engine/platform/Folders.h"
#include "engine/resources/Assets.h"

namespace Engine {

namespace {

// Without a target: more would only heat the device.
constexpr int UntargetedFrameRate = 30;

std::unique_ptr<Loop> loop;
// Apart from the loop: a thread that nobody waits for, as that of a broken line, may still ask when it ends.
std::atomic<bool> isRunning{false};
std::atomic<std::thread::id> mainThread;
std::mutex mainQueueMutex;
std::vector<std::function<void()>> mainQueue;
// Atomic, since the signal handler and other threads set it; CheckQuit acts on it in a later step
// of the loop.
std::atomic<bool> quitAsked{false};
int targetFrameRate = -1;
int vsyncCount = 0;
std::atomic<double> skippedSeconds = 0;

// A local static exists from the first call, so systems can register even while other globals are
// being initialised.
std::vector<System>& Systems() {
    static std::vector<System> systems;
    return systems;
}

void StepSystems(Phase phase) {
    for (const System& system : Systems()) {
        if (system.phase == phase && system.step) Guarded(nullptr, system.step);
    }
}

// Parts that run before the loop exists or after it ended ask for the clock too.
int64_t TicksOf(std::chrono::system_clock::time_point time) {
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;
    // A tick is 100 ns, and this is the tick count at the start of 1970: one second later gives
    // 621'355'968'010'000'000.
    constexpr int64_t Year1970 = 621'355'968'000'000'000;
    return std::chrono::duration_cast<Ticks>(time.time_since_epoch()).count() + Year1970;
}

// Empties the queue under the lock, so that the work itself runs without it and may call
// RunOnMain.
std::vector<std::function<void()>> TakeMainQueue() {
    std::lock_guard lock(mainQueueMutex);
    return std::exchange(mainQueue, {});
}

}  // namespace

// Keeps the list sorted by phase, then order; equals stay in order of registration, as the new one
// goes before the first greater. The same order rules starting and, reversed, stopping. Don't call
// it from a system's callback: inserting would upset the loop over the list.
bool RegisterSystem(System system) {
    auto& systems = Systems();
    auto later = std::find_if(systems.begin(), systems.end(), [&](const System& other) {
        return std::pair(other.phase, other.order) > std::pair(system.phase, system.order);
    });
    systems.insert(later, system);
    return true;
}

Application& App() {
    static Application application;
    return application;
}

Loop& Loop::Get() {
    if (!loop) throw std::logic_error("The engine isn't running");
    return *loop;
}

bool Loop::Exists() {
    return loop != nullptr;
}

Loop::Loop(const Options& options) : options(options) {}

Loop::~Loop() = default;

void Start(const Options& options) {
    if (loop) throw std::logic_error("The engine runs already");
    // Left to itself the C library raises this limit, and the holes that meshes leave in the heap never go back.
    mallopt(M_MMAP_THRESHOLD, 128 * 1024);
    // Giving back each spare page costs more than the work that was done in it.
    mallopt(M_TRIM_THRESHOLD, 2 * 1024 * 1024);
    // Every worker would keep spare memory of its own.
    mallopt(M_ARENA_MAX, 2);
    // Set before isRunning, because OnMainThread compares with it as soon as that is true.
    mainThread = std::this_thread::get_id();
    quitAsked = false;
    loop = std::make_unique<Loop>(options);
    TakeMainQueue();  // what came after the last end
    isRunning = true;
    for (const System& system : Systems()) {
        if (system.start) system.start(options);
    }
}

// Takes things down in dependency order: listeners hear of it while the scene still stands, and
// systems stop, last started first, only after objects are freed. The loop goes last, as a
// system's stop may still ask for it.
void Stop() {
    if (!loop) return;
    AssertMainThread();
    App().stopping.RaiseGuarded([] { Log::Exception(); });
    Scenes::DestroyAllRoots();
    loop->routines.Clear();
    Step(0);  // frees what is dead, and runs what waits for the main thread
    Assets::UnloadUnused();
    for (auto system = Systems().rbegin(); system != Systems().rend(); ++system) {
        if (system->stop) system->stop();
    }
    isRunning = false;
    TakeMainQueue();
    loop.reset();
}

void Step(float seconds) {
    Loop::Get().Frame(seconds, seconds);
}

// Runs at least one frame, then more until no check is busy and the queue is empty; a check that
// stays true keeps it here for ever. Without a loop, Step throws before the lambda touches `loop`.
void Settle() {
    auto busy = [] {
        for (const auto& check : loop->busyChecks) {
            if (check()) return true;
        }
        // Last: work that has just ended may have left something here.
        std::lock_guard lock(mainQueueMutex);
        return !mainQueue.empty();
    };
    do {
        Step(0);
        if (busy()) std::this_thread::yield();
    } while (busy());
}

void AddBusyCheck(std::function<bool()> busy) {
    Loop::Get().busyChecks.push_back(std::move(busy));
}

int Run() {
    // The handler does no more than set a flag; the real work of closing happens inside a frame.
    for (int signal : {SIGTERM, SIGINT}) std::signal(signal, [](int) { quitAsked = true; });
    double last = Clock::Stopwatch();
    while (!loop->exited) {
        // Measured from start to start, so the sleep counts too. After a stall of 10 s the game
        // advances by 1/3 s and real time by 10 s; real time itself is capped at an hour.
        double start = Clock::Stopwatch(), real = std::min(start - last, 3600.0);
        last = start;
        loop->Frame(static_cast<float>(std::min(real, 1.0 / 3)), static_cast<float>(real));
        // The game counts on its frame rate, whatever the display offers.
        int rate = targetFrameRate > 0 ? targetFrameRate : UntargetedFrameRate;
        // At a rate of 30 a frame has 33.3 ms; after 12 ms of work it sleeps 21.3 ms. A late frame
        // doesn't sleep, and the next isn't shortened to catch up.
        double rest = start + 1.0 / rate - Clock::Stopwatch();
        if (rest > 0) std::this_thread::sleep_for(std::chrono::duration<double>(rest));
    }
    for (int signal : {SIGTERM, SIGINT}) std::signal(signal, SIG_DFL);
    return loop->exitCode;
}

void Quit() {
    quitAsked = true;
}
bool Quitting() {
    return loop && loop->quitting;
}
bool Exited() {
    return !loop || loop->exited;
}
// The current frame still runs to its end; Run looks at the flag only between frames.
void Exit(int code) {
    AssertMainThread();
    Loop::Get().exited = true;
    Loop::Get().exitCode = code;
}

RunMode Mode() {
    return Loop::Get().options.mode;
}
// While the engine isn't running every thread counts as the main one, so AssertMainThread passes.
bool OnMainThread() {
    return !isRunning || std::this_thread::get_id() == mainThread;
}
void AssertMainThread() {
    if (!OnMainThread()) throw std::logic_error("Only the main thread may do this");
}

// Without a running engine the work runs at once on the caller's thread. Otherwise it waits for
// RunMainQueue, even when the main thread asks.
void RunOnMain(std::function<void()> work) {
    if (!isRunning) return work();
    std::lock_guard lock(mainQueueMutex);
    mainQueue.push_back(std::move(work));
}

// Gathers first, as a visit may create or destroy objects and so disturb the walk. Running is
// asked again because an earlier visit may have stopped a later component.
static void EachComponent(const std::function<void(Component&)>& visit) {
    std::vector<Component*> all;
    Scenes::VisitActive([&](SceneObject& object) {
        for (Component* component : object.Components()) {
            if (component->Running()) all.push_back(component);
        }
    });
    for (Component* component : all) {
        if (component->Running()) Guarded(component, [&] { visit(*component); });
    }
}

static void OnError() {
    Log::Exception();
}

void SetPaused(bool paused) {
    EachComponent([&](Component& component) { component.OnPause(paused); });
    App().paused.RaiseGuarded(OnError, paused);
}

void SetFocused(bool focused) {
    EachComponent([&](Component& component) { component.OnFocus(focused); });
    App().focused.RaiseGuarded(OnError, focused);
}

// Handles one batch: work queued by these functions waits for the next frame.
void Loop::RunMainQueue() {
    for (auto& function : TakeMainQueue()) Guarded(nullptr, function);
}

// Closing: pause, which saves the world, then quitting, then frames until the game is done.
void Loop::CheckQuit() {
    constexpr double Patience = 30;
    if (quitting) {
        // The game ends the wait itself by calling Exit; after 30 s this does so with code 1.
        if (Clock::Stopwatch() - quitTime > Patience) Engine::Exit(1);
        return;
    }
    if (!quitAsked) return;
    // Set before the callbacks, so that Quitting() is true inside them and this part runs once.
    quitting = true;
    quitTime = Clock::Stopwatch();
    Folders::BeginToLeave();
    SetPaused(true);
    EachComponent([](Component& component) { component.OnQuit(); });
    App().quitting.RaiseGuarded(OnError);
}

// Searches from the back, which is short for newcomers: 7 put into 3, 5, 9 passes 9 and lands
// after 5.
static void InsertByCreation(std::vector<Component*>& list, Component* component, uint64_t Component::*order) {
    auto later = list.end();
    while (later != list.begin() && (*(later - 1))->*order > component->*order) --later;
    list.insert(later, component);
}

void Loop::StartComponents() {
    std::vector<Component*> starting;
    // Swapped out, so that components made during OnStart collect in a fresh list and start next
    // frame.
    starting.swap(toStart);
    std::stable_sort(starting.begin(), starting.end(), [](auto* a, auto* b) { return a->_order < b->_order; });
    for (Component* component : starting) {
        if (component->_started || !component->_running) continue;
        component->_started = true;
        Guarded(component, [&] { component->OnStart(); });
        if (!component->_created) continue;  // destroyed itself
        // Joins both lists at first; each drops it after a pass if its _updates or _lateUpdates is
        // false by then.
        InsertByCreation(_updating, component, &Component::_order);
        InsertByCreation(_lateUpdating, component, &Component::_order);
    }
}

void Loop::UpdateComponents() {
    for (Component* component : _updating) {
        // Asked at each turn, since an earlier component in this pass may have switched this one
        // off. The list must not change during the loop, so removal follows it.
        if (component->_running) Guarded(component, [&] { component->OnUpdate(); });
    }
    std::erase_if(_updating, [](Component* component) { return !component->_updates || !component->Alive(); });
}

void Loop::LateUpdateComponents() {
    for (Component* component : _lateUpdating) {
        if (component->_running) Guarded(component, [&] { component->OnLateUpdate(); });
    }
    std::erase_if(_lateUpdating, [](Component* component) { return !component->_lateUpdates || !component->Alive(); });
}

void Loop::DestroyMarked() {
    // By index, since OnDestroy may mark more components and the vector may move; those are
    // handled in this same pass.
    for (size_t i = 0; i < toDestroyComponents.size(); i++) {
        Component* component = toDestroyComponents[i];
        // A component marked twice is dead the second time round and is skipped.
        if (!component->Alive()) continue;
        component->Disable();
        component->StopAllRoutines();
        if (component->_created) {
            // Cleared before the callback, so OnDestroy can't run twice, and StartComponents can
            // tell that a component destroyed itself.
            component->_created = false;
            Guarded(component, [&] { component->OnDestroy(); });
        }
        component->DropSubscriptions();
        component->MarkDead();
        std::erase(component->_object->_components, component);
        componentGraveyard.push_back(component);
    }
    toDestroyComponents.clear();
    for (size_t i = 0; i < toDestroy.size(); i++) DestroyNow(toDestroy[i]);
    toDestroy.clear();
}

// The lists are purged before anything is deleted, because the test reads the component. The
// graveyards are swapped out, so that destructors may add to them without disturbing the loops.
void Loop::FreeDead() {
    if (graveyard.empty() && componentGraveyard.empty()) return;
    auto dead = [](Component* component) { return !component->Alive(); };
    std::erase_if(_updating, dead);
    std::erase_if(_lateUpdating, dead);
    std::erase_if(toStart, dead);
    for (Component* component : std::exchange(componentGraveyard, {})) delete component;
    for (SceneObject* object : std::exchange(graveyard, {})) delete object;
}

void Loop::Frame(float gameSeconds, float realSeconds) {
    AssertMainThread();
    frame++;
    delta = gameSeconds;
    realDelta = realSeconds;
    now += gameSeconds;
    realNow += realSeconds;

    StepSystems(Phase::Events);
    CheckQuit();
    RunMainQueue();
    StartComponents();
    StepSystems(Phase::Pointer);
    UpdateComponents();
    routines.Step();
    StepSystems(Phase::Animation);
    LateUpdateComponents();
    // Before Render, so that what was destroyed in this frame's updates is no longer drawn.
    DestroyMarked();
    StepSystems(Phase::Render);
    routines.StepEndOfFrame();
    StepSystems(Phase::Show);
    SwitchScene();
    FreeDead();
}

void Loop::AddRoot(SceneObject* object, int index) {
    // With three roots, both -1 and 7 become 3, the end.
    if (index < 0 || index > static_cast<int>(roots.size())) index = static_cast<int>(roots.size());
    roots.insert(roots.begin() + index, object);
}

void Loop::RemoveRoot(SceneObject* object) {
    std::erase(roots, object);
}

void Loop::SwitchScene() {
    // Swapped out, because loads that may not activate yet go back into `loads` at 0.9 and are
    // looked at again next frame.
    for (const PendingLoad& load : std::exchange(loads, {})) {
        if (load.background) load.background->progress = 0.9f;
        if (load.background && !load.background->allowActivation) {
            loads.push_back(load);
            continue;
        }
        ShowScene(load.scene, load.mode);
        if (load.background) {
            load.background->progress = 1;
            load.background->done = true;
        }
    }
}

void Loop::ShowScene(const std::string& name, LoadMode mode) {
    // Looked up before anything is destroyed: a missing scene leaves the present one standing.
    const Ref<SceneObject> scene = Assets::LoadTemplate("Scenes/" + name);
    if (!scene) return Log::Error("There is no scene " + name);
    if (mode == LoadMode::Single) {
        // Walks a copy, as destroying a root changes the list.
        for (SceneObject* root : std::vector(roots)) {
            if (!root->_kept) DestroyNow(root);
        }
        sceneName = name;
    }
    // The scene's template is one tree, so that its objects can refer to each other; its children are the roots.
    SceneObject* tree = Cloner::CopyInert(*scene);
    std::vector<SceneObject*> added;
    for (Transform* child : std::vector(tree->GetTransform().Children())) {
        child->Detach();
        added.push_back(&child->GetObject());
    }
    // By now the children are detached, so only the empty top goes. They come to life afterwards,
    // when all the new roots stand on their own.
    delete tree;
    for (SceneObject* object : added) Cloner::BringToLife(*object, nullptr);
    Scenes::Loaded().RaiseGuarded(OnError, name, mode);
}

namespace Clock {
float Now() {
    // The sum is kept as a double and narrowed only here, so small steps aren't lost in a long
    // session.
    return loop ? static_cast<float>(loop->now) : 0;
}
float Delta() {
    return loop ? loop->delta : 0;
}
float RealNow() {
    return loop ? static_cast<float>(loop->realNow) : 0;
}
float RealDelta() {
    return loop ? loop->realDelta : 0;
}
int Frame() {
    return loop ? loop->frame : 0;
}
int TargetFrameRate() {
    return targetFrameRate;
}
void SetTargetFrameRate(int frames) {
    targetFrameRate = frames;
}
int VSyncCount() {
    return vsyncCount;
}
void SetVSyncCount(int count) {
    vsyncCount = count;
}

// Steady, so changes to the system's date don't move it; only differences between two readings
// mean anything.
double Stopwatch() {
    return skippedSeconds + std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}
void SkipAhead(double seconds) {
    skippedSeconds = skippedSeconds + seconds;
}
int64_t UtcTicks() {
    return TicksOf(std::chrono::system_clock::now());
}
int64_t LocalTicks() {
    std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    // tm_gmtoff is in seconds and includes summer time: two hours ahead of UTC adds 7200 *
    // 10'000'000 = 72'000'000'000 ticks.
    return UtcTicks() + local.tm_gmtoff * 10'000'000;
}
}  // namespace Clock

}  // namespace Engine
