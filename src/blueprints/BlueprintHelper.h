#pragma once
#include <string>
#include <vector>

namespace Vantor::Cubora {

// Reads stored blueprints.
class BlueprintHelper {
public:
    // Converts older ones on the way.
    static void GetSavedBlueprintsFromFS(bool skipSavingToDisk, bool cached, const std::vector<std::string>& onlyNames,
                                         bool useTemplates);
};

}  // namespace Vantor::Cubora
