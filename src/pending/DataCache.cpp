/*
 * Holds no cached games: GetGameDatas returns a new empty vector on each call, and invalidating
 * therefore has nothing to discard.
 */
#include "ui/menu/DataCache.h"

#include "frame/records/GameData.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

DataCache::DataCache(IServiceLocator*) {
    Pending("DataCache::DataCache");
}
std::vector<std::shared_ptr<GameData>> DataCache::GetGameDatas() {
    Pending("DataCache::GetGameDatas");
    return {};
}
void DataCache::InvalidateAllCache() {
    Pending("DataCache::InvalidateAllCache");
}

}  // namespace Vantor::Cubora
