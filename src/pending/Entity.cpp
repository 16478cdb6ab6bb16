#include "entities/Entity.h"

#include "entities/CreatureInfo.h"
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
const EntityInfo& Entity::Info() const {
    Pending("Entity::Info");
    static const EntityInfo none;
    return none;
}

}  // namespace Vantor::Cubora
