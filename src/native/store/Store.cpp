#include "native/NativePlugin.h"

// Legacy chunk stores aren't written yet: none opens.
namespace Vantor::NativePlugin {

int32_t OpenStore(StoreXCfg*, const char*) { return -1; }
int32_t CloseStore(StoreXCfg*, const char*) { return -1; }
void CodeBlockData(StoreXCfg*, const BlockData*, int64_t) {}
void CodeBlockData2(StoreXCfg*, const BlockData*, int64_t) {}
void FormatBlockData2(BlockData*) {}
void CodeShort(StoreXCfg*, int32_t) {}
void ResetShortCoder(StoreXCfg*, int32_t, int32_t, int32_t) {}
void CompleteShortCoder(StoreXCfg*) {}
void Code16x16Int(StoreXCfg*, const int32_t*, int32_t) {}
void CodeBlob(StoreXCfg*, const void*, int32_t, int32_t) {}
int32_t DecodeData(StoreXCfg*, void*, int32_t, int32_t) { return -1; }
void CopyBuf(void*, const void*, int32_t) {}
void CodeLight(StoreXCfg*, int32_t, int32_t, const LightData*) {}

}  // namespace Vantor::NativePlugin
