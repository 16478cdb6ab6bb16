#pragma once
#include <memory>

namespace Vantor::Cubora {

class ThreadTask;

class ISerializeWorldHandler {
public:
    virtual ~ISerializeWorldHandler() = default;
    // On the main thread. Whether `nextTask` runs is the handler's matter.
    virtual void OnWorldSerializationCompleted(std::shared_ptr<ThreadTask> nextTask) = 0;
};

}  // namespace Vantor::Cubora
