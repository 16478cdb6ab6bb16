#pragma once
#include <vector>

#include "engine/core/Routine.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "frame/panels/PanelOptions.h"
#include "network/webapi/records/ContentRecords.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

class WorldNameInput;

enum class EditSharedWorldMode : int32_t { Edit = 0, Create = 1 };

struct EditSharedWorldOptions : PanelOptions {
    int64_t WorldId = 0;    // in the catalogue
    std::string WorldName;  // to publish it under
    EditSharedWorldMode EditMode = EditSharedWorldMode::Edit;
};

// For moderators: changes a world of the catalogue, or publishes one in a chosen category. The server decides who may;
// what fails goes to the log.
class EditSharedWorldPanel : public Panel {
public:
    EditSharedWorldPanel() : Panel(PanelType::EditSharedWorldPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;

private:
    void Reset();
    void RequestWorldInfo(int64_t worldId, bool interactable);
    void InitPublishPanel();
    void InitEditPanel(bool interactable);

    void OnSaveWorldNamePressed();
    void OnLoadScreenshotPressed();
    void OnSaveScreenshotPressed();
    static Engine::Routine UpdateScreenshotRoutine(Engine::Ref<EditSharedWorldPanel> self,
                                                   SharedWorldModerationInfo world, std::vector<uint8_t> picture);
    void OnDisablePressed();
    void OnLoadTargetInfoPressed();
    void OnPublishPressed();

    Engine::Ref<WorldNameInput> _editWorldNameInput, _publishWorldNameInput;
    Engine::Ref<Engine::Button> _loadScreenshotButton, _saveScreenshotButton, _loadTargetInfoButton, _publishButton,
        _disableButton, _forceUpdateButton, _helpButton;
    Engine::Ref<Engine::RawImage> _screenshot;
    Engine::Ref<Engine::TextField> _screenshotVersion, _targetId, _publishVersion;
    Engine::Ref<Engine::Text> _versions;
    Engine::Ref<Engine::SceneObject> _targetIdContainer, _publishVersionContainer;
    Engine::Ref<Engine::DropDown> _worldType;

    std::shared_ptr<EditSharedWorldOptions> _options;
    Engine::Ref<Engine::Texture> _picked;
    std::vector<SharedWorldModerationInfo> _worlds;  // one for each range of versions
    bool _isWorldInfoLoaded = false;
    int _requestNumber = 0;  // answers to earlier ones are dropped
};

}  // namespace Vantor::Cubora
