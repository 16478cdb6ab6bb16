/*
 * Offers to move worlds from InternalPath to the persistent folder, and remembers the answer in
 * the preferences. Show decides whether there is anything to offer; Restore moves the folders one
 * by one, reports the outcome through WorldsRestored and hides the window. Only a complete move or
 * a refusal for good sets the flag, so after a failure or a click on later the offer can come
 * again.
 */
#include "ui/menu/worlds/RestoreWorldsWindow.h"

#include "common/PathHelper.h"
#include "engine/platform/Folders.h"
#include "frame/settings/PrefsManager.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/texts/Localized.h"
#include "frame/texts/UIElement.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(RestoreWorldsWindow);

namespace {

// The error code makes a folder that doesn't exist give an empty list instead of an exception.
// Plain files in it are skipped.
std::vector<std::filesystem::path> EarlierWorlds() {
    std::vector<std::filesystem::path> folders;
    std::error_code missing;
    for (const auto& entry : std::filesystem::directory_iterator(RestoreWorldsWindow::InternalPath, missing))
        if (entry.is_directory(missing)) folders.push_back(entry.path());
    return folders;
}

// Never onto a world that is there. A failure leaves no half copy.
void MoveEarlierWorld(const std::filesystem::path& folder) {
    DebugVantor::Log(" " + folder.string());
    // If a world "A" is there already, the restored name is appended to give "A <name>", and once
    // more if that is taken too.
    std::filesystem::path target = Engine::Folders::Persistent() / folder.filename();
    while (std::filesystem::exists(target)) target += " " + Localized(UIElement::RestoredWorldName);
    try {
        PathHelper::CopyDirectory(folder, target, true, true);
    } catch (const std::exception&) {
        std::error_code ignored;
        std::filesystem::remove_all(target, ignored);
        // Thrown on so that Restore learns of the failure. The source folder is still whole, as it
        // is removed only after a full copy.
        throw;
    }
    std::filesystem::remove_all(folder);
}

}  // namespace

bool RestoreWorldsWindow::IsRestored() {
    return PrefsManager::I().RestoredWorlds.Get();
}

void RestoreWorldsWindow::SetIsRestored(bool restored) {
    PrefsManager::I().RestoredWorlds.Set(restored);
}

void RestoreWorldsWindow::Fields(Engine::FieldList& fields) {
    BaseWindow::Fields(fields);
    fields("laterButton", _laterButton)("restoreButton", _restoreButton)("neverButton", _neverButton);
}

void RestoreWorldsWindow::OnStart() {
    BaseWindow::OnStart();
    _laterButton->clicked.Add(this, &RestoreWorldsWindow::Hide);
    _restoreButton->clicked.Add(this, &RestoreWorldsWindow::Restore);
    _neverButton->clicked.Add(this, &RestoreWorldsWindow::Never);
}

void RestoreWorldsWindow::Show() {
    std::error_code missing;
    // An error, such as a missing folder, counts as not equal. If both paths are the same folder,
    // the worlds are already in place and there is nothing to move.
    const bool isOwnFolder = std::filesystem::equivalent(Engine::Folders::Persistent(), InternalPath, missing);
    const size_t count = EarlierWorlds().size();
    DebugVantor::Log("Persistant " + Engine::Folders::Persistent());
    DebugVantor::Log(std::string("Path equals ") + (isOwnFolder ? "True" : "False"));
    DebugVantor::Log("Directory lenght " + std::to_string(count));
    if (isOwnFolder || count == 0 || IsRestored()) return;
    DebugVantor::Log("SHOW RESTORE");
    BaseWindow::Show();
}

void RestoreWorldsWindow::Restore() {
    // The first failure ends the loop. Worlds moved before it stay moved and their old folders are
    // gone, so a new attempt finds just the rest.
    const bool moved = LogErrorsOf([] { std::ranges::for_each(EarlierWorlds(), MoveEarlierWorld); });
    if (!moved) UIManager::Instance().LoadingScreenPanel().Close(false);
    SetIsRestored(moved);
    WorldsRestored.Raise(moved);
    Hide();
}

void RestoreWorldsWindow::Never() {
    // Sets the same flag as a successful move, though the old folders stay where they are.
    SetIsRestored(true);
    Hide();
}

}  // namespace Vantor::Cubora
