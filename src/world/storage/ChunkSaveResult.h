#pragma once
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

// What became of an attempt to save a chunk.
NAMED_ENUM(ChunkSaveResult, int32_t, Undefined, Success, Error, StateUndefined, NotChanged, WrongGameMode,
           DontHaveLight, Exception, AlreadySavedOnDispose, WasNotFilled)

}  // namespace Vantor::Cubora
