/*
 * Builds blueprints from default member values, even when a string is given, and serialises to a
 * value-initialised result without writing anything itself.
 */
#include "blueprints/Blueprint.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

Blueprint::Blueprint() = default;
Blueprint::~Blueprint() = default;
Blueprint::Blueprint(const std::string&, Reading) {
    Pending("Blueprint::Blueprint");
}
BpSerializationResult Blueprint::Serialize(const std::string&, bool) const {
    Pending("Blueprint::Serialize");
    return {};
}

}  // namespace Vantor::Cubora
