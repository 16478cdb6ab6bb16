/*
 * Lets fences, walls and panes be built so that they join their neighbours, and ties creatures on
 * a lead to fences and walls. Building goes through the fence or pane builder, with the subclasses
 * adding their own refusals in front. A tap reaches UseStatic, which first releases what is tied
 * there and otherwise ties what the player leads. Who is tied is stored in each creature's lead
 * data, while one shared map holds only the knots shown in the scene, so the two have to be kept
 * in step.
 */
#include "world/blocks/kinds/FenceBlocks.h"

#include "common/DirectionExtension.h"
#include "common/Vector3Extension.h"
#include "engine/core/SceneObject.h"
#include "engine/resources/Assets.h"
#include "entities/LivingCreature.h"
#include "entities/ai/SpawnManagerBase.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "player/PlayerLeashController.h"
#include "player/building/FenceBuilder.h"
#include "player/building/GlassPaneIronBarBuilder.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/MaterialProperties.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

using enum ItemId;

constexpr float KnotScale = 0.5f;

// Calls `visit` with each living creature that is on a lead.
template <class Visit>
void ForEachLeashed(const SpawnManagerBase& spawnManager, Visit&& visit) {
    // The cast gives null for entities of another type, and those are passed over. Dead creatures
    // are left out too, so a lead they still carry neither ties up a fence nor gets released by a
    // tap.
    for (Entity* entity : spawnManager.Entities()) {
        auto* creature = dynamic_cast<LivingCreature*>(entity);
        if (creature && !creature->IsDead() && creature->LeadKnot) visit(*creature);
    }
}

// Neither furniture nor fire starts at it.
class BlockWall : public BlockFence {
public:
    using BlockFence::BlockFence;

    // Goes straight to the leads and leaves out Block::Use, which BlockFence::Use tries first.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override {
        return UseStatic(playerController, blockWorldPos, normal, container);
    }
};

// Takes its tap handling from the wall, and adds a facing and two refusals when placed.
class BlockNetherBrickFence : public BlockWall {
public:
    using BlockWall::BlockWall;

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        newBlock = BlockData({.ItemId = placing.ItemId,
                              .DecorId = placing.DecorId,
                              .Width = 1,
                              .Face = Anti(ToDirection4(placing.LookDirection))});
        return true;
    }
    // The flag is set here because a flower pot below or a carpet in the cell ends the condition
    // early, and the inherited Build, which also sets it, is then not reached.
    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        sendChanges = true;
        return building.Position.Down().BlockData().ItemId() != Flower_Pot_Block &&
               building.Position.BlockData().ItemId() != Carpet && BlockWall::Build(building, sendChanges);
    }
};

class BlockPane : public Block {
public:
    using Block::Block;

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        newBlock = BlockData(placing.ItemId, placing.DecorId);
        return true;
    }
    // A chest, crafting table or furnace below refuses the pane before the builder is asked. The
    // builder notes the changed cells in the batch, and they are announced together after a real
    // build; a check-only call announces nothing.
    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        sendChanges = true;
        if (Is::OneOf(building.Position.Down().BlockData().ItemId(), Chest, Crafting_Table, Furnace)) return false;
        IWorld& world = *building.Container.World();
        EvolvedBlocks updated;
        if (!GlassPaneIronBarBuilder::Build(building.BlockToBuild, building.Position.WorldPos, updated, world,
                                            building.CheckOnly))
            return false;
        if (!building.CheckOnly) world.RaiseUpdatedBlockEvents(updated);
        return true;
    }
};

// clang-format off
constexpr BlockKind FenceKinds[] = {
    {ItemId::Oak_Fence, SeeThrough(Planks({.BlockType = Shape::Fence, .MaxDecorId = 5})), Kind<BlockFence>},
    {ItemId::Iron_Bars, Thin(Mined({.BlockType = Shape::Fence, .Hardness = 5, .BlastResistance = 30, .Destroyed = BreakSound::Solid, .Built = BuildSound::Anvil})), Kind<BlockPane>},
    {ItemId::Glass_Pane, Thin(Glassy({.BlockType = Shape::GlassPlane, .SubMeshId = SubmeshID::BlocksTranspert, .MaxDecorId = 16, .CanBeIgnited = false})), Kind<BlockPane>},
    {ItemId::Nether_Brick_Fence, SeeThrough(Mined({.BlockType = Shape::Fence, .BlastResistance = 30, .Built = BuildSound::Stone})), Kind<BlockNetherBrickFence>},
    {ItemId::Cobblestone_Wall, SeeThrough(Mined({.BlockType = Shape::Fence, .MaxDecorId = 1, .BlastResistance = 30, .CanBeIgnited = false})), Kind<BlockWall>},
};
// clang-format on

}  // namespace

