/*
 * Declares one settings panel with two uses, told apart by the mode in its options: setting up a
 * world that does not exist yet, or changing one that is already saved. Callers name the use
 * through the static functions, and the private handlers share the stored options and the seed
 * fields.
 */
#pragma once
#include <functional>

#include "engine/ui/Selectable.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "frame/panels/PanelOptions.h"
#include "shared/types/GameType.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {
using namespace Orbweave;

struct GameData;

enum class WorldSettingsPanelMode : int32_t { Create = 0, Edit = 1 };

// The panel keeps it up to date.
struct WorldSettings : PanelOptions {
    // Options made without naming a mode describe a new world, which fits GameData being null by
    // default.
    WorldSettingsPanelMode Mode = WorldSettingsPanelMode::Create;
    Orbweave::GameType GameType = Orbweave::GameType::Survival;
    std::shared_ptr<Cubora::GameData> GameData;  // the world to edit; null once it is deleted
    bool NotifyAboutCreativeLimitations = true;
};

// Makes a new world and enters it, or changes a saved one, which is written when the panel closes.
class WorldSettingsPanel : public Panel {
public:
    static void ShowToCreate(GameType gameType);
    static void ShowToEdit(std::shared_ptr<GameData> world);
    struct Deletion {
        std::function<void()> onBegin, onDone, onCancel;  // the question is still open when it is done
    };
    // The callbacks come by value, so a caller may build the Deletion in the call itself.
    static void AskToDelete(std::shared_ptr<GameData> world, Deletion deletion);

    WorldSettingsPanel() : Panel(PanelType::WorldSettingsPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    // Reads _options without a check, so it may be called only once the panel has been given its
    // options.
    bool Creates() const { return _options->Mode == WorldSettingsPanelMode::Create; }
    // Private and const like Creates: a question about the current settings that changes none of
    // them.
    bool IsFlat() const;
    void OpenNewWorld();
    void OpenSavedWorld();

    bool OnWorldNameEdited(std::string worldName);
    void OnSeedChanged(const std::string& seed);
    void ShowSeed();
    void OnDifficultyChanged(float value);
    void OnWorldTypeChanged();
    void SetGameType(GameType gameType);
    void ShowGameType();
    void NotifyAboutCreative();

    void CreateWorld(std::string worldName);
    void OnDeletePressed();

    Engine::Ref<Engine::Text> _header, _gameTypeDescription, _wrongWorldName, _difficultyText;
    Engine::Ref<Engine::Button> _createButton, _deleteButton, _randomWorldNameButton;
    Engine::Ref<Engine::TextField> _worldNameField, _seedField;
    Engine::Ref<Engine::Toggle> _survivalToggle, _creativeToggle, _lakesToggle, _villagesToggle;
    Engine::Ref<Engine::Slider> _worldTypeSlider, _alwaysDaySlider, _difficulty;
    Engine::Ref<Engine::SceneObject> _seedPencil, _seedContainer, _worldTypeContainer, _alwaysDayContainer,
        _decorationsContainer;

    // Shared by the handlers below Open; null until options have been stored here.
    std::shared_ptr<WorldSettings> _options;
    int32_t _seed = 0, _openingSeed = 0;
};

}  // namespace Vantor::Cubora
