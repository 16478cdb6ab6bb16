#pragma once
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

struct BlockDataPosition;
struct EvolvedBlocks;
class IServiceLocator;

// Where mushrooms may stand, and where mycelium spreads.
namespace Utils::Mushroom {

constexpr bool IsMushroom(Orbweave::ItemId id) {
    return id == Orbweave::ItemId::Brown_Mushroom || id == Orbweave::ItemId::Red_Mushroom;
}
bool IsBlockUnderMushroomSuitable(const BlockDataPosition& data);
// On mycelium and podzol always.
bool IsLinghtingLevelSuitable(const BlockDataPosition& data, IServiceLocator& container);
bool CanMushroomStayHere(const BlockDataPosition& data, IServiceLocator& container);
bool CanSetMushroom(const BlockDataPosition& data, IServiceLocator& container);
// Whether the mushroom breaks; unless `checkOnly` it is dug into the batch, and drops in a later frame.
bool CheckMushroom(EvolvedBlocks& evolved, const BlockDataPosition& data, IServiceLocator& container, bool checkOnly);

bool IsValidLightForMycelium(const BlockDataPosition& data, int value, IServiceLocator& container);
bool IsValidBlockForMycelium(const BlockDataPosition& data);

}  // namespace Utils::Mushroom

}  // namespace Vantor::Cubora
