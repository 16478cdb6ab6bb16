/*
 * Leads the player from the backpack into the world: they get a grass block if they have none, are
 * moved next to free ground, and a cursor marks where to place the block and then dig it out.
 * Steps are prepared in OnStepStarted, and one that can't be done is finished there before it
 * shows. Changes of the world's blocks, not clicks, complete the last two steps. The target cell
 * is chosen once, when building starts, and the marks, the lock on building and the watch all rest
 * on it.
 */
#include "ui/tutorial/TutorialStageBuilding.h"

#include "common/Utils.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Camera.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/movement/MovementController.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "items/ItemSet.h"
#include "player/ClientPlayerController.h"
#include "player/Hotbar.h"
#include "player/PlayerTeleportationController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/CubeCursor.h"
#include "player/avatar/IInputController.h"
#include "player/avatar/PlayerMob.h"
#include "player/building/BuildManager.h"
#include "player/building/IBuildManager.h"
#include "ui/UIManager.h"
#include "ui/inventory/slots/BaseItemViewer.h"
#include "ui/widgets/Selection.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora::Tutorial {

REGISTER_COMPONENT(TutorialStageBuilding);

namespace {

constexpr ItemId LessonBlock = ItemId::Grass_Block;
constexpr int LessonSlot = 0;
constexpr int FarthestStand = 15;
constexpr float ShooedFrom = 2.5f, ShooForce = 2;

BlockData CellAt(Vector3i position) {
    return IServiceLocator::Current().World()->GetBlock(position);
}

bool IsSolid(const BlockData& cell) {
    return BlockOf(cell).IsCollider();
}

bool IsFreeGround(Vector3i cell) {
    return !IsSolid(CellAt(cell)) && IsSolid(CellAt(cell + Vector3i::Down));
}

// A block beside the way hides the ground of a diagonal neighbour.
bool IsAroundACorner(Vector3i from, Vector3i to) {
    // From (0, 0) to (1, 1) in x and z, the cells (0, 1) and (1, 0) are looked at, and one solid
    // cell is enough. A straight neighbour shares a coordinate and passes.
    return from.x != to.x && from.z != to.z &&
           (IsSolid(CellAt({from.x, to.y, to.z})) || IsSolid(CellAt({to.x, to.y, from.z})));
}

// A plant or snow on the way would take the click that is meant for the marked ground.
void ClearGroundBetween(Vector3i stand, Vector3i target) {
    for (int x = std::min(stand.x, target.x); x <= std::max(stand.x, target.x); x++) {
        for (int z = std::min(stand.z, target.z); z <= std::max(stand.z, target.z); z++) {
            const Vector3i cell(x, target.y, z);
            const BlockData cover = CellAt(cell);
            if (BlockOf(cover).BlockType() == BlockType::Cross || cover.ItemId() == ItemId::Snow)
                IServiceLocator::Current().GeneralBuildManager()->Dig(cell, nullptr, false);
        }
    }
}

// So would an animal, and there is no room for the block where it stands.
void ShooAnimalsFrom(Vector3i target, Engine::Vector3 player) {
    for (Entity* entity : IServiceLocator::Current().SpawnManager()->Entities()) {
        if (Engine::Distance(entity->Position(), Utils::ToV3(target)) > ShooedFrom || !entity->IsGrounded()) continue;
        const Engine::Vector3 way = entity->Position() - player;
        entity->Propel(Engine::Vector3(way.x, 0, way.z).Normalised(), ShooForce);
    }
}

// Null when the backpack is full of other things.
Backpack::Stack EnsureLessonBlock(Backpack& backpack) {
    // Adds one only when there is none, so the second call from PrepareBuilding doesn't pile them
    // up. The search below then shows whether adding worked.
    if (backpack.ItemAvailable(LessonBlock) == 0) backpack.AddItem(ItemSet::GetItemClone(LessonBlock, 0, 1));
    for (const Backpack::Stack& stack : backpack.GetItems()) {
        if (stack->ItemId == LessonBlock) return stack;
    }
    return nullptr;
}

Engine::Ref<BaseItemViewer> SlotOfLessonBlock() {
    const auto page = Engine::Scenes::Find("Pages/BackpackPage");
    if (!page) return nullptr;
    for (const auto& slot : page->GetComponentsInChildren<BaseItemViewer>()) {
        if (slot->Item() && slot->Item()->ItemId == LessonBlock) return slot;
    }
    return nullptr;
}

}  // namespace

