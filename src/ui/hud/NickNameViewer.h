#pragma once
#include "engine/ui/Text.h"
#include "shared/types/Team.h"
#include "ui/hud/FacingSign.h"

namespace Vantor::Cubora {

// A player's name above the figure, in the team's colour. Its template is UI/Hud/NickName.
class NickNameViewer : public FacingSign {
public:
    void Fields(Engine::FieldList& fields) override { fields("nickName", _nickName); }
    void OnStart() override;

    void Init(const std::string& nickName, Orbweave::Team team);
    bool IsVisible() const override { return _nickName->Enabled(); }
    void SetIsVisible(bool visible) { _nickName->SetEnabled(visible); }

private:
    Engine::Ref<Engine::Text> _nickName;
};

}  // namespace Vantor::Cubora
