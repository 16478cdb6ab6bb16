/*
 * Turns positions in the world into offsets along a strip centred on the player's heading. Events
 * such as deaths, quests, portals and players coming or going decide which markers show and store
 * targets in _deathPos, _questPos and _activePortal; Update then reads these targets and moves the
 * markers. Init must come first, since the checks read _player. The CompassStrip is held by
 * reference and must outlive the model. The viewer at an index of _playerViewers stands for the
 * player at the same index of _onlinePlayers.
 */
#include "ui/map/CompassModel.h"

#include "common/Utils.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/IClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "quests/QuestsJournal.h"
#include "shared/types/PlayerData.h"
#include "world/processes/PortalManager.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// Markers pale between these distances.
constexpr float MIN_DISTANCE = 100, MAX_DISTANCE = 1000;
constexpr float MIN_ALPHA = 0.5f, MAX_ALPHA = 1;
// Ninety degrees to either side of the heading thus lands on an end of the strip.
constexpr float StripDegrees = 180;
constexpr Engine::Vector3 ToMiddleOfChunk(Chunk::SIZE_X / 2, 0, Chunk::SIZE_Z / 2);

// Past MIN_DISTANCE the share is taken of MAX_DISTANCE, so 500 gives Lerp(1, 0.5, 0.5) = 0.75.
static float AlphaAt(float distance) {
    return distance <= MIN_DISTANCE ? MAX_ALPHA : Engine::Lerp(MAX_ALPHA, MIN_ALPHA, distance / MAX_DISTANCE);
}

// To the right of the heading, from -180 up to 180.
static float DegreesFrom(float heading, float bearing) {
    // The 540 is 360 + 180 and keeps the sum positive for angles from 0 to 360, as fmod keeps the
    // sign of its first argument. Heading 350 and bearing 10 give 200 - 180 = 20; the reverse
    // gives 880 mod 360 - 180 = -20.
    return std::fmod(bearing - heading + 540, 360.0f) - 180;
}

// --- Life

void CompassModel::Init(IClientPlayerController& player) {
    if (_player == &player) return;
    // Dispose sets _player back to null, so the next Init follows the world anew, while a mere
    // change of player keeps the world's subscriptions.
    const bool isFirst = !_player;
    _player = &player;
    // The player's events hang on a subscriber of their own, so they can be dropped without losing
    // those of the world.
    _whileThisPlayer.DropSubscriptions();
    player.QuestsJournal().QuestActivated.Add(&_whileThisPlayer, [this](const auto&) { CheckQuests(); });
    player.QuestsJournal().QuestCompleted.Add(&_whileThisPlayer, [this](const auto&) { CheckQuests(); });
    player.PlayerStats()->PlayerDied.Add(&_whileThisPlayer, [this](DamageType) { CheckDeathMarker(); });
    if (isFirst) FollowWorld();
}

void CompassModel::FollowWorld() {
    IServiceLocator& locator = IServiceLocator::Current();
    IPlayerManager& players = Engine::Need(locator.Network()->PlayerManager());
    // Players already present take the same path as later ones. The handler compares ids with
    // _player, which Init has set by now.
    for (INetworkPlayer* other : players.GetPlayers()) OnPlayerInited(other);
    players.OnPlayerAdded.Add(this, &CompassModel::OnPlayerInited);
    players.OnPlayerRemoved.Add(this, &CompassModel::OnPlayerRemoved);
    locator.World()->WorldBuilded.Subscribe(this, &CompassModel::CheckActiveMarks);
    locator.PortalManager()->PortalsCountChanged.Add(this, &CompassModel::CheckActiveMarks);
    locator.EjectedGame().Subscribe(this, &CompassModel::Dispose);
}

// The viewers stay for reuse. With _player null, Update and a check still waiting for the main
// thread do nothing.
void CompassModel::Dispose() {
    DropSubscriptions();
    _whileThisPlayer.DropSubscriptions();
    _onlinePlayers.clear();
    _player = nullptr;
}

void CompassModel::Activate(bool active) {
    if (active) return CheckPlayerViewers();
    for (const auto& viewer : _playerViewers) viewer->Hide();
}

// --- Which markers show

DimensionType CompassModel::Dimension() const {
    return _player->PlayerData()->DimensionType;
}

