#pragma once
#include <condition_variable>
#include <deque>
#include <fstream>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "frame/tasks/Priority.h"

namespace Vantor::Cubora {

struct ActionItem {
    std::function<void()> Action;
    std::function<void()> OnComplete;                   // may be missing
    Cubora::Priority Priority = Cubora::Priority::Low;  // for who orders them; the pool doesn't
};

// One thread of the lowest priority for work that must keep off the task processor: one action after the other, with
// a pause between them. Actions are named by their function object's type.
class ThreadPool2 {
public:
    // Milliseconds, and the thread's name.
    ThreadPool2(int sleep, std::string type);
    ~ThreadPool2();

    void Start();                     // spare
    void AddAction(ActionItem item);  // spare
    // Goes before all that wait.
    void AddImportantAction(ActionItem item);  // spare
    void Clear();                              // spare
    // Drops what waits; the action that runs is finished.
    void Stop();  // spare
    void Join();  // spare

    bool IsRuning() const;  // spare
    // An action runs or waits.
    bool IsBusy() const;  // spare
    // Of those that wait.
    int GetTaskCount() const;                  // spare
    std::vector<ActionItem> GetTasks() const;  // spare
    // A line for each kind of action that waits, with its count.
    std::string ActionListToString() const;                      // spare
    void PrintCurrentAction(const std::string& poolName) const;  // spare

    // Notes each action that takes a millisecond or more in "Profiling<type>.log" in the working folder.
    void StartProfiling();  // spare
    void StopProfiling();   // spare

private:
    void Add(ActionItem item, bool first);
    void Work();
    void Run(ActionItem item);

    const int _sleep;
    const std::string _type;
    mutable std::mutex _lock;
    std::condition_variable _wakes;
    std::deque<ActionItem> _actions;
    const std::type_info* _currentAction = nullptr;
    std::ofstream _profile;
    bool _running = false;
    std::thread _thread;
};

}  // namespace Vantor::Cubora
