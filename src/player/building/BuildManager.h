#pragma once

#include <optional>
#include <unordered_set>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "world/storage/AABBRaycastResult.h"

namespace Vantor::Cubora {

enum class UIElement : int32_t;
class ClientPlayerController;
class CubeCursor;
class IServiceLocator;

// Turns the local player's touches into digging, placing and using blocks. Screen points are in pixels. Main thread.
class BuildManager {
public:
    // Seconds between two digs.
    static constexpr float DIG_DELAY = 0.25f;
    // Least seconds between two notices of a lost connection.
    static constexpr float ShowDelay = 3;

    BuildManager(ClientPlayerController& player, Engine::Ref<Cubora::CubeCursor> cubeCursor,
                 IServiceLocator& container);
    ~BuildManager();

    Engine::Ref<Cubora::CubeCursor> CubeCursor;
    // With the seconds that the dig takes.
    Engine::Event<float> OnDigStart;
    Engine::Event<> OnDigStop;

    // --- Touches

    // Every frame while the digging finger is held.
    void ProcessHold(Engine::Vector2 screenPoint);
    // A tap uses the block, or else places the selected item against it.
    void ProcessUp(Engine::Vector2 screenPoint);
    void Build(Engine::Vector2 screenPoint, bool checkOnly);
    // Every frame; `show` while a finger is down.
    void ProcessShowCursor(Engine::Vector2 screenPoint, bool show);
    // Ends the dig and the swinging of the arm.
    void StopDig();

    // --- What the player points at; None for nothing

    AABBRaycastResult GetNearest(Engine::Vector2 screenPoint) const;  // spare
    AABBRaycastResult GetNearestNonLiquid(Engine::Vector2 screenPoint) const;
    // Of liquids only the sources.
    AABBRaycastResult GetNearestSourceLiquid(Engine::Vector2 screenPoint) const;  // spare
    AABBRaycastResult GetNearestCollider(Engine::Vector2 screenPoint) const;
    // What one walks through, but for portals.
    AABBRaycastResult GetNearestDecor(Engine::Vector2 screenPoint) const;  // spare
    Engine::Ray GetCameraRay(Engine::Vector2 screenPoint) const;
    // The length of the camera's ray.
    float GetDigDistance() const;
    // A camera behind the player lends his reach its distance, and shows points at his back that he can't touch.
    float ReachFromCamera(float reach) const;
    bool IsBehindPlayer(Engine::Vector3 point) const;
    // Whether the player lives and reaches the point.
    bool CanDig(Engine::Vector3 point) const;

    // --- The tutorial's lock. Doors and gates still open.

    bool BuildingDisabled = false;
    void DisableBuilding(bool toDisable, const std::vector<Vector3i>& exceptions = {});

private:
    // Tapped: no liquids, and no plants that are in the way of what the player means. Buildable: of planned blocks only
    // those that can be built now.
    enum class Query { Any, NonLiquid, Tapped, Buildable, SourceLiquid, Collider, Decor };

    AABBRaycastResult Find(Engine::Vector2 screenPoint, Query query) const;
    AABBRaycastResult Cast(const Engine::Ray& ray, float reach, Query query) const;
    bool IsLookedOver(const SurroundingBlock& target) const;
    bool CheckAirAndLiquidSurrounding(const AABBRaycastResult& hit) const;

    bool IsLocked(Vector3i position) const;
    bool IsDisconnected();
    bool MayChange(Vector3i position, UIElement whenProtected) const;
    bool MayUse(const BlockData& cell) const;
    bool ModeAllowsDig(Vector3i position) const;
    bool ModeTakesTap(const SurroundingBlock& target, ItemId held);

    void ProcessDig(const AABBRaycastResult& hit);
    void StartTimedDig(const AABBRaycastResult& hit, float seconds);
    void CompleteDig(Vector3i position, BlockData cell);
    void EndDig();
    void ChangeDiggingState(bool active);

    ClientPlayerController& _player;
    IServiceLocator& _container;
    float _lastTimeShowAlert = 0;
    // When the present window for digging began, or the last dig ended.
    float _lastDigTime = 0;
    std::optional<Vector3i> _digBlockPos;
    bool _isDigging = false;
    std::optional<Vector3i> _lastBlockHitParticlesPos;
    std::unordered_set<Vector3i> _positionsAllowedWhileDisabled;
};

}  // namespace Vantor::Cubora
