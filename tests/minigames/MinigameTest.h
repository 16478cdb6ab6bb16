#pragma once
#include "support/GameServerInFrames.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "support/Screen.h"

namespace Vantor::Cubora {

// A real game in the flat world of a minigame. Its server runs beside it; the opponents are bare messages.
class MinigameTest : public PlayTest {
protected:
    static constexpr int64_t Rival = 12, Third = 13;

    explicit MinigameTest(MultiplayerType type);
    void SetUp() override;
    // From the first world into the menu.
    void PrepareMap();
    // As a click in the list does.
    void ChooseMap();
    // The same until the map's scene is there. Its server is still to be found.
    void EnterMap();

    // The teams start at the two ends of this way.
    static constexpr Vector3i WayToOpponents{0, 0, 24};
    // What the type of game needs beyond that.
    virtual void MakeMap(WorldData& world) = 0;

    // So much time, at the pace of the real line.
    void Pass(float seconds);
    template <class Condition>
    void Await(Condition reached, const char* what = "") {
        for (int i = 0; i < 1000 && !reached(); i++) Pass(0.05f);
        ASSERT_TRUE(reached()) << what;
    }
    // Another player, who only says what the test has him say.
    void Join(
        int64_t user, const std::string& name, GameRoom::Send line = [](const MessageBytes&) {});
    template <class Message>
    void Say(int64_t user, Message message) {
        message.UserId = user;
        Room().Hear(user, message.Serialize(GameServerProtocol));
        Pass(0.2f);
    }
    void Hit(int64_t by, float damage);

    static int64_t Me();
    GameRoom& Room() { return *Server.RoomOf(Me()); }
    float Health() { return Room().Players().at(Me()).Health; }

    StandInApi Api;
    GameServerInFrames Server;

private:
    const MultiplayerType _type;
    WorldData _map;
};

}  // namespace Vantor::Cubora
