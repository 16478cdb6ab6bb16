/*
 * Sets the player's options to fixed values for the tutorial and puts the old ones back
 * afterwards. Apply writes the old values to the preferences, where they outlive a killed program,
 * before it changes anything. Restore reads each note once and deletes it, so calling it again
 * without a new Apply changes nothing.
 */
#include "ui/tutorial/LessonSettings.h"

#include "engine/platform/Preferences.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"

namespace Vantor::Cubora::Tutorial {

namespace {

constexpr const char *LeftHandNote = "TutorialLeftHandOld", *JoystickNote = "TutorialUseJoystickOld",
                     *DifficultyNote = "TutorialDifficultyOld";

// The world's id is part of the key, so daylight is only restored in the world it came from: world
// 7 uses TutorialAlwaysDayOld7.
std::string DaylightNote() {
    return "TutorialAlwaysDayOld" + std::to_string(IServiceLocator::Current().GameData()->WorldData.WorldId);
}

std::optional<int> TakeNote(const std::string& key) {
    if (!Engine::Preferences::Has(key)) return std::nullopt;
    const int value = Engine::Preferences::GetInt(key);
    Engine::Preferences::Delete(key);
    return value;
}

bool IsInAFriendsWorld() {
    return Rules::IsGuest(*IServiceLocator::Current().GameData());
}

}  // namespace

void LessonSettings::Apply() {
    // Notes left by an interrupted lesson go back first; otherwise the lesson's own values would
    // be noted as the player's.
    Restore();
    IGameSettings& settings = *IServiceLocator::Current().GameSettings();
    Engine::Preferences::SetInt(LeftHandNote, settings.LeftHand());
    Engine::Preferences::SetInt(JoystickNote, settings.UseJoystick());
    settings.SetLeftHand(false);
    settings.SetUseJoystick(false);
    if (IsInAFriendsWorld()) return;
    Engine::Preferences::SetInt(DaylightNote(), settings.AlwaysDay());
    Engine::Preferences::SetInt(DifficultyNote, static_cast<int>(settings.Difficulty()));
    settings.SetAlwaysDay(true);
    settings.SetDifficulty(LevelDifficulty::Peaceful);
}

void LessonSettings::Restore() {
    if (const auto old = TakeNote(DaylightNote())) IServiceLocator::Current().GameSettings()->SetAlwaysDay(*old);
    RestoreGeneral();
}

// What the player chose anew after a killed program stays.
void LessonSettings::RestoreGeneral() {
    IGameSettings& settings = *IServiceLocator::Current().GameSettings();
    // The lesson sets false, so only a noted true needs work. A noted false is just deleted, which
    // keeps a true chosen since.
    if (TakeNote(LeftHandNote).value_or(false)) settings.SetLeftHand(true);
    if (TakeNote(JoystickNote).value_or(false)) settings.SetUseJoystick(true);
    // As a guest the difficulty note is not taken and waits for a world of the player's own.
    if (IsInAFriendsWorld()) return;
    const auto difficulty = TakeNote(DifficultyNote);
    // Any other difficulty than Peaceful was chosen after Apply and wins over the note.
    if (difficulty && settings.Difficulty() == LevelDifficulty::Peaceful)
        settings.SetDifficulty(static_cast<LevelDifficulty>(*difficulty));
}

}  // namespace Vantor::Cubora::Tutorial
