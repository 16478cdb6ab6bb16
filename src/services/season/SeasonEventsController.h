#pragma once
#include <atomic>
#include <memory>

#include "engine/core/Event.h"
#include "frame/tasks/Task.h"
#include "shared/types/Guid.h"
#include "shared/types/ItemId.h"
#include "shared/types/SeasonEventType.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class EventTraderBrains;
class GatheringEventSpawner;
class INetworkPlayer;
class IRESTApiRequest;
class IServiceLocator;
class Item;
struct SeasonEventsViewModel;

// Asks the web API, once for each survival world of one player, which event of the season runs, and runs it. Main
// thread.
class SeasonEventsController : public Engine::Subscriber {
public:
    static constexpr float TimeToWaitForNewRequest = 30;

    explicit SeasonEventsController(IServiceLocator* container);
    ~SeasonEventsController();

    // An event runs; once a world at most.
    Engine::Event<Orbweave::SeasonEventType> Initialized;
    Orbweave::SeasonEventType SeasonEventType() const { return _type; }
    int64_t EventEndDate() const { return _eventEndDate; }  // UTC ticks
    // What is gathered, and who takes it in trade; both null but in an event of items.
    const Item* ActiveItem() const { return _activeItem.get(); }
    EventTraderBrains* EventTrader() const;

    // The things of the event begin to appear around that player.
    void Init(INetworkPlayer* player) { _player = player; }
    void Start();

    // These two on any thread.
    void RegisterBlockFromSave(ItemId itemId, uint8_t decorId, Vector3i worldPos);
    void RegisterDropFromSave(ItemId itemId, uint8_t decorId, const Guid& guid, Vector3i worldPos);

private:
    void OnGameInjected();
    void OnGameEjected();
    void SendRequest();
    void ActivateEvent(const SeasonEventsViewModel& reply);

    IServiceLocator& _serviceLocator;
    std::shared_ptr<IRESTApiRequest> _eventRequest;
    Task _resendRequestTask;
    std::shared_ptr<bool> _whileInGame = std::make_shared<bool>();
    bool _started = false;

    Orbweave::SeasonEventType _type = Orbweave::SeasonEventType::None;
    int64_t _eventEndDate = 0;
    std::shared_ptr<const Item> _activeItem;
    std::unique_ptr<GatheringEventSpawner> _activeEvent;
    std::atomic<GatheringEventSpawner*> _eventForLoaders = nullptr;
    INetworkPlayer* _player = nullptr;
};

}  // namespace Vantor::Cubora
