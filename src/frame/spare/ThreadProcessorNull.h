#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "frame/tasks/IThreadProcessor.h"

namespace Vantor::Cubora {

// Stands in where no work may be done: tasks are dropped, and it knows neither a budget nor waiting.
class ThreadProcessorNull final : public IThreadProcessor {
public:
    void AddTask(ThreadTask* task) override;
    void AddTask(std::shared_ptr<ThreadTask>) override {}
    void AddTask(std::function<void()>) override {}
    void AddTask(std::function<void()>, Priority) override {}
    void AddTask(std::function<void()>, std::function<void()>, Priority) override {}
    void AddTask(Engine::Routine, std::function<void()>, Priority) override;
    void AddTask(std::shared_ptr<EnumeratorTask>) override {}
    int GetTaskCount(Priority) const override { return 0; }
    void WaitForTasksCompletion(std::function<void()>) override;

    int MainThreadTasksTimeBudget() const override;
    void SetMainThreadTasksTimeBudget(int) override;
    float CurrentTime() const override { return _currentTime; }
    void SetCurrentTime(float value) { _currentTime = value; }
    bool IsMainThread() const override { return _isMainThread; }
    void SetIsMainThread(bool value) { _isMainThread = value; }

    void OnServiceLocatorCreated() override {}
    // That of the real processor.
    void StarPool() override;
    void StopPool() override {}
    void PrintPoolInformation() override {}

private:
    float _currentTime = 0;
    bool _isMainThread = false;
};

}  // namespace Vantor::Cubora
