#pragma once
#include <optional>
#include <string>

#include "engine/core/Event.h"

namespace Vantor::Cubora {

// Links that invite into a hosted world. One that arrives is only logged.
class FirebaseDynamicLinksController : public Engine::Subscriber {
public:
    static FirebaseDynamicLinksController& Instance();

    // Only the first call counts.
    void Init();
    // The bare room id where the game has no domain for links.
    static std::string GetMultiplayerLink(const std::string& roomId);
    // Of an invitation, the deep link in it, a bare id, or words that end with one of these; nothing for what names no
    // room.
    static std::optional<std::string> RoomOf(std::string linkData);
    // Joins that room, if it is one.
    static void LoadFromMainMenu(const std::string& linkData);
    // The same for an invitation that the game was started with. Only the first call counts.
    void FollowInvitation();

private:
    bool _initialized = false, _followed = false;
};

}  // namespace Vantor::Cubora
