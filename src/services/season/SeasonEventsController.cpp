/*
 * Finds out from the web API which season event runs and keeps the object that runs it. Entering a
 * suitable game sends the request, and a good reply builds the event and raises Initialized. Start
 * then sets it going, once Init has given the player. A failed request is repeated after a pause,
 * and leaving the game ends the request, the pause and the effect of late replies.
 */
#include "services/season/SeasonEventsController.h"

#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/Deferred.h"
#include "items/CatalogueItems.h"
#include "network/webapi/RestApiClient.h"
#include "services/season/GatheringEvents.h"

namespace Vantor::Cubora {

namespace {
// Ties each event type to the thing it spreads. Gift boxes take four designs each, so their first
// ones are 0, 4 and 8; a closer start would let two seasons claim the same box.
constexpr struct SeasonRow {
    SeasonEventType type;
    ItemId thing;
    uint8_t decor;  // of gift boxes the first design
} SeasonRows[] = {
    {SeasonEventType::ChristmasBellsItemGathering, ItemId::EventItem, 0},
    {SeasonEventType::EasterEggsItemGathering, ItemId::EventItem, 1},
    {SeasonEventType::ButterfliesItemGathering, ItemId::EventItem, 2},
    {SeasonEventType::ChristmasGiftBoxGathering, ItemId::GiftBox, 0},
    {SeasonEventType::SpringGiftBoxGathering, ItemId::GiftBox, 4},
    {SeasonEventType::StarWarsGiftBoxGathering, ItemId::GiftBox, 8},
};
}  // namespace

SeasonEventsController::SeasonEventsController(IServiceLocator* container) : _serviceLocator(*container) {
    container->InjectedGame().Subscribe(this, &SeasonEventsController::OnGameInjected);
    container->EjectedGame().Subscribe(this, &SeasonEventsController::OnGameEjected);
}

// May follow an ejection that has already happened; each step there copes with having nothing left
// to end.
SeasonEventsController::~SeasonEventsController() {
    OnGameEjected();
}

void SeasonEventsController::OnGameInjected() {
    const WorldData& world = _serviceLocator.GameData()->WorldData;
    const bool takesPart = world.GameType == GameType::Survival && world.MultiplayerType == MultiplayerType::None;
    if (takesPart && !_activeEvent && RestApiClient::Instance().HasHost()) SendRequest();
}

void SeasonEventsController::OnGameEjected() {
    DropSubscriptions();
    // Comes before Cancel, so that a handler called during it already finds the game over. The
    // pointer isn't made anew, so one controller serves one game.
    _whileInGame.reset();
    if (_eventRequest) std::exchange(_eventRequest, nullptr)->Cancel();
    if (_resendRequestTask) std::exchange(_resendRequestTask, {}).Dispose();
}

void SeasonEventsController::SendRequest() {
    // The handlers test this before they touch the controller, which may be gone by then.
    const std::weak_ptr inGame = _whileInGame;
    auto onReply = [this, inGame](int, const SeasonEventsViewModel& reply) {
        if (!inGame.expired()) ActivateEvent(reply);
    };
    auto onFailure = [this, inGame](int) {
        // The delayed call has no such test of its own; it relies on OnGameEjected disposing of
        // the task.
        if (!inGame.expired())
            _resendRequestTask = Utils::DeferredCall(TimeToWaitForNewRequest, [this] { SendRequest(); });
    };
    _eventRequest = RestApiClient::Instance().RequestSeasonEvents(onReply, onFailure, false);
}

void SeasonEventsController::ActivateEvent(const SeasonEventsViewModel& reply) {
    const auto* row = std::ranges::find(SeasonRows, reply.EventType, &SeasonRow::type);
    // A type without a row, such as None, changes nothing, and neither does a second reply.
    if (_activeEvent || row == std::end(SeasonRows)) return;
    _type = reply.EventType;
    _eventEndDate = reply.EventEndDate;
    if (row->thing == ItemId::GiftBox) {
        _activeEvent = std::make_unique<BlockGatheringEvent>(_serviceLocator, _type, row->thing, row->decor);
    } else {
        _activeItem = Utils::GetItem(row->thing, row->decor);
        _activeEvent = std::make_unique<ItemGatheringEvent>(_serviceLocator, _type, row->thing, row->decor);
    }
    // Published only when the event is fully built, so a loader on another thread sees either null
    // or a finished object.
    _eventForLoaders = _activeEvent.get();
    // Raised last, so that listeners can already read the type, end date and item.
    Initialized.Raise(_type);
}

void SeasonEventsController::Start() {
    // The flag is tested last: a call that comes before the event or the player leaves it unset,
    // and a later call can still start the event.
    if (_activeEvent && _player && !std::exchange(_started, true)) _activeEvent->Start(_player);
}

EventTraderBrains* SeasonEventsController::EventTrader() const {
    return _activeEvent ? _activeEvent->EventTrader : nullptr;
}

void SeasonEventsController::RegisterBlockFromSave(ItemId itemId, uint8_t decorId, Vector3i worldPos) {
    // The pointer is read once, so the test and the call use the same value. Blocks reported while
    // no event is active are ignored.
    if (GatheringEventSpawner* event = _eventForLoaders) event->RegisterBlockFromSave(itemId, decorId, worldPos);
}

void SeasonEventsController::RegisterDropFromSave(ItemId itemId, uint8_t decorId, const Guid& guid, Vector3i worldPos) {
    if (GatheringEventSpawner* event = _eventForLoaders) event->RegisterDropFromSave(itemId, decorId, guid, worldPos);
}

}  // namespace Vantor::Cubora
