// A creature on a lead, which a player holds or has tied to a fence.
#include <array>

#include "common/Utils.h"
#include "common/pools/Pooled.h"
#include "engine/core/Engine.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Renderer.h"
#include "engine/resources/Assets.h"
#include "entities/IVehicle.h"
#include "entities/LivingCreature.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/movement/MovementController.h"
#include "environment/ISoundManager.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/UIElement.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "player/Backpack.h"
#include "player/IClientPlayerController.h"
#include "player/ItemHandling.h"
#include "player/PlayerLeashController.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/hands/BaseHandController.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/FenceBlocks.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using Engine::Vector3;

// --- Blocks
constexpr float FenceReach = 5, HandReach = 10, BreakingLength = 10;
// A child's line starts this much lower than a grown creature's; UpdateLeadLine picks between the
// two by IsAdult.
constexpr float LeadWidth = 0.04f, ChildLeadDrop = 0.25f;
// Parts of the reach: beyond the first the creature runs, and it walks on until it is within the second.
constexpr float RunBeyond = 0.7f, RestWithin = 0.5f;
// Compared with the height part of a unit vector, so 0.9 means a pull within about 26 degrees of
// straight up.
constexpr float SteepPull = 0.9f;
constexpr int LeadSegments = 10;

// Decides in one place whether a lead costs an item. Putting it on, taking it off and dropping it
// must agree on this, or leads would be lost or multiplied.
bool LeadsAreUsedUp(const IServiceLocator& container) {
    return container.GameData()->WorldData.GameType == GameType::Survival;
}

// A friend may have dug it, or whatever is allowed to.
bool IsPostGone(const LeadData& lead, const IServiceLocator& container) {
    // A lead in a player's hand has no post that could vanish. For a tied one, a missing fence is
    // believed only while its chunk is stable; until then the lead holds.
    if (lead.player) return false;
    const BlockDataPosition post = container.World()->GetBlockDataPosition(Utils::ToV3i(lead.FencePos), false);
    return IsStable(post.Chunk) && !Is::FenceWall(post.BlockData().ItemId());
}

}  // namespace

Vector3 LeadData::Pos() const {
    if (!player) return FencePos;
    return player->Hand() ? player->Hand()->HandItemPos() : player->TrPosition();
}

// --- Following

bool LivingCreature::CheckLead() {
    // The order matters: a lead that is too long or has lost its post comes off before the
    // creature may follow it. True tells OnUpdate to leave the brains out of this frame.
    if (!LeadKnot) return false;
    if (Distance(LeadKnot->Pos(), Position()) > BreakingLength || IsPostGone(*LeadKnot, *Container))
        RemoveLeadLine(true);
    else if (Brains().WillFollowLeash() && FollowLead())
        return true;
    // The exchange clears the flag, so the brains plan anew just once, in the first frame after
    // the creature stops following. The next line takes back the flight that a steep pull may have
    // switched on.
    if (std::exchange(_followsLead, false)) Brains().PlanAction();
    MovementController().EnableFly(CanSoar());
    return false;
}

// Two thresholds keep the creature from starting and stopping at one distance. With a reach of 10
// in the hand it runs beyond 7 blocks, then walks on until it is within 5; at 6 blocks one that
// already follows keeps walking, while one that rests stays. On a fence, with a reach of 5, the
// limits are 3.5 and 2.5.
bool LivingCreature::FollowLead() {
    const Vector3 knot = LeadKnot->Pos(), way = knot - Position();
    const float stretch = way.Length() / (LeadKnot->player ? HandReach : FenceReach);
    const bool runs = stretch > RunBeyond;
    if (!runs && !(_followsLead && stretch > RestWithin)) return false;

    _followsLead = true;
    MoveOnTarget(knot, {.needRun = runs});
    if (!runs) {
        // Once it only walks, flight goes back to what the kind can do by itself.
        MovementController().EnableFly(CanSoar());
    } else if (way.Normalised().y > SteepPull) {
        // With the knot nearly overhead, walking towards it gains no height, so the creature is
        // lifted.
        MovementController().EnableFly(true);
        MoveVertical(1);
    }
    return true;
}

// --- Putting it on and taking it off

bool LivingCreature::CanLeash(const IPlayerController& player) const {
    using Kinds = SpawnManagerExtentions;
    // A rider can't leash the mount that he sits on. The wolf is settled by its owner alone,
    // before the tests for hostile and aggressive kinds can refuse it.
    if (IVehicle* mount = player.PlayerMob().Vehicle(); mount && &mount->Entity() == this) return false;
    if (Id() == EntityId::Wolf) return HasOwner();
    return !Kinds::IsTrader(Id()) && !Kinds::IsHostileMob(Id()) && !Kinds::IsAggressiveAnimal(Id()) && !CanSoar();
}

UIElement LivingCreature::GetUsableActionCore(Item* item, IPlayerController& player) {
    if (!Rules::MayUseCreatures(*Container->GameData())) return UIElement::None;
    // Asked before the item in the hand, so a leashed creature offers to be unleashed even to a
    // player who holds another lead.
    if (LeadKnot) return UIElement::Unleash;
    if (item && item->ItemId == ItemId::Lead && CanLeash(player)) return UIElement::Leash;
    return Brains().GetUsableActionCore(item, player);
}

