#pragma once

#include "engine/ui/Graphic.h"
#include "player/avatar/preview/PlayerModelContainer.h"

namespace Vantor::Cubora {

class IClientPlayerController;

// Shows the player's figure in the armour worn, as a live picture of a stage that stands far from the world.
class ArmorPreviewProvider : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnDestroy() override { Engine::Destroy(_stage); }

    // The figure keeps the skin of the first opening.
    void Open(IClientPlayerController& player);
    // The stage's camera rests until the next opening.
    void Close();
    void UpdateArmorObjects();

    // Both from the first opening on. Turning the container turns the figure.
    Engine::Transform& ModelContainer() const { return *_modelsContainer; }
    const PlayerModelContainer& Model() const { return *_playerModel; }

private:
    void LoadModel();
    void ApplyCurrentSkin();

    Engine::Ref<Engine::SceneObject> _stageTemplate;
    Engine::Ref<PlayerModelContainer> _boyModelTemplate, _girlModelTemplate;
    Engine::Ref<Engine::RawImage> _picture;

    Engine::Ref<Engine::SceneObject> _stage;
    Engine::Ref<Engine::Transform> _modelsContainer;
    Engine::Ref<PlayerModelContainer> _playerModel;
    IClientPlayerController* _player = nullptr;
};

}  // namespace Vantor::Cubora
