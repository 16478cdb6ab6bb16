/*
 * Covers both directions of chunk, world and tile traffic: Send methods take outgoing data, and
 * OnEvent overloads take incoming events. Each calls Pending and touches no controller state.
 */
#include "network/p2p/controllers/ChunkEventController.h"
#include "network/p2p/controllers/TileEventController.h"
#include "network/p2p/controllers/WorldEventController.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

void ChunkEventController::SendChunkRequest(Chunk2i) {
    Pending("ChunkEventController::SendChunkRequest");
}
void ChunkEventController::SendChunk(int64_t, Chunk2i, bool, const std::vector<ChunkDiff>&) {
    Pending("ChunkEventController::SendChunk");
}
// The event's static type picks the overload. Both overloads pass the same label to Pending, so
// the label alone does not tell a request from chunk data.
void ChunkEventController::OnEvent(const RequestChunkEvent&) {
    Pending("ChunkEventController::OnEvent");
}
void ChunkEventController::OnEvent(const ChunkDataEvent&) {
    Pending("ChunkEventController::OnEvent");
}

void WorldEventController::SendWorldChange(const std::vector<Vector3i>&, const std::vector<BlockData>&) {
    Pending("WorldEventController::SendWorldChange");
}
void WorldEventController::OnEvent(const WorldChangeEvent&) {
    Pending("WorldEventController::OnEvent");
}

void TileEventController::SendTileRequest(Vector3i, ItemId, int64_t) {
    Pending("TileEventController::SendTileRequest");
}
// The payload is taken by value, so a caller can move its bytes in instead of copying them.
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
