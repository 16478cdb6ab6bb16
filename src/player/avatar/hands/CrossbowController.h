#pragma once
#include "engine/animation/Animator.h"
#include "engine/graphics/Renderer.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

class Item;
struct ModelLight;

// A crossbow in a hand, and what lies on it.
class CrossbowController : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;

    // What it is loaded with; null for nothing.
    void SetRenderer(const Item* projectileItem);
    void EnableRenderer(bool enabled);
    // `duration`: the seconds that loading takes.
    void SetCharge(bool charging, bool charged, float duration);

    void SetRenderQueue(int value);
    void UpdateSortingOrder();
    void SetLight(const ModelLight& light);
    void Tint(Engine::Color color);
    void SetShader(const Engine::Ref<Engine::Shader>& mainShader, const Engine::Ref<Engine::Shader>& rocketShader);

private:
    Engine::Ref<Engine::Renderer> _crossbow, _arrow, _rocket;
    Engine::Ref<Engine::Animator> _animator;
    Orbweave::ItemId _itemId = Orbweave::ItemId::Void;
};

}  // namespace Vantor::Cubora
