/*
 * Makes a rabbit dash away from a wolf or player that gets too near, unless the local player
 * tempts it with food. Position updates and changes of the item in the local player's hand both
 * end in OnEntityPositionUpdated, where Fears decides between flight and the usual Animal
 * reaction. Init adds the hand listener, and Dispose drops it.
 */
#include "entities/catalogue/animals/Rabbit.h"

#include "common/Vector3Extension.h"
#include "entities/CreatureInfo.h"
#include "entities/ai/actions/FleeActions.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"

namespace Vantor::Cubora {

namespace {
constexpr float RabbitDash = 5;
}

bool Rabbit::IsFood(ItemId id) const {
    return IsOneOf(id,
                   {ItemId::Dandelion, ItemId::Flower, ItemId::Sunflower, ItemId::Carrot_Item, ItemId::Golden_Carrot});
}

void Rabbit::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    if (IPlayerController* player = Container->LocalPlayer().Get())
        player->OnItemInHandChange.Add(this, [this, player](const auto&, const auto&) {
            // Putting food away can turn a tolerated player into a feared one without anyone
            // moving, so the check is run again here.
            if (!IsDead()) OnEntityPositionUpdated(player->CurrentPosWorld(), player->PlayerMob());
        });
    Animal::Init(chunk, entityData, loaded);
}

void Rabbit::Dispose() {
    // The listener holds this, so it has to go before the animal does.
    DropSubscriptions();
    Animal::Dispose();
}

void Rabbit::OnEntityPositionUpdated(Vector3i pos, LivingCreature& target) {
    if (!Fears(target)) return Animal::OnEntityPositionUpdated(pos, target);
    // Own position minus the target's points away from the target.
    CreatureAction::Get<RunAwayCreatureAction>().Play(*this, Position() - target.Position(), RabbitDash);
}

bool Rabbit::Fears(const LivingCreature& target) const {
    if (target.Id() != EntityId::Wolf && target.Id() != EntityId::Player) return false;
    const float distance = Engine::Distance(target.Position(), Position());
    const auto player = Container->LocalPlayer();
    const auto held = player ? player->ItemInHand() : nullptr;
    if (held && IsFood(held->ItemId) && distance < float(Info().MaxFollowDistance)) return false;
    // At a distance of 9 a wolf scares it and a player doesn't yet.
    return distance < (target.Id() == EntityId::Wolf ? MinWolfDistance : MinPlayerDistance);
}

}  // namespace Vantor::Cubora
