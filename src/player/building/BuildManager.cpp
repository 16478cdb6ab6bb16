/*
 * Turns the player's touches into digging, using and placing blocks. A screen point becomes a ray,
 * Find picks the cell it means under the rules of the given query, and the checks for reach,
 * locks, connection and game mode decide whether anything may happen to it. Holding leads through
 * ProcessHold and ProcessDig to CompleteDig, at once or after a timed dig run by the cursor; a tap
 * goes through ProcessUp, which tries to use the block and otherwise builds. The actual world
 * changes are left to the general build manager. The dig state, the dug position and the time of
 * the last dig tie successive calls together.
 */
#include "player/building/BuildManager.h"

#include "blueprints/BlueprintManager.h"
#include "blueprints/BlueprintWorldExtention.h"
#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "engine/graphics/Camera.h"
#include "engine/platform/Device.h"
#include "entities/movement/MovementController.h"
#include "environment/ISoundManager.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/settings/IGameSettings.h"
#include "frame/texts/UIElement.h"
#include "items/Item.h"
#include "network/minigames/BaseMultiplayerModeManager.h"
#include "network/minigames/DataMapper.h"
#include "network/p2p/INetworkContainer.h"
#include "player/ClientPlayerController.h"
#include "player/Hotbar.h"
#include "player/IPlayerStats.h"
#include "player/ItemHandling.h"
#include "player/avatar/CamType.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/CubeCursor.h"
#include "player/avatar/PlayerAnimationController.h"
#include "player/avatar/PlayerMob.h"
#include "player/building/IBuildManager.h"
#include "player/building/Refusal.h"
#include "player/building/RoomForPlayers.h"
#include "quests/QuestsJournal.h"
#include "services/FirebaseAnalyticsController.h"
#include "shared/messages/WorldChangesRepository.h"
#include "shared/types/PlayerData.h"
#include "ui/menu/Menus.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/SoilBlocks.h"
#include "world/render/IParticleManager.h"
#include "world/storage/AABBHelper.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// A camera that is further from the head isn't the player's own.
constexpr float MaxCameraDistance = 20;
// Of the angle between the body's forward and the way to a point.
constexpr float BehindCosine = -0.2f;
constexpr float ClimbingSlowdown = 2;

const WorldData& WorldOf(IServiceLocator& container) {
    return container.GameData()->WorldData;
}

bool IsSurvival(IServiceLocator& container) {
    return WorldOf(container).GameType == GameType::Survival;
}

bool IsFirstPerson(IServiceLocator& container) {
    return container.GameSettings()->CamType() == static_cast<int>(CamType::FPC);
}

// For modes that can't work without a multiplayer manager. IsDisconnected fetches the pointer
// itself, because it has to cope with there being none.
BaseMultiplayerModeManager& ModeOf(IServiceLocator& container) {
    return Engine::Need(container.Network()->MultiplayerManager());
}

ItemId IdOf(const std::shared_ptr<Item>& item) {
    return item ? item->ItemId : ItemId::Void;
}

// Find and Cast report a miss as None, never as a null, so hits must be tested with this before
// their block or point means anything.
bool IsMiss(const AABBRaycastResult& hit) {
    return hit == AABBRaycastResult::None;
}

}  // namespace

// The player and the container are kept by reference and must outlive this object.
BuildManager::BuildManager(ClientPlayerController& player, Engine::Ref<Cubora::CubeCursor> cubeCursor,
                           IServiceLocator& container)
    : CubeCursor(std::move(cubeCursor)), _player(player), _container(container) {}

BuildManager::~BuildManager() {
    // Its running dig would call back.
    if (CubeCursor) CubeCursor->Hide();
}

// --- What the player points at

Engine::Ray BuildManager::GetCameraRay(Engine::Vector2 screenPoint) const {
    // Pixels become fractions of the screen: x 960 on a screen 1920 wide gives 0.5. Only the
    // direction is taken from the camera's ray; the start is the player's own CameraStart.
    const Engine::Vector2 viewportPoint(screenPoint.x / static_cast<float>(Engine::Device::ScreenWidth()),
                                        screenPoint.y / static_cast<float>(Engine::Device::ScreenHeight()));
    return {_player.CameraStart(), _player.Camera()->MainCamera()->ViewportRay(viewportPoint).direction};
}

