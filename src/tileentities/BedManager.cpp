/*
 * Builds and removes beds as pairs of cells, finds a bed by either half and decides who may sleep.
 * The facing stored in both halves points from head to foot, and together with the decor it
 * locates the other half from either one. TryToLieOnBed only checks; Sleep and CancelSleep hand
 * the player to the SleepManager, whose events come back through the handlers set in the
 * constructor. When a night succeeds, sleepers are woken before OnSleepFinish is raised.
 */
#include "tileentities/BedManager.h"

#include "common/DirectionExtension.h"
#include "common/Utils.h"
#include "environment/DayNightTimeManager.h"
#include "frame/DebugVantor.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "player/building/BatchWriter.h"
#include "shared/types/PlayerData.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/parts/Halves.h"
#include "tileentities/parts/SleepManager.h"
#include "world/blocks/BlockMeaning.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// A half needs a loaded column, a cell that gives way and holds no liquid, and firm ground. Slabs
// and stairs carry it only upside down, when their flat side is on top.
bool CanHoldHalf(const BlockDataPosition& place) {
    using enum ItemId;
    BlockData old = place.BlockData(), ground = place.Down().BlockData();
    ItemId id = old.ItemId(), below = ground.ItemId();
    bool isFree = Helper::GivesWay(old) && !Is::Liquid(id) && !Is::OneOf(id, Carpet, Sunflower);
    bool isHeld = BlockOf(ground).IsCollider() && !Is::FenceOrWallUnder(ground) &&
                  (!Is::Slab(below) || Is::SlabUpsideDown(ground)) &&
                  (!Is::Stairs(below) || Is::StairsLikeBlockUpsideDown(ground)) &&
                  !Is::OneOf(below, Leaves, Glass_Pane, Iron_Bars, Piston_Head, Flower_Pot_Block, Snow, Carpet);
    return place.Chunk && isFree && isHeld;
}

}  // namespace

BedManager::BedManager(IServiceLocator* container)
    : KindManager(container), _sleepManager(std::make_unique<SleepManager>(container)) {
    _sleepManager->OnSleepStart.Add([this] { OnSleepStart.Raise(); });
    _sleepManager->OnSleepFinish.Add([this](bool success) { OnSleepFinished(success); });
}

BedManager::~BedManager() = default;

void BedManager::Dispose() {
    // The sleep manager's finish event leads to OnSleepFinished, which reads Container and the
    // beds, so it is shut down before the base lets go of them.
    _sleepManager->Dispose();
    KindManager::Dispose();
}

std::shared_ptr<Bed> BedManager::Create(const NewEntity& wanted) {
    // A cell that faces no side gets no bed; CorrectPosition would throw for it.
    if (wanted.Cell.FaceDirection() > Direction::West) return nullptr;
    // Both start at the wanted cell, and CorrectPosition then moves the one that is not there.
    Vector3i head = wanted.Place.Pos, foot = head;
    CorrectPosition(wanted.Cell, head, foot);
    return std::make_shared<Bed>(*Container, foot, head);
}

// A bed is first sought at the cell itself, then at its four neighbours. With a foot at x 5 and a
// head at x 6, asking for 6 finds the bed at 5, because its head is the cell asked for. A
// neighbouring bed whose head lies elsewhere is passed over.
std::shared_ptr<ITileEntity> BedManager::GetEntity(Vector3iD worldPos) {
    const Vector3iD place = Resolve(worldPos);
    if (auto bed = KindManager::GetEntity(place)) return bed;
    for (Vector3i side : Vector3i::Directions4) {
        const auto bed = std::dynamic_pointer_cast<Bed>(KindManager::GetEntity({place.Pos + side, place.Dim}));
        if (bed && bed->WorldPosHead() == place.Pos) return bed;
    }
    return nullptr;
}

// --- Building

void BedManager::CorrectPosition(const BlockData& block, Vector3i& worldPosHead, Vector3i& worldPosFoot) {
    if (block.FaceDirection() > Direction::West) throw std::out_of_range("faceDirection");
    // If the facing is one step along +x, a foot at x 5 puts the head at 4, and a head at x 5 puts
    // the foot at 6.
    const Vector3i toFoot = Utils::ToV3i(block.FaceDirection());
    if (block.DecorId() == Bed::Foot)
        worldPosHead = worldPosHead - toFoot;
    else
        worldPosFoot = worldPosFoot + toFoot;
}

