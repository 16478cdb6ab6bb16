#include "blueprints/Blueprint.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

Blueprint::Blueprint(const std::string&, Reading) {
    Pending("Blueprint::Blueprint");
}
std::string Blueprint::Uid() const {
    Pending("Blueprint::Uid");
    return {};
}
void Blueprint::Serialize(bool) {
    Pending("Blueprint::Serialize");
}

}  // namespace Vantor::Cubora
