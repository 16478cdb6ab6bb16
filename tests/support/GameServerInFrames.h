#pragma once
#include "support/StandInApi.h"
#include "support/StandInGameServer.h"

namespace Vantor::Cubora {

// The game server, in the frames of this program and in their time. Make it before StartProgram.
class GameServerInFrames : public StandInGameServer {
public:
    GameServerInFrames();
    ~GameServerInFrames();

    // From now on that web API sends everybody here who asks for a server.
    void Join(StandInApi& api) const;

private:
    static void StepAll();
    static const bool _takesPartInFrames;
};

}  // namespace Vantor::Cubora