void TutorialStageBuilding::Fields(Engine::FieldList& fields) {
    TutorialStageBase::Fields(fields);
    fields("stepEnterInventory", _stepEnterInventory)("stepClickBlock", _stepClickBlock);
    fields("stepExitInventory", _stepExitInventory)("stepBuildBlock", _stepBuildBlock);
    fields("stepDestroyBlock", _stepDestroyBlock)("cubeCursorTemplate", _cubeCursorTemplate);
    fields("resizeAnimSpd", _resizeAnimSpd)("resizeAnimAmp", _resizeAnimAmp);
    fields("buildIcon", _buildIcon)("destroyIcon", _destroyIcon);
}

void TutorialStageBuilding::OnCreate() {
    TutorialStageBase::OnCreate();
    _cubeCursor = Engine::Instantiate(*_cubeCursorTemplate)->GetComponent<CubeCursor>();
    _cubeCursor->GetObject().SetName("CubeCursorTutorial");
    _cubeCursor->SetEnabled(false);
    _background = GetComponent<Engine::Image>();
}

void TutorialStageBuilding::Begin() {
    TutorialStageBase::Begin();
    _background->SetEnabled(true);
}

void TutorialStageBuilding::Finish(Ending ending) {
    _whileBuilding.DropSubscriptions();
    TutorialStageBase::Finish(ending);
    Player().BuildManager()->DisableBuilding(false);
    Player().StopForcedLookingAtPos();
    Player().InputController()->ResetInput();  // else the finger that still holds digs on into the ground
}

void TutorialStageBuilding::OnStepStarted(TutorialStepBase* step) {
    if (step == _stepClickBlock.Get()) OfferBlock();
    if (step == _stepBuildBlock.Get()) PrepareBuilding();
    if (step == _stepDestroyBlock.Get()) Mark(_buildTargPos);
}

void TutorialStageBuilding::OnStepFinished(TutorialStepBase* step) {
    TutorialStageBase::OnStepFinished(step);
    // The next step begins from a routine after its pause, so this can't hide the mark which that
    // step sets.
    _cubeCursor->Hide();
    // The pulse starts with the build step and goes on through the digging.
    if (step == _stepDestroyBlock.Get()) StopResizeAnim(_cubeCursor->GetTransform());
}

void TutorialStageBuilding::OnUpdate() {
    FollowInventory();
    if (_stepBuildBlock->IsOpen() || _stepDestroyBlock->IsOpen()) ShooAnimalsFrom(_buildTargPos, Player().TrPosition());
    const Engine::Vector3 marked = _cubeCursor->GetTransform().Position();
    if (_stepBuildBlock->IsOpen()) {
        // While building, the cursor is on the ground under the target, so the icon is raised half
        // a unit; while digging it is on the target itself.
        PlaceIcon(*_buildIcon, marked + Engine::Vector3::Up * 0.5f);
        // With anything else in hand a click on the marked ground would do nothing.
        if (Player().Hotbar().SelectedSlot != LessonSlot) Player().Hotbar().SelectItem(LessonSlot);
    }
    if (_stepDestroyBlock->IsOpen()) PlaceIcon(*_destroyIcon, marked);
}

// --- The backpack

bool TutorialStageBuilding::TeachesInventory() const {
    // The two building steps count from the pause before them, as CurrentStep does, so a backpack
    // opened then hides the lesson like any other menu.
    return StageInProcess() && CurrentStep() != _stepBuildBlock.Get() && CurrentStep() != _stepDestroyBlock.Get();
}

void TutorialStageBuilding::OfferBlock() {
    EnsureLessonBlock(Player().Backpack());
    // A creative world opens on its catalogue.
    if (const auto tab = Engine::Scenes::Find("OwnTabs/BackpackTab")) tab->GetComponent<BaseTab>()->Select();
    if (const auto slot = SlotOfLessonBlock()) {
        _stepClickBlock->TargetSelectables = {slot.Get()};
    } else {
        // Finishing inside the Started signal keeps the step from being shown, and the stage moves
        // on.
        _stepClickBlock->Finish();
    }
}

// Escape closes the backpack past the lesson's buttons.
void TutorialStageBuilding::FollowInventory() {
    if (UIManager::Instance().IsOpen(PanelType::InventoryPanel)) return;
    // Finishing this step makes the next one current, so one call can finish both. The exit step
    // is compared with CurrentStep because it may still be in its pause and not open yet.
    if (_stepClickBlock->IsOpen()) _stepClickBlock->Finish();
    if (CurrentStep() == _stepExitInventory.Get()) _stepExitInventory->Finish();
}

// --- The marked cell

