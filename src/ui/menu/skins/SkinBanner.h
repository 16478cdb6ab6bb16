#pragma once
#include "common/pools/IPoolable.h"
#include "engine/core/Component.h"

namespace Engine {
class Image;
class Text;
class Toggle;
class ToggleGroup;
}  // namespace Engine

namespace Vantor::Cubora {

struct ShopSkin;

// One skin to choose, with its price while it is locked.
class SkinBanner : public Engine::Component, public Pool::IPoolable {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnGetFromPool() override;
    void OnPutToPool() override;

    // A skin of the chosen gender's table.
    void Init(const ShopSkin& shopSkin, bool selected);
    void Select();
    void AddToToggleGroup(Engine::ToggleGroup& toggleGroup);
    const ShopSkin& Skin() const { return Engine::Need(_shopSkin.get()); }

    // By a tap or by code.
    Engine::Event<const ShopSkin&> SkinSelected;

private:
    Engine::Ref<Engine::Toggle> _toggle;
    Engine::Ref<Engine::SceneObject> _priceContainer;
    Engine::Ref<Engine::Text> _priceText;
    Engine::Ref<Engine::Image> _skinImage;
    std::shared_ptr<const ShopSkin> _shopSkin;
};

}  // namespace Vantor::Cubora
