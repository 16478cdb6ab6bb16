#pragma once
#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class EntityGo;
class IServiceLocator;

// The pictures of traders and cats.
namespace Helper {

// What a grown trader wears.
void SetTraderTexture(IServiceLocator& container, EntityId id, bool adult, EntityGo& entityGo);
// A negative variant takes one at random, never the first. Returns the variant used.
int SetCatTexture(EntityGo& entityGo, int textureVariant);

}  // namespace Helper

}  // namespace Vantor::Cubora
