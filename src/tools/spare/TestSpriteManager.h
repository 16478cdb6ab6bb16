#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "engine/graphics/Renderer.h"

namespace Vantor::Cubora {

// Shows a sapling's icon in the scene.
class TestSpriteManager : public Engine::Component {
public:
    Engine::Ref<Engine::SpriteRenderer> Sprite;

    void Fields(Engine::FieldList& fields) override;
    void OnStart() override;
};

}  // namespace Vantor::Cubora
