/*
 * Writes earned coins into the ledger of the current world and claims them from the server once
 * that world is saved. EarnCoins adds an entry, ClaimEarnedCoins takes up those still left, and
 * both go through ClaimOnceSaved to Claim. An entry is removed once the server has judged it, and
 * stays while its transaction is kept for another try.
 */
#include "player/EarnCoins.h"

#include "frame/services/IServiceLocator.h"
#include "network/webapi/RestApiClient.h"
#include "player/CoinsController.h"
#include "player/WorldLedger.h"
#include "world/persistence/ISaveManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Null while the program is closing.
CoinsController* Purse() {
    IServiceLocator* locator = IServiceLocator::Instance();
    return locator ? locator->CoinsController() : nullptr;
}

void Sync(const CoinsViewModel& balance) {
    if (CoinsController* purse = Purse()) purse->SyncCoinsAmount(balance);
}

// Whoever has left the world asks again on his next visit.
void Settle(int worldId, const Guid& transaction) {
    if (!Purse() || WorldLedger::CurrentWorld() != worldId) return;
    WorldLedger ledger = WorldLedger::Of(worldId);
    std::erase_if(ledger.Earned, [&](const Transaction& earned) { return earned.TransactionId == transaction; });
    ledger.Write();
}

void Claim(int worldId, const Transaction& earned) {
    CoinsController* purse = Purse();
    if (!purse) return;
    // Asked before CreateTransaction, which may itself keep the transaction; afterwards a first
    // try and a repeated one would look alike.
    const bool wasTried = purse->IsKept(earned.TransactionId);
    auto credited = [=](const CoinsViewModel& balance) {
        Settle(worldId, earned.TransactionId);
        Sync(balance);
    };
    auto failed = [=](int) {
        if (purse->IsKept(earned.TransactionId)) {
            // The player sees his coins although the server hasn't answered for them, but only
            // once: 100 coins and 5 earned show 105 after the first failed try, and later ones add
            // nothing.
            if (!wasTried) purse->SetCoins(purse->Coins() + earned.Amount);
            return;
        }
        // The server has judged, and may have credited them before.
        Settle(worldId, earned.TransactionId);
        RestApiClient::Instance().RequestCoins([](int, const CoinsViewModel& balance) { Sync(balance); }, {});
    };
    purse->CreateTransaction(earned, credited, failed);
}

// A kill before that would leave the coins in the world.
void ClaimOnceSaved(const Transaction& earned) {
    // The world is noted now, as the player may be elsewhere when the save is done.
    IServiceLocator::Current().SaveManager()->WhenSaved(
        [=, world = WorldLedger::CurrentWorld()] { Claim(world, earned); });
}

}  // namespace

void EarnCoins(int count) {
    const Transaction earned{TransactionType::RequestCoins, Guid::NewGuid(), count};
    WorldLedger ledger = WorldLedger::Of(WorldLedger::CurrentWorld());
    ledger.Earned.push_back(earned);
    ledger.Write();
    // Registered before the save is requested, so that its completion can't be missed.
    ClaimOnceSaved(earned);
    IServiceLocator::Current().World()->SaveSoon();
}

void ClaimEarnedCoins() {
    // The entries keep their TransactionId, so a repeated claim is the same transaction and not a
    // new one.
    for (const Transaction& earned : WorldLedger::Of(WorldLedger::CurrentWorld()).Earned) ClaimOnceSaved(earned);
}

}  // namespace Vantor::Cubora
