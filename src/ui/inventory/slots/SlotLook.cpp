/*
 * Shared drawing rules for item slots: the caller asks IsEnchanted, IsMagic or IsWorn and passes
 * the outcome on, for instance as the glints flag of ShowIcon. Nothing is kept between calls.
 */
#include "ui/inventory/slots/SlotLook.h"

#include "common/ResourceManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "ui/UIManager.h"
#include "ui/widgets/ProgressBar.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

void SlotLook::ShowIcon(Engine::Image& icon, const Item& item, bool glints) {
    const IServiceLocator& locator = IServiceLocator::Current();
    const ShaderBox& shaders = locator.WorldObjects()->Shaders;
    icon.SetSprite(locator.ResourceManager()->GetItemIcon(item.ItemId, item.DecorId));
    icon.SetMaterial(glints ? shaders.UIItemEnchanted : shaders.UIItem);
}

bool SlotLook::IsEnchanted(const Item& item) {
    return !item.ItemProperties.Enchantment.Enchantments.empty();
}

bool SlotLook::IsMagic(const Item& item) {
    const bool isBottle = item.ItemId == ItemId::Potion || item.ItemId == ItemId::Splash_Potion ||
                          item.ItemId == ItemId::Lingering_Potion;
    // A bottle counts only when enchanted, though it has a potion type; any other item with a
    // potion type counts too.
    return IsEnchanted(item) || (!isBottle && item.ItemProperties.Potion.PotionType != PotionType::None);
}

// Zero durability is not worn, and neither is a value that is approximately the maximum, since
// floats are compared.
bool SlotLook::IsWorn(const Item& item) {
    const float durability = item.ItemProperties.Durability();
    return durability > 0 && !Engine::Approximately(durability, item.ItemProperties.MaxDurability());
}

void SlotLook::ShowWear(ProgressBar& bar, const Item& item) {
    constexpr Engine::Color Whole{0.45f, 0.85f, 0.2f}, Half{1, 0.8f, 0.15f}, Broken{0.92f, 0.22f, 0.15f};
    const float left = item.ItemProperties.Durability(), full = item.ItemProperties.MaxDurability();
    bar.SetProgress(left, full);
    // Both bounds are strict. Of 100, 51 is Whole, 50 and 21 are Half, 20 is Broken.
    bar.SetColor(left > full / 2 ? Whole : left > full / 5 ? Half : Broken);
}

void SlotLook::Announce(const Item& item) {
    UIManager::Instance().ShowAlert(item.GetDescription());
}

}  // namespace Vantor::Cubora
