#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <string>
#include <thread>

namespace Vantor::Cubora {

struct ActionItem {
    std::function<void()> Action;
    std::function<void()> OnComplete;  // may be missing
};

// One thread for work that must keep off the task processor: one action after the other, with a pause between them.
class ThreadPool2 {
public:
    // Milliseconds, and the thread's name.
    ThreadPool2(int sleep, std::string type);
    ~ThreadPool2();

    void Start();
    void AddAction(ActionItem item);
    // Goes before all that wait.
    void AddImportantAction(ActionItem item);
    int GetTaskCount() const;
    void Clear();
    // Drops what waits; the action that runs is finished.
    void Stop();
    void Join();

private:
    void Add(ActionItem item, bool first);
    void Work();

    const int _sleep;
    const std::string _type;
    mutable std::mutex _lock;
    std::condition_variable _wakes;
    std::deque<ActionItem> _actions;
    bool _running = false;
    std::thread _thread;
};

}  // namespace Vantor::Cubora
