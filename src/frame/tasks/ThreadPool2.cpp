#include "frame/tasks/ThreadPool2.h"

#include <chrono>

#include "frame/tasks/TaskErrors.h"

namespace Vantor::Cubora {

ThreadPool2::ThreadPool2(int sleep, std::string type) : _sleep(sleep), _type(std::move(type)) {}

ThreadPool2::~ThreadPool2() {
    Stop();
    Join();
}

void ThreadPool2::Start() {
    std::lock_guard lock(_lock);
    if (std::exchange(_running, true)) return;
    _thread = std::thread([this] { Work(); });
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
    std::unique_lock lock(_lock);
    while (true) {
        _wakes.wait(lock, [&] { return !_running || !_actions.empty(); });
        if (!_running) return;
        {
            ActionItem item = std::move(_actions.front());
            _actions.pop_front();
            lock.unlock();
            LogErrorsOf([&] {
                item.Action();
                if (item.OnComplete) item.OnComplete();
            });
        }
        lock.lock();
        _wakes.wait_for(lock, std::chrono::milliseconds(_sleep), [&] { return !_running; });
    }
}

}  // namespace Vantor::Cubora
