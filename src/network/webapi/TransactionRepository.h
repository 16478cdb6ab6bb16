#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "network/webapi/IRESTApiRequest.h"
#include "network/webapi/records/CoinRecords.h"

namespace Vantor::Cubora {

// Posts coin transactions, and keeps in a file those that didn't get through. Main thread; held by a shared pointer,
// and silent once it is gone.
class TransactionRepository : public std::enable_shared_from_this<TransactionRepository> {
public:
    using Success = std::function<void(const CoinsViewModel&)>;

    TransactionRepository();

    void Create(const Transaction& transaction, Success onTransactionSuccess, WebFailure onFail);
    // Posts the kept rewards of videos again. The server knows each by its id, and pays it once.
    void CheckoutTransactions(const Success& onTransactionSuccess);

    const std::vector<Transaction>& GetAll() const { return _transactions; }
    // Null without it.
    const Transaction* Get(const Orbweave::Guid& key) const;
    void Put(const Transaction& transaction);
    void Remove(const Orbweave::Guid& key);

private:
    void Load();
    void Save() const;
    // True for a new one.
    bool Keep(const Transaction& transaction);

    std::string _path;
    std::vector<Transaction> _transactions;
    bool _mayWrite = true;  // not over a file that couldn't be read
};

}  // namespace Vantor::Cubora
