#include "native/NativePlugin.h"

// Terrain generation isn't written yet: every column stays as it is.
namespace Vantor::NativePlugin {

void InitNativePathHelper(const char*) {}
void ReloadResources() {}
void InitNativeDebug(DebugCallback) {}
void nInitServer(int64_t, int16_t, int32_t, const char*, int32_t) {}
void nProvideChunk(void**, int32_t*, int32_t) {}
void nGetSpawnPosition(Vector3i*) {}
void nGetTemperature(const Vector3i*, float*) {}
void nFindNearestVillage(const Vector2i*, int32_t, Vector2i*, int32_t*) {}
float nNoiseGenerate(float, float, float, int32_t) {
    return 0;
}
void nChangeSettings(void*) {}
void nEnterDimension(int16_t) {}

}  // namespace Vantor::NativePlugin
