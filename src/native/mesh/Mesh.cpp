#include "native/NativePlugin.h"

// Section meshing isn't written yet: every mesh is empty.
namespace Vantor::NativePlugin {

int32_t CalculateMesh(MeshResult*, const MeshBuilderConfig*) {
    return 0;
}
int32_t CopyMeshArray(void*, MeshResult*, int32_t) {
    return 0;
}
int32_t FreeNativeRes(MeshResult*) {
    return 0;
}
void nCustomMeshesClear(int32_t) {}
int32_t ChunkletVisibilityFilter(int32_t, int32_t*, int32_t, int32_t) {
    return 0;
}
int32_t GetTileID(uint16_t, uint8_t) {
    return 0;
}
void ExportTemplate(const uint8_t*, Vector2i, const BlockData*) {}

}  // namespace Vantor::NativePlugin
