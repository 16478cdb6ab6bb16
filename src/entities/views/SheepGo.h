#pragma once

#include "entities/views/EntityGo.h"

namespace Vantor::Cubora {

// A view with wool, which has a colour of its own and can be shorn.
class SheepGo : public EntityGo {
public:
    bool Wool() const { return _wool; }
    void SetWool(bool value);
    Engine::Color WoolColor() const { return _woolColor; }
    void SetWoolColor(Engine::Color color);

    void SetEntity(Cubora::Entity* entity) override;
    void SetLight(const ModelLight& light) override;
    using EntityGo::SetLight;

protected:
    Engine::Routine BlinkOnHitRoutine() override;

private:
    static Engine::Routine BlinkWool(Engine::Ref<SheepGo> self, Engine::Routine body);
    // Null without a model.
    Engine::Material* WoolMaterial();
    void TintWool(Engine::Color color);

    std::vector<Engine::Ref<Engine::Renderer>> _woolMeshRenderers;
    Engine::Ref<Engine::Material> _woolMaterial;
    bool _wool = true;
    Engine::Color _woolColor = Engine::Color::White;
};

}  // namespace Vantor::Cubora
