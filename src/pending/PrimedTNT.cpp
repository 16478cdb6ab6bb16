/*
 * Builds PrimedTNT entities and the PrimedTNTDummy variant, whose construction runs the PrimedTNT
 * constructor first and so calls Pending twice.
 */
#include "entities/catalogue/PrimedTNT.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

PrimedTNT::PrimedTNT(IServiceLocator* container) : Entity(container, EntityId::PrimedTNT) {
    Pending("PrimedTNT::PrimedTNT");
}
PrimedTNTDummy::PrimedTNTDummy(IServiceLocator* container) : PrimedTNT(container) {
    Pending("PrimedTNTDummy::PrimedTNTDummy");
}

}  // namespace Vantor::Cubora
