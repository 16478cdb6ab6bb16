#pragma once
#include "engine/ui/Graphic.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/TextField.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

struct GameData;

// What the two panels that publish a world have in common: its picture, its name, and the button.
class ShareWorldPanel : public Panel {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

protected:
    using Panel::Panel;

    virtual void OnSharePressed() = 0;
    // It must last as long as the panel is open.
    void ShowWorld(GameData& world);
    // Gives the world the name that the player wants, if that is another. False when a world may not have it.
    bool TrySaveName();
    // For the upload's end: the message to the player, and the report.
    static void ShowOutcome(bool success, bool preventMessage);
    static void Report(const GameData& world, float startedAt, bool success);

    Engine::Ref<Engine::RawImage> _screenshot;
    Engine::Ref<Engine::Button> _shareButton;
    Engine::Ref<Engine::TextField> _worldName;
    GameData* _gameData = nullptr;

private:
    void OnWorldNameEndEdit(std::string worldName);
    bool TryRenameWorld();

    std::string _newWorldName;
};

}  // namespace Vantor::Cubora
