/*
 * Looks up an icon by id and decor for each template in ItemSet, and names the item when none is
 * found.
 */
#include "ItemWorld.h"
#include "common/ResourceManager.h"
#include "engine/graphics/Sprite.h"

namespace Vantor::Cubora {

using Icons = ItemWorld;

TEST_F(Icons, AlsoTemplatesOutsideOfTheListsHaveOne) {
    ResourceManager resources;
    for (const auto& item : ItemSet::GetAllItems())
        EXPECT_TRUE(resources.GetItemIcon(item->ItemId, item->DecorId)) << item->ToString();
}

}  // namespace Vantor::Cubora
