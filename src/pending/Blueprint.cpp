#include "blueprints/Blueprint.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::string Blueprint::Uid() const {
    Pending("Blueprint::Uid");
    return {};
}

}  // namespace Vantor::Cubora
