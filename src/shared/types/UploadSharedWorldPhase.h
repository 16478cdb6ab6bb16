/*
 * The phases of a shared world's upload, numbered upwards from Initial to Final.
 */
#pragma once

#include "shared/util/NamedEnum.h"

namespace Vantor::Orbweave {

NAMED_ENUM(UploadSharedWorldPhase, int32_t, Initial = 0, UploadingWorld = 1, UploadingScreenshot = 2,
           UploadingScreenshotBig = 3, Final = 4)

}  // namespace Vantor::Orbweave
