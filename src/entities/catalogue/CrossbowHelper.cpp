#include "entities/catalogue/CrossbowHelper.h"

#include "items/Item.h"
#include "network/minigames/DataMapper.h"

namespace Vantor::Cubora {

std::shared_ptr<Item> CrossbowHelper::GetArmedCrossbow(const Item* crossbow, const Item* projectile) {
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

}  // namespace Vantor::Cubora
