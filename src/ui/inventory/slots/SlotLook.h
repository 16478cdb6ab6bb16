#pragma once
#include "frame/records/Constants.h"

namespace Engine {
class Image;
}

namespace Vantor::Cubora {

class Item;
class ProgressBar;

// What both families of slot views draw alike.
namespace SlotLook {

// A press that lasts longer is a hold, whose bar then fills in the second time.
constexpr float HoldDelay = Constants::ITEM_VIEWER_MIN_HOLD_TIME, HoldFillTime = Constants::ITEM_VIEWER_MAX_HOLD_TIME;

void ShowIcon(Engine::Image& icon, const Item& item, bool glints);
bool IsEnchanted(const Item& item);
// Enchanted, or dipped in a potion.
bool IsMagic(const Item& item);
// Used, but not used up.
bool IsWorn(const Item& item);
// From green to red.
void ShowWear(ProgressBar& bar, const Item& item);
// Tells its name for a moment.
void Announce(const Item& item);

}  // namespace SlotLook

}  // namespace Vantor::Cubora