// If Block::Use has dealt with the tap, the leads are left alone and the result is false.
// Otherwise the result tells whether a creature was released or tied.
bool BlockFence::Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
                     IServiceLocator& container) const {
    // The held item is placed all the same after a fire or a piece of furniture.
    return !Block::Use(playerController, blockWorldPos, normal, container) &&
           UseStatic(playerController, blockWorldPos, normal, container);
}

bool BlockFence::Build(const BlockBuilding& building, bool& sendChanges) const {
    sendChanges = true;
    return FenceBuilder::Build(building.BlockToBuild, building.Position.WorldPos, building.Container,
                               building.CheckOnly);
}

// Works in two passes over the leashed creatures. With two creatures led by the player, the first
// tap ties both to this fence; the next tap finds them tied here and releases both, provided they
// aren't dummies.
bool BlockFence::UseStatic(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
                           IServiceLocator& container) {
    SpawnManagerBase& spawnManager = *container.SpawnManager();
    Engine::Vector3 knot = Utils::ToV3(blockWorldPos);

    bool isReleased = false;
    ForEachLeashed(spawnManager, [&](LivingCreature& creature) {
        // A lead is tied to a fence when it has no player, and FencePos then says which one. The
        // exact comparison works because tying stores the same conversion of the block position.
        if (creature.IsDummy() || creature.LeadKnot->player || creature.LeadKnot->FencePos != knot) return;
        creature.RemoveLeadLine(true);
        isReleased = true;
    });
    // A tap that released something ends here, so creatures the player is leading aren't tied by
    // the same tap. Without a player there is nobody whose leads could be tied.
    if (isReleased || !playerController) return isReleased;

    bool isTied = false;
    ForEachLeashed(spawnManager, [&](LivingCreature& creature) {
        LivingCreature::LeadData& lead = *creature.LeadKnot;
        if (!lead.player || lead.player != playerController) return;
        // The player's side of the lead is undone first, as the call goes through the pointer that
        // the next line clears. Clearing it and setting the position is what marks the creature as
        // tied for later taps and for LeadKnotIsEmpty.
        lead.player->Leash().LeadKnotRemove(creature);
        lead.player = nullptr;
        lead.FencePos = knot;
        isTied = true;
    });
    // One knot serves the fence however many creatures were tied in the pass.
    if (isTied) AddLeadKnot(blockWorldPos);
    return isTied;
}

// The map is created on the first call and shared by all callers, who get a reference and may
// change it.
BlockFence::Knots& BlockFence::LeadKnots() {
    static Knots knots;
    return knots;
}

// A second call for the same fence does nothing: no second knot is shown and no sound is played.
void BlockFence::AddLeadKnot(Vector3i pos) {
    if (LeadKnots().contains(pos)) return;
    auto knot = Engine::Instantiate(*Engine::Assets::Load<Engine::SceneObject>("LeadKnot"));
    knot->GetTransform().SetPosition(Utils::ToV3(pos));
    knot->GetTransform().SetLocalScale(Engine::Vector3::One * KnotScale);
    LeadKnots()[pos] = knot;
    IServiceLocator::Instance()->SoundsManager()->PlayLeash(Utils::ToV3(pos));
}

// Taking the entry out of the map and getting its knot is one step, so the map doesn't keep a knot
// that is being destroyed. Where no knot is shown, the call is silent.
void BlockFence::RemoveLeadKnot(Vector3i pos) {
    auto knot = LeadKnots().extract(pos);
    if (!knot) return;
    Engine::Destroy(knot.mapped());
    IServiceLocator::Instance()->SoundsManager()->PlayUnleash(Utils::ToV3(pos));
}

// Creatures still held by a player don't count, whatever position their lead data has. Dummies do
// count here, although a tap on the fence passes over them.
bool BlockFence::LeadKnotIsEmpty(Vector3i blockWorldPos, IServiceLocator& container) {
    SpawnManagerBase& spawnManager = *container.SpawnManager();
    bool isEmpty = true;
    ForEachLeashed(spawnManager, [&](LivingCreature& creature) {
        if (!creature.LeadKnot->player && creature.LeadKnot->FencePos == Utils::ToV3(blockWorldPos)) isEmpty = false;
    });
    return isEmpty;
}

std::span<const BlockKind> FenceBlocks() {
    return FenceKinds;
}

}  // namespace Vantor::Cubora
