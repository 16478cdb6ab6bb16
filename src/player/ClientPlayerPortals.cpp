/*
 * Takes the local player from one dimension to another and sets him down there.
 * OnNetherPortalEntered looks for the far portal and remembers both ends in EnteredPortal;
 * LeaveDimension then rewrites the player's record and has the old world destroyed.
 * ContinuePortalTravel is the second half: it finishes at once if the far portal stands, or else
 * waits for PortalCreated. IsEnteringPortal stays set from the first half until
 * PortalEnteredPostActions clears it. TeleportToAnotherDimension uses LeaveDimension alone,
 * without portals or that flag.
 */
#include <fmt/format.h>

#include "blueprints/BlueprintManager.h"
#include "common/Utils.h"
#include "engine/core/Transform.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "player/CoinsController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerMob.h"
#include "player/controllers/ClientPlayerParts.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "services/analytics/ReportedTypes.h"
#include "shared/types/PlayerData.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "world/blocks/BlockHelper.h"
#include "world/processes/portals/PortalRecords.h"
#include "world/render/WorldCuller.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// --- The local player's journeys between the dimensions

void ClientPlayerController::OnNetherPortalEntered(const PortalResult& inPortal) {
    const GameData& game = *_container->GameData();
    // The body stands in the portal until the world is gone. A far teleport, which keeps its dimension, ends first.
    if (!Rules::PortalsWork(game) || IsEnteringPortal() || !Teleportation().CanTeleport) return;

    // Must be worked out before LeaveDimension, which overwrites the DimensionType that the
    // translation starts from.
    const PortalData target =
        PortalManager::TranslateCoordinates(inPortal.PortalData.Position, _playerData->DimensionType);
    PutEverythingDown();
    SavePlayer();  // while its record still tells of this side
    // Set before LeaveDimension, which reads it to decide whether the loading screen must move on
    // afterwards. It also turns away a second portal and keeps OnTick idle.
    SetIsEnteringPortal(true);
    PortalResult out = _container->PortalManager()->FindOrCreateNew(target.Position, target.DimensionType);
    // With no portal on the far side, the translated place stands in for it. PortalIsFound stays
    // false, so ContinuePortalTravel has a portal created at that position.
    if (!out.PortalIsFound) out.PortalData = target;
    _parts->EnteredPortal = {inPortal, out};

    UIManager::Instance().LoadingScreenPanel().OpenBlocker();
    _container->WorldCuller()->SetCullingIsOn(false);
    GameAnalyticsController::Instance().SendPortalEntered(target.DimensionType, game);
    FirebaseAnalyticsController::Instance().SendPortalEnter(target.DimensionType);
    LeaveDimension(inPortal.PortalData.PlayerPosition,
                   out.PortalIsFound ? out.PortalData.PlayerPosition : target.Position, target.DimensionType);
}

void ClientPlayerController::TeleportToAnotherDimension(DimensionType dimension) {
    if (IsEnteringPortal()) return;
    PutEverythingDown();
    // Read once, so the position kept as safe and the one the landing is translated from are the
    // same.
    const Vector3i here = CurrentPosWorld();
    LeaveDimension(here, PortalManager::TranslateCoordinates(here, _playerData->DimensionType).Position, dimension);
}

// What a panel shows, and whatever hangs on a line, stays behind.
void ClientPlayerController::PutEverythingDown() {
    UIManager::Instance().ReturnToMainPanel();
    _parts->Fishing.ReturnBobber(false);
}

void ClientPlayerController::LeaveDimension(Vector3i safePosition, Vector3i landing, DimensionType dimension) {
    Orbweave::PlayerData& record = *_playerData;
    // The old spawn position has to be copied before the landing overwrites it two lines below.
    record.PreviousSpawnPosition = record.SpawnPosition;
    record.PreviousPlayerSafePosition = safePosition;
    record.SpawnPosition = landing;
    // What is in motion must come to rest while its dimension is still the one that positions mean.
    _container->World()->PreSaveHook.Raise();
    _container->World()->SimulateLiquidFlow();
    record.DimensionType = dimension;
    // No rebuild is wanted around the new position, since the world is destroyed at the end of
    // this method.
    Teleportation().TeleportTo(landing, {.dontRebuild = true});

    _container->SpawnManager()->Stop();
    _container->BlueprintManager()->ResetSelectedBlueprint();
    PlayerMob().SetRotation(Engine::Quat::Identity);
    record.PlayerRotation = {};
    // Also keeps the spawner stopped: OnUpdated starts a stopped one as soon as the player is
    // alive and in gameplay.
    InputController()->SetInGameplay(false);
    // Captures the container and the state of the flag by value, so what it does doesn't depend on
    // how the flag stands when it is called. Only a portal journey has opened a blocker that must
    // be advanced.
    auto resume = [container = _container, isBlocked = IsEnteringPortal()] {
        if (isBlocked) UIManager::Instance().LoadingScreenPanel().Advance(LoadingScreenType::Blocker);
        container->SpawnManager()->Start();
    };
    DestroyWorld(BlockHelper::WorldToChunk2iPosition(landing, int16_t(dimension)), resume);
}

