/*
 * Requests and responses are named to Pending separately; no list of outstanding chunks links
 * them, so a response needs no earlier request.
 */
#include "world/generation/GeneratorClientRemote.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

// The third argument is 16 bits wide: passing 40000 would arrive as -25536.
void GeneratorClientRemote::CreateChunkRequest(int, int, int16_t) {
    Pending("GeneratorClientRemote::CreateChunkRequest");
}
void GeneratorClientRemote::OnChunkResponse(Chunk2i, bool) {
    Pending("GeneratorClientRemote::OnChunkResponse");
}

}  // namespace Vantor::Cubora
