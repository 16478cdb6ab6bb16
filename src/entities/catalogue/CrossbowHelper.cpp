/*
 * Loads, unloads and reads crossbows, and parts a loaded one from its projectile when it is laid
 * down. GetArmedCrossbow and GetProjectile convert the projectile in opposite directions through
 * DataMapper, so they must agree on the metadata type.
 */
#include "entities/catalogue/CrossbowHelper.h"

#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "network/minigames/DataMapper.h"
#include "player/ItemHandling.h"
#include "tileentities/ContentsLock.h"

namespace Vantor::Cubora {

std::shared_ptr<Item> CrossbowHelper::GetArmedCrossbow(const Item* crossbow, const Item* projectile) {
    // The decor id doubles as the test for a fitting projectile: an arrow gives 1, a rocket 2,
    // anything else 0 and thus null.
    if (!crossbow || !projectile || GetDecorId(projectile->ItemId) == 0) return nullptr;
    const auto load = std::make_shared<CrossbowItemMetaData>();
    load->Projectile = DataMapper::Convert(projectile);
    return crossbow->Clone(GetDecorId(projectile->ItemId), load);
}

std::shared_ptr<Item> CrossbowHelper::GetDisarmedCrossbow(const Item* crossbow) {
    return crossbow ? crossbow->Clone(0, nullptr) : nullptr;
}

std::shared_ptr<Item> CrossbowHelper::GetProjectile(const Item& crossbow) {
    const auto* load = dynamic_cast<const CrossbowItemMetaData*>(crossbow.MetaData.get());
    return load ? DataMapper::Convert(load->Projectile) : nullptr;
}

std::shared_ptr<Item> CrossbowHelper::LayDown(std::shared_ptr<Item> stack, IPlayerController& player,
                                              IServiceLocator& container) {
    // Outside a shared game the load isn't even read, and the stack goes back still loaded.
    const auto load = Rules::IsShared(*container.GameData()) ? GetProjectile(*stack) : nullptr;
    if (!load) return stack;
    load->SetStackCount(1);
    // The deferred call holds the player and the container by reference, so both must outlive it.
    if (!stack->ItemProperties.Enchantment.Has(EnchantmentType::Infinity))  // it cost none
        ContentsLock::Afterwards([&player, &container, load] { Helper::TakeItemToBackpack(player, load, container); });
    return GetDisarmedCrossbow(stack.get());
}

}  // namespace Vantor::Cubora
