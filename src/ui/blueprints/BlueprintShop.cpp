/*
 * Gives the blueprint panels their common rules on locks, coins and requests. It keeps no state:
 * the balance, the new reward and the open bills belong to controllers reached through the service
 * locator. A purchase is a check of the purse, a request under the spinner, and then Settle with
 * the balance from the server. BuyInstantBuild does the last two but not the check, which is left
 * to CanPayInstantBuild.
 */
#include "ui/blueprints/BlueprintShop.h"

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintAnimation.h"
#include "blueprints/BlueprintMarks.h"
#include "blueprints/camera/IBlueprintCameraController.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "network/p2p/INetworkContainer.h"
#include "network/sharing/BlueprintsProgressController.h"
#include "network/webapi/RestApiClient.h"
#include "player/Cashier.h"
#include "player/CoinsController.h"
#include "ui/UIManager.h"
#include "ui/dialogs/SpinnerPanel.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

constexpr const char* InstantBuildGoods = "InstantBuild";

static void CloseSpinner() {
    if (UIManager::Instance().IsOpen(PanelType::SpinnerPanel)) UIManager::Instance().SpinnerPanel().Close(false);
}

PregeneratedBlueprintsController& BlueprintShop::Catalogue() {
    return Engine::Need(IServiceLocator::Current().Network()->PregeneratedBlueprints());
}

bool BlueprintShop::IsLocked(const Blueprint& blueprint) {
    // One that has been built already stays open, even if it would otherwise have to be bought.
    return blueprint.NeedToBuy() && !Utils::IsBuilt(blueprint);
}

bool BlueprintShop::IsNewlyUnlocked(const Blueprint& blueprint) {
    const auto& reward = IServiceLocator::Current().BlueprintsProgressController()->NewUnlockedBlueprint;
    return reward && reward->Uid() == blueprint.Uid();
}

void BlueprintShop::MarkUnlockSeen() {
    IServiceLocator::Current().BlueprintsProgressController()->NewUnlockedBlueprint = nullptr;
    PrefsManager::I().UnlockedNotifyRequired.Set(false);
}

bool BlueprintShop::CanPay(int price) {
    if (IServiceLocator::Current().CoinsController()->CanBuyProduct(price)) return true;
    // Without a server there are no coins to be had.
    Menus::ShowPopUp(RestApiClient::Instance().HasHost() ? UIElement::BuyProductNotEnoughCoins
                                                         : UIElement::NotConnectedMessage);
    return false;
}

bool BlueprintShop::CanPayInstantBuild() {
    // Asked in this order because CanPay shows a pop-up when it refuses; a build that may be owed
    // needs no look at the purse.
    return IServiceLocator::Current().CoinsController()->Cashier().MayBeOwed(InstantBuildGoods) ||
           CanPay(Blueprint::InstantPlacePrice);
}

int BlueprintShop::Settle(int newBalance) {
    CoinsController& purse = *IServiceLocator::Current().CoinsController();
    // The cost is the difference between the balances: 500 coins before and 420 after give 80. It
    // has to be taken before SetCoins replaces the old balance, and 64 bits keep the subtraction
    // from overflowing.
    const int spent = int(int64_t{purse.Coins()} - newBalance);
    purse.SetCoins(newBalance);
    return spent;
}

void BlueprintShop::EndRequest(ApiRequest& request) {
    // The caller's variable is emptied before the cancel, so a callback that runs during it finds
    // no request. If it was empty already, the spinner is left alone.
    const ApiRequest ended = std::exchange(request, nullptr);
    if (!ended) return;
    if (ended->IsUnderWay()) ended->Cancel();
    CloseSpinner();
}

ApiRequest BlueprintShop::BuyInstantBuild(std::function<void(int)> onBought, std::function<void()> onFailed) {
    auto charge = [](WebAnswer<CoinsViewModel> paid, WebRefusal failed) {
        RestApiClient::Instance().BuyInstantBuildBlueprint(std::move(paid), std::move(failed));
    };
    auto bought = [onBought](const CoinsViewModel& balance) {
        CloseSpinner();
        onBought(Settle(balance.Coins));
        IServiceLocator& locator = IServiceLocator::Current();
        // The cashier hears of the handover when the animation is done, not when the payment
        // arrives.
        Engine::Need(locator.BlueprintCamera()->Animation()).WhenDone([&locator] {
            locator.CoinsController()->Cashier().HandedOver(InstantBuildGoods);
        });
    };
    auto refused = [onFailed](int status, const ErrorViewModel& refusal) {
        // The spinner is left as it is here; EndRequest closes it itself after a cancel.
        if (status == RestApiClient::AbortedErrorCode) return;
        CloseSpinner();
        Menus::TellWhyNotSold(status, refusal);
        onFailed();
    };
    const ApiRequest request = IServiceLocator::Current().CoinsController()->Cashier().Pay(
        {InstantBuildGoods, Blueprint::InstantPlacePrice, {}, charge, bought, refused});
    UIManager::Instance().SpinnerPanel().Open(request);
    return request;
}

}  // namespace Vantor::Cubora