float BuildManager::GetDigDistance() const {
    const float reach = IsSurvival(_container) ? Constants::DigDistance : Constants::DigDistanceCreative;
    // Outside first person the ray starts behind the head, so the stretch up to the head is added.
    // Otherwise zooming out would shorten the player's reach.
    return IsFirstPerson(_container) ? reach : ReachFromCamera(reach);
}

float BuildManager::ReachFromCamera(float reach) const {
    const float behind = Engine::Distance(_player.CameraStart(), _player.Head()->Position());
    // With a reach of 5 and a camera 4 behind the head the ray gets 9. At 20 or more the camera is
    // taken for a foreign one and the reach stays 5.
    return behind < MaxCameraDistance ? reach + behind : reach;
}

bool BuildManager::IsBehindPlayer(Engine::Vector3 point) const {
    // A cosine of -0.2 is an angle of about 102 degrees, so points straight to the side, and
    // slightly past it, still count as in front.
    return Engine::Dot(_player.TrForward(), (point - _player.TrPosition()).Normalised()) < BehindCosine;
}

AABBRaycastResult BuildManager::GetNearest(Engine::Vector2 screenPoint) const {
    return Find(screenPoint, Query::Any);
}

AABBRaycastResult BuildManager::GetNearestNonLiquid(Engine::Vector2 screenPoint) const {
    return Find(screenPoint, Query::NonLiquid);
}

AABBRaycastResult BuildManager::GetNearestSourceLiquid(Engine::Vector2 screenPoint) const {
    return Find(screenPoint, Query::SourceLiquid);
}

AABBRaycastResult BuildManager::GetNearestCollider(Engine::Vector2 screenPoint) const {
    return Find(screenPoint, Query::Collider);
}

AABBRaycastResult BuildManager::GetNearestDecor(Engine::Vector2 screenPoint) const {
    return Find(screenPoint, Query::Decor);
}

AABBRaycastResult BuildManager::Find(Engine::Vector2 screenPoint, Query query) const {
    const float reach = GetDigDistance();
    const Engine::Ray ray = GetCameraRay(screenPoint);
    // Blueprint selection markers come before every block, however near that block is, except in a
    // search for decor.
    if (query != Query::Decor) {
        const AABBRaycastResult marker = AABBHelper::AABBGetFirstBlueprintSelectionHit(ray, reach);
        if (!IsMiss(marker)) return marker;
    }
    const AABBRaycastResult hit = Cast(ray, reach, query);
    if (IsMiss(hit) || IsFirstPerson(_container)) return hit;

    // What a camera outside the head sees counts only if the player sees it too.
    if (IsBehindPlayer(hit.Point)) return AABBRaycastResult::None;
    const Engine::Vector3 head = _player.Head()->Position();
    // Casts again from the head towards the same point. If another cell comes first, something
    // stands between the player and what the camera shows, and the hit is dropped.
    const AABBRaycastResult seen = Cast({head, hit.Point - head}, reach, query);
    return seen.SurroundingBlock.Position() == hit.SurroundingBlock.Position() ? hit : AABBRaycastResult::None;
}

AABBRaycastResult BuildManager::Cast(const Engine::Ray& ray, float reach, Query query) const {
    const auto& cells = _player.PlayerMob().GetDigBlocks(ray, reach);
    if (query == Query::Collider) return AABBHelper::AABBGetFirstColliderHit(ray, cells);
    // The filter is asked per candidate, so a rejected cell doesn't end the search; the ray goes
    // on to what lies behind it.
    const AABBRaycastResult hit = AABBHelper::AABBGetNearestHit(ray, cells, [this, query](const auto& candidate) {
        const BlockData& cell = candidate.BlockData();
        switch (query) {
            case Query::NonLiquid: return !Is::Liquid(cell.ItemId());
            case Query::Buildable:
                // A planned block counts only if it can be built now. Other cells fall through to
                // the rule for taps.
                if (cell.IsBlueprint()) return BlueprintWorldExtention::CanBuildBlock(_container, candidate.Position());
                [[fallthrough]];
            case Query::Tapped: return !Is::Liquid(cell.ItemId()) && !IsLookedOver(candidate);
            case Query::SourceLiquid: return cell.Depth() == 0;
            case Query::Decor: return !BlockOf(cell).IsCollider() && cell.ItemId() != ItemId::Portal;
            default: return true;
        }
    });
    // What hangs on a planned block mustn't keep the player from building that first.
    if (query != Query::Tapped || !hit.SurroundingBlock.BlockData().IsBlueprint()) return hit;
    // Runs at most one level deep, since a Buildable query returns before this point. If no
    // buildable planned block is found, the first hit stands.
    const AABBRaycastResult buildable = Cast(ray, reach, Query::Buildable);
    return buildable.SurroundingBlock.BlockData().IsBlueprint() ? buildable : hit;
}

