// CUSTOMER_KILLS and MONKEY_SEED choose another run.
#include <fstream>

#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "items/DropableItem.h"
#include "items/ItemSet.h"
#include "monkey/KilledGame.h"
#include "player/Backpack.h"
#include "player/CoinsController.h"
#include "player/PlayerTeleportationController.h"
#include "support/StandInApi.h"

namespace Vantor::Cubora {

namespace {

// Its books stand in a file, so it remembers what it did for a game that was killed.
class KeptServer : public StandInApi {
public:
    static constexpr int FirstBalance = 1'000'000;
    // A purchase is 16 arrows for 40 coins. It goes into the books as -40, and the sign is what
    // tells it from a credit.
    static inline const ShopItem Arrows{.Id = 5, .ItemId = ItemId::Arrow, .Count = 16, .Price = 40};

    // Rebuilds the balance and the counts by passing each kept line through Take, not through
    // Enter, which would write it a second time. With no file yet the loop ends at once and the
    // balance stays 1,000,000.
    explicit KeptServer(const std::string& books) : _books(books) {
        Accounts["player1"] = "secret1";  // as the first to register gets them
        Coins = FirstBalance;
        std::ifstream file(books);
        std::string what;
        for (int coins; file >> what >> coins;) Take(what, coins);
        Endpoint("POST", "/ItemsShop/Buy", [this](const Request&) { return Enter("Arrows", -Arrows.Price); });
        Endpoint("POST", "/Coins", [this](const Request& request) {
            const auto asked = RecordJson::Read<CoinsEditModel>(request.Body);
            // A game killed before it heard the answer may ask again. The id is in the books by
            // then, so it's refused before Enter and the coins count once.
            if (_known.contains(asked.TransactionId)) return Refusal(ErrorCode::TransactionHasBeenAlreadyCompleted);
            return Enter(asked.TransactionId, asked.Coins);
        });
    }

    int Purchases = 0, Credited = 0;
    std::function<void()> BeforeAnswer;

private:
    // "Arrows -40" lowers the balance by 40 and adds one purchase; a credit of 25 raises both the
    // balance and Credited by 25. Only the names of credits are remembered, as the purchases all
    // share one.
    void Take(const std::string& what, int coins) {
        Coins += coins;
        coins < 0 ? Purchases++ : Credited += coins;
        if (coins > 0) _known.insert(what);
    }
    // Writes first, and std::endl hands the line to the system, where it outlives the process.
    // BeforeAnswer comes last, so a kill there leaves an entry in the books of which the game has
    // heard nothing.
    Reply Enter(const std::string& what, int coins) {
        std::ofstream(_books, std::ios::app) << what << " " << coins << std::endl;
        Take(what, coins);
        if (BeforeAnswer) BeforeAnswer();
        return Json(CoinsViewModel{Coins});
    }

    const std::string _books;
    std::set<std::string> _known;
};

}  // namespace

// A customer buys arrows, and loses and finds coins, until he is killed. He gets whatever he paid for, and each coin is
// credited once.
class Customer : public KilledGame {
protected:
    static constexpr int CoinsToFind = 1000, FramesToSettle = 400;
    static constexpr float Frame = 0.05f;

    // Counts what lies in the world as well, since dropped coins and arrows aren't lost.
    static int Having(ItemId id) {
        int count = Player().Backpack().ItemAvailable(id);
        for (const auto& item : Locator().DropManager()->Items())
            if (item->ItemId == id) count += item->StackCount();
        return count;
    }
    // The server is made anew from the books, so that its counts include what the killed child
    // did.
    void Start() {
        _server.emplace(_books);
        StartWith(_folder);
    }

    // --- The child

