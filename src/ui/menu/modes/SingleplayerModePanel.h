#pragma once
#include "engine/ui/Selectable.h"
#include "ui/menu/modes/ModePanel.h"
#include "world/persistence/DataCache.h"

namespace Vantor::Cubora {

// Survival, creative, or the catalogue. A player without a world of the chosen kind goes straight into a new one.
class SingleplayerModePanel : public ModePanel {
public:
    SingleplayerModePanel() : ModePanel(PanelType::SingleplayerModePanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;

private:
    void OnGameTypeClicked(GameType gameType, Report report);
    void LoadWorld(DataCache::Worlds worlds, GameType gameType);

    Engine::Ref<Engine::Button> _creativeButton, _survivalButton, _worldsButton;
    bool _createWorldClicked = false;
};

}  // namespace Vantor::Cubora
