#pragma once
#include <map>
#include <unordered_set>

#include "network/transport/GlobalEventListener.h"
#include "network/transport/RelayEvents.h"

namespace Vantor::Cubora {

// What a tile entity holds as a whole: the host asks a guest for one that he hasn't loaded.
class TileEventController : public Engine::Object,
                            public IRelayMessageListener<RequestTileEvent>,
                            public IRelayMessageListener<ResponseTileEvent> {
public:
    void SendTileRequest(Vector3i position, ItemId itemId, int64_t receiver);
    void SendTileResponse(Vector3i position, std::vector<uint8_t> data, int64_t receiver);
    void OnEvent(const RequestTileEvent& event) override;
    void OnEvent(const ResponseTileEvent& event) override;

private:
    std::map<int64_t, std::unordered_set<Vector3i>> _asked;  // whom, for which
};

}  // namespace Vantor::Cubora
