#pragma once
#include "network/transport/GlobalEventListener.h"
#include "network/transport/RelayEvents.h"

namespace Vantor::Cubora {

// The host's world without its columns: its record with all players, its furniture and its difficulty.
class GameDataEventController : public Engine::Object, public IRelayMessageListener<GameDataEvent> {
public:
    void Send(int64_t connectionId);
    void OnEvent(const GameDataEvent& event) override;

private:
    static void AddFurniture(GameDataEvent& event);
    static void DeserializeGameData(const std::vector<uint8_t>& record);
    static void TakeBackThings(const std::vector<uint8_t>& record);
    static void SetFurniture(const GameDataEvent& event);
};

}  // namespace Vantor::Cubora
