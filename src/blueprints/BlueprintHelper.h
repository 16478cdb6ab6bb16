#pragma once
#include <map>
#include <string>
#include <vector>

namespace Vantor::Cubora {

// Reads stored blueprints.
class BlueprintHelper {
public:
    // Converts older ones on the way.
    static void GetSavedBlueprintsFromFS(bool skipSavingToDisk, bool cached, const std::vector<std::string>& onlyNames,
                                         bool useTemplates);

    // The folders of the player's blueprints, or of the cached ones, by their pure names.
    static std::map<std::string, std::string> GetBlueprintsPathes(bool caching);
};

}  // namespace Vantor::Cubora