    int Between(int low, int high) { return low + int(_random() % unsigned(high - low + 1)); }
    void Play(int frames) {
        for (; frames > 0; frames--) {
            Engine::Step(Frame);
            Tell(char());
        }
    }
    void PlayUntilKilled(std::istringstream orders) {
        int world = 0, seed = 0, fatalStep = 0;
        // Must read in the order in which KillAgainAndAgain writes. The two paths are the parent's
        // and replace those made from this process's own _data.
        orders >> std::quoted(_folder) >> std::quoted(_books) >> world >> seed >> fatalStep;
        _random.seed(unsigned(seed));
        Start();
        Enter(world);
        AwaitLand();
        // Set only after loading, so that the writes until then don't count towards the fatal
        // step.
        DieInWrite(fatalStep);
        _server->BeforeAnswer = [this] {
            if (Between(1, 10) == 1) raise(SIGKILL);
        };
        // Left only on a failure or an error. The child then ends by itself, without the SIGKILL
        // that ExpectKilled asks for.
        while (!HasFailure() && errors.empty()) {
            DoSomething();
            Play(Between(0, 50));
        }
    }
    void DoSomething() {
        CoinsController& purse = *Locator().CoinsController();
        const auto& lying = Locator().DropManager()->Items();
        const auto& stacks = Player().Backpack().GetItems();
        const auto coins = std::ranges::find(stacks, ItemId::Coin, [](const auto& stack) { return stack->ItemId; });
        switch (Between(0, 2)) {
            case 0:
                if (coins != stacks.end()) Player().RequestDropOnHotbarViewerHold(*coins, 0.0001f);
                break;
            case 1:
                if (!lying.empty())
                    Player().Teleportation().TeleportTo(lying.front()->ItemPosition(), {.dontRebuild = true});
                break;
            default:
                if (!purse.PurchaseInProgress()) purse.BuyProduct(KeptServer::Arrows, nullptr, nullptr);
        }
    }

    // --- The test

    void KillAgainAndAgain(int kills) {
        _random.seed(unsigned(FromEnvironment("MONKEY_SEED", 1)));
        Start();
        Locator().GameSettings()->SetDifficulty(LevelDifficulty::Peaceful);
        const int world = CreateWorld(1, GameType::Survival, WorldType::Flat);
        EnterWorld();
        AwaitLand();
        // Given once, before the first kill. From here on the coins carried, lying about and
        // credited must add up to 1000.
        Player().Backpack().AddItem(ItemSet::GetItemClone(ItemId::Coin, 0, CoinsToFind));
        int bought = 0, wrong = 0;
        for (int kill = 1; kill <= kills && !HasFatalFailure(); kill++) {
            Close();
            Engine::Stop();  // lets go of the data folder
            std::ostringstream orders;
            orders << std::quoted(_folder) << " " << std::quoted(_books) << " " << world << " " << _random() % 1'000'000
                   << " " << (_random() % 2 ? Between(1, 300) : 0);
            LetPlayAndKill<char>(orders.str(), Between(20, 600), [](char) {});
            Start();
            Enter(world);
            AwaitLand();
            int frames = FramesToSettle;
            Until([&] { return frames-- <= 0; });
            // The arrows are cleared away after each round, so only purchases since the last one
            // are due: with 3 in the books then and 5 now, (5 - 3) * 16 = 32.
            const int arrows = Having(ItemId::Arrow), due = (_server->Purchases - bought) * KeptServer::Arrows.Count;
            // With 300 credited, 700 must be left. A higher sum means that coins were credited and
            // kept, a lower one that they vanished.
            const int coins = Having(ItemId::Coin) + _server->Credited;
            EXPECT_EQ(arrows, due) << "after kill " << kill;
            EXPECT_EQ(coins, CoinsToFind) << "after kill " << kill;
            EXPECT_EQ(Locator().CoinsController()->Coins(), _server->Coins);
            wrong += arrows != due || coins != CoinsToFind;
            std::cout << "Kill " << kill << " of " << kills << ", " << wrong << " went wrong" << std::endl;
            bought = _server->Purchases;
            // Goes over a copy, so that the loop doesn't depend on what Dispose does to the
            // manager's own list.
            for (const auto& item : IDropManager::ItemList(Locator().DropManager()->Items()))
                if (item->ItemId == ItemId::Arrow) item->Dispose();
            while (int left = Player().Backpack().ItemAvailable(ItemId::Arrow))
                Player().Backpack().RemoveItem(ItemId::Arrow, 0, left, false);
        }
        Close();
    }

    std::string _folder = _data, _books = _data + "/books";
    std::optional<KeptServer> _server;
};

TEST_F(Customer, GetsWhatHePaidForAndIsPaidOnceWheneverHeIsKilled) {
    if (auto orders = Orders()) return PlayUntilKilled(std::move(*orders));
    KillAgainAndAgain(FromEnvironment("CUSTOMER_KILLS", 2));
}

}  // namespace Vantor::Cubora
