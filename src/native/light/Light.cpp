#include "native/NativePlugin.h"

// Light isn't written yet: it stays as it is.
namespace Vantor::NativePlugin {

void CreateNativeChunk(uint8_t, uint8_t, uint8_t, uint8_t, nChunk) {}
void DeleteNativeChunk(void**) {}
void nDisposeChunk(int32_t, int32_t) {}
void nUpdateLightInternal(void**, int32_t, Vector3i, uint8_t, int32_t, int32_t*, int32_t*) {}

}  // namespace Vantor::NativePlugin
