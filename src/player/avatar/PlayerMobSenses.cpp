// What is seen and heard of a player's body in its surroundings: light, steps and splashes.
#include <cmath>
#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "entities/IVehicle.h"
#include "entities/effects/IEffectManager.h"
#include "entities/movement/MovementController.h"
#include "entities/views/CellLight.h"
#include "environment/ISoundManager.h"
#include "frame/records/ShaderProperties.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/hands/HandsController.h"
#include "world/blocks/Block.h"
#include "world/blocks/Is.h"
#include "world/render/IParticleManager.h"
#include "world/render/Particle.h"
#include "world/render/ParticleInHandManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Seconds that a torch burns on in a liquid.
constexpr float TorchGraceTime = 0.3f;

// What the feet in this cell step on: a block in it or below it, or a fence, which is higher than its cell.
std::optional<BlockData> BlockUnderStep(IWorld& world, Vector3i feet) {
    // With feet.y = 10 this looks at cells 10, 9 and 8 in that order, and cell 8 counts only when
    // it holds a fence. The first hit wins, so a block in the feet's own cell decides over the
    // ground below it.
    for (int depth = 0; depth <= 2; depth++) {
        const BlockData cell = world.GetBlockData({feet.x, feet.y - depth, feet.z});
        if (cell.ItemId() != ItemId::Air && (depth < 2 || BlockHelper::IsFence(cell))) return cell;
    }
    return std::nullopt;
}

}  // namespace

// --- Light

void PlayerMob::SetItemInHand(std::shared_ptr<Item> item) {
    _itemInHand = std::move(item);
    UpdateDynamicLight();
}

bool PlayerMob::HeldItemShines() {
    // UpdateDynamicLight relies on this test: a true result means that both the item and the hand
    // exist, so it uses them unchecked.
    if (!_itemInHand || !PlayerController->Hand()) return false;
    const ItemId id = _itemInHand->ItemId;
    if (id != ItemId::Torch && id != ItemId::Redstone_Torch_active) return id == ItemId::Lantern;

    const Vector3 flame = PlayerController->Hand()->HandItemPos();
    const BlockData cell = Container->World()->GetBlockData(RoundToV3i(flame));
    // A flame inside a solid block has no liquid in its own cell, so the state of the body decides
    // here, and the torch goes out without any grace.
    if (BlockOf(cell).IsCollider() && WaterState() >= InLiquidState::High) return false;
    if (!Is::Liquid(cell.ItemId())) {
        _torchDelay = TorchGraceTime;
        return true;
    }
    // The liquid's height is compared with the flame's height within its cell: at flame.y = 64.9
    // and a liquid height of 0.8 the flame is above the surface and burns.
    if (cell.Height() < flame.y - std::floor(flame.y)) return true;
    if (_torchDelay <= 0) return false;
    // The check has a side effect: each call that gets here uses up one frame's time. At 0.02 s a
    // frame the 0.3 s last about 15 calls, and a second call in the same frame would shorten them.
    _torchDelay -= Engine::Clock::Delta();
    return true;
}

void PlayerMob::UpdateDynamicLight() {
    const bool shines = HeldItemShines();
    if (shines != _dynamicLightEnabled) {
        // Set before the others are told, since CurrentLightLevel reads it.
        _dynamicLightEnabled = shines;
        const BaseHandController* hand = PlayerController->Hand();
        if (hand && hand->ParticleManager()) hand->ParticleManager()->OnDynamicLightStateChanged(shines);
        // Matters when the light goes out, because the early return below then leaves the zero in
        // place. When it goes on, the end of this method overwrites it in the same call.
        Engine::Shader::SetGlobalVector(Constants::DynamicLightingPropId, {});
        ShowLight();
    }
    if (!shines) return;
    const Vector3 lamp = PlayerController->Hand()->HandItemPos();
    const float intensity = _itemInHand->BlockDataBlock().LightLevel();
    Engine::Shader::SetGlobalVector(Constants::DynamicLightingPropId, {lamp.x, lamp.y, lamp.z, intensity});
}

