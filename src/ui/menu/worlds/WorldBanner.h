#pragma once
#include "engine/core/Component.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "shared/types/SharedWorldSortType.h"
#include "ui/menu/worlds/WorldsPanelOptions.h"

namespace Vantor::Cubora {

struct GameData;
class WorldPicture;

// One tile of the world list: a world, or the invitation to make a new one.
class WorldBanner : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    void Init(std::shared_ptr<GameData> gameData, GameMode gameMode, SharedWorldSortType category);
    void SetAsCreateNew(GameType gameType);
    void SetOnline(int online);
    // Leaves nothing of what it showed.
    void Dispose();

    bool IsCreateNew() const { return !_gameData; }  // for tests
    // Empty for a world that isn't shared.
    std::string SharedWorldId() const;

private:
    // A text with its icon.
    struct Fact {
        Engine::Ref<Engine::SceneObject> container;
        Engine::Ref<Engine::Text> text;

        void Fields(Engine::FieldList& fields) { fields("container", container)("text", text); }
        void Show(const std::string& value) const;
    };

    void OnClicked();

    Engine::Ref<Engine::Image> _frame;
    Engine::Ref<Engine::Button> _button, _editButton;
    Engine::Ref<WorldPicture> _picture;
    Fact _name, _size, _downloaded, _likes, _online, _lastTimePlayed;
    Engine::Ref<Engine::SceneObject> _createNewWorld;

    std::shared_ptr<GameData> _gameData;
    SharedWorldSortType _category = Orbweave::SharedWorldSortType::None;
    GameMode _gameMode = GameMode::Singleplayer;
    GameType _gameType = Orbweave::GameType::Survival;  // of the new world
};

}  // namespace Vantor::Cubora