// Plants fill their cells more to the touch than to the eye.
bool BuildManager::IsLookedOver(const SurroundingBlock& target) const {
    const BlockData& cell = target.BlockData();
    if (cell.IsBlueprint()) return false;
    // With a hoe, or an item that farmland takes, the player means the soil, so anything without a
    // collider is passed over. With other items only fern or tall grass at the player's own place
    // is.
    if (Helper::GetToolType(&_player) == ToolType::Hoe || BlockFarmland::AvailableItems(IdOf(_player.ItemInHand())))
        return !BlockOf(cell).IsCollider();
    return Is::FernOrTallGrass(cell) && Helper::IsBuildingOnPlayer(_player.TrPosition(), target.Position());
}

bool BuildManager::CanDig(Engine::Vector3 point) const {
    const IPlayerStats& stats = *_player.PlayerStats();
    if (stats.IsDead() || (WorldOf(_container).MultiplayerType != MultiplayerType::None && _player.Deceased()))
        return false;
    // Measured from the head and not from the camera, so this is the limit that holds even where
    // Find was given a longer ray. Comparing squares saves the root: with a reach of 5, the
    // squared distance may be up to 25.
    const int reach = stats.DigDistance();
    return SquareDistanceTo(point, _player.Head()->Position()) <= static_cast<float>(reach * reach);
}

bool BuildManager::CheckAirAndLiquidSurrounding(const AABBRaycastResult& hit) const {
    return !IsMiss(hit) && CanDig(hit.Point) && !Is::GasOrLiquid(hit.SurroundingBlock.BlockData().ItemId());
}

// --- What is allowed

void BuildManager::DisableBuilding(bool toDisable, const std::vector<Vector3i>& exceptions) {
    BuildingDisabled = toDisable;
    // Each call replaces the whole list of exceptions, so earlier ones don't add up.
    _positionsAllowedWhileDisabled = {exceptions.begin(), exceptions.end()};
}

bool BuildManager::IsLocked(Vector3i position) const {
    return BuildingDisabled && !_positionsAllowedWhileDisabled.contains(position);
}

// Tells the player so, now and then.
bool BuildManager::IsDisconnected() {
    if (WorldOf(_container).MultiplayerType == MultiplayerType::None) return false;
    const BaseMultiplayerModeManager* mode = _container.Network()->MultiplayerManager();
    // Without a manager the player counts as connected, and the action isn't held back.
    if (!mode || mode->IsConnected()) return false;
    if (Engine::Clock::Now() - _lastTimeShowAlert > ShowDelay) {
        _lastTimeShowAlert = Engine::Clock::Now();
        Menus::ShowPopUp(UIElement::ImpossibleToBuildDueToDisconnect);
    }
    return true;
}

bool BuildManager::ModeAllowsDig(Vector3i position) const {
    switch (WorldOf(_container).MultiplayerType) {
        // The building lock is consulted only here, in the world without multiplayer; the other
        // modes decide by their own rules.
        case MultiplayerType::None: return !IsLocked(position);
        case MultiplayerType::SnowballFight: return false;
        case MultiplayerType::Spectator: ShowRefusal(_container, UIElement::CanNotEdit); return false;
        case MultiplayerType::EggWars:
        case MultiplayerType::BedWars: {
            // Only what players have built.
            MinigameBlock built;
            return ModeOf(_container)
                .WorldChangesRepository()
                .ContainsBlock(position, _player.PlayerData()->DimensionType, built);
        }
        default: return true;
    }
}

