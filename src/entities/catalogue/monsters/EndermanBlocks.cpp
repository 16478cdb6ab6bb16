// How an enderman takes blocks, carries them and puts them down.
#include <algorithm>

#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "engine/core/Transform.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/actions/SimpleCreatureActions.h"
#include "entities/catalogue/monsters/Enderman.h"
#include "entities/movement/MovementController.h"
#include "entities/views/CellLight.h"
#include "frame/services/IServiceLocator.h"
#include "items/ItemSet.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/hands/BaseHandController.h"
#include "player/building/IBuildManager.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/LootData.h"
#include "world/render/ItemMeshBuilder.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Matched by ItemId alone, so a block qualifies whatever its decor is.
constexpr ItemId PortableBlocks[] = {ItemId::Grass_Block,  ItemId::Dirt,         ItemId::Sand,
                                     ItemId::Gravel,       ItemId::TNT,          ItemId::Clay_Block,
                                     ItemId::Pumpkin,      ItemId::Netherrack,   ItemId::Mycelium,
                                     ItemId::Stained_Clay, ItemId::Hardened_Clay};

constexpr Engine::AnimationId ItemInHandId{"ItemInHand"}, PutTakeLevelId{"PutTakeLevel"}, TakeId{"Take"}, PutId{"Put"};
// Values for the ItemInHand parameter: ReachFor sets the one for the expected outcome,
// UpdateHandItem the one for the real outcome.
constexpr int EmptyHands = 0, FullHands = 2;
constexpr Engine::Seconds ReachTime{1.1f};
constexpr float CarriedScale = 0.2f;

// Up to `reach` behind and one less ahead on both level axes, and less than `height` up.
Vector3i DrawReach(int reach, int height) {
    // The upper bound is left out of the draw: reach 2 and height 3 give -2 to 1 for x and z, and
    // 0 to 2 for y.
    const int x = Engine::Random::Range(-reach, reach), z = Engine::Random::Range(-reach, reach);
    return {x, Engine::Random::Range(0, height), z};
}

}  // namespace

// Makes one random try and gives up quietly if the cell holds nothing portable. From (10, 64, 10)
// it looks at x and z from 8 to 11 and y from 64 to 66.
void Enderman::TryGetBlock() {
    const Vector3i cell = VoxelPosition() + DrawReach(2, 3);
    const BlockData block = Container->World()->GetBlockData(cell);
    if (!std::ranges::count(PortableBlocks, block.ItemId())) return;
    // Claimed while the block still stands in the world; PutGetBlockRoutine clears the claim if
    // the taking fails.
    _catchedBlock = block;
    ReachFor(cell, block, true);
}

// Call it only with a block in the hands, because the optional is dereferenced below without a
// test. An unsuitable cell leaves the block where it is until another call.
void Enderman::TryPutBlock() {
    const Vector3i cell = VoxelPosition() + DrawReach(1, 2);
    IWorld& world = *Container->World();
    // The cell must be free and have something solid beneath it, or the block would hang in the
    // air.
    if (world.GetBlockData(cell).ItemId() != ItemId::Air ||
        !BlockOf(world.GetBlockData(cell + Vector3i::Down)).IsCollider())
        return;
    // The hands are emptied at once and the block lives on in the arguments of the gesture, from
    // which the routine can give it back.
    ReachFor(cell, *std::exchange(_catchedBlock, std::nullopt), false);
}

void Enderman::ReachFor(Vector3i cell, BlockData block, bool takes) {
    AnimatorUser& animator = Body().AnimatorUser;
    animator.SetInteger(ItemInHandId, takes ? FullHands : EmptyHands);
    // Height of the cell above the enderman's own, counted from 1: its own level gives 1, two
    // cells up gives 3.
    animator.SetInteger(PutTakeLevelId, cell.y - VoxelPosition().y + 1);
    animator.SetBool(takes ? TakeId : PutId, true);
    // Idling holds it in place during the gesture; the PlanAction at the end of PutGetBlockRoutine
    // gets it going again.
    CreatureAction::Get<IdleCreatureAction>().Play(*this, false);
    LookAtTarget(Utils::ToV3(cell));
    _putGetBlock.Start(cell, block, takes);
}

