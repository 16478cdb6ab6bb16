/*
 * Shows what a distributor gives and what its next tier costs, and keeps the upgrade button in
 * step with the player's backpack. Show fills texts and icon from the data, and Follow repeats
 * CheckUpgrade whenever the backpack changes. The button and the sign of a lack exclude each
 * other, and at the highest tier both are hidden.
 */
#include "ui/minigames/DistributorOffer.h"

#include "common/ResourceManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"
#include "frame/texts/Localized.h"
#include "player/Backpack.h"
#include "player/IClientPlayerController.h"

namespace Vantor::Cubora {

void DistributorOffer::Fields(Engine::FieldList& fields) {
    fields("infoText", InfoText)("upgradeContainer", UpgradeContainer)("upgradeText", UpgradeText);
    fields("upgradeItemIcon", UpgradeItemIcon)("maxLevelContainer", MaxLevelContainer);
    fields("upgradeButton", UpgradeButton)("lackIndicator", LackIndicator);
}

void DistributorOffer::Show(const Orbweave::DistributorData& data) const {
    IServiceLocator& locator = IServiceLocator::Current();
    const std::string item = locator.LocalizationController()->GetDescription(data.Item, data.DecorId);
    // With a stack count of 0 the text is the item's description alone, without tier, amount and
    // interval.
    const bool stands = data.StackCount == 0;
    InfoText->SetText(stands ? item
                             : Localized(UIElement::UpgradeMineMessage, int(data.Tier), int(data.StackCount), item,
                                         int(data.DropInterval)));
    UpgradeContainer->SetActive(CanUpgrade(data));
    MaxLevelContainer->SetActive(!CanUpgrade(data));
    UpgradeText->SetText(Localized(UIElement::UpgradeCostMessage, int(data.UpgradeCost)));
    UpgradeItemIcon->SetSprite(locator.ResourceManager()->GetItemIcon(data.Item, data.DecorId));
}

void DistributorOffer::Follow(const Orbweave::DistributorData& data, IClientPlayerController& player,
                              Engine::Subscriber* owner) const {
    // Keeps its own copy of the data, but only references to this offer and the player, so both
    // must outlive the owner's subscriptions.
    auto check = [this, data, &player](const std::shared_ptr<Item>&) { CheckUpgrade(data, player); };
    Backpack& backpack = player.Backpack();
    for (auto* change : {&backpack.ItemAdded, &backpack.ItemUpdated, &backpack.ItemRemoved}) change->Add(owner, check);
    // The events tell only of later changes, so the present state is checked once here.
    CheckUpgrade(data, player);
}

void DistributorOffer::CheckUpgrade(const Orbweave::DistributorData& data,
                                    const IClientPlayerController& player) const {
    // Having exactly the cost is enough: 10 items pay for a cost of 10.
    const bool canPay = player.Backpack().GetItemCount(data.Item, data.DecorId, true) >= data.UpgradeCost;
    UpgradeButton->GetObject().SetActive(CanUpgrade(data) && canPay);
    LackIndicator->SetActive(CanUpgrade(data) && !canPay);
}

}  // namespace Vantor::Cubora
