#pragma once
#include "engine/core/Event.h"
#include "shared/messages/PlayerMessages.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct ArmorChange;
class ClientPlayerController;
class IMultiplayerClient;
class Item;

// Tells the game server what the others see of the local player: his place, what he holds and wears, how he moves.
class PlayerReports : public Engine::Subscriber {
public:
    PlayerReports(ClientPlayerController& player, IMultiplayerClient& client, int64_t userId);

    // When he has moved, or in any case. Of who is beaten nothing is told.
    void SendPlace(bool forced);
    // As of Engine::Clock::Now.
    float LastPlaceSent() const { return _lastPlaceSent; }
    void SendAllEquipment();

private:
    bool HasMoved() const;
    void SendEquipment(const Item* item, ArmorType type);
    void OnItemInHandChange(const std::shared_ptr<Item>& before, const std::shared_ptr<Item>& now);
    void OnArmorEquip(const std::shared_ptr<Item>& removed, const std::shared_ptr<Item>& equipped, ArmorChange change);
    void OnAnimationChanged(AnimantionType type, bool active);

    ClientPlayerController& _player;
    IMultiplayerClient& _client;
    PlayerDataMessage _place;  // as it was sent last
    float _lastPlaceSent = 0;
};

}  // namespace Vantor::Cubora
