#pragma once
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "frame/panels/PanelOptions.h"
#include "shared/types/SharedWorldSortType.h"
#include "ui/Panel.h"
#include "ui/menu/worlds/WorldsPanelOptions.h"

namespace Vantor::Cubora {

struct GameData;
class WorldBanner;
class WorldPicture;

struct WorldPreviewPanelOptions : PanelOptions {
    std::shared_ptr<Cubora::GameData> GameData;
    Cubora::GameMode GameMode = Cubora::GameMode::Singleplayer;
    SharedWorldSortType Category = Orbweave::SharedWorldSortType::None;  // None: the player's own
    Engine::Ref<Cubora::WorldBanner> WorldBanner;                        // that opened it; may be null
};

// One world with its picture, and the button that enters it.
class WorldPreviewPanel : public Panel {
public:
    WorldPreviewPanel() : Panel(PanelType::WorldPreviewPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    void ShowWorld(const WorldPreviewPanelOptions& preview);

    Engine::Ref<Engine::Button> _playButton, _copyIdButton, _downloadAsNewButton, _deleteButton;
    Engine::Ref<Engine::Text> _name, _id;
    Engine::Ref<WorldPicture> _picture;
};

}  // namespace Vantor::Cubora
