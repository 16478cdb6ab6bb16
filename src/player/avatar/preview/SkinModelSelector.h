#pragma once
#include <memory>

#include "player/avatar/preview/PlayerModelContainer.h"

namespace Vantor::Cubora {

// Shows a skin on the figure of the chosen gender. A figure that has no skin yet stays hidden.
class SkinModelSelector : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnStart() override;

    // As soon as the skins are loaded.
    void SetModelAppearance(std::shared_ptr<SkinMapValue> skin);
    // Shows the saved skin of the chosen gender.
    void CheckModelAppearance();  // spare

    Engine::SceneObject& ModelsContainer() const { return *_modelsContainer; }
    Engine::SceneObject& ManModel() const { return _boy.Model->GetObject(); }
    Engine::SceneObject& WomanModel() const { return _girl.Model->GetObject(); }

private:
    struct Figure {
        Engine::Ref<PlayerModelContainer> Template, Model;
        bool IsDressed = false;
    };

    void SetModelAppearanceAfterLoading();
    void CheckActiveModel(int gender);

    Figure _boy, _girl;
    Engine::Ref<Engine::SceneObject> _modelsContainer;
    std::shared_ptr<SkinMapValue> _skin;
};

}  // namespace Vantor::Cubora