bool BedManager::BuildBed(Vector3i worldPosition, const BlockData& blockData, bool checkOnly) {
    IWorld& world = *Container->World();
    Direction face = blockData.FaceDirection();
    BlockDataPosition place = world.GetBlockDataPosition(worldPosition, false);
    BlockDataPosition foot = blockData.DecorId() == Bed::Foot ? place : place.Shift(face),
                      head = foot.Shift(Anti(face));
    // Both halves are tested before anything is written, so a refusal leaves the world unchanged.
    if (!CanHoldHalf(foot) || !CanHoldHalf(head)) return false;
    if (checkOnly) return true;

    // The two writes are gathered and announced together, so listeners to that announcement find a
    // whole bed.
    EvolvedBlocks updated;
    WriteCell(foot, BlockData({.ItemId = ItemId::Bed, .DecorId = Bed::Foot, .Height = 11, .Face = face}), updated);
    WriteCell(head, BlockData({.ItemId = ItemId::Bed, .DecorId = Bed::Head, .Height = 11, .Face = face}), updated);
    world.RaiseUpdatedBlockEvents(updated);
    return true;
}

void BedManager::DestroyBed(Vector3iD worldPos) {
    const Vector3iD place = Resolve(worldPos);
    // This shared pointer keeps the bed alive past UnregisterEntity, as both positions are still
    // needed to clear the cells.
    const std::shared_ptr<Bed> bed = Container->TileEntityManager()->GetBed(place);
    if (!bed) return;
    // Respawn positions are compared without a dimension, so a bed elsewhere at the same
    // coordinates must not reset them.
    if (place.Dim == static_cast<int16_t>(DimensionType::Upper)) ForgetRespawnPosition(*bed);
    UnregisterEntity(place);
    RemoveHalves(*Container->World(), bed->WorldPos(), bed->WorldPosHead(), place.Dim);
}

// Players whose respawn position is this bed's are sent back to the world's spawn. The bed's
// position is computed anew, so it has to match what RespawnPosition gave when it was stored.
void BedManager::ForgetRespawnPosition(const Bed& bed) const {
    const GameData& game = *Container->GameData();
    if (!Rules::BedsWork(game)) return;
    for (INetworkPlayer* player : Container->Network()->PlayerManager()->GetPlayers()) {
        PlayerData* record = player->PlayerData();
        if (record && record->RespawnPosition == bed.RespawnPosition())
            record->RespawnPosition = game.WorldData.WorldSpawnPosition;
    }
}

// --- Sleeping

bool BedManager::IsSleepingTime(int64_t time) {
    // The remainder is the time within the day. Exactly at dusk is already sleeping time, one unit
    // earlier is not, and it ends when the next day begins at 0.
    return time % Constants::DAY_DURATION >= DayNightTimeManager::Dusk;
}

// The first obstacle found is the one reported: a bed in use at noon gives Busy, not Time. Nothing
// is reserved here, so None holds only for the moment.
SleepingFail BedManager::TryToLieOnBed(IPlayerController& playerController, Vector3i bedWorldPos) {
    const std::shared_ptr<Bed> bed = Find(bedWorldPos);
    if (!bed) return SleepingFail::Position;
    if (bed->InteractPlayerController()) return SleepingFail::Busy;
    if (!IsSleepingTime(Container->DayNightTime()->Now())) return SleepingFail::Time;
    if (const SleepingFail fail = bed->CheckSleepingPosition(); fail != SleepingFail::None) return fail;
    if (playerController.PlayerMob().InFire() != FireState::None) return SleepingFail::Fire;
    return bed->EnemiesTooClose(playerController) ? SleepingFail::Enemies : SleepingFail::None;
}

void BedManager::Sleep(IPlayerController& playerController) {
    _sleepManager->Sleep(playerController);
}

void BedManager::FinishSleep() {
    _sleepManager->FinishSleep();
}

void BedManager::CancelSleep(IPlayerController* playerController) {
    if (!playerController) return DebugVantor::LogError("Player is null!");
    // The manager drops the sleeper first, then the player is told; false means that the night was
    // not slept through.
    _sleepManager->CancelSleep(*playerController);
    playerController->CancelSleep(false);
}

bool BedManager::IsPlayerSleeping(const std::string& playerId) const {
    return _sleepManager->IsPlayerSleeping(playerId);
}

void BedManager::OnSleepFinished(bool success) {
    // An interrupted sleep wakes nobody here and is only passed on.
    if (success) {
        for (const std::shared_ptr<Bed>& bed : All())
            if (IPlayerController* sleeper = bed->InteractPlayerController()) sleeper->CancelSleep(true);
        // Whose bed went during the night gets up too.
        if (const auto player = Container->LocalPlayer(); player && player->InBed()) player->CancelSleep(true);
    }
    OnSleepFinish.Raise(success);
}

}  // namespace Vantor::Cubora
