/*
 * Translates blueprint records into the category and sorting index by which the base class keeps
 * progress, and handles the blueprint that building another one unlocks. That unlock goes its own
 * way: it marks the blueprint and announces it, without touching the progress by index.
 */
#include "network/sharing/BlueprintsProgressController.h"

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintMarks.h"
#include "frame/settings/PrefsManager.h"
#include "services/FirebaseAnalyticsController.h"

namespace Vantor::Cubora {

bool BlueprintsProgressController::CheckProgress(const ClientSharedBlueprintInfo& info) const {
    return !info.IsShared() || CheckProgress(info.CategorySortingIndex, info.Category);
}

void BlueprintsProgressController::UpdateProgress(const ClientSharedBlueprintInfo& info) {
    UpdateProgress(info.CategorySortingIndex, info.Category);
}

void BlueprintsProgressController::TryObligateToUpdateProgress(const ClientSharedBlueprintInfo& info) {
    TryObligateToUpdateProgress(info.CategorySortingIndex, info.Category, info.IsFree());
}

bool BlueprintsProgressController::IsNeedToUnlock(const Blueprint& blueprint, const std::string&) const {
    return !Utils::IsUnlockUsed(blueprint);
}

void BlueprintsProgressController::SetBlueprintUnlockUsed(const Blueprint& blueprint) {
    // The player's own blueprints are passed over; a shared one is marked by its id.
    if (blueprint.SharedInfo.IsShared()) Utils::SetBlueprintUnlockUsed(blueprint.SharedInfo.UniqeId);
}

void BlueprintsProgressController::UpdateProgress(std::shared_ptr<Blueprint> unlockedBlueprint, const std::string&) {
    if (!unlockedBlueprint) return;
    unlockedBlueprint->AllowedToBuild = true;
    // The pointer is shared, so this is the caller's own object, now allowed to be built. A later
    // unlock replaces it, whether or not it has been seen.
    NewUnlockedBlueprint = unlockedBlueprint;
    const ClientSharedBlueprintInfo& info = unlockedBlueprint->SharedInfo;
    FirebaseAnalyticsController::Instance().SendBlueprintUnlocked(
        info.Category, info.UniqeId, BlueprintUnlockType::Build, unlockedBlueprint->GetSolidBlocksCount());
}

bool BlueprintsProgressController::UnlockedNotificationRequired() const {
    return PrefsManager::I().UnlockedNotifyRequired.Get();
}

void BlueprintsProgressController::SetUnlockedNotificationRequired(bool required) {
    PrefsManager::I().UnlockedNotifyRequired.Set(required);
}

}  // namespace Vantor::Cubora