// Tells the player why not.
bool BuildManager::MayChange(Vector3i position, UIElement whenProtected) const {
    const bool isProtected = !_container.World()->CanChangeBlock(position);
    // Protection is looked at first, so a protected block gives its own message even to a player
    // who has no right to write at all.
    if (!isProtected && _player.IsCanWrite) return true;
    ShowRefusal(_container, isProtected ? whenProtected : UIElement::CanNotEdit);
    return false;
}

// --- Digging

void BuildManager::ProcessHold(Engine::Vector2 screenPoint) {
    _player.Animator().KeepDigging();
    const float elapsed = Engine::Clock::Now() - _lastDigTime;
    // Two searches, because a plant in front of a wall has no collider. The first finds the plant,
    // the second the wall, and the plant is dug only if it comes before the wall and is within
    // reach.
    const AABBRaycastResult any = GetNearestNonLiquid(screenPoint), solid = GetNearestCollider(screenPoint);
    const bool isAnyNearer = (IsMiss(solid) || any < solid) && CheckAirAndLiquidSurrounding(any);
    if (!isAnyNearer && !CheckAirAndLiquidSurrounding(solid)) return StopDig();

    // With a DIG_DELAY of 0.3, a hold that begins long after the last dig only starts the clock.
    // Nothing is dug during the next 0.3 seconds, which keeps a short tap from digging, and after
    // that ProcessDig is called. CompleteDig restarts the clock, which spaces out the blocks of a
    // long hold.
    if (elapsed >= 2 * DIG_DELAY) {
        _lastDigTime = Engine::Clock::Now();
    } else if (elapsed > DIG_DELAY) {
        ProcessDig(isAnyNearer ? any : solid);
    }
}

void BuildManager::ProcessDig(const AABBRaycastResult& hit) {
    const Vector3i position = hit.SurroundingBlock.Position();
    const BlockData cell = hit.SurroundingBlock.BlockData();
    const bool isSurvival = IsSurvival(_container);
    if (IsDisconnected() || !ModeAllowsDig(position) || !MayChange(position, UIElement::CanNotDig)) return;
    if (isSurvival && cell.ItemId() == ItemId::Portal) return;

    if (_isDigging && isSurvival) {
        // ProcessDig is called again and again during a hold. A timed dig of the same block is
        // already running, and starting over would never let it finish.
        if (_digBlockPos == position) return;
        StopDig();
    } else {
        ChangeDiggingState(true);
    }
    _digBlockPos = position;
    CubeCursor->Show(position, cell);

    const Block& kind = BlockOf(cell);
    const ToolType tool = Helper::GetToolType(&_player);
    const WeaponType weapon = Helper::GetWeaponType(&_player);
    const ItemMaterial material = Helper::GetMaterialType(&_player);
    // Only survival has digs that take time. In other modes, and for blocks that break instantly,
    // the block is completed within this very call.
    if (isSurvival && !kind.IsBreakingInstantly(&_player, tool, weapon, material))
        return StartTimedDig(hit, kind.DiggingTime(&_player, tool, weapon, material));
    if (!isSurvival) OnDigStart.Raise(DIG_DELAY);
    CompleteDig(position, cell);
    _container.SoundsManager()->PlaySingleDig(kind, hit.Point);
}

void BuildManager::StartTimedDig(const AABBRaycastResult& hit, float seconds) {
    const Vector3i position = hit.SurroundingBlock.Position();
    const BlockData cell = hit.SurroundingBlock.BlockData();
    // Changed before the listeners and the cursor get it, so both run for the same time: a dig of
    // 1.5 seconds takes 3 on a ladder.
    if (_player.PlayerMob().MovementController().State() == StateKind::Climb) seconds *= ClimbingSlowdown;
    _container.ParticleManager()->ShowBlockHitParticles(position, cell);
    // Remembered apart from the dug position, so that EndDig knows where particles have to be
    // stopped.
    _lastBlockHitParticlesPos = position;
    OnDigStart.Raise(seconds);
    // The callback carries its own copies of position and cell, because the members may have moved
    // on by the time the dig ends. It also holds this object, which must hide the cursor before it
    // goes.
    CubeCursor->Dig(BlockOf(cell).IsDestroyable(), seconds, [this, position, cell] { CompleteDig(position, cell); });
    _container.SoundsManager()->PlayDig(BlockOf(cell), hit.Point);
}

