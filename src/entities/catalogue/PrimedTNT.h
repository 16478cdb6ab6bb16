#pragma once
#include "entities/Entity.h"

namespace Vantor::Cubora {

// A block of TNT whose fuse burns.
class PrimedTNT : public Entity {
public:
    explicit PrimedTNT(IServiceLocator* container);
};

// The same as a guest sees it: the host's decides.
class PrimedTNTDummy : public PrimedTNT {
public:
    explicit PrimedTNTDummy(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
