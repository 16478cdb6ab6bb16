#pragma once
#include <memory>

namespace Vantor::Pool {

class IPoolable;
class PoolBase;

// Gives an object back from any thread: at once on the thread that took it, else by a task of the priority under which
// it was taken. With `isMain` only ever on the main thread.
void ThreadSafePut(std::shared_ptr<PoolBase> pool, IPoolable& object, bool isMain);

}  // namespace Vantor::Pool