void BuildManager::CompleteDig(Vector3i position, BlockData cell) {
    _lastDigTime = Engine::Clock::Now();
    _container.ParticleManager()->ShowBlockDigParticles(position, cell, true);
    _container.GeneralBuildManager()->Dig(position, &_player, false);
    // Gets the cell as it was before the dig, since the world no longer has it at this point.
    _player.UseItemInHand(false, ItemAction::Breaking, cell);
    // The arm swings on while the finger is held.
    if (IsSurvival(_container)) _isDigging = false;
    EndDig();
}

void BuildManager::StopDig() {
    // The difference from EndDig alone: the digging arm stops as well. CompleteDig leaves that out
    // so the next block can follow.
    ChangeDiggingState(false);
    EndDig();
}

void BuildManager::EndDig() {
    _digBlockPos.reset();
    CubeCursor->Hide();
    // The position is cleared while it is read, so a second EndDig with no new dig in between
    // stops no particles. That makes it fine to call this when nothing is being dug.
    if (const auto position = std::exchange(_lastBlockHitParticlesPos, std::nullopt))
        _container.ParticleManager()->StopShowingBlockHitParticles(*position);
    _container.SoundsManager()->StopPlayingDig();
    OnDigStop.Raise();
}

void BuildManager::ChangeDiggingState(bool active) {
    _isDigging = active;
    _player.Animator().PlayDigAnimation(active);
}

// --- Tapping

void BuildManager::ProcessUp(Engine::Vector2 screenPoint) {
    const auto tool = _player.ItemInHand();  // which may break at this very use
    const ItemId held = IdOf(tool);
    // A lily pad, bucket or bottle is meant for a liquid that the usual tap would pass through,
    // and a boat may be set on anything. All other items look past liquids.
    const Query query = Is::OneOf(held, ItemId::Lily_Pad, ItemId::Bucket, ItemId::Glass_Bottle) ? Query::SourceLiquid
                        : held == ItemId::Boat                                                  ? Query::Any
                                                                                                : Query::Tapped;
    const AABBRaycastResult hit = Find(screenPoint, query);
    if (IsDisconnected() || ModeTakesTap(hit.SurroundingBlock, held) || IsMiss(hit) || !CanDig(hit.Point)) return;

    const Vector3i position = hit.SurroundingBlock.Position();
    const BlockData cell = hit.SurroundingBlock.BlockData();
    if (!MayChange(position, UIElement::CanNotUse)) return;
    // Using the block has priority over placing one. Build then searches anew with its own query,
    // so with a bucket in hand it may arrive at a different cell than the one tried here.
    if (!MayUse(cell) || !BlockOf(cell).Use(&_player, position, hit.Normal, _container))
        return Build(screenPoint, false);
    _player.Animator().PlayPutAnimation();
    _player.QuestsJournal().ProcessUseOnBlock(tool.get(), cell);
}

// Who may not build still gets through.
bool BuildManager::MayUse(const BlockData& cell) const {
    const bool visits = WorldOf(_container).MultiplayerType == MultiplayerType::Spectator;
    // Doors and fence gates open even where building is disabled or the player only visits.
    // Trapdoors are an extra for visitors and stay shut under a building lock.
    return (!BuildingDisabled && !visits) || BlockHelper::IsDoor(cell) || BlockHelper::IsFenceGate(cell) ||
           (visits && BlockHelper::IsTrapdoor(cell));
}

