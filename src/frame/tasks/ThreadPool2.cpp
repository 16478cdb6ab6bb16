/*
 * Runs queued actions one at a time on a single thread of its own. Adding puts an action at either
 * end of the deque and wakes Work, which takes the front one, lets Run call it without the lock,
 * and then pauses. One mutex guards the deque, the running flag, the current action's type and the
 * profile stream. Stop only asks the thread to end; Join waits until it has, and after that Start
 * may begin again.
 */
#include "frame/tasks/ThreadPool2.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>

#include "engine/core/Diagnostics.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadPriority.h"

namespace Vantor::Cubora {

ThreadPool2::ThreadPool2(int sleep, std::string type) : _sleep(sleep), _type(std::move(type)) {}

ThreadPool2::~ThreadPool2() {
    Stop();
    Join();
}

void ThreadPool2::Start() {
    // IsRuning and Join come before the lock: the mutex isn't recursive, and the old thread needs
    // it to leave Work.
    if (IsRuning()) return;
    Join();  // the thread of an earlier start
    std::lock_guard lock(_lock);
    _running = true;
    _thread = std::thread([this] { Work(); });
    // Linux takes 15 characters and a closing zero here; a longer name would be refused.
    pthread_setname_np(_thread.native_handle(), _type.substr(0, 15).c_str());
}

void ThreadPool2::AddAction(ActionItem item) {
    Add(std::move(item), false);
}
void ThreadPool2::AddImportantAction(ActionItem item) {
    Add(std::move(item), true);
}

void ThreadPool2::Add(ActionItem item, bool first) {
    if (!item.Action) throw std::invalid_argument("Provided action is null.");
    std::lock_guard lock(_lock);
    _actions.insert(first ? _actions.begin() : _actions.end(), std::move(item));
    _wakes.notify_all();
}

int ThreadPool2::GetTaskCount() const {
    std::lock_guard lock(_lock);
    return static_cast<int>(_actions.size());
}

bool ThreadPool2::IsRuning() const {
    std::lock_guard lock(_lock);
    return _running;
}

bool ThreadPool2::IsBusy() const {
    std::lock_guard lock(_lock);
    return _currentAction || !_actions.empty();
}

std::vector<ActionItem> ThreadPool2::GetTasks() const {
    std::lock_guard lock(_lock);
    return {_actions.begin(), _actions.end()};
}

std::string ThreadPool2::ActionListToString() const {
    std::vector<std::string> names;
    for (const ActionItem& item : GetTasks()) names.push_back(Engine::TypeName(item.Action.target_type()));
    std::string text;
    // Each pass erases all names equal to the first, and the number erased is the count: A, B, A
    // gives A with 2, then B with 1.
    while (!names.empty()) {
        std::string name = names.front();
        text += fmt::format("{}  {}\n", name, std::erase(names, name));
    }
    return text;
}

void ThreadPool2::PrintCurrentAction(const std::string& poolName) const {
    std::lock_guard lock(_lock);
    if (!_currentAction) return;
    DebugVantor::Log(fmt::format("current action of {}: {}", poolName, Engine::TypeName(*_currentAction)));
}

void ThreadPool2::StartProfiling() {
    std::string path = "Profiling" + _type + ".log";
    std::lock_guard lock(_lock);
    _profile = std::ofstream(path);
    if (!_profile) throw std::runtime_error(path + " can't be written");
}

void ThreadPool2::StopProfiling() {
    std::lock_guard lock(_lock);
    _profile.close();
}

void ThreadPool2::Clear() {
    std::deque<ActionItem> dropped;  // freed after the lock
    std::lock_guard lock(_lock);
    dropped.swap(_actions);
}

void ThreadPool2::Stop() {
    Clear();
    std::lock_guard lock(_lock);
    _running = false;
    _wakes.notify_all();
}

void ThreadPool2::Join() {
    if (_thread.joinable()) _thread.join();
}

void ThreadPool2::Work() {
    LowerThreadPriority(LowestNiceness);
    std::unique_lock lock(_lock);
    while (true) {
        _wakes.wait(lock, [&] { return !_running || !_actions.empty(); });
        if (!_running) return;
        ActionItem item = std::move(_actions.front());
        _actions.pop_front();
        // The type_info lives as long as the program, so the pointer stays good when the item is
        // moved into Run.
        _currentAction = &item.Action.target_type();
        lock.unlock();
        Run(std::move(item));
        lock.lock();
        _currentAction = nullptr;
        // Only Stop cuts the pause short; an action added meanwhile waits for its end.
        _wakes.wait_for(lock, std::chrono::milliseconds(_sleep), [&] { return !_running; });
    }
}

void ThreadPool2::Run(ActionItem item) {
    auto start = std::chrono::steady_clock::now();
    LogErrorsOf([&] {
        // An action that throws doesn't get to its OnComplete.
        item.Action();
        if (item.OnComplete) item.OnComplete();
    });
    // Whole milliseconds, cut off: 0.9 gives 0 and isn't noted, 1.9 gives 1. Work resets
    // _currentAction only after Run, so it still names this action below.
    auto milliseconds = (std::chrono::steady_clock::now() - start) / std::chrono::milliseconds(1);
    std::lock_guard lock(_lock);
    if (_profile.is_open() && milliseconds >= 1) {
        _profile << fmt::format("{}:\t{}\n", milliseconds, Engine::TypeName(*_currentAction));
    }
}

}  // namespace Vantor::Cubora
