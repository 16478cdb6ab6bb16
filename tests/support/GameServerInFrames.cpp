/*
 * Steps each living server once per frame, with the frame's own time. Constructor and destructor
 * keep the list that StepAll walks, and a static initialiser registers StepAll with the engine.
 */
#include "support/GameServerInFrames.h"

#include "engine/core/Engine.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

// Defined above the registration, so it is constructed first. Holds bare pointers that the
// destructor takes out again.
static std::vector<GameServerInFrames*> running;

const bool GameServerInFrames::_takesPartInFrames =
    Engine::RegisterSystem({Engine::Phase::Events, -1, nullptr, StepAll, nullptr});

GameServerInFrames::GameServerInFrames() {
    running.push_back(this);
}

GameServerInFrames::~GameServerInFrames() {
    std::erase(running, this);
}

void GameServerInFrames::StepAll() {
    for (GameServerInFrames* server : running) server->Step(Engine::Clock::Delta());
}

void GameServerInFrames::Join(StandInApi& api) const {
    // The port is copied when Join is called, so the handler keeps no pointer to this server.
    api.Endpoint("GET", "/MultiplayerSettings/GetHost", [port = Port()](const StandInServer::Request& request) {
        const auto type = ParseEnum<MultiplayerType>(request.Query.at("multiplayerType"));
        return StandInApi::Json(MultiplayerHostViewModel{StandInServer::Host, port, type.value()});
    });
}

}  // namespace Vantor::Cubora
