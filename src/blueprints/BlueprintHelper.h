#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/Routine.h"
#include "shared/types/Vector3i.h"
#include "shared/util/NamedEnum.h"

namespace Engine {
class Material;
}

namespace Vantor::Cubora {

class Blueprint;

NAMED_ENUM(BlueprintWindowTab, int32_t, None = -1, Back1 = 0, EventNewYear = 1, Halloween = 2, Houses = 3,
           Environment = 4, Vehicles = 5, SpaceShips = 6, Vessels = 7, More = 8, Back2 = 9, Statues = 10, PixelArt = 11,
           Planes = 12, Local = 13)

// Chores around the folders of blueprints.
class BlueprintHelper {
public:
    // The folders of the player's blueprints, or of the cached ones, by their pure names.
    static std::map<std::string, std::string> GetBlueprintsPathes(bool cached);
    // Loads, and so converts, all older ones but those named. Returns the paths of those that can't be read; they stay.
    static std::vector<std::string> GetSavedBlueprintsFromFS(bool skipSavingToDisk, bool cached,
                                                             std::vector<std::string> exceptNames, bool useTemplates);
    struct Loading {
        bool skipSavingToDisk = false, cached = false;
    };
    // From a folder or an older single file, without what its signs, frames and spawners held. Null on a failure.
    static std::shared_ptr<Blueprint> LoadBlueprint(const std::string& path, Loading loading);

    static Blueprint& ApplyServerChangesFrom(Blueprint& local, const Blueprint& server);
    // The category of a tab: "1:houses".
    static std::string TransformToString(BlueprintWindowTab tab);  // spare

    // Fades a model of this size in, within 4 seconds at the speed 1.
    static Engine::Routine BlueprintAppearAnimCor(std::vector<Engine::Ref<Engine::Material>> materials,
                                                  Orbweave::Vector3i size, float speed);

    // --- Spare: the "key=value" lines that describe a pack of blueprints.
    static constexpr const char *UpdateSortingIndexKeyName = "updatesortingindex", *QueryTypeKeyName = "querytype",
                                *IdOffsetKeyName = "idoffset", *SortingOffsetKeyName = "sortingoffset",
                                *categoryKeyName = "category", *DbTableKeyName = "dbtable",
                                *PakFolderPrefixKeyName = "pakfolderprefix", *SqlFileNameKeyName = "sqlfile",
                                *VersionKeyName = "version";
    struct Settings {
        static std::string Create(const std::string& key, const std::string& value);               // spare
        static std::optional<std::pair<std::string, std::string>> Parse(const std::string& line);  // spare
    };
};

}  // namespace Vantor::Cubora
