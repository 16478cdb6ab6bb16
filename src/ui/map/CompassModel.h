#pragma once
#include <vector>

#include "shared/types/DimensionType.h"
#include "ui/map/CompassMarker.h"

namespace Vantor::Cubora {

class IClientPlayerController;
class INetworkPlayer;

// The pictures of the compass.
struct CompassStrip {
    Engine::Ref<Engine::RectTransform> Container;  // its width spans half a turn
    Engine::Ref<Engine::RectTransform> North, East, South, West;
    Engine::Ref<CompassMarker> Spawn, Portal, Quest, Death;
    Engine::Ref<CompassPlayerViewer> PlayerViewerTemplate;
};

// Places the cardinal points, and the markers of home, portal, quest, last death and other players, by the way that
// the player faces. What lies behind stays at the nearer end of the strip. Main thread.
class CompassModel : public Engine::Subscriber {
public:
    explicit CompassModel(const CompassStrip& strip) : _strip(strip) {}

    // It is idle until it has a player, and again once the world is left.
    void Init(IClientPlayerController& player);
    // Each frame.
    void Update();
    void Activate(bool active);

private:
    void FollowWorld();
    void Dispose();

    // --- Which markers show, and what they point at
    // Any thread.
    void CheckActiveMarks();
    void CheckActiveMarksInternal();
    void CheckDeathMarker();
    void CheckVisibility();
    void CheckQuests();
    Orbweave::DimensionType Dimension() const;
    bool InNether() const { return Dimension() != Orbweave::DimensionType::Upper; }

    void OnPlayerInited(INetworkPlayer* other);
    void OnPlayerRemoved(INetworkPlayer* other);
    void OnNicknameChanged(INetworkPlayer*) { CheckPlayerViewers(); }
    void CheckPlayerViewers();

    // --- Where they stand
    void UpdateCardinalPoints();
    void UpdatePlayerMarkers();
    void Point(CompassMarker& marker, Engine::Vector3 point) const;
    void PointAndFade(CompassMarker& marker, Engine::Vector3 point) const;
    // On the level.
    Engine::Vector3 WayTo(Engine::Vector3 point) const;

    const CompassStrip& _strip;
    Engine::Ref<IClientPlayerController> _player;
    Engine::Subscriber _whileThisPlayer;
    float _currentRotation = 0, _lastRotation = 0;
    Engine::Vector3 _questPos, _deathPos;
    Engine::Vector3 _activePortal;  // zero: none

    std::vector<INetworkPlayer*> _onlinePlayers;  // the others, in the order of their coming
    std::vector<Engine::Ref<CompassPlayerViewer>> _playerViewers;
};

}  // namespace Vantor::Cubora
