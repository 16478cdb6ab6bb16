#pragma once
#include <memory>

#include "engine/maths/Maths.h"
#include "shared/types/ItemMaterial.h"
#include "shared/types/ToolType.h"
#include "shared/types/Vector3i.h"
#include "shared/types/WeaponType.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Backpack;
class IPlayerController;
class IServiceLocator;
class Item;

// How stacks go between hands, backpacks and the ground. Main thread.
namespace Helper {

// How many of the stack's items fit.
int CanSwapCount(const Item& item, const Backpack& reciever);
// How many of the first can be added onto the second.
int CanStackCount(const Item& item1, const Item& item2);
// As much as fits; the rest is thrown.
void TakeItemToBackpack(IPlayerController& playerController, const std::shared_ptr<Item>& item,
                        IServiceLocator& container);
// From the player's head into the world; a count of 0 takes the whole stack.
void ThrowItem(IPlayerController& playerController, const Item& dropItem, IServiceLocator& container, int count,
               bool fromBackpack);
// Of what the player holds; None for an empty hand, and without a player.
ToolType GetToolType(const IPlayerController* playerController);
WeaponType GetWeaponType(const IPlayerController* playerController);
ItemMaterial GetMaterialType(const IPlayerController* playerController);
// Where items come to rest that fly from start to end; Vector3i::Down where a cactus takes them.
Vector3i GetDropPosition(Engine::Vector3 startPosition, Engine::Vector3 endPosition,
                         IServiceLocator& container);  // spare
// The nearest free cell on the ground; `position` itself when there is none up to the top.
Vector3i GetDropPosition(Vector3i position, IServiceLocator& container);

}  // namespace Helper

}  // namespace Vantor::Cubora
