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

std::string EntityDataCreator::Change(const std::string& settings, const std::string& edition, const std::string& field,
                                      const std::string& value) {
    auto editions = nlohmann::ordered_json::parse(settings);
    std::string place = "/" + edition + "/" + field;
    std::ranges::replace(place, '.', '/');
    editions[nlohmann::ordered_json::json_pointer(place)] = nlohmann::ordered_json::parse(value);
    const std::string changed = editions.dump(2) + "\n";
    CreatureInfo::ReadEditions(changed);
    return changed;
}

void EntityDataCreator::Run(const std::vector<std::string>& arguments) {
    const fs::path file = arguments[0];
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
