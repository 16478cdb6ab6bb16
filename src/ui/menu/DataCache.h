#pragma once
#include <memory>
#include <vector>

namespace Vantor::Cubora {

struct GameData;
class IServiceLocator;

// The stored worlds, read once.
class DataCache {
public:
    explicit DataCache(IServiceLocator* container);

    // The cached records, without those of worlds that others host. Any thread.
    std::vector<std::shared_ptr<GameData>> GetGameDatas();
    // The next request reads the worlds again.
    void InvalidateAllCache();
};

}  // namespace Vantor::Cubora
