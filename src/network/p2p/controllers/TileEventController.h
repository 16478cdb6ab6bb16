#pragma once
#include <map>
#include <unordered_map>

#include "network/transport/GlobalEventListener.h"
#include "network/transport/RelayEvents.h"
#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {

// What a tile entity holds as a whole. The host asks a guest for one that he hasn't loaded; a guest asks the host for
// those that were changed while their column was on its way, since its file may be older.
class TileEventController : public Engine::Object,
                            public IRelayMessageListener<RequestTileEvent>,
                            public IRelayMessageListener<ResponseTileEvent> {
public:
    void SendTileRequest(Vector3i position, ItemId itemId, int64_t receiver);
    void SendTileResponse(Vector3i position, std::vector<uint8_t> data, int64_t receiver);
    void OnEvent(const RequestTileEvent& event) override;
    void OnEvent(const ResponseTileEvent& event) override;
    // Whether somebody will answer in a moment. Until then the world holds less or more than its players think.
    bool AreAnswersAwaited() const;

    // --- A guest
    // Somebody changes it, perhaps this player.
    void NoteChange(Vector3i position, ItemId itemId);
    // This player thought that something else stands there, and passed over what was done to it.
    void Ask(Vector3i position, ItemId itemId);
    // Their column has come.
    void AskForMissed(Chunk2i column);
    void ForgetMissed() { _missed.clear(); }

private:
    struct Missed {
        Orbweave::ItemId ItemId;
        bool IsAsked = false;  // since its last change
    };

    std::map<int64_t, std::unordered_map<Vector3i, double>> _asked;  // whom, for which, and when on the stopwatch
    std::unordered_map<Vector3i, Missed> _missed;
};

}  // namespace Vantor::Cubora
