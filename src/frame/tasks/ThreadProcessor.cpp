/*
 * Sorts tasks by priority: those for workers go to _taskProcessor or _enumeratorTaskProcessor,
 * those for the main thread into two deques under _mainThreadLock. Functions given to AddTask
 * travel in pooled tasks, routines in an EnumeratorTask. Once a frame Step works through the
 * deques within a time budget; among their entries are tasks that ran on a worker and have only
 * their completion left. StopPool ends the workers first, then frees what is left without running
 * it.
 */
#include "frame/tasks/ThreadProcessor.h"

#include <fmt/format.h>

#include "engine/core/Engine.h"
#include "engine/core/Routine.h"
#include "engine/maths/Maths.h"
#include "frame/RandomManager.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/EnumeratorTask.h"
#include "frame/tasks/Task.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadPool2.h"
#include "frame/tasks/ThreadTaskPool.h"
#include "frame/tasks/UniversalThreadTask.h"

namespace Vantor::Cubora {

constexpr int WorkerCount = 3;

// A thread that never sets it counts as MainThread. On the main thread itself
// CurrentThreadPriority doesn't look at it.
static thread_local Priority ThreadPriority = Priority::MainThread;

// The processor's turn in each frame: before the components' updates, so that they meet what has come in.
struct ThreadProcessorSystem {
    static void Start(const Engine::Options&) {
        Engine::AddBusyCheck([] {
            auto& processor = ThreadProcessor::Instance();
            // A routine of WaitUntilIdle may still have its onComplete to call when the queues are
            // already empty.
            return !processor.IsIdle() || !processor._waiting.expired();
        });
        Engine::App().stopping.Add(&ThreadProcessor::Instance(), &ThreadProcessor::StopPool);
    }
    static void Step() { ThreadProcessor::Instance().RunMainThreadTasks(); }
    static void Stop() { Engine::App().stopping.RemoveAllOf(&ThreadProcessor::Instance()); }
};
[[maybe_unused]] static const bool ThreadProcessorRegistered =
    Engine::RegisterSystem({Engine::Phase::Pointer, 1000, ThreadProcessorSystem::Start, ThreadProcessorSystem::Step,
                            ThreadProcessorSystem::Stop});

ThreadProcessor& ThreadProcessor::Instance() {
    static ThreadProcessor instance;
    return instance;
}

// The function given here takes tasks that have already run, so their entries are marked executed
// and Run only calls Finish. _mainThread and its lock are declared before _taskProcessor and thus
// outlive it.
ThreadProcessor::ThreadProcessor()
    : _taskProcessor(WorkerCount, [this](ThreadTask* task) {
          std::lock_guard lock(_mainThreadLock);
          _mainThread.push_back({task, true});
      }) {}

bool ThreadProcessor::IsInMainThread() {
    return Engine::OnMainThread();
}

Priority ThreadProcessor::CurrentThreadPriority() {
    return IsInMainThread() ? Priority::MainThread : ThreadPriority;
}
void ThreadProcessor::SetCurrentThreadPriority(Priority priority) {
    ThreadPriority = priority;
}

ActionItem ThreadProcessor::GetActionItem(std::function<void()> task, std::function<void()> onComplete,
                                          Priority priority) {
    return {std::move(task), std::move(onComplete), priority};
}

void ThreadProcessor::AddTask(ThreadTask* task) {
    if (!IsMainThreadPriority(task->Priority)) return _taskProcessor.AddTask(task);
    std::lock_guard lock(_mainThreadLock);
    (task->Priority == Priority::MainThread ? _mainThread : _mainThreadLow).push_back({task});
}

void ThreadProcessor::AddTask(std::shared_ptr<ThreadTask> task) {
    ThreadTask* pointer = task.get();
    // From here on the task owns itself, until LetGo or Discard. The raw pointer is taken first,
    // as the move empties the parameter.
    pointer->_self = std::move(task);
    AddTask(pointer);
}

void ThreadProcessor::AddTask(std::function<void()> task) {
    AddTask(std::move(task), Priority::High);
}

void ThreadProcessor::AddTask(std::function<void()> task, Priority priority) {
    AddTask(std::move(task), nullptr, priority);
}

void ThreadProcessor::AddTask(std::function<void()> task, std::function<void()> onComplete, Priority priority) {
    auto* universal = ThreadTaskPool<UniversalThreadTask>::Get(priority);
    universal->Action = std::move(task);
    universal->OnComplete = std::move(onComplete);
    AddTask(universal);
}

void ThreadProcessor::AddTask(Engine::Routine enumerator, std::function<void()> onComplete, Priority priority) {
    AddTask(std::make_shared<EnumeratorTask>(priority, std::move(enumerator), std::move(onComplete)));
}

void ThreadProcessor::AddTask(std::shared_ptr<EnumeratorTask> task) {
    Priority priority = task->Priority;
    if (!IsMainThreadPriority(priority)) return _enumeratorTaskProcessor.AddTask(std::move(task));
    auto start = [task = std::move(task)] { Task run(task); };
    IsInMainThread() ? start() : AddTask(start, priority);
}

int ThreadProcessor::GetTaskCount(Priority priority) const {
    if (!IsMainThreadPriority(priority)) {
        return _taskProcessor.GetTaskCount(priority) + _enumeratorTaskProcessor.GetTaskCount(priority);
    }
    std::lock_guard lock(_mainThreadLock);
    return static_cast<int>((priority == Priority::MainThread ? _mainThread : _mainThreadLow).size());
}

int ThreadProcessor::MainThreadTasksTimeBudget() const {
    // Negative until a budget is set. A budget of 0 is a valid choice: RunMainThreadTasks then
    // takes nothing from the deques.
    if (_budget >= 0) return _budget;
    return Engine::Clock::TargetFrameRate() == 30 ? 15 : 7;
}
void ThreadProcessor::SetMainThreadTasksTimeBudget(int milliseconds) {
    _budget = std::clamp(milliseconds, 0, 1000);
}

bool ThreadProcessor::IsInBudget(double start) const {
    return _inTurn || Engine::Clock::Stopwatch() - start < MainThreadTasksTimeBudget() / 1000.0;
}

ThreadProcessor::MainThreadEntry ThreadProcessor::NextMainThreadTask() {
    std::lock_guard lock(_mainThreadLock);
    // The low queue gets its turn only while the other is empty. An entry without a task tells the
    // caller that both are.
    auto& queue = _mainThread.empty() ? _mainThreadLow : _mainThread;
    if (queue.empty()) return {};
    MainThreadEntry entry = queue.front();
    queue.pop_front();
    return entry;
}

void ThreadProcessor::RunMainThreadTasks() {
    _currentTime = Engine::Clock::Now();
    // Comes before the loop, so that what these tasks leave for the main thread is met in the same
    // frame.
    if (_inTurn) _taskProcessor.RunAll();
    int budget = MainThreadTasksTimeBudget();
    if (budget == 0) return;
    double end = Engine::Clock::Stopwatch() + budget / 1000.0;
    // At least one waiting task runs, and the clock is read only between tasks, so a long one
    // overruns the budget: with 7 ms and tasks of 3 ms, three run and end at 9. In turn, the clock
    // is ignored and the loop goes on until both queues are empty.
    do {
        MainThreadEntry entry = NextMainThreadTask();
        if (!entry.task) return;
        Run(entry);
    } while (_inTurn || Engine::Clock::Stopwatch() < end);
}

void ThreadProcessor::Run(MainThreadEntry entry) {
    ThreadTask* task = entry.task;
    if (entry.executed) return _taskProcessor.Finish(task);
    if (task->IsCanceled()) {
        LogErrorsOf([&] { task->OnCanceled(); });
    } else {
        // Read before Execute: a task that completes itself may be freed or back in its pool once
        // that returns, so nothing may touch it then.
        bool manual = task->CompleteManually;
        bool done = ExecuteGuarded(*task, false);
        if (manual) return;
        if (done) LogErrorsOf([&] { task->Complete(); });
    }
    LogErrorsOf([&] { task->Dispose(); });
}

bool ThreadProcessor::IsIdle() const {
    // The workers first: a completion may leave something for the main thread.
    if (_taskProcessor.IsProcessing()) return false;
    std::lock_guard lock(_mainThreadLock);
    return _mainThread.empty() && _mainThreadLow.empty();
}

void ThreadProcessor::WaitForTasksCompletion(std::function<void()> onComplete) {
    // All waiters share one token. _waiting doesn't keep it alive, so it expires with the last
    // routine that holds it.
    std::shared_ptr<void> waiting = _waiting.lock();
    if (!waiting) _waiting = waiting = std::make_shared<int>();
    Engine::StartDetached(WaitUntilIdle(std::move(onComplete), std::move(waiting)));
}

// `waiting` is never read; as a parameter it lives in the coroutine's frame and so holds the token
// until onComplete has returned.
Engine::Routine ThreadProcessor::WaitUntilIdle(std::function<void()> onComplete, std::shared_ptr<void> waiting) {
    while (!Instance().IsIdle()) co_yield Engine::NextFrame;
    onComplete();
}

void ThreadProcessor::OnServiceLocatorCreated() {
    IServiceLocator::Instance()->ApplicationClosed().Subscribe(this, &ThreadProcessor::StopPool);
}

void ThreadProcessor::SetRunSeed(std::optional<int32_t> seed) {
    _taskProcessor.SetRunSeed(seed);
    // Without a seed, the calling thread's generators keep the state they have.
    if (!seed) return;
    RandomManager::SetSeed(*seed);
    Engine::Random::Seed(static_cast<uint64_t>(*seed));
}

void ThreadProcessor::SetInTurn(bool inTurn) {
    _inTurn = inTurn;
    _taskProcessor.SetInTurn(inTurn);
}

void ThreadProcessor::StarPool() {
    DebugVantor::Log("--------> StartPool");
    _taskProcessor.Start();
    _enumeratorTaskProcessor.Start();
}

void ThreadProcessor::StopPool() {
    DebugVantor::Log("--------> StopPool");
    // Must come before the swap: a running worker could still put a finished task into _mainThread
    // afterwards.
    _taskProcessor.Stop();
    _enumeratorTaskProcessor.Stop();
    std::deque<MainThreadEntry> dropped;
    {
        std::lock_guard lock(_mainThreadLock);
        dropped.swap(_mainThread);
        dropped.insert(dropped.end(), _mainThreadLow.begin(), _mainThreadLow.end());
        _mainThreadLow.clear();
    }
    // Outside the lock, as freeing a task destroys what its functions captured, and a destructor
    // that adds a task would need the same lock.
    for (auto& entry : dropped) entry.task->Discard();
    ThreadTaskPoolBase::ClearAll();
}

void ThreadProcessor::PrintPoolInformation() {
    // Seconds since the previous print, by frame times: 30 tasks in 10 seconds show a rate of 3. A
    // second print in the same frame gets 0 seconds, and load then shows 0 instead of dividing.
    float now = _currentTime, seconds = now - std::exchange(_printedTime, now);
    auto load = [&](Priority priority) {
        int count = _taskProcessor.TakeServedCount(priority);
        return fmt::format("{}/{}", count, seconds > 0 ? static_cast<float>(count) / seconds : 0);
    };
    DebugVantor::Log(fmt::format("Hi: {}, Me: {}, Lo: {}, Li: {}", load(Priority::High), load(Priority::Medium),
                                 load(Priority::Low), load(Priority::Spawn)));
}

}  // namespace Vantor::Cubora
