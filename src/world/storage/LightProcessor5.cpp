#include "world/storage/LightProcessor5.h"

#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "native/NativePlugin.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

LightProcessor5::LightProcessor5(Chunk& chunk)
    : _chunk(chunk),
      _lightHelper(std::make_unique<LightData[]>(Chunk::BLOCKS_COUNT)),
      _actualLight(std::make_unique<LightData[]>(Chunk::BLOCKS_COUNT)) {
    ResetLight();
}

LightData LightProcessor5::GetLightDataInner(int index) const {
    return index >= 0 && index < Chunk::BLOCKS_COUNT ? LoadLight(_actualLight[index]) : LightData::Undefined;
}

void LightProcessor5::SetDirty(Vector3i localPos, const BlockData& old) {
    uint8_t before = BlockOf(old).LightLevel();
    // What waits already covers everything but a light that went out.
    if (_lightQueue.Count() > 0 && BlockOf(_chunk.GetBlock(localPos)).LightLevel() >= before) return;
    Request(localPos, before);
}

void LightProcessor5::UpdateSkyLight() {
    if (IsLightPopulated.exchange(false)) {
        _isCalculated = true;
        _chunk.State().OnLightCalculated();
    } else if (_lightQueue.Count() == 0) {
        Request(Vector3i::Zero, 0);
    }
}

void LightProcessor5::Request(Vector3i localPos, uint8_t previousLight) {
    _pending++;
    int32_t number = std::atomic_ref(_increment).fetch_add(1) + 1;
    _lightQueue.Enqueue({number, localPos, previousLight});
}

void LightProcessor5::DoLight(bool forceChunkletUpdate) {
    while (_lightQueue.Count() > 0) Run(forceChunkletUpdate);
}

void LightProcessor5::Run(bool forceChunkletUpdate) {
    bool isLit = false;
    std::exception_ptr failure;
    {
        NativeLock lock;
        // Taken only under the lock: when that can't be had, the request stays.
        LightUpConfig request;
        if (!_lightQueue.TryDequeue(request)) return;
        // The links may change meanwhile, but whoever gets a record has to give it back.
        const std::vector<Chunk*> neighbours = _chunk.GetNeighbors();
        try {
            isLit = _chunk.IsStable();
            if (isLit) UpdateNative(request, neighbours);
        } catch (...) {
            DebugVantor::LogException();
            failure = std::current_exception();
        }
        _chunk.LightCompletionNative(forceChunkletUpdate);
        for (Chunk* neighbour : neighbours) neighbour->LightCompletionNative(false);
        _isCalculated = true;
        _pending--;
    }
    if (failure) std::rethrow_exception(failure);
    // The state's handlers take the chunk's lock first and then the library's: never the other way round.
    if (isLit) _chunk.State().OnLightCalculated();
}

void LightProcessor5::UpdateNative(const LightUpConfig& request, const std::vector<Chunk*>& neighbours) {
    _chunk.ChunkCreateNative();
    for (Chunk* neighbour : neighbours) neighbour->ChunkCreateNative();
    int32_t sources = 0, iterations = 0;
    NativePlugin::nUpdateLightInternal(_chunk.NativeHandle(), request.inc, request.l_pos, request.prev_light,
                                       _isDummyLight, &sources, &iterations);
}

void LightProcessor5::ResetLight() {
    std::fill_n(_lightHelper.get(), Chunk::BLOCKS_COUNT, LightData::ResetLight);
    // A mesh of a neighbour may still be being built from it.
    for (int i = 0; i < Chunk::BLOCKS_COUNT; i++) StoreLight(_actualLight[i], LightData::ResetLight);
}

void LightProcessor5::OnDispose() {
    _lightQueue.Clear();
    _pending = 0;
    _isCalculated = false;
    _increment = 0;
    ResetLight();
}

void LightProcessor5::OnGameInjected() {
    IGameSettings* settings = _chunk.Container().GameSettings();
    _isDummyLight = settings && settings->GetPerformance() <= DevicePerformance::Low;
}

}  // namespace Vantor::Cubora
