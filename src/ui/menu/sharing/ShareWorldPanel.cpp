/*
 * Keeps the name field and the world's record in step for the panels that share a world. ShowWorld
 * must come first, as it sets the record that the other methods work on. The wanted name waits in
 * `_newWorldName`: the end of an edit tries to save it at once, and TrySaveName tries again before
 * an upload if the record still differs.
 */
#include "ui/menu/sharing/ShareWorldPanel.h"

#include "common/PathHelper.h"
#include "engine/core/Engine.h"
#include "engine/text/UpperCase.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"
#include "services/FirebaseAnalyticsController.h"
#include "ui/menu/Menus.h"
#include "ui/widgets/PlainCharacters.h"
#include "world/generation/WorldHelper.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/WorldsSizeCalc.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

void ShareWorldPanel::Fields(Engine::FieldList& fields) {
    fields("screenshot", _screenshot)("shareButton", _shareButton)("worldName", _worldName);
}

void ShareWorldPanel::OnCreate() {
    RefuseSurrogates(*_worldName);
    _worldName->endEdit.Add(this, [this](const std::string& text) { OnWorldNameEndEdit(text); });
    _shareButton->clicked.Add(this, [this] { OnSharePressed(); });
}

void ShareWorldPanel::ShowWorld(GameData& world) {
    _gameData = &world;
    // The record's name is the form that GetComplexDirName builds with the world's id; the player
    // sees and edits the pure part.
    _newWorldName = PathHelper::GetPureName(_gameData->WorldData.WorldName);
    _worldName->SetText(_newWorldName);
}

// --- The name

void ShareWorldPanel::OnWorldNameEndEdit(std::string worldName) {
    if (!IsOpen() || !_gameData) return;
    // An empty text, or one of nothing but spaces, is replaced by a random name.
    if (worldName.find_first_not_of(' ') == std::string::npos) {
        worldName = IServiceLocator::Current().LocalizationController()->GetRandomWorldName();
        _worldName->SetText(worldName);
    }
    _newWorldName = std::move(worldName);
    // The result is ignored here: a refused name stays in `_newWorldName`, and TrySaveName reports
    // it when the player shares.
    TryRenameWorld();
}

bool ShareWorldPanel::TrySaveName() {
    const std::string name = PathHelper::GetPureName(_gameData->WorldData.WorldName);
    // Case does not count, so "Castle" for "castle" succeeds without another save.
    return Engine::UpperCase(_newWorldName) == Engine::UpperCase(name) || TryRenameWorld();
}

bool ShareWorldPanel::TryRenameWorld() {
    // Checked before anything is changed, so a refused name leaves the record as it was.
    if (!WorldHelper::CheckName(_newWorldName)) return false;
    IServiceLocator& locator = IServiceLocator::Current();
    WorldData& world = _gameData->WorldData;
    world.WorldName = PathHelper::GetComplexDirName(_newWorldName, world.WorldId);
    // A running world saves itself; without one, the record is written directly.
    if (const auto played = locator.World())
        played->SaveNow(nullptr);
    else
        locator.SaveManager()->SerializeWorld(*_gameData);
    if (auto sizes = locator.WorldsSizeCalc()) sizes->RecalculateSizes();
    return true;
}

// --- The end

void ShareWorldPanel::ShowOutcome(bool success, bool preventMessage) {
    // `preventMessage` silences a failure, not a success.
    if (success) return Menus::ShowPopUp(UIElement::SharedWorldSuccessMessage);
    if (!preventMessage) Menus::ShowPopUp(UIElement::UploadingFailed);
}

void ShareWorldPanel::Report(const GameData& world, float startedAt, bool success) {
    FirebaseAnalyticsController::Instance().SendWorldUploaded(world, Engine::Clock::RealNow() - startedAt,
                                                              success ? "Completed" : "Failed");
}

}  // namespace Vantor::Cubora
