#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/maths/Maths.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class INetworkPlayer;
class MeshColliderGO;

// An unseen surface over roofs, ground and lakes around the player, on which rain and snow end. Main thread.
class WeatherColliderController : public Engine::Subscriber {
public:
    // So many chunks to each side of the player's.
    WeatherColliderController(int sideX, int sideZ);

    void Activate(INetworkPlayer* player);
    void Deactivate();

private:
    struct Surface {
        Vector2i WorldPos;  // its chunk's corner
        Engine::Ref<MeshColliderGO> Collider;
    };

    void OnChunkPosChanged(INetworkPlayer* player, Vector3i oldPos, Vector3i newPos);
    // Also on workers.
    void OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>&, const std::vector<BlockData>&,
                        const std::vector<BlockData>&);
    void OnChunkRendered(Chunk* chunk);
    void CoverAround(Vector3i chunkCorner);
    void Refresh(Vector2i chunkCorner);
    void CalculateMesh(const Surface& surface);
    void AddColumn(const Chunk& chunk, int x, int z);

    const int _sideX, _sideZ;
    std::vector<Surface> _surfaces;
    Engine::Event<Vector2i> _chunkChanged;  // brings news from workers, unless this is gone by then
    std::vector<Engine::Vector3> _vertices;
    std::vector<int> _triangles;
};

}  // namespace Vantor::Cubora
