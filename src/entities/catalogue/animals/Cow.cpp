/*
 * Adds milking to feeding. Offer tries the bucket before the food, and Perform passes on what
 * isn't milking.
 */
#include "entities/catalogue/animals/Cow.h"

#include "frame/texts/UIElement.h"
#include "items/ItemSet.h"
#include "player/ItemHandling.h"

namespace Vantor::Cubora {

UIElement Cow::Offer(ItemId held, const IPlayerController& player) const {
    return held == ItemId::Bucket && IsAdult() ? UIElement::UseMobMilk : Animal::Offer(held, player);
}

void Cow::Perform(UIElement action, Item* item, IPlayerController& player) {
    if (action != UIElement::UseMobMilk) return Animal::Perform(action, item, player);
    // Not ReportAndUseUp: in a creative world quests still hear of the milking, though the bucket
    // is kept.
    ReportUse(*item, player);
    UseUp(*item, player);
    Helper::TakeItemToBackpack(player, ItemSet::GetItemClone(ItemId::Milk_Bucket, 0, 1), *Container);
}

}  // namespace Vantor::Cubora
