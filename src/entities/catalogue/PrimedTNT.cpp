/*
 * Runs a lit block of TNT from its first hop to its explosion. Init sets the fuse and the owner,
 * each OnTick flashes and burns one tick off, and at zero Explode removes the entity and sets off
 * the blast in the owner's name. Movement runs separately through OnUpdate and Moved, and blasts
 * nearby only give a push.
 */
#include "entities/catalogue/PrimedTNT.h"

#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/movement/CarriedThing.h"
#include "entities/movement/MovementController.h"
#include "entities/views/EntityGo.h"
#include "entities/views/FireParticleSystemComponent.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "world/processes/ExplosionManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int TicksOfAFlash = 10;
constexpr float HopOfLitTNT = 0.2f, BlastPushOnTNT = 1.0f / 3;

}  // namespace

PrimedTNT::PrimedTNT(IServiceLocator* container) : Entity(container, EntityId::PrimedTNT) {
    AddVantorComponent(
        std::make_unique<FireParticleSystemComponent>(container, *this, EntityFireParticleSystemType::Disable), false);
}

void PrimedTNT::Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) {
    // Of the options only loaded is handed on; the others fall back to their defaults.
    Entity::Init(chunk, entityData, {.loaded = options.loaded});
    MovementController().EnableStepUp(false);
    if (AdditionalData.empty()) AdditionalData = {DEFAULT_FUSE_TIME};
    _ownerId = entityData.StrData;
    _ticksCounter = 0;
    PlaySound(SoundEntityType::Fuse);
    // Its hop may take it into the next column, which needs it to be listed in this one.
    if (chunk) chunk->Entities().Add(this);
    Propel(Engine::Vector3::One, HopOfLitTNT);
}

// The counter advances even without a view, so the rhythm doesn't depend on one. Ticks 0 and 20
// turn it red, tick 10 white.
void PrimedTNT::Flash() {
    const int ticks = _ticksCounter++;
    if (!View() || ticks % TicksOfAFlash != 0) return;
    View()->SetLightColor(ticks / TicksOfAFlash % 2 == 0 ? Engine::Color::Red : Engine::Color::White);
}

void PrimedTNT::OnTick(int64_t) {
    Flash();
    int32_t& fuse = AdditionalData.at(0);
    // Clamping before the subtraction keeps the result between 0 and TNTFuse: 5 becomes 4, while 0
    // or less is raised to 1 and ends at 0.
    fuse = std::clamp<int32_t>(fuse, 1, ExplosionManager::TNTFuse + 1) - 1;
    RaiseAdditionalDataChanged();
    if (fuse == 0) Explode();
}

void PrimedTNT::Explode() {
    RaiseDeathDisposedAction();
    Container->SpawnManager()->DisposeEntity(Chunk(), this);
    Container->ExplosionManager()->ActivateController().Explosion(
        Position(), EXPLOSION_POWER,
        {.Causer = Container->Network()->PlayerManager()->GetPlayer(_ownerId), .Source = this});
}

void PrimedTNT::OnUpdate() {
    // Cleared each time so that no input steers it; only its momentum is left.
    Input = {};
    MovementController().Move(MovementData());
}

void PrimedTNT::Moved(Engine::Vector3 pos, bool isNewVoxelPosition) {
    CarriedThing::TakePosition(*this, pos);
    CarriedThing::ReportCells(*this, isNewVoxelPosition);
}

bool PrimedTNT::ProduceImpact(float, Engine::Vector3 dir, Item*, DamageType damageType, Entity*) {
    const bool isBlast = damageType == DamageType::Blast || damageType == DamageType::RocketBlast;
    // Pushes only while the entity lives and its chunk is there. The damage amount plays no part.
    if (isBlast && !IsDisposed() && Container->World()->GetChunk(VoxelPosition())) Propel(dir, BlastPushOnTNT);
    return false;
}

}  // namespace Vantor::Cubora
