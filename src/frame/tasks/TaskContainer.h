#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <tuple>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "frame/records/Exceptions.h"
#include "frame/tasks/Task.h"

namespace Vantor::Cubora {

enum class TaskContainerState { None = 0, CanStart = 1, Running = 2, Stopping = 3, Restarting = 4 };
enum class TaskContainerStartResult { None = 0, Started = 1, Wait = 2, Ignore = 3 };

// What all slots share; see TaskContainer.
class TaskContainerBase {
public:
    TaskContainerBase(const TaskContainerBase&) = delete;
    TaskContainerBase& operator=(const TaskContainerBase&) = delete;

    void Stop();
    // Ends the slot for good, and a run in it without telling anybody.
    void Dispose();
    bool IsRunning() const;
    TaskContainerStartResult StartResult() const;  // spare

    // Both forget their handlers after each start or end.
    Engine::Event<Task>& Started();                       // spare
    Engine::Event<Task, TaskContainerState>& Finished();  // spare

    // A routine that waits for the slot goes on once it's free or about to be.
    operator Engine::Waitable() const;

protected:
    TaskContainerBase();
    ~TaskContainerBase();
    void StartWith(std::function<Engine::Routine()> routine);

private:
    struct Slot;
    std::shared_ptr<Slot> _slot;
};

// A slot for one routine at a time, such as a fade that must never run twice at once. Starting it again stops the run;
// the new one follows as soon as the old has ended. Belongs to the main thread; a start from elsewhere takes effect
// there.
//
//     TaskContainer<float> _fade{[self = Ref(this)](float to) { return Fade(self, to); }};
//     _fade.Start(0.5f);            co_yield _fade.Start(1.0f);
template <class... Args>
class TaskContainer : public TaskContainerBase {
public:
    explicit TaskContainer(std::function<Engine::Routine(Args...)> func) : _func(std::move(func)) {}
    // With defaults for the last arguments; those before them default to empty values.
    template <class... Defaults>
    TaskContainer(std::function<Engine::Routine(Args...)> func, Defaults... defaults)
        : _func(std::move(func)), _defaults(Values()) {
        static_assert(sizeof...(Defaults) <= sizeof...(Args));
        Assign<sizeof...(Args) - sizeof...(Defaults)>(*_defaults, std::move(defaults)...);
    }

    TaskContainer& Start(Args... args) {
        StartWith([func = _func, ... args = std::move(args)] { return func(args...); });
        return *this;
    }
    // The arguments left out are the defaults; throws NotEnoughArgumentsException when there are none.
    template <class... Given>
    TaskContainer& Start(Given... given) requires(sizeof...(Given) < sizeof...(Args)) {
        if (!_defaults) throw NotEnoughArgumentsException(sizeof...(Given), sizeof...(Args));
        Values values = *_defaults;
        Assign<0>(values, std::move(given)...);
        StartWith([func = _func, values] { return std::apply(func, values); });
        return *this;
    }

private:
    using Values = std::tuple<std::decay_t<Args>...>;
    template <size_t First, class... Given>
    static void Assign(Values& values, Given... given) {
        [&]<size_t... Index>(std::index_sequence<Index...>) {
            ((std::get<First + Index>(values) = std::move(given)), ...);
        }
        (std::index_sequence_for<Given...>());
    }

    const std::function<Engine::Routine(Args...)> _func;
    std::optional<Values> _defaults;
};

}  // namespace Vantor::Cubora
