#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <variant>

#include "frame/tasks/Task.h"

namespace Vantor::Cubora {

// Steps that run, in order, once a piece of data is there: at once when it is, else when Start brings it. Main thread.
//
//     handler->WaitFrame().StopIf([](Sound& s) { return s.Muted(); }).Execute([](Sound& s) { s.Play(); });
template <class T>
class DataHandler : public std::enable_shared_from_this<DataHandler<T>> {
public:
    explicit DataHandler(std::shared_ptr<T> data = nullptr) : _data(std::move(data)) {}
    virtual ~DataHandler() = default;

    DataHandler& Start(std::shared_ptr<T> data) {
        _data = std::move(data);
        while (_data && !_steps.empty()) {
            Step step = std::move(_steps.front());
            _steps.pop_front();
            if (auto* action = std::get_if<Action>(&step)) {
                (*action)(*_data);
            } else if (auto* condition = std::get_if<Condition>(&step)) {
                if ((*condition)(*_data)) _steps.clear();
            } else {
                Task(Continue(this->shared_from_this()));
                break;
            }
        }
        return *this;
    }
    // The routine makes the data and calls Start.
    DataHandler& Init(Engine::Routine initialize) {
        Task{std::move(initialize)};
        return *this;
    }
    DataHandler& Execute(std::function<void(T&)> action) { return Add(Action(std::move(action))); }
    DataHandler& Execute(std::function<void()> action) {
        return Execute([action = std::move(action)](T&) { action(); });
    }
    // Drops the remaining steps when the condition holds.
    DataHandler& StopIf(std::function<bool(T&)> condition) { return Add(Condition(std::move(condition))); }
    DataHandler& WaitFrame() { return Add(std::monostate{}); }

private:
    using Action = std::function<void(T&)>;
    using Condition = std::function<bool(T&)>;
    using Step = std::variant<std::monostate, Action, Condition>;

    DataHandler& Add(Step step) {
        _steps.push_back(std::move(step));
        return Start(_data);
    }
    static Engine::Routine Continue(std::shared_ptr<DataHandler> self) {
        self->Start(self->_data);
        co_return;
    }

    std::shared_ptr<T> _data;
    std::deque<Step> _steps;
};

}  // namespace Vantor::Cubora
