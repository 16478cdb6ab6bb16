/*
 * Searches the worlds saved on this device for those that came from the catalogue. Both searches
 * hand a filter to the data cache and return the records it lets through.
 */
#include "ui/menu/worlds/WorldCatalogue.h"

#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "world/generation/WorldHelper.h"

namespace Vantor::Cubora {

PregeneratedWorldsController& WorldCatalogue::Controller() {
    return *IServiceLocator::Current().Network()->PregeneratedWorlds();
}

std::shared_ptr<GameData> WorldCatalogue::FindSavedCopy(const GameData& listed, MultiplayerType type) {
    // Several copies of one shared world can exist, as each has its own WorldId; UniqeId is what
    // they have in common with the listed one.
    DataCache::Worlds copies = IServiceLocator::Current().DataCache()->GetGameDatas([&](const GameData& saved) {
        const WorldData& world = saved.WorldData;
        return world.SharedInfo.IsShared() && world.SharedInfo.UniqeId == listed.WorldData.SharedInfo.UniqeId &&
               world.MultiplayerType == type;
    });
    // The front is taken as the answer, so this relies on the sort putting the latest played
    // first.
    WorldHelper::SortWorldsByLastPlayedTime(copies);
    return copies.empty() ? nullptr : copies.front();
}

DataCache::Worlds WorldCatalogue::Downloads() {
    return IServiceLocator::Current().DataCache()->GetGameDatas([](const GameData& saved) {
        // A downloaded world that is saved for multiplayer is left out.
        return saved.WorldData.MultiplayerType == MultiplayerType::None && saved.WorldData.SharedInfo.IsDownloaded;
    });
}

}  // namespace Vantor::Cubora
