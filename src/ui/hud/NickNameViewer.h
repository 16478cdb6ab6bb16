#pragma once
#include "engine/core/Component.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Text.h"
#include "shared/types/Team.h"

namespace Vantor::Cubora {

// A player's name above the figure, in the team's colour and turned to the camera. Its template is UI/Hud/NickName.
class NickNameViewer : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override { fields("nickName", _nickName); }
    void OnStart() override;
    void OnUpdate() override;

    void Init(const std::string& nickName, Orbweave::Team team);
    bool IsVisible() const { return _nickName->Enabled(); }
    void SetIsVisible(bool visible) { _nickName->SetEnabled(visible); }

private:
    Engine::Ref<Engine::Text> _nickName;
    Engine::Ref<Engine::Camera> _camera;
};

}  // namespace Vantor::Cubora
