/*
 * Runs a trader from its stored record to the end of a trade. Init fills the offers from the
 * configuration and lays the stored tier, reputation and blocked offers over them. A press opens
 * the panel, and Trade then takes the payment, hands over the goods, perhaps raises the tier, and
 * blocks or renews the offer. These steps share the offers, their trade counts and the list of
 * blocked ids, so their order matters. Events tell listeners of the changes.
 */
#include "entities/catalogue/humans/Trader.h"

#include <algorithm>

#include "blueprints/camera/IBlueprintCameraController.h"
#include "common/Vector3Extension.h"
#include "entities/EntityData.h"
#include "entities/views/Coats.h"
#include "frame/RandomManager.h"
#include "frame/panels/IPanels.h"
#include "frame/panels/TradePanelOptions.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "items/Item.h"
#include "player/EarnCoins.h"
#include "player/IClientPlayerController.h"
#include "player/ItemHandling.h"
#include "quests/QuestsJournal.h"
#include "services/FirebaseAnalyticsController.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

// Positions in the stored AdditionalData, with the size last. Swapping the first two would read a
// stored tier as reputation.
enum TraderDataAt { TierAt, ReputationAt, TraderDataSize };

// Rolls from 0 to 20 are lucky.
constexpr int LuckyTradePercent = 21;

// The goods must have been generated before; SetTraderConfiguration does so for all offers.
bool GivesEmeralds(const Bargain* bargain) {
    return bargain->GeneratedObtain()->ItemId == ItemId::Emerald;
}

}  // namespace

Trader::Trader(IServiceLocator* container) : Human(container) {
    CoinsPurchased.Add(this, [](const Item& coins) { EarnCoins(coins.StackCount()); });
}

// The configuration comes first because it sets the id, which the texture is chosen by afterwards.
void Trader::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    SetTraderConfiguration(TraderSet::GetTraderConfiguration(entityData.Id), entityData);
    Human::Init(chunk, entityData, loaded);
    if (View()) Helper::SetTraderTexture(*Container, Id(), IsAdult(), *View());
}

void Trader::SetTraderConfiguration(const TraderConfiguration& configuration, const EntityData& entityData) {
    Body().SetId(configuration.TraderId);
    AdditionalData() = entityData.AdditionalData;
    // A record with fewer than two values, such as a new creature's empty one, gets both from the
    // configuration.
    if (AdditionalData().size() < TraderDataSize) AdditionalData() = {configuration.Tier, configuration.Reputation};
    _maxTraderTier = configuration.MaxTraderTier;

    // The offers are copied, so generating goods leaves the shared configuration alone. Pointers
    // handed out by GetBargains and GetBargain don't survive this.
    _bargains.assign(configuration.Bargains.begin(), configuration.Bargains.end());
    for (Bargain& bargain : _bargains) bargain.Generate();
    _blockedBargains = entityData.BlockedBargains;
    _finishedBargains = entityData.FinishedBargains;
    IsTrading = false;
    Backpack.ClearInventory();
}

int Trader::TraderTier() const {
    return AdditionalData().at(TierAt);
}

int Trader::Reputation() const {
    return AdditionalData().at(ReputationAt);
}

bool Trader::ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) {
    // Health is compared before and after, so Damaged is raised only for a real loss. Reputation
    // falls with a player's hit even if no health was lost.
    const float health = CurHealth();
    Human::ProduceImpact(damage, dir, item, damageType, who);
    if (CurHealth() < health) Damaged.Raise();
    if (PlayerOf(who)) AdditionalData().at(ReputationAt)--;
    return false;
}

void Trader::OnVoxelPositionChanged(Vector3i pos) {
    Human::OnVoxelPositionChanged(pos);
    VoxelPositionChanged.Raise(pos);
}

// --- The panel

bool Trader::IsOpenTo(const IPlayerController& player) const {
    const auto blueprintCamera = Container->BlueprintCamera();
    // Neither side may be trading already. The squared limit of 25 lets a player trade from up to
    // five cells away.
    return !IsDead() && IsAdult() && !IsTrading && !player.IsTrading &&
           SquareDistanceTo(player.TrPosition(), Position()) <= SquareDistanceForButtonAppearance &&
           !(blueprintCamera && blueprintCamera->Enabled());
}

UIElement Trader::GetUsableActionCore(Item*, IPlayerController& playerController) {
    return IsOpenTo(playerController) ? UIElement::UseMobTrade : UIElement::None;
}

void Trader::DoUsableActionCore(Item* item, IPlayerController& playerController) {
    // Asks the same question as the button, since the answer may have changed before the press.
    if (GetUsableActionCore(item, playerController) != UIElement::UseMobTrade) return;
    IPanels::Current().Show(PanelType::TradePanel,
                            std::make_shared<TradePanelOptions>(*Container->LocalPlayer(), *this));
}

std::vector<const Bargain*> Trader::GetBargains() const {
    std::vector<const Bargain*> open;
    for (const Bargain& bargain : _bargains)
        if (bargain.Tier <= TraderTier() && !std::ranges::count(_blockedBargains, bargain.Id)) open.push_back(&bargain);
    return open;
}

