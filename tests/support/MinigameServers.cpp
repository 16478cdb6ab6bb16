#include "support/MinigameServers.h"

#include <fstream>
#include <nlohmann/json.hpp>

#include "common/PathHelper.h"
#include "shared/util/Encryption.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

MinigameServers::MinigameServers() {
    Games.Join(*this);
    // Adds up the rewards of all results, whoever the player is: rewards of 10 and 5 raise Coins
    // by 15.
    Games.GameEnded = [this](const EndGameMessage& end) {
        for (const PlayerResultData& player : end.Results) Coins += player.Reward;
    };
    for (auto type : {MultiplayerType::EggWars, MultiplayerType::BedWars, MultiplayerType::SnowballFight}) AddMap(type);
    AddLists();
}

void MinigameServers::AddMap(MultiplayerType type) {
    const fs::path pack = fs::path(SOURCE_ASSETS).parent_path() / "maps" / ToString(type);
    SharedWorldInfo map;
    map.UniqeId = IdOf(type);
    // The files are kept whole, by bare file name. A pack without info.json or icon.png throws at
    // the lookups below.
    Folder& files = Folders[map.UniqeId];
    for (const auto& file : fs::directory_iterator(pack)) {
        std::ifstream stream(file.path(), std::ios::binary);
        files[file.path().filename()].assign(std::istreambuf_iterator(stream), {});
    }
    const auto info = nlohmann::json::parse(files.at("info.json"));
    map.Name = PathHelper::GetPureName(info.at("WorldName"));
    map.Size = info.at("Size");
    map.Url = UrlOf(map.UniqeId);
    map.ServerIconDigest = Encryption::GetDigestAsString(files.at("icon.png"));
    _maps[ToString(type)].push_back(map);
    _maps[ToString(SharedWorldSortType::EditorsChoice)].push_back(map);
}

void MinigameServers::AddLists() {
    Endpoint("GET", "/SharedWorlds", [this](const Request& request) {
        // A category without maps yields an empty list, since operator[] creates it.
        return Json(SharedViewModel<SharedWorldInfo>{_maps[request.Query.at("category")]});
    });
    Answer("GET", "/MultiplayerSettings/GetVisibility", MultiplayerVisibilityViewModel{true, true, true, true, false});
    Endpoint("GET", "/MultiplayerOnline", [this](const Request&) {
        MultiplayerOnlineViewModel online;
        for (const auto& room : Games.Rooms) online.Onlines.push_back({room->WorldId, int(room->Players().size())});
        return Json(online);
    });
}

}  // namespace Vantor::Cubora
