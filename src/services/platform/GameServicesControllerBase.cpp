/*
 * Keeps achievements, leaderboards and the web account in step with the player's connection to the
 * platform. Derived controllers report through OnPlayerConnected and OnPlayerDisconnected, and a
 * shared flag lets just the changes between the two states through. The wish to be signed in is
 * kept in the preferences.
 */
#include "services/platform/GameServicesControllerBase.h"

#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "network/p2p/INetworkContainer.h"
#include "network/webapi/INetRoot.h"
#include "network/webapi/RestApiClient.h"
#include "network/webapi/UserData.h"
#include "player/CoinsController.h"

namespace Vantor::Cubora {

GameServicesControllerBase::GameServicesControllerBase(std::unique_ptr<AchievementsControllerBase> achievements,
                                                       std::unique_ptr<LeaderboardControllerBase> leaderboards)
    : _achievements(std::move(achievements)), _leaderboards(std::move(leaderboards)) {
    const IServiceLocator* locator = IServiceLocator::Instance();
    INetRoot* root = locator && locator->Network() ? locator->Network()->NetRoot() : nullptr;
    if (!root) return;
    // Waits for the first report of a working connection and then unsubscribes; reports of a lost
    // one leave it waiting. Without a network root there is no such call.
    root->InternetConnectionStatusChanged.Add(&_untilOnline, [this](bool connected) {
        if (!connected) return;
        _untilOnline.DropSubscriptions();
        OnInternetConnectionGained();
    });
}

bool GameServicesControllerBase::ShouldBeSignedIn() const {
    return PrefsManager::I().GameServicesIsSigned.Get();
}

void GameServicesControllerBase::SetShouldBeSignedIn(bool wish) {
    PrefsManager::I().GameServicesIsSigned.Set(wish);
}

void GameServicesControllerBase::OnPlayerConnected() {
    if (std::exchange(_wasConnected, true)) return;
    _achievements->Init();
    _leaderboards->Init();
    _leaderboards->UpdateChangedScores();
    UpdateAuthorization();
    // Raised last, so that listeners find both controllers already started.
    OnConnect.Raise(true);
}

void GameServicesControllerBase::UpdateAuthorization() const {
    UpdateAuthorizationEditModel model;
    model.Login = UserData::Instance().PlayerPublicKey();
    model.Password = UserData::Instance().PlayerPrivateKey();
    model.ProtocolVersion = Constants::ProtocolVersion;
    model.ProviderKey = PlayerId();
    // Captures nothing of this controller, since the answer may come much later; what it needs is
    // looked up then.
    auto onAnswer = [](int, const LoginViewModel& account) {
        UserData::Instance().SetNickName(account.UserName);
        // The program may be closing by now.
        const IServiceLocator* locator = IServiceLocator::Instance();
        if (locator && locator->CoinsController()) locator->CoinsController()->SyncCoinsAmount(account.Coins);
    };
    RestApiClient::Instance().UpdateAuthorization(model, onAnswer, nullptr);
}

void GameServicesControllerBase::OnPlayerDisconnected() {
    // A failed first sign-in ends up here too, and then nothing was connected, so nothing is reset
    // or raised.
    if (!std::exchange(_wasConnected, false)) return;
    // Comes before Reset, which on Android also drops the waiting score requests and their
    // answers.
    _leaderboards->UpdateChangedScores();
    _achievements->Reset();
    _leaderboards->Reset();
    OnConnect.Raise(false);
}

}  // namespace Vantor::Cubora