ModelLight PlayerMob::GetHeadActualLight() const {
    VoxelPtr head = MovementController().HeadPtr();
    // A head in liquid takes the light of the next cell up. Where the pointer has no value, the
    // last known light stays.
    if (Is::Liquid(head.BlockData().ItemId())) head.GoUp();
    return head.HasValue() ? VisualLightOf(head, *Container) : _lastLight;
}

void PlayerMob::SetLight() {
    Engine::Shader::SetGlobalFloat(Constants::IlluminateBlockLightPropId,
                                   Effects() && Effects()->IsNightVision() ? 1 : 0);
    SetLight(GetHeadActualLight());
}

void PlayerMob::SetLight(const ModelLight& light) {
    // Stores the new light in either case, but passes it on only when it differs from the old one.
    if (std::exchange(_lastLight, light) != light) ShowLight();
}

void PlayerMob::ShowLight() {
    // Only the local player has hands to light; for other bodies the controller is null.
    if (HandsController* hands = ClientPlayerController ? ClientPlayerController->HandsController() : nullptr)
        hands->SetLight(_lastLight);
    if (_playerGo) _playerGo->SetLight(_lastLight);
}

// --- Steps

void PlayerMob::ProgressStepCycle() {
    const auto sounds = Container->SoundsManager();
    // Without firm steps there is at most the swimming sound, which leaves the step timer alone.
    if (!IsGrounded() || InSoarState() || IsSneaking()) {
        if (InWater()) sounds->PlaySwimming(Position());
        return;
    }
    const auto ground = BlockUnderStep(*Container->World(), PlayerController->CurrentPosWorld());
    if (!ground) return;
    const Entity* vehicle = Vehicle() ? &Vehicle()->Entity() : nullptr;
    const float now = Engine::Clock::Now();
    // The timer restarts only when a step sounds. With a length of 0.5 s and the last step at
    // 10.0, a call at 10.3 is silent and one at 10.5 plays.
    if (now - _stepSoundLastTime < sounds->GetStepCycleLength(*ground, vehicle, IsRunning())) return;
    sounds->PlayStep(*ground, Position(), vehicle, IsRunning());
    _stepSoundLastTime = now;
}

void PlayerMob::LandedFromHighAltitude() {
    Container->SoundsManager()->PlayGrounded(Position());
}

void PlayerMob::GroundedChanged() {
    LivingCreature::GroundedChanged();
    IsGrounded() ? _playerGo->StopJumpAnimation() : _playerGo->PlayJumpAnimation();
}

// --- Water

void PlayerMob::OnVoxelPositionChanged(Vector3i pos) {
    const bool inWater = MovementController().HeadPtr().GetDown().BlockData().ItemId() == ItemId::Flowing_Water;
    // The pair moves on before the base call, so whatever that sets off sees the new cell along
    // with the previous one.
    _wasInWaterCell = std::exchange(_isInWaterCell, inWater);
    LivingCreature::OnVoxelPositionChanged(pos);
    _playerGo->CheckMoveAnimSpeed();
}

bool PlayerMob::CheckSplashParticles() {
    if (Vehicle() || !LivingCreature::CheckSplashParticles()) return false;
    // Bubbles start on the way from a dry cell into water. Out of the water the reference is
    // dropped as the particle is hidden, so it is hidden once.
    if (_isInWaterCell && !_wasInWaterCell)
        _lastBubbleParticle = Container->ParticleManager()->ShowBubblesSplash(*this);
    else if (!_isInWaterCell && _lastBubbleParticle && _lastBubbleParticle->IsActive())
        std::exchange(_lastBubbleParticle, {})->Hide();
    return true;
}

void PlayerMob::RaiseInWaterStateChanged(InLiquidState state) {
    LivingCreature::RaiseInWaterStateChanged(state);
    if (!_playerGo) return;
    _playerGo->SetShadowVisibility();
    if (state != InLiquidState::None) _playerGo->StopJumpAnimation();
}

}  // namespace Vantor::Cubora