// Searches all offers, including blocked ones and those above the present tier.
const Bargain* Trader::GetBargain(int id) const {
    const auto found = std::ranges::find(_bargains, id, &Bargain::Id);
    return found == _bargains.end() ? nullptr : &*found;
}

// --- A trade

bool Trader::CanPay(const IPlayerController& player, const Bargain& bargain) {
    // An offer that asks for nothing can be paid by anyone.
    return std::ranges::all_of(bargain.GeneratedContribute(), [&](const auto& asked) {
        return player.Backpack().ContainsItemCount(asked.get()) >= asked->StackCount();
    });
}

bool Trader::Trade(IPlayerController& playerController, int id) {
    const auto bargain = std::ranges::find(_bargains, id, &Bargain::Id);
    if (bargain == _bargains.end()) return false;
    if (!CanPay(playerController, *bargain)) {
        IPanels::Current().ShowAlert(Localized(UIElement::TradeNotEnough));
        return false;
    }

    // From here on nothing is refused, so everything that can fail has to be tested above.
    AdditionalData().at(ReputationAt)++;
    Exchange(playerController, *bargain);
    playerController.QuestsJournal().ProcessBuy(ConditionType::BuyInVillage);
    // A first trade starts from zero, as the map creates the missing entry. Keys are bytes, so ids
    // must stay below 256 to remain distinct.
    _finishedBargains[uint8_t(id)]++;
    const bool isLucky = RandomManager::Next(0, 100) < LuckyTradePercent;
    if (isLucky) Prosper();
    // Reported before Restock, which may generate other goods than those just traded.
    Report(*bargain);
    // Comes after Prosper: the other way round, a lucky trade would at once reopen the offer it
    // had just blocked.
    Restock(*bargain, isLucky);
    // Last, when tier, reputation and counts are final. A trader without a chunk has nothing to
    // mark.
    if (Chunk()) Chunk()->MarkAsChanged(true);
    return true;
}

// The payment leaves first, so the room it frees counts for the goods.
void Trader::Exchange(IPlayerController& player, const Bargain& bargain) {
    Cubora::Backpack& backpack = player.Backpack();
    for (const auto& asked : bargain.GeneratedContribute())
        backpack.RemoveItem(*asked, asked->StackCount(), {.considerId = false});

    // A copy, because the offer keeps its own goods for the next trade.
    const auto goods = bargain.GeneratedObtain()->Clone();
    if (goods->ItemId == ItemId::Coin)
        CoinsPurchased.Raise(*goods);
    else if (Helper::CanSwapCount(*goods, backpack) < goods->StackCount())
        Helper::ThrowItem(player, *goods, *Container, 0, false);
    else
        backpack.AddItem(goods);
}

// The tier rises while the offers are still blocked, so that listeners meet each offer once.
void Trader::Prosper() {
    if (TraderTier() < _maxTraderTier) {
        AdditionalData().at(TierAt)++;
        TraderTierIncreased.Raise();
    }
    // The list is emptied before the first event, so listeners already find all these offers open,
    // and the loop runs over its own copy.
    for (const uint8_t id : std::exchange(_blockedBargains, {})) BargainStateChanged.Raise(id, true);
}

void Trader::Report(const Bargain& bargain) const {
    auto& analytics = FirebaseAnalyticsController::Instance();
    const Item& obtained = *bargain.GeneratedObtain();
    const auto& given = bargain.GeneratedContribute();
    const auto offers = GetBargains();
    const int purchases = int(std::ranges::count_if(offers, GivesEmeralds));

    // Emeralds as goods mean that the player sells. This needs at least one asked item, as the
    // first is reported.
    if (GivesEmeralds(&bargain)) return analytics.SendTradeSell(Id(), *given.front(), obtained, purchases);
    for (const auto& item : given)
        if (item->ItemId == ItemId::EventItem) return analytics.SendEventItemSpent(item->StackCount(), obtained);
    // Of 7 open offers with 3 that give emeralds, 4 are reported here.
    analytics.SendTradeBuy(Id(), given, obtained, int(offers.size()) - purchases);
}

void Trader::Restock(Bargain& bargain, bool wasLucky) {
    const auto id = uint8_t(bargain.Id);
    const int trades = _finishedBargains.at(id);
    // The count includes the trade just made. A lucky third trade blocks the offer, an unlucky
    // third doesn't, and the twelfth does either way.
    if (CanBlockTrades() && (trades >= MaxTradesToBlock || (wasLucky && trades > MinTradesToBlock))) {
        // The new goods are ready now but stay hidden until a lucky trade reopens the offer.
        bargain.Generate();
        _blockedBargains.push_back(id);
        BargainStateChanged.Raise(id, false);
        // The count starts from zero when the offer returns.
        _finishedBargains.erase(id);
    } else if (!bargain.GeneratedObtain()->ItemProperties.Enchantment.Enchantments.empty()) {
        bargain.Generate();
        TradeRefreshed.Raise(id);
    }
}

}  // namespace Vantor::Cubora
