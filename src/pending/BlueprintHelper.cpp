/*
 * Finds no saved blueprints: the path map comes back empty, and the file system search returns
 * without handing over a result.
 */
#include "blueprints/BlueprintHelper.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void BlueprintHelper::GetSavedBlueprintsFromFS(bool, bool, std::vector<std::string>, bool) {
    Pending("BlueprintHelper::GetSavedBlueprintsFromFS");
}
std::map<std::string, std::string> BlueprintHelper::GetBlueprintsPathes(bool) {
    Pending("BlueprintHelper::GetBlueprintsPathes");
    return {};
}

}  // namespace Vantor::Cubora
