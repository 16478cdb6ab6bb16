#pragma once
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "ui/Panel.h"
#include "ui/widgets/Spinner.h"
#include "ui/widgets/ViewList.h"

namespace Vantor::Cubora {

struct LanWorldData;

// A friend's world. A click goes in.
class NearbyWorldBanner : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    void Show(const LanWorldData& world);

private:
    void Enter() const;

    Engine::Ref<Engine::Button> _button;
    Engine::Ref<Engine::Text> _name, _owner, _kind;
    std::string _worldId, _ownerKey;  // a copy of a world has the same id
};

// The worlds that friends have opened on the local network. It listens as long as it is open.
class NearbyWorldsPanel : public Panel {
public:
    NearbyWorldsPanel() : Panel(PanelType::NearbyWorldsPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    void ShowWorlds();

    ViewList<NearbyWorldBanner> _banners;
    Engine::Ref<Engine::SceneObject> _searching;  // while there are none
    Engine::Ref<Spinner> _spinner;
};

}  // namespace Vantor::Cubora
