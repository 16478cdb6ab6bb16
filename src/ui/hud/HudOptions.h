/*
 * Declares the bundles of values that travel with a Show call: the opener fills one in, hands it
 * over in a shared pointer, and the panel reads it. Players and effect managers are held as plain
 * pointers that own nothing, so they have to outlive their use by the panel.
 */
#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/maths/Maths.h"
#include "frame/panels/ShopPanelOptions.h"
#include "shared/messages/MinigameRecords.h"
#include "shared/types/DamageType.h"

// What the HUD opens other panels with.

namespace Vantor::Cubora {

class IClientPlayerController;
class IEffectManager;

struct EffectsPanelOptions : PanelOptions {
    IEffectManager* Effects = nullptr;
};

struct DamagePanelOptions : PanelOptions {
    IClientPlayerController* Player = nullptr;
    Engine::Vector3 Direction;  // in which the hit travelled
};

struct MinimapPanelOptions : PanelOptions {
    IClientPlayerController* Player = nullptr;
};

struct MiniChatPanelOptions : PanelOptions {
    Engine::Vector2 Offset;  // from the upper left corner
    IClientPlayerController* Player = nullptr;
};

// The HUD panel sends Stats once when it is created, Show on opening and Hide on closing.
enum class MinigameStatsState { Show, Hide, Empty, Stats };
struct MinigameStatsPanelOptions : PanelOptions {
    MinigameStatsState State = MinigameStatsState::Show;
};

struct MinigameResurrectPanelOptions : PanelOptions {
    std::string HitterNickname;
    bool IsSelfInflictedDeath = false;
    Orbweave::DamageType CauseOfDeath{};
    int64_t DeathTime = 0;         // in ticks of the real clock
    uint8_t ResurrectTimeout = 0;  // in seconds
    bool ShouldBeCanceled = false;
    // PlayerHUDPanel subscribes to this and ends the wait for resurrection when it fires.
    Engine::Event<> ResurrectActivated;
};

struct MinigameResultsPanelOptions : PanelOptions {
    std::vector<Orbweave::PlayerResultData> PlayerResultDatas;
    int64_t PlayerId = 0;
};

}  // namespace Vantor::Cubora
