/*
 * Gives entities fixed answers: not visible, no view, no chunk, default position and boxes. The
 * constructor does store the container and id, while Info and MovementController hand out
 * function-local objects common to all entities. Visibility and pool hooks only name themselves to
 * Pending.
 */
#include "entities/Entity.h"

#include "entities/CreatureInfo.h"
#include "entities/movement/MovementController.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

bool Entity::IsVisible() const {
    Pending("Entity::IsVisible");
    return false;
}
void Entity::OnBecameVisible() {
    Pending("Entity::OnBecameVisible");
}
void Entity::OnBecameInvisible() {
    Pending("Entity::OnBecameInvisible");
}
EntityGo* Entity::View() const {
    Pending("Entity::View");
    return nullptr;
}
// The reference stays valid until exit and is the same object for each entity, so its address
// can't tell entities apart.
const EntityInfo& Entity::Info() const {
    Pending("Entity::Info");
    static const EntityInfo none;
    return none;
}
// Both members are set before the body runs, so they already hold their values when Pending is
// called.
Entity::Entity(IServiceLocator* container, EntityId id) : Container(container), _id(id) {
    Pending("Entity::Entity");
}
void Entity::OnPutToPool() {
    Pending("Entity::OnPutToPool");
}
MovementController& Entity::MovementController() const {
    Pending("Entity::MovementController");
    // This object is shared and mutable: a change made through one entity shows up through all
    // others. The Cubora:: prefix is needed because the method name hides the type inside the
    // class.
    static Cubora::MovementController none;
    return none;
}
bool Entity::IsSneaking() const {
    Pending("Entity::IsSneaking");
    return false;
}
// Null is the only result, so callers must check before dereferencing. The return type is
// qualified for the same name-hiding reason as MovementController.
Cubora::Chunk* Entity::Chunk() const {
    Pending("Entity::Chunk");
    return nullptr;
}
Engine::Vector3 Entity::Position() const {
    Pending("Entity::Position");
    return {};
}
Engine::Box Entity::RealBoundBox() const {
    Pending("Entity::RealBoundBox");
    return {};
}
Engine::Box Entity::RealBoundBoxHead() const {
    Pending("Entity::RealBoundBoxHead");
    return {};
}

}  // namespace Vantor::Cubora
