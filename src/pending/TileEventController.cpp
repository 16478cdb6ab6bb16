/*
 * Takes tile requests and responses in both directions, calling Pending for each and sending no
 * data itself. The OnEvent overloads share one Pending label and differ by event type.
 */
#include "network/p2p/controllers/TileEventController.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

void TileEventController::SendTileRequest(Vector3i, ItemId, int64_t) {
    Pending("TileEventController::SendTileRequest");
}
void TileEventController::SendTileResponse(Vector3i, std::vector<uint8_t>, int64_t) {
    Pending("TileEventController::SendTileResponse");
}
void TileEventController::OnEvent(const RequestTileEvent&) {
    Pending("TileEventController::OnEvent");
}
void TileEventController::OnEvent(const ResponseTileEvent&) {
    Pending("TileEventController::OnEvent");
}

}  // namespace Vantor::Cubora
