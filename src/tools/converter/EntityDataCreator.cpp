/*
 * Sets one field in a JSON file of entity settings. Run loads the text, Change edits and checks
 * it, and Written lays it out again. The file is written only after Change has returned, so a
 * rejected value leaves it as it was. Ordered JSON keeps the fields in their places.
 */
#include "tools/converter/EntityDataCreator.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "entities/CreatureInfo.h"
#include "shared/types/EntityId.h"
#include "shared/util/EnumNames.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

using Json = nlohmann::ordered_json;

// The first `lines` levels have a line for each element, as in all these files.
static std::string Written(const Json& value, int lines) {
    // With two lines, {"A":{"x":1}} keeps A on the first line, while x gets its own, indented by
    // two spaces; deeper values stay on one line.
    if (!value.is_structured()) return value.dump();
    const bool isObject = value.is_object();
    std::string text;
    for (const auto& [name, element] : value.items()) {
        if (!text.empty()) text += lines > 0 ? ",\n" : ", ";
        if (lines == 1) text += "  ";
        if (isObject) text += Json(name).dump() + ": ";
        text += Written(element, lines - 1);
    }
    if (lines == 1) text = "\n" + text + "\n";
    return isObject ? "{" + text + "}" : "[" + text + "]";
}

std::string EntityDataCreator::Change(const std::string& settings, const std::string& edition, const std::string& field,
                                      const std::string& value) {
    Json editions = Json::parse(settings);
    std::string place = "/" + edition + "/" + field;
    // Ironholm and MovementData.WalkSpeed give /Ironholm/MovementData/WalkSpeed. Objects missing
    // on the way are created by the access below.
    std::ranges::replace(place, '.', '/');
    editions[Json::json_pointer(place)] = Json::parse(value);
    const std::string changed = Written(editions, 2) + "\n";
    // Called for its exceptions alone; the result isn't used.
    CreatureInfo::ReadEditions(changed);
    return changed;
}

void EntityDataCreator::Run(const std::vector<std::string>& arguments) {
    const fs::path file = arguments[0];
    // The file name without its extension must be an entity's name, as Cow in Cow.json.
    if (!ParseEnum<EntityId>(file.stem().string()))
        throw std::invalid_argument("No entity is called " + file.stem().string());
    std::string settings = "{}";
    if (fs::exists(file)) {
        const std::vector<uint8_t> bytes = SafeFile::Read(file);
        settings.assign(bytes.begin(), bytes.end());
    }
    settings = Change(settings, arguments[1], arguments[2], arguments[3]);
    SafeFile::Write(file, std::vector<uint8_t>(settings.begin(), settings.end()));
    std::printf("Changed: %s\n", file.c_str());
}

}  // namespace Vantor::Cubora
