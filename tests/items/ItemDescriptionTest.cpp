/*
 * Checks the text that an item builds from its name, enchantments and potion, with a localization
 * that answers with the name of the enum value asked for. The expected strings thus depend on the
 * layout alone and not on a language.
 */
#include <gtest/gtest.h>

#include "frame/events/Signal.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "shared/util/EnumNames.h"
#include "support/EmptyLocator.h"
#include "ui/ILocalizationController.h"

namespace Vantor::Cubora {

namespace {

// Every text is its own key.
class Keys : public EmptyLocator, ILocalizationController {
    // One buffered and one plain signal stand in for all the events of the interface.
    BufferedSignal _buffered;
    Signal<> _signal;

public:
    // The object registers itself for as long as it lives, so it has to be made before an item is
    // asked for its text. The destructor takes the registration back, or a dangling pointer would
    // remain.
    Keys() { SetInstance(this); }
    ~Keys() override { SetInstance(nullptr); }
    BufferedSignal& InjectedMenu() override { return _buffered; }
    Signal<>& EjectedMenu() override { return _signal; }
    BufferedSignal& InjectedGame() override { return _buffered; }
    Signal<>& EjectedGame() override { return _signal; }
    Signal<>& ApplicationClosed() override { return _signal; }
    // The interface is a private base, so this conversion compiles only inside the class. The cast
    // is needed because the accessor is const.
    ILocalizationController* LocalizationController() const override { return const_cast<Keys*>(this); }

private:
    std::string GetDescription(UIElement element, bool) const override { return ToString(element); }
    std::string GetDescription(ItemId id, uint8_t, bool) const override { return ToString(id); }
};

}  // namespace

TEST(Item, DescribesItself) {
    Keys keys;
    using enum EnchantmentType;
    using Details = Item::CustomItemDescriptionType;
    auto sword = ItemSet::GetItemClone(ItemId::Iron_Sword, 0);
    // This is a reference into the item, so assigning to it changes what the item describes.
    auto& enchantments = sword->ItemProperties.Enchantment.Enchantments;
    enchantments = {{2, Sharpness}, {1, Looting}};
    EXPECT_EQ(sword->GetDescription(), "Iron_Sword\nSharpness 2\nLooting 1");
    // Two enchantments get a line each; four are set in pairs, and the first pair keeps its comma
    // before the line break.
    enchantments = {{2, Sharpness}, {1, Looting}, {3, Unbreaking}, {1, Mending}};
    sword->ItemName = "Biter";
    EXPECT_EQ(sword->GetDescription(), "Biter\nSharpness 2, Looting 1, \nUnbreaking 3, Mending 1");
    EXPECT_EQ(sword->GetDescription(Details::OneEnchantsInDescription), "Biter\nSharpness 2");

    EXPECT_EQ(ItemSet::GetItem(ItemId::SlopeWool, 3)->GetDescription(), "Wool (Slope)");
    EXPECT_EQ(ItemSet::GetItem(ItemId::Rocket, 17)->GetDescription(), "Rocket MediumWeight");
    EXPECT_EQ(ItemSet::GetItem(ItemId::Potion, 0)->GetDescription(), "Potion");
}

}  // namespace Vantor::Cubora