void TutorialStageBuilding::PrepareBuilding() {
    const Backpack::Stack block = EnsureLessonBlock(Player().Backpack());
    // Ends the whole stage when there is no room for the block or no place to stand. ChooseTarget
    // also moves the player and sets the cell that everything below uses.
    if (!block || !ChooseTarget()) return Finish();
    Player().Hotbar().SelectItem(LessonSlot);
    if (Player().Hotbar().GetSelected() != block) Player().Hotbar().PutItem(*block);
    Player().StartForcedLookingAtPos(_buildTargPos);
    // The ground is marked, not the target, since a click on its top puts the block into the cell
    // above.
    Mark(_buildTargPos + Vector3i::Down);
    StartResizeAnim(_cubeCursor->GetTransform(), _resizeAnimSpd, _resizeAnimAmp);
    WatchTarget();
    _background->SetEnabled(false);
}

bool TutorialStageBuilding::ChooseTarget() {
    const Vector3i feet = Player().PlayerMob().MovementController().FeetPtr().WorldPos();
    for (int round = 0; round <= FarthestStand; round++) {
        for (int x = -round; x <= round; x++) {
            // Walks square rings outwards, so the nearest columns are tried first. The two outer
            // rows of a ring take each z and those between just the ends: round 1 gives 3 + 2 + 3
            // = 8 columns. Round 0 is the player's own column and needs step 1, since a step of 0
            // would never end.
            const int step = std::abs(x) == round ? 1 : 2 * round;
            for (int z = -round; z <= round; z += step)
                if (TryStandAt(feet + Vector3i(x, 0, z))) return true;
        }
    }
    return false;
}

bool TutorialStageBuilding::TryStandAt(Vector3i column) {
    const Vector3i stand = BlockHelper::FindNearestFloor(column, IServiceLocator::Current());
    const auto target = GetSuitableAdjacentPos(stand);
    // The cell is looked for before teleporting, so the player is moved only to a place that will
    // do. A refused teleport lets ChooseTarget go on.
    if (!target || !Player().Teleportation().TryTeleportTo(stand)) return false;
    _buildTargPos = *target;
    ClearGroundBetween(stand, _buildTargPos);
    return true;
}

std::optional<Vector3i> TutorialStageBuilding::GetSuitableAdjacentPos(Vector3i center) {
    constexpr std::pair<int, int> Around[]{{-1, 1}, {0, 1}, {1, 1}, {-1, 0}, {1, 0}, {-1, -1}, {0, -1}, {1, -1}};
    for (const auto& [dx, dz] : Around) {
        const Vector3i cell = center + Vector3i(dx, 0, dz);
        if (IsFreeGround(cell) && !IsAroundACorner(center, cell)) return cell;
    }
    return std::nullopt;
}

void TutorialStageBuilding::Mark(Vector3i cell) {
    _cubeCursor->Show(cell, CellAt(cell));
    // The exception is the target in both steps, so the marked ground itself can't be dug away
    // while building.
    Player().BuildManager()->DisableBuilding(true, {_buildTargPos});
}

// The signal comes on workers, so its handler touches nothing of the stage.
void TutorialStageBuilding::WatchTarget() {
    using Cells = std::vector<BlockData>;
    // Holds a copy of the target and a reference that can be tested, as the stage may be gone when
    // the call reaches the main thread.
    auto onBlockChanged = [self = Engine::Ref<TutorialStageBuilding>(this), target = _buildTargPos](
                              Chunk*, const std::vector<Vector3i>& positions, const Cells& before, const Cells& after) {
        // Only a change between solid and not solid counts, so clearing a plant without a collider
        // from the target is ignored.
        if (positions.empty() || positions[0] != target || IsSolid(before.at(0)) == IsSolid(after.at(0))) return;
        InvokeInMainThread([self, isSolid = IsSolid(after[0])] {
            if (self) self->OnTargetChanged(isSolid);
        });
    };
    IServiceLocator::Current().World()->BlockChanged.Subscribe(&_whileBuilding, std::move(onBlockChanged));
}

void TutorialStageBuilding::OnTargetChanged(bool isSolid) {
    // Solid means placed, not solid means dug out. The comparison drops a change that doesn't
    // belong to the current step, and a late call after the stage has ended, when CurrentStep is
    // null.
    TutorialStepBase* done = (isSolid ? _stepBuildBlock : _stepDestroyBlock).Get();
    if (done == CurrentStep()) done->Finish();
}

void TutorialStageBuilding::PlaceIcon(Engine::Image& icon, Engine::Vector3 point) const {
    // The viewport runs from 0 to 1 and the icon's position counts from the middle: 0.75 across an
    // area 800 wide gives 200 to the right.
    const Engine::Vector3 seen = Player().Camera()->MainCamera()->WorldToViewport(point);
    const Engine::Vector2 area = GetRectTransform()->Size();
    icon.GetRectTransform()->SetAnchoredPosition({(seen.x - 0.5f) * area.x, (seen.y - 0.5f) * area.y});
}

}  // namespace Vantor::Cubora::Tutorial