// True when the rules of a server's world leave nothing more to do.
bool BuildManager::ModeTakesTap(const SurroundingBlock& target, ItemId held) {
    switch (WorldOf(_container).MultiplayerType) {
        case MultiplayerType::Spectator:
            // Swallows taps with buckets of any of these kinds and with TNT. Other taps go on, so
            // a visitor can still open a door.
            return Is::OneOf(held, ItemId::Water_Bucket, ItemId::Lava_Bucket, ItemId::Bucket, ItemId::TNT);
        case MultiplayerType::SnowballFight: return true;
        case MultiplayerType::EggWars:
        case MultiplayerType::BedWars: {
            const BlockData& cell = target.BlockData();
            // Such an object is broken by a tap, through the general build manager and without the
            // timed dig. Any other target returns false and is used or built on as usual.
            if (!ModeOf(_container).IsDestroyableSacredObject(target.Position(), cell.ItemId(), cell.DecorId()))
                return false;
            _container.GeneralBuildManager()->Dig(target.Position(), &_player, false);
            return true;
        }
        default: return false;
    }
}

void BuildManager::Build(Engine::Vector2 screenPoint, bool checkOnly) {
    const std::shared_ptr<Item> item = _player.Hotbar().GetSelected();
    const AABBRaycastResult hit = Find(screenPoint, IdOf(item) == ItemId::Boat ? Query::Any : Query::Tapped);
    if (IsMiss(hit) || !CanDig(hit.Point)) return;
    if (WorldOf(_container).MultiplayerType == MultiplayerType::Spectator) {
        // A visitor is told only when really trying to place something, not with an empty hand or
        // on a mere check.
        if (item && !checkOnly) ShowRefusal(_container, UIElement::CanNotEdit);
        return;
    }

    auto build = [&](bool onlyAsks) {
        // An empty hand is passed on as Void with decor 0 and a null item, so the build manager
        // has to be ready for all three.
        return _container.GeneralBuildManager()->Build({.Hit = hit,
                                                        .Player = _player,
                                                        .LookDirection = _player.Camera()->GetTransform().Forward(),
                                                        .ItemId = IdOf(item),
                                                        .DecorId = item ? item->DecorId : uint8_t(0),
                                                        .IsBlock = item && item->IsBlock,
                                                        .Item = item,
                                                        .CheckOnly = onlyAsks});
    };
    // The new block usually lands beside the cell that was hit, so the lock can't be tested on the
    // hit. A trial run that only asks tells where it would go, and that position is compared with
    // the exceptions.
    if (BuildingDisabled && !checkOnly && IsLocked(build(true).WorldPos)) return;
    const NetBuildResult result = build(checkOnly);
    // A check ends here, so it shows neither animation nor particles.
    if (!result.Success || checkOnly) return;

    _player.Animator().PlayPutAnimation();
    _container.ParticleManager()->ShowBlockPutParticles(result.WorldPos, DataMapper::Convert(result.Block));
    if (IdOf(item) == ItemId::Furniture) FirebaseAnalyticsController::Instance().SendFurnitureUse(*item);
}

// --- The cursor

void BuildManager::ProcessShowCursor(Engine::Vector2 screenPoint, bool show) {
    if (!show) {
        ChangeDiggingState(false);
        // StopDig also raises OnDigStop, so it is called only while the cursor is shown; the arm
        // is stopped in either case.
        if (CubeCursor->Enabled()) StopDig();
        return;
    }
    const AABBRaycastResult hit = GetNearestNonLiquid(screenPoint);
    const Vector3i position = hit.SurroundingBlock.Position();
    const MultiplayerType mode = WorldOf(_container).MultiplayerType;
    if (mode == MultiplayerType::SnowballFight || (mode == MultiplayerType::None && IsLocked(position))) return;
    // Pointing at nothing ends a running dig, whereas a target out of reach, on the next line,
    // leaves cursor and dig as they are.
    if (IsMiss(hit)) return StopDig();
    if (!CanDig(hit.Point)) return;

    // Shown anew unless this very cell is being dug and the cursor is already on it, so that a
    // running dig isn't disturbed by this repeated call.
    if (_digBlockPos != position || CubeCursor->LastShowPos() != position)
        CubeCursor->Show(position, hit.SurroundingBlock.BlockData());
    _container.BlueprintManager()->BlueprintBlockSelected(position, false);
}

}  // namespace Vantor::Cubora
