#pragma once
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "shared/types/DistributorData.h"

namespace Vantor::Cubora {

class IClientPlayerController;

// What a distributor hands out, and what its next tier costs: the part that both of its screens have.
struct DistributorOffer {
    Engine::Ref<Engine::Text> InfoText, UpgradeText;
    Engine::Ref<Engine::Image> UpgradeItemIcon;
    Engine::Ref<Engine::SceneObject> UpgradeContainer, MaxLevelContainer, LackIndicator;
    Engine::Ref<Engine::Button> UpgradeButton;

    void Fields(Engine::FieldList& fields);
    void Show(const Orbweave::DistributorData& data) const;
    // Whether the player can pay may change at any time.
    void Follow(const Orbweave::DistributorData& data, IClientPlayerController& player,
                Engine::Subscriber* owner) const;
    void CheckUpgrade(const Orbweave::DistributorData& data, const IClientPlayerController& player) const;

    static bool CanUpgrade(const Orbweave::DistributorData& data) { return data.Tier < data.MaxTier; }
};

}  // namespace Vantor::Cubora