// The cell may have changed by the time that the hands get there.
Engine::Routine Enderman::PutGetBlockRoutine(Vector3i cell, BlockData block, bool takes) {
    // The world stays untouched until this wait is over, so both helpers below check the cell
    // again.
    co_yield ReachTime;
    // A failed taking drops the claim made in TryGetBlock, and a failed putting returns the block
    // that TryPutBlock took out of the hands.
    if (takes && !TakeFromWorld(cell, block)) _catchedBlock.reset();
    if (!takes && !PutIntoWorld(cell, block)) _catchedBlock = block;
    // Needed after a failure too: ReachFor has already set the animator for success, so a failed
    // taking must go from 2 back to 0.
    UpdateHandItem();
    if (!IsDead()) PlanAction();
}

bool Enderman::TakeFromWorld(Vector3i cell, const BlockData& block) {
    const BlockDataPosition place = Container->World()->GetBlockDataPosition(cell, false);
    // Decor is compared as well, so a block of the same kind but another variety counts as changed
    // and stays.
    if (!place.BlockData().EqualBlockWithDecor(block)) return false;
    EvolvedBlocks changes;
    // Nothing is dropped, since the block itself goes into the hands and loot would double it.
    Container->GeneralBuildManager()->ProcessDestroy(place, nullptr, changes, {.drop = false});
    Container->World()->RaiseUpdatedBlockEvents(changes);
    return true;
}

bool Enderman::PutIntoWorld(Vector3i cell, const BlockData& block) {
    const BlockDataPosition place = Container->World()->GetBlockDataPosition(cell, false);
    // A cell that has been filled meanwhile, or whose chunk is absent, refuses the block, and the
    // caller keeps it.
    if (!place.Chunk || place.BlockData().ItemId() != ItemId::Air) return false;
    place.SetBlock(block, {.Render = true, .Announce = true});
    return true;
}

void Enderman::DoDeathDrop(bool isBurning) {
    // The carried block is certain loot, on top of what Fighter drops.
    if (_catchedBlock) {
        const auto item = ItemSet::GetItem(_catchedBlock->ItemId(), _catchedBlock->DecorId());
        Container->DropManager()->DropItemEquiped(VoxelPosition(), {{LootItem::Of(item).Chance(1)}});
    }
    Fighter::DoDeathDrop(isBurning);
}

// --- The block in its hands

void Enderman::UpdateHandItem() {
    Body().AnimatorUser.SetInteger(ItemInHandId, _catchedBlock ? FullHands : EmptyHands);
    Engine::Transform* holder = Animator() ? Animator()->GetTransform().Find("Item.R/Item") : nullptr;
    _itemHolder = holder ? holder->GetObject().GetComponent<Engine::MeshRenderer>() : nullptr;
    // A model without a holder still gets the animator value set above.
    if (!_itemHolder) return;
    holder->SetLocalScale(Vector3::One * CarriedScale);
    _itemHolder->SetEnabled(_catchedBlock.has_value());
    if (!_catchedBlock) return _itemHolder->SetMesh(nullptr);

    const auto item = ItemSet::GetItem(_catchedBlock->ItemId(), _catchedBlock->DecorId());
    ItemMeshBuilder::Model model = Container->ItemMeshBuilder()->GetMesh(item.get());
    // Block models take the material of the local player's hand in place of their own.
    if (model.Type == MeshType::Block) model.Materials = {Container->LocalPlayer()->Hand()->BlockMaterial()};
    _itemHolder->SetMesh(model.Mesh);
    _itemHolder->SetMaterials(model.Materials);
    // Has to follow SetMaterials, because it changes the materials that the renderer has just
    // received.
    for (const auto& material : _itemHolder->OwnMaterials()) material->SetRenderQueue(Engine::OpaqueQueue);
    SetItemLigth();
}

void Enderman::SetItemLigth() {
    if (!_itemHolder || !_itemHolder->Enabled()) return;
    VoxelPtr head = MovementController().HeadPtr();
    // Under a liquid surface the light is taken from the cell above the head.
    if (MovementController().IsHeadInLiquid()) head.GoUp();
    if (head.HasValue()) LightPart(_itemHolder, VisualLightOf(head, *Container));
}

}  // namespace Vantor::Cubora
