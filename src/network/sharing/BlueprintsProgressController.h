#pragma once
#include <memory>

#include "network/sharing/ProgressControllerBase.h"

namespace Vantor::Orbweave {
struct ClientSharedBlueprintInfo;
}

namespace Vantor::Cubora {

class Blueprint;

// The player's progress with shared blueprints, by their categories and their sorting indices in them.
class BlueprintsProgressController : public ProgressControllerBase {
public:
    BlueprintsProgressController() : ProgressControllerBase("SharedBlueprints") {}

    using ProgressControllerBase::CheckProgress;
    using ProgressControllerBase::TryObligateToUpdateProgress;
    using ProgressControllerBase::UpdateProgress;
    // True for the player's own.
    bool CheckProgress(const Orbweave::ClientSharedBlueprintInfo& info) const;
    void UpdateProgress(const Orbweave::ClientSharedBlueprintInfo& info);  // spare
    void TryObligateToUpdateProgress(const Orbweave::ClientSharedBlueprintInfo& info);

    // --- Building a shared blueprint unlocks another, once.
    bool IsNeedToUnlock(const Blueprint& blueprint, const std::string& category) const;
    void SetBlueprintUnlockUsed(const Blueprint& blueprint);
    // The server has unlocked this one; nothing for null.
    void UpdateProgress(std::shared_ptr<Blueprint> unlockedBlueprint, const std::string& category);
    bool UnlockedNotificationRequired() const;            // spare
    void SetUnlockedNotificationRequired(bool required);  // spare
    // Until the player has seen it unlock.
    std::shared_ptr<Blueprint> NewUnlockedBlueprint;
};

}  // namespace Vantor::Cubora
