#include "entities/Entity.h"

#include "entities/MovementController.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

Entity::Entity(IServiceLocator* container, EntityId id) : Container(container), _id(id) {
    Pending("Entity::Entity");
}
void Entity::OnPutToPool() {
    Pending("Entity::OnPutToPool");
}
MovementController& Entity::MovementController() const {
    Pending("Entity::MovementController");
    static Cubora::MovementController none;
    return none;
}
bool Entity::IsSneaking() const {
    Pending("Entity::IsSneaking");
    return false;
}

}  // namespace Vantor::Cubora
