#pragma once
#include <functional>

#include "network/webapi/IRESTApiRequest.h"

namespace Vantor::Cubora {

class Blueprint;
class PregeneratedBlueprintsController;

// What the blueprint panels share in their dealings with the server.
namespace BlueprintShop {

// The player's own blueprints, and the search among all.
constexpr const char *LocalCategory = "Local", *SearchCategory = "Search";

PregeneratedBlueprintsController& Catalogue();

// Whether coins are needed before it can be placed.
bool IsLocked(const Blueprint& blueprint);
// Whether it is the reward that the player hasn't been shown yet.
bool IsNewlyUnlocked(const Blueprint& blueprint);
void MarkUnlockSeen();

// Tells the player when the answer is no.
bool CanPay(int price);
bool CanPayInstantBuild();
// Takes over the balance after a purchase, and returns what it cost.
int Settle(int newBalance);
// Ends the wait for a request; one that is still under way is cancelled.
void EndRequest(ApiRequest& request);

// The spinner turns until one of the callbacks comes; after a cancel neither does. `onBought` gets the coins spent.
ApiRequest BuyInstantBuild(std::function<void(int)> onBought, std::function<void()> onFailed);

}  // namespace BlueprintShop

}  // namespace Vantor::Cubora
