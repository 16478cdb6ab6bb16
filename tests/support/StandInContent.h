#pragma once
#include <filesystem>

#include "support/StandInApi.h"

namespace Vantor::Cubora {

class Blueprint;

// The web API with its catalogues, and the content server behind them. What is uploaded is listed in every category.
class StandInContent : public StandInApi {
public:
    using Folder = std::map<std::string, std::string>;  // files by name

    StandInContent();

    // Lists a blueprint of the device, and takes it off the device.
    SharedBlueprintInfo& Publish(const Blueprint& blueprint, const std::string& category, int price);
    std::string UrlOf(const std::string& folder) const { return Url() + "/content/" + folder; }

    std::map<std::string, Folder> Folders;
    std::vector<SharedWorldInfo> Worlds;
    std::deque<SharedBlueprintInfo> Blueprints;

private:
    void AddFiles();
    void AddWorlds();
    void AddBlueprints();
    std::string NewId() { return std::to_string(_nextId++); }

    int _nextId = 101;
    std::map<std::string, SharedWorldInfo> _announced;
};

}  // namespace Vantor::Cubora
