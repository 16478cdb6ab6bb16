#pragma once
#include <memory>
#include <mutex>
#include <typeinfo>
#include <vector>

namespace Engine {
class Component;
}
namespace Vantor::Pool {
class PoolBase;
}

namespace Vantor::Cubora {

class WorldObjects;

// The pools of the scene objects that the world and the panels show in large numbers, one for each class. Main thread,
// but for Put.
class ViewPools {
public:
    enum class Scope {
        Menu,
        MenuAndGame,  // from one menu to the next
        Game,
    };

    ViewPools();
    // Makes the scope's pools, in place of those that it had.
    void Open(Scope scope, const WorldObjects& objects);
    void Close(Scope scope);

    // Null while its scope is closed.
    Pool::PoolBase* Find(const std::type_info& view) const;
    // Destroys the view while its scope is closed; throws for a class without a pool.
    void Put(Engine::Component& view) const;

private:
    void Replace(size_t kind, std::shared_ptr<Pool::PoolBase> pool);

    mutable std::mutex _lock;
    std::vector<std::shared_ptr<Pool::PoolBase>> _pools;  // by the row of their kind
};

// For a view that has no pool to go back to. Any thread.
void DestroyView(Engine::Component& view);

}  // namespace Vantor::Cubora
