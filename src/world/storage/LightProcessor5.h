#pragma once
#include <memory>
#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/LightData.h"
#include "shared/types/Vector3i.h"
#include "shared/util/ThreadSafeQueue.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;

// The light of one chunk. Changes are noted by SetDirty and carried out by DoLight, by whoever needs the result: a
// chunk that becomes ready, or the mesher.
class LightProcessor5 {
public:
    explicit LightProcessor5(Chunk& chunk);

    // Computed, and nothing waits.
    bool IsReady() const { return _isCalculated.load(std::memory_order_acquire) && _pending == 0; }
    // The light came with the chunk's file and is taken as it is.
    std::atomic<bool> IsLightPopulated{false};

    // No light outside the column.
    LightData GetLightDataInner(int index) const;
    // The array itself, for those who store and fill it.
    LightData* GetLightDataInner() const { return _actualLight.get(); }
    // The library's second array; who fills one fills both.
    LightData* LightHelper() const { return _lightHelper.get(); }
    int32_t* Increment() { return &_increment; }

    // A cell changed from `old`. Any thread.
    void SetDirty(Vector3i localPos, const BlockData& old);
    // The chunk is ready for its first light, or for all of it anew.
    void UpdateSkyLight();
    // Works off what is noted. With `forceChunkletUpdate` each section is meshed anew, else those whose light changed.
    void DoLight(bool forceChunkletUpdate);

    // Open sky everywhere.
    void ResetLight();
    void OnDispose();
    void OnGameInjected();

private:
    struct LightUpConfig {
        int32_t inc = 0;
        Vector3i l_pos;
        uint8_t prev_light = 0;
    };
    void Request(Vector3i localPos, uint8_t previousLight);
    void Run(bool forceChunkletUpdate);
    void UpdateNative(const LightUpConfig& request, const std::vector<Chunk*>& neighbours);

    Chunk& _chunk;
    ThreadSafeQueue<LightUpConfig> _lightQueue;
    std::unique_ptr<LightData[]> _lightHelper, _actualLight;
    int32_t _increment = 0;
    std::atomic<int32_t> _pending{0};  // requests that aren't carried out yet
    std::atomic<bool> _isCalculated{false};
    std::atomic<bool> _isDummyLight{false};  // a weak device
};

}  // namespace Vantor::Cubora