void CompassModel::CheckActiveMarks() {
    // The model lives as long as its strip does.
    InvokeInMainThread(
        [this, strip = _strip.Container] {
            // Tested when the call runs, not when it is queued, since Dispose may have cleared the
            // player in between.
            if (strip && _player) CheckActiveMarksInternal();
        },
        true);
}

void CompassModel::CheckActiveMarksInternal() {
    CheckDeathMarker();
    CheckVisibility();
    CheckQuests();
}

void CompassModel::CheckDeathMarker() {
    const DeathData& death = _player->PlayerData()->LastDeathData;
    // Hidden first, so that each early return below leaves it hidden.
    _strip.Death->Hide();
    if (death.DeathCount <= 0) return;
    if (death.DimensionType == Dimension()) {
        _deathPos = Utils::ToV3(death.WorldPos);
        return _strip.Death->Show();
    }
    // From here the death lies in another dimension, and only from the upper one is a way to it
    // shown.
    if (InNether()) return;
    // The way to a death in the other dimension leads through a portal.
    const PortalResult closest =
        IServiceLocator::Current().PortalManager()->FindClosestFromPos(_player->CurrentPosWorld(), Dimension());
    if (!closest.PortalIsFound) return;
    _deathPos = Utils::ToV3(closest.PortalData.Position);
    _strip.Death->Show();
}

// Home and portal exclude each other: home shows in the upper dimension, the portal in any other.
void CompassModel::CheckVisibility() {
    _strip.Portal->Hide();
    if (!InNether()) return _strip.Spawn->Show();
    _strip.Spawn->Hide();

    Vector3i portal = _player->PlayerData()->PortalPosition;
    // A negative height means that the record holds no portal position, so one is looked up,
    // unless this dimension has no portals; then neither marker shows.
    if (portal.y < 0) {
        PortalManager& portals = *IServiceLocator::Current().PortalManager();
        if (std::ranges::count(portals.Portals(), Dimension(), &PortalData::DimensionType) == 0) return;
        const PortalResult near = portals.FindOrCreateNew(portal, Dimension());
        portal = near.PortalIsFound
                     ? near.PortalData.PlayerPosition
                     : portals.FindClosestFromPos(_player->CurrentPosWorld(), Dimension()).PortalData.Position;
    }
    _activePortal = Utils::ToV3(portal);
    _strip.Portal->Show();
}

// The first active, incomplete quest with a place to go to wins; there is one marker, so later
// ones are passed over.
void CompassModel::CheckQuests() {
    _strip.Quest->Hide();
    if (InNether()) return;
    for (const auto& quest : _player->QuestsJournal().ActiveQuests()) {
        const QuestCondition* journey = quest->FindCondition(ConditionType::GoToPosition);
        // A quest is still listed while its completion is told.
        if (!journey || quest->IsComplete()) continue;
        // The middle, since at its corner one may still stand beside it.
        _questPos = Utils::ToV3(journey->FinishChunkPosition, 0) + ToMiddleOfChunk;
        return _strip.Quest->Show();
    }
}

void CompassModel::OnPlayerInited(INetworkPlayer* other) {
    // Skips null, the player himself and anyone already listed, which would otherwise get two
    // markers and two nickname subscriptions.
    if (!other || other->PlayerId() == _player->PlayerId() || std::ranges::count(_onlinePlayers, other) > 0) return;
    other->NicknameChanged.Add(this, &CompassModel::OnNicknameChanged);
    _onlinePlayers.push_back(other);
    CheckPlayerViewers();
}

void CompassModel::OnPlayerRemoved(INetworkPlayer* other) {
    // Nothing erased means the player was never listed, for instance the own one, so there is no
    // subscription to undo.
    if (std::erase(_onlinePlayers, other) == 0) return;
    other->NicknameChanged.Remove(this, &CompassModel::OnNicknameChanged);
    CheckPlayerViewers();
}

void CompassModel::CheckPlayerViewers() {
    // The pool grows but never shrinks, so there are at least as many viewers as players, which
    // UpdatePlayerMarkers relies on when it indexes both.
    while (_playerViewers.size() < _onlinePlayers.size())
        _playerViewers.push_back(Engine::Instantiate(_strip.PlayerViewerTemplate, _strip.Container.Get()));
    for (size_t i = 0; i < _playerViewers.size(); i++) {
        if (i < _onlinePlayers.size()) {
            _playerViewers[i]->Show();
            // Names are written anew because a departure shifts the rest: when B leaves A, B, C,
            // the second viewer becomes C's and the third is hidden.
            _playerViewers[i]->UpdateNick(_onlinePlayers[i]->Nickname());
        } else {
            _playerViewers[i]->Hide();
        }
    }
}

