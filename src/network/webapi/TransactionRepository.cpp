/*
 * Posts requests for coins and keeps the undecided ones in a list mirrored to a file, so that they
 * outlast the program. Create stores nothing beforehand: the answer decides whether a transaction
 * enters or leaves the list. CheckoutTransactions sends kept ones along the same path under their
 * old ids. The answers find the repository through a weak pointer, so a shared pointer must own it
 * before Create is called.
 */
#include "network/webapi/TransactionRepository.h"

#include <filesystem>

#include "common/PathHelper.h"
#include "frame/DebugVantor.h"
#include "network/webapi/RestApiClient.h"
#include "network/webapi/records/RecordJson.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

// The server has not judged the transaction: it refused the account, broke down, is away, or never answered.
static bool IsWorthAnotherTry(int status) {
    // So 503 keeps a transaction for later, while 400 is a final verdict and drops it.
    return status == HttpStatus::Unauthorized || status == HttpStatus::Forbidden ||
           status >= HttpStatus::InternalServerError;
}

TransactionRepository::TransactionRepository() : _path(PathHelper::GetTransactionsPath()) {
    Load();
}

void TransactionRepository::Create(const Transaction& transaction, Success onTransactionSuccess, WebFailure onFail) {
    auto paid = [self = weak_from_this(), transaction, onTransactionSuccess](int, const CoinsViewModel& balance) {
        const auto repository = self.lock();
        if (!repository) return;
        repository->Remove(transaction.TransactionId);
        if (onTransactionSuccess) onTransactionSuccess(balance);
    };
    auto failed = [self = weak_from_this(), transaction, onFail](int status) {
        const auto repository = self.lock();
        if (!repository) return;
        // A failed retry is already in the list, so Put then leaves the file alone.
        IsWorthAnotherTry(status) ? repository->Put(transaction) : repository->Remove(transaction.TransactionId);
        if (onFail) onFail(status);
    };
    const CoinsEditModel model{transaction.TransactionId.ToString(), transaction.Type, transaction.Amount};
    RestApiClient::Instance().RequestToAddCoins(model, paid, failed);
}

void TransactionRepository::CheckoutTransactions(const Success& onTransactionSuccess) {
    for (const Transaction& kept : _transactions) {
        // Kept transactions of the other type stay in the list. Answers must come after this loop,
        // since Remove erases from the list it walks.
        if (kept.Type == TransactionType::RequestCoinsForVideoAds) Create(kept, onTransactionSuccess, nullptr);
    }
}

const Transaction* TransactionRepository::Get(const Guid& key) const {
    const auto found = std::ranges::find(_transactions, key, &Transaction::TransactionId);
    return found == _transactions.end() ? nullptr : &*found;
}

// Holds one entry for each id: a known id is overwritten in place.
bool TransactionRepository::Keep(const Transaction& transaction) {
    const auto found = std::ranges::find(_transactions, transaction.TransactionId, &Transaction::TransactionId);
    const bool isNew = found == _transactions.end();
    (isNew ? _transactions.emplace_back() : *found) = transaction;
    return isNew;
}

void TransactionRepository::Put(const Transaction& transaction) {
    if (Keep(transaction)) Save();
}

void TransactionRepository::Remove(const Guid& key) {
    if (std::erase_if(_transactions, [&](const Transaction& kept) { return kept.TransactionId == key; })) Save();
}

void TransactionRepository::Load() {
    try {
        if (!std::filesystem::exists(_path)) return;
        // Going through Keep, an id that stands twice in the file ends as one entry with the later
        // values.
        for (const Transaction& kept : RecordJson::Load<std::vector<Transaction>>(_path)) Keep(kept);
    } catch (const std::exception& error) {
        DebugVantor::LogError(std::string("Cannot load transactions: ") + error.what());
        // After a system error the file stays where it is and this object never writes. Otherwise
        // the file is moved aside first, and writing goes on only if that worked.
        _mayWrite =
            !SafeFile::IsErrorOfSystem(error) && std::rename(_path.c_str(), SafeFile::AsidePath(_path).c_str()) == 0;
    }
}

void TransactionRepository::Save() const {
    try {
        if (_mayWrite) RecordJson::Save(_path, _transactions);
    } catch (const std::exception&) {
        DebugVantor::LogException();
    }
}

}  // namespace Vantor::Cubora