void LivingCreature::DoUsableActionCore(Item* item, IPlayerController& player) {
    if (!Rules::MayUseCreatures(*Container->GameData())) return;
    if (Chunk()) Chunk()->MarkAsChanged(true);  // saved with what it costs the player
    // The action is worked out again by the same rules that offered it. Leash comes out only when
    // there is an item, which is why a null one counts as an error here.
    switch (GetUsableActionCore(item, player)) {
        case UIElement::Leash: return Leash(Engine::Need(item), player);
        case UIElement::Unleash: return Unleash(player);
        default: return Brains().DoUsableActionCore(item, player);
    }
}

void LivingCreature::Leash(Item& lead, IPlayerController& player) {
    if (LeadsAreUsedUp(*Container)) player.Backpack().RemoveItem(lead, 1);
    // The knot must be set before CreateLeadLine, which requires it.
    LeadKnot = std::make_shared<LeadData>(LeadData{.player = dynamic_cast<IClientPlayerController*>(&player)});
    CreateLeadLine();
    Container->SoundsManager()->PlayLeash(player.TrPosition());
    // In a vehicle, MoveOnTarget steers that instead of walking, so the creature has to get out to
    // follow.
    if (Vehicle()) Vehicle()->RemoveCreature(*this);
}

void LivingCreature::Unleash(IPlayerController& player) {
    if (LeadsAreUsedUp(*Container))
        Helper::TakeItemToBackpack(player, ItemSet::GetItemClone(ItemId::Lead, 0, 1), *Container);
    // Nothing is dropped, since the item has just gone to the backpack; dropping it too would make
    // two of one.
    RemoveLeadLine(false);
    Container->SoundsManager()->PlayUnleash(player.TrPosition());
}

void LivingCreature::RemoveLeadLine(bool drop) {
    // Until TakeLeadOff has run, further requests are ignored, so a break noticed again in the
    // next frame drops no second lead. The first request decides about the drop.
    if (_isLeadComingOff.exchange(true)) return;
    if (Engine::OnMainThread()) return TakeLeadOff(drop);
    ScheduleToMainThread([self = Pooled<LivingCreature>(this), drop] {
        if (self) self->TakeLeadOff(drop);
    });
}

void LivingCreature::TakeLeadOff(bool drop) {
    // Reset first, so that the next lead can be taken off as well.
    _isLeadComingOff = false;
    if (const auto line = std::exchange(_leadLine, nullptr)) Engine::Destroy(&line->GetObject());
    // The creature is already without a lead when the player's side or the fence is told. A call
    // that finds no knot has only destroyed the line.
    const auto knot = std::exchange(LeadKnot, nullptr);
    if (!knot || !Container->SpawnManager()) return;

    const Vector3i fence = Utils::ToV3i(knot->FencePos);
    // A player's lead is reported to him; the fence loses its knot only when it counts as empty.
    if (knot->player)
        knot->player->Leash().LeadKnotRemove(*this);
    else if (BlockFence::LeadKnotIsEmpty(fence, *Container))
        BlockFence::RemoveLeadKnot(fence);
    if (drop && LeadsAreUsedUp(*Container))
        Container->DropManager()->DropItem(VoxelPosition(), ItemSet::GetItemClone(ItemId::Lead, 0, 1));
    MovementController().EnableFly(CanSoar());
}

// --- The line

void LivingCreature::CreateLeadLine() {
    const LeadData& knot = Engine::Need(LeadKnot.get());
    // An existing line is kept and only redrawn, so this can be called again when the knot has
    // moved to another holder.
    if (!_leadLine) {
        _leadLine = Engine::SceneObject::Create("LeadLine")->AddComponent<Engine::LineRenderer>();
        _leadLine->SetMaterial(Engine::Assets::Load<Engine::Material>("Materials/Lead"));
        _leadLine->SetColors(Engine::Color::Black, Engine::Color::Black);
        _leadLine->SetWidth(LeadWidth, LeadWidth);
    }
    UpdateLeadLine();
    if (knot.player)
        knot.player->Leash().LeadKnotUpdated(*this);
    else
        BlockFence::AddLeadKnot(Utils::ToV3i(knot.FencePos));
}

// Straight as seen from above, and a parabola in height. Black in any light.
void LivingCreature::UpdateLeadLine() {
    if (!_leadLine || !LeadKnot) return;
    const Vector3 start = Position() + Vector3::Down * (IsAdult() ? 0 : ChildLeadDrop), way = LeadKnot->Pos() - start;
    // Ten segments need eleven points, both ends included.
    std::array<Vector3, LeadSegments + 1> points;
    for (size_t i = 0; i < points.size(); i++) {
        const float part = float(i) / LeadSegments;
        // Height grows with the square of the part: halfway to a knot 2 blocks higher the line has
        // risen 0.5, not 1. At part 1 it meets the knot exactly.
        points[i] = start + way * Vector3(part, part * part, part);
    }
    _leadLine->SetPoints(points);
}

}  // namespace Vantor::Cubora