// --- Where they stand

void CompassModel::Update() {
    if (!_player) return;
    const PlayerData& record = *_player->PlayerData();
    // Goes first, as it refreshes _currentRotation, by which Point places the markers.
    UpdateCardinalPoints();
    if (record.LastDeathData.DeathCount > 0) PointAndFade(*_strip.Death, _deathPos);
    if (!InNether()) {
        PointAndFade(*_strip.Spawn, Utils::ToV3(record.RespawnPosition));
    } else if (_activePortal != Engine::Vector3::Zero) {
        // Portal and quest are only moved, never faded by distance.
        Point(*_strip.Portal, _activePortal);
    }
    UpdatePlayerMarkers();
    Point(*_strip.Quest, _questPos);
}

void CompassModel::UpdateCardinalPoints() {
    _currentRotation = _player->TrRotation().EulerAngles().y;
    // Measured from the last placing, so slow turns add up until the letters move. The markers
    // still get the fresh rotation in the meantime.
    if (std::abs(_currentRotation - _lastRotation) < 1) return;
    _lastRotation = _currentRotation;

    const auto place = [this](Engine::RectTransform& letter, float bearing, bool shown) {
        const Engine::Vector3 scale = shown ? Engine::Vector3::One : Engine::Vector3::Zero;
        if (letter.LocalScale() != scale) letter.SetLocalScale(scale);
        const float x = DegreesFrom(_currentRotation, bearing) * _strip.Container->Width() / StripDegrees;
        if (shown) letter.SetAnchoredPosition({x, 0});
    };
    const float heading = _currentRotation;
    // A letter shows while it is less than 90 degrees from the heading. At 300, North stands 60
    // degrees to the right, a third of the width from the middle, and West 30 to the left.
    place(*_strip.North, 0, heading > 270 || heading < 90);
    place(*_strip.East, 90, heading < 180);
    place(*_strip.South, 180, heading > 90 && heading < 270);
    place(*_strip.West, 270, heading > 180);
}

// Only the nearest is named.
void CompassModel::UpdatePlayerMarkers() {
    const auto distance = [this](const INetworkPlayer* other) { return WayTo(other->TrPosition()).Length(); };
    // With no other players this is the end iterator, but then the loop that reads it does not
    // run. On a tie the earlier player is named.
    const auto nearest = std::ranges::min_element(_onlinePlayers, {}, distance);
    for (size_t i = 0; i < _onlinePlayers.size(); i++) {
        PointAndFade(*_playerViewers[i], _onlinePlayers[i]->TrPosition());
        _playerViewers[i]->DisplayNick(_onlinePlayers[i] == *nearest);
    }
}

Engine::Vector3 CompassModel::WayTo(Engine::Vector3 point) const {
    const Engine::Vector3 way = point - _player->TrPosition();
    // Height is dropped, so someone straight overhead is at distance zero.
    return {way.x, 0, way.z};
}

void CompassModel::Point(CompassMarker& marker, Engine::Vector3 point) const {
    const Engine::Vector3 way = WayTo(point);
    const float fromNorth = Engine::Angle(Engine::Vector3::Forward, way);
    // Angle has no sign, so a way to the west is mirrored: due west gives 90, which becomes 270.
    const float degrees = DegreesFrom(_currentRotation, way.x >= 0 ? fromNorth : 360 - fromNorth);
    const float width = _strip.Container->Width();
    // At heading 0 on a strip 360 wide, a target at 45 degrees gives 0.25 and x = 90; one at 170
    // gives 0.94, cut to 0.5, so x = 180.
    marker.UpdatePosition(Engine::Clamp(degrees / StripDegrees, -0.5f, 0.5f) * width, width);
}

void CompassModel::PointAndFade(CompassMarker& marker, Engine::Vector3 point) const {
    marker.UpdateAppearance(AlphaAt(WayTo(point).Length()));
    Point(marker, point);
}

}  // namespace Vantor::Cubora
