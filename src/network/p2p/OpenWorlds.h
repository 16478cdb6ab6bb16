#pragma once
#include <string>

namespace Vantor::Cubora {

struct LanWorldData;

// Opening the own world to friends, and going into theirs. Main thread.
namespace OpenWorlds {

// Who can come: whoever is on the local network, or whoever was invited, through the relay of ServerAddresses.
enum class Reach { Network, Anywhere };

// In the world being played.
bool MayOpen(Reach reach);
// Nobody could follow the player to where he is.
bool IsBehindPortal();
bool IsOpen();
// Only by invitation.
bool IsOpenAnywhere();
// False when another game on this computer has an open world.
bool Open(Reach reach);
void Close();
// Into the clipboard: a link, or where the game has none, a line that says how to come.
void CopyInvitation();

// From the menu; the loading screen tells of it, and can cancel it.
void Enter(const LanWorldData& world);
void EnterInvited(const std::string& roomId);

}  // namespace OpenWorlds

}  // namespace Vantor::Cubora
