#pragma once

namespace Vantor::Cubora {

class IPlayerController;
class Item;

// The stacks of pieces of furniture that the player carries.
namespace FurnitureStacks {

void RemoveAll(IPlayerController& player, const Item& piece);
// Frees a slot of the hotbar, which it returns, and one of the backpack. What lay there is only lost when both are
// full.
int MakeRoom(IPlayerController& player);
// A full stack in that slot, which becomes the selected one.
void PutInHand(IPlayerController& player, const Item& piece, int slot);

}  // namespace FurnitureStacks

}  // namespace Vantor::Cubora
