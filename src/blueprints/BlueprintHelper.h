#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/Routine.h"
#include "shared/types/Vector3i.h"

namespace Engine {
class Material;
}

namespace Vantor::Cubora {

class Blueprint;

// Chores around the folders of blueprints.
class BlueprintHelper {
public:
    // The folders of the player's blueprints, or of the cached ones, by their pure names.
    static std::map<std::string, std::string> GetBlueprintsPathes(bool cached);
    // Loads, and so converts, all older ones but those named. What can't be read is reported and stays.
    static void GetSavedBlueprintsFromFS(bool skipSavingToDisk, bool cached, std::vector<std::string> exceptNames,
                                         bool useTemplates);
    struct Loading {
        bool skipSavingToDisk = false, cached = false;
    };
    // From a folder or an older single file, without what its signs, frames and spawners held. Null on a failure.
    static std::shared_ptr<Blueprint> LoadBlueprint(const std::string& path, Loading loading);

    static Blueprint& ApplyServerChangesFrom(Blueprint& local, const Blueprint& server);

    // Fades a model of this size in, within 4 seconds at the speed 1.
    static Engine::Routine BlueprintAppearAnimCor(std::vector<Engine::Ref<Engine::Material>> materials,
                                                  Orbweave::Vector3i size, float speed);
};

}  // namespace Vantor::Cubora
