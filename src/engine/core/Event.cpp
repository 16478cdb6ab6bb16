#include "engine/core/Event.h"

namespace Engine {

HandlerToken NewHandlerToken() {
    static std::atomic<HandlerToken> next{0};
    return ++next;
}

void Subscriber::NoteSubscription(const std::shared_ptr<HandlerListBase>& list) {
    std::lock_guard lock(_mutex);
    std::erase_if(_lists, [&](const auto& known) { return known.expired(); });
    for (const auto& known : _lists) {
        if (known.lock() == list) return;
    }
    _lists.push_back(list);
}

void Subscriber::DropSubscriptions() {
    std::vector<std::weak_ptr<HandlerListBase>> lists;
    {
        std::lock_guard lock(_mutex);
        lists.swap(_lists);
    }
    for (const auto& known : lists) {
        if (auto list = known.lock()) list->RemoveAllOf(this);
    }
}

}  // namespace Engine
