#pragma once
#include <string>

namespace Vantor::Cubora {

class Blueprint;

// Shared blueprints, by their ids: whether one was completed in a world, and whether the reward for it was taken.
namespace Utils {

bool IsBlueprintBuilt(const std::string& id);
bool IsUnlockUsed(const std::string& id);
bool IsUnlockUsed(const Blueprint& blueprint);
// Never for the player's own.
bool IsBuilt(const Blueprint& blueprint);
// Any thread.
void SetBlueprintAsBuilt(const std::string& id);
void SetBlueprintUnlockUsed(const std::string& id);

}  // namespace Utils

}  // namespace Vantor::Cubora
