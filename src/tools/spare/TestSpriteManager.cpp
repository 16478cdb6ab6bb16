/*
 * Binds a sprite renderer under the name "sprite" and gives it its icon in OnStart, so the service
 * locator and its resource manager have to exist by then.
 */
#include "tools/spare/TestSpriteManager.h"

#include "common/ResourceManager.h"
#include "frame/services/IServiceLocator.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(TestSpriteManager);

void TestSpriteManager::Fields(Engine::FieldList& fields) {
    fields("sprite", Sprite);
}

void TestSpriteManager::OnStart() {
    Sprite->SetSprite(IServiceLocator::Current().ResourceManager()->GetItemIcon(ItemId::Sapling, 0));
}

}  // namespace Vantor::Cubora
