#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <vector>

namespace Vantor::Orbweave {

// Handlers of something that happens on the network. Safe from any thread; who is added during a raise isn't called by
// it. Copies share their handlers.
template <class... Args>
class NetEvent {
public:
    using Handler = std::function<void(Args...)>;
    using Token = uint64_t;

    // Returns what removes the handler again.
    Token Add(Handler handler) {
        std::lock_guard lock(_list->Lock);
        auto handlers = std::make_shared<Handlers>(*_list->Current);
        handlers->emplace_back(++_list->LastToken, std::move(handler));
        _list->Current = std::move(handlers);
        return _list->LastToken;
    }
    void Remove(Token token) {
        std::lock_guard lock(_list->Lock);
        auto handlers = std::make_shared<Handlers>(*_list->Current);
        std::erase_if(*handlers, [token](const auto& each) { return each.first == token; });
        _list->Current = std::move(handlers);
    }

    void Raise(Args... args) const {
        const auto handlers = Snapshot();  // held while they run: they may remove themselves
        for (const auto& [token, handler] : *handlers) handler(args...);
    }

private:
    using Handlers = std::vector<std::pair<Token, Handler>>;
    struct List {
        std::mutex Lock;
        std::shared_ptr<const Handlers> Current = std::make_shared<Handlers>();
        Token LastToken = 0;
    };

    std::shared_ptr<const Handlers> Snapshot() const {
        std::lock_guard lock(_list->Lock);
        return _list->Current;
    }

    std::shared_ptr<List> _list = std::make_shared<List>();
};

}  // namespace Vantor::Orbweave