// True means the player has arrived. False means that arrival is left to OnPortalEnteredPostEvent,
// which also spawns the companions, delivers purchases and attaches the world events;
// PortalEnteredPostActions does none of these.
bool ClientPlayerController::ContinuePortalTravel() {
    const auto [in, out] = _parts->EnteredPortal;
    if (out.PortalIsFound && !_container->PortalManager()->IsBroken(out.PortalData)) {
        PortalEnteredPostActions(in.PortalData, out);
        return true;
    }
    UIManager::Instance().LoadingScreenPanel().OpenBlocker(Localized(UIElement::SearchingForPortal));
    // Subscribed before the portal is asked for, so an event raised during CreatePortal isn't
    // missed.
    _container->PortalManager()->PortalCreated.Add(this, &ClientPlayerController::OnPortalEnteredPostEvent);
    _container->PortalManager()->CreatePortal(out.PortalData.Position, in.PortalData);
    return false;
}

void ClientPlayerController::OnPortalEnteredPostEvent(const PortalData& inPortal, const PortalResult& outPortal) {
    // One journey awaits one portal. Left subscribed, this handler would run again for the next
    // portal created.
    _container->PortalManager()->PortalCreated.Remove(this, &ClientPlayerController::OnPortalEnteredPostEvent);
    PortalEnteredPostActions(inPortal, outPortal);
    SpawnCompanions();
    _container->CoinsController()->DeliverPurchases();
    AttachWorldEvents();
}

// Who walks on after the journey mustn't walk back into the portal.
static float YawAwayFrom(const PortalData& portal) {
    const Engine::Vector3 way = Utils::ToV3(portal.PlayerPosition - portal.Position);
    // Keeps only the direction straight through the portal. For one along x, an offset of (1, 0,
    // 1) from the portal to the player's place becomes (0, 0, 1), so the player faces along z and
    // away from it; otherwise only the x part counts.
    const Engine::Vector3 across = portal.IsDirectionX ? Engine::Vector3(0, 0, way.z) : Engine::Vector3(way.x, 0, 0);
    return Engine::Quat::LookRotation(across).EulerAngles().y;
}

void ClientPlayerController::PortalEnteredPostActions(const PortalData& inPortal, const PortalResult& outPortal) {
    PortalManager& portals = *_container->PortalManager();
    Orbweave::PlayerData& record = *_playerData;
    PlayerMob().ResetDamageFromFalling();
    PortalData out = outPortal.PortalData;
    if (portals.CheckPortalData(out, true)) {
        // If the check fails, the spawn position stays the landing that LeaveDimension wrote, so
        // the teleport below has a target either way.
        record.PortalPosition = record.SpawnPosition = out.PlayerPosition;
        portals.AddPortal(out);
    } else {
        DebugVantor::LogError(fmt::format("OutPortal data {} is wrong!", Utils::AsString(out)));
        portals.RemovePortal(out.Position, out.DimensionType);
    }
    portals.SpawnPortalEntities(inPortal, out);
    Teleportation().TeleportTo(record.SpawnPosition, {.dontRebuild = true});
    const float yaw = YawAwayFrom(out);
    // Body and camera get the same yaw, so a later sync in either direction doesn't turn the
    // player back.
    PlayerMob().SetLook(yaw);
    Camera()->SetLook(yaw);
    // Cleared only after the body has been moved: from here on OnTick works again and
    // OnNetherPortalEntered no longer turns portals away because of this flag.
    SetIsEnteringPortal(false);

    GameAnalyticsController::Instance().SendSuccessfullyTeleported(record.DimensionType, *_container->GameData());
    Engine::Need(CameraTr()).SetPosition(TrPosition());
    _container->WorldCuller()->SetCullingIsOn(true);
    UIManager::Instance().LoadingScreenPanel().Advance(LoadingScreenType::Blocker);
    DebugVantor::Log("PortalEnteredPostActions");
}

}  // namespace Vantor::Cubora
