/*
 * Lets a zombie trader be cured into a trader. Two numbers in its additional data carry the state:
 * the seconds left and the profession. A golden apple given under weakness sets the time, OnTick
 * counts it down, and at zero CureRoutine plays the change, spawns the trader and removes the
 * zombie. Init must make room for both numbers before the accessors read them.
 */
#include "entities/catalogue/monsters/ZombieTrader.h"

#include <bit>

#include "engine/core/Engine.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Texture.h"
#include "engine/resources/Assets.h"
#include "entities/EntityData.h"
#include "entities/SpawnEgg.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/ai/actions/SimpleCreatureActions.h"
#include "entities/views/AnimProp.h"
#include "entities/views/EntityGo.h"
#include "frame/RandomManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "items/Item.h"
#include "player/Backpack.h"
#include "player/IPlayerController.h"

namespace Vantor::Cubora {

namespace {

// Positions in the additional data, which is stored with the creature, so changing their order
// would misread what is stored. The last entry is the size.
enum ZombieTraderData { TimeToCureAt, ProfessionAt, ZombieTraderDataSize };

constexpr int FewestCureMinutes = 2, MostCureMinutes = 4;
constexpr float TransmutationLinger = 1.1f;  // of its animation

struct ZombieSkin {
    EntityId first, last;
    const char* texture;
};
// Both ends of a range belong to it, so these rows rest on the order of the EntityId values.
constexpr ZombieSkin ZombieSkins[] = {
    {EntityId::Farmer, EntityId::Fletcher, "Art/Coats/zombie2"},
    {EntityId::Librarian, EntityId::Cleric, "Art/Coats/zombie"},
    {EntityId::Armorer, EntityId::Armorer, "Art/Coats/zombie4"},
    {EntityId::WeaponSmith, EntityId::ToolSmith, "Art/Coats/zombie5"},
    {EntityId::Butcher, EntityId::Leatherworker, "Art/Coats/zombie3"},
};

// Null for what is no profession.
const char* SkinOf(EntityId profession) {
    for (const ZombieSkin& skin : ZombieSkins)
        if (profession >= skin.first && profession <= skin.last) return skin.texture;
    return nullptr;
}

}  // namespace

ZombieTrader::ZombieTrader(IServiceLocator* container)
    : Zombie(container, DamageType::ZombieTrader), _cure([this] { return CureRoutine(); }) {}

void ZombieTrader::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    _isTransmutation = false;
    Zombie::Init(chunk, entityData, loaded);
    // Data that is too short is replaced whole: no cure running, as the integer 0 has the same
    // bits as 0.0f, and a random profession.
    if (AdditionalData().size() < ZombieTraderDataSize) AdditionalData() = {0, int(SpawnEgg::GetRandomTrader())};
    // Stores the same value again for the sake of the skin, which is put on in there.
    SetProfession(Profession());
}

void ZombieTrader::Dispose() {
    _cure.Stop();
    // The animator flag would otherwise outlast this life of the body.
    if (_isTransmutation) Body().AnimatorUser.SetBool(AnimProp::TransmutationId, false);
    Zombie::Dispose();
}

float ZombieTrader::TimeToCure() const {
    return std::bit_cast<float>(AdditionalData().at(TimeToCureAt));
}

void ZombieTrader::SetTimeToCure(float seconds) {
    // The list holds integers, so the float goes in by its bits, not rounded: 120 seconds are
    // stored as 1123024896. Read it through TimeToCure only.
    AdditionalData().at(TimeToCureAt) = std::bit_cast<int32_t>(seconds);
    RaiseAdditionalDataChanged();
}

EntityId ZombieTrader::Profession() const {
    return EntityId(AdditionalData().at(ProfessionAt));
}

void ZombieTrader::SetProfession(EntityId profession) {
    AdditionalData().at(ProfessionAt) = int(profession);
    RaiseAdditionalDataChanged();
    // The profession is stored by now; only the skin is skipped, for children, for ids without one
    // and while there is nothing to draw on.
    if (!IsAdult() || !SkinOf(profession) || !View() || View()->EntityRenderers.empty()) return;
    if (const auto skin = Engine::Assets::Load<Engine::Texture>(SkinOf(profession)))
        View()->EntityRenderers.front()->OwnMaterial()->SetMainTexture(skin);
}

// --- The cure

UIElement ZombieTrader::GetUsableActionCore(Item* item, IPlayerController&) {
    // The exact comparison holds because the countdown stops at exactly 0. That is also the value
    // during the change, so _isTransmutation has to rule out a second apple.
    const bool isCurable = TimeToCure() == 0 && !_isTransmutation && HasPotion(Body(), PotionType::Weakness);
    return isCurable && item && item->ItemId == ItemId::Golden_Apple ? UIElement::CureZombieButton : UIElement::None;
}

void ZombieTrader::DoUsableActionCore(Item* item, IPlayerController& playerController) {
    // Asks again at the moment of use, which also makes sure that the item isn't null below.
    if (GetUsableActionCore(item, playerController) != UIElement::CureZombieButton) return;
    // The upper bound is exclusive, hence the added 1: the cure takes 2, 3 or 4 minutes, that is
    // 120, 180 or 240 seconds.
    SetTimeToCure(60 * float(RandomManager::Next(FewestCureMinutes, MostCureMinutes + 1)));
    if (!IsCreativeWorld()) playerController.Backpack().RemoveItem(*item, 1);
}

void ZombieTrader::OnTick(int64_t tick) {
    Zombie::OnTick(tick);
    if (!Rules::CreaturesHaveHabits(*Container->GameData()) || TimeToCure() <= 0) return;
    // Takes off the length of one tick and stores the rest, so a cure goes on from there after
    // loading.
    SetTimeToCure(std::max(0.0f, TimeToCure() - 1.0f / IEngineEvents::TicksInSeconds));
    // Passed only in the tick that reaches 0; later ticks leave at the test above, so the change
    // starts once.
    if (TimeToCure() > 0) return;

    // From here until the end the apple is refused, and Dispose knows that it has an animation to
    // undo.
    _isTransmutation = true;
    CreatureAction::Get<IdleCreatureAction>().Play(*this, false);
    PlayAnimation(AnimantionType::Idle);
    Body().AnimatorUser.SetBool(AnimProp::TransmutationId, true);
    _cure.Start();
}

Engine::Routine ZombieTrader::CureRoutine() {
    co_yield Engine::EndOfFrame;
    const Engine::Seconds change{AnimationSeconds() * TransmutationLinger};
    co_yield change;
    // Killed during the change, it leaves no trader behind.
    if (IsDead()) co_return;

    // One that was bitten as a child and has grown up since never had a profession, and some had one that is gone.
    const bool canGoOn = SkinOf(Profession()) && SpawnManagerExtentions::IsAllowedEntityId(Profession());
    const EntityId profession = canGoOn ? Profession() : SpawnEgg::GetRandomTrader();
    // A child becomes a TraderBaby whatever its profession. Spawning comes before Vanish, as
    // place, rotation and age are read from this body.
    SpawnNearby({.Id = IsAdult() ? profession : EntityId::TraderBaby,
                 .Pos = VoxelPosition(),
                 .Rotation = Body().Rotation().EulerAngles().y,
                 .AgeLove = AgeLove()});
    Vanish();
}

}  // namespace Vantor::Cubora
