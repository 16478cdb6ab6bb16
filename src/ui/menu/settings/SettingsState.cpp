/*
 * Takes a copy of the settings as a list of named entries and reports how a later copy differs.
 * The constructor builds the list in one fixed order, and SendChanges pairs old and new entries by
 * position alone. An entry holds a number, used to notice a change and sent to Firebase, and a
 * text for game analytics. The ReName and Reset marks are set from outside on the older copy.
 */
#include "ui/menu/settings/SettingsState.h"

#include "engine/maths/Maths.h"
#include "frame/settings/IGameSettings.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "services/analytics/ReportedTypes.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

// The number is the value cast to int, which drops a fraction, so shares must be scaled and
// rounded before they come here. An enum gives its name as text, a bool True or False, and other
// types their digits.
template <class Value>
SettingsState::Entry::Entry(const char* section, const char* key, Value value, Audience audience,
                            void (*sendExtra)(int))
    : section(section), key(key), number(static_cast<int>(value)), audience(audience), sendExtra(sendExtra) {
    if constexpr (std::is_enum_v<Value>) {
        text = NameOf(value);
    } else if constexpr (std::is_same_v<Value, bool>) {
        text = value ? "True" : "False";
    } else {
        text = std::to_string(value);
    }
}

SettingsState::SettingsState(const IGameSettings& settings) {
    // Turns a share into whole percent: 0.456 becomes 46. Uncast and unscaled it would be stored
    // as 0, and most moves of the slider would go unnoticed.
    auto percent = [](float share) { return Engine::RoundToInt(share * 100); };
    auto joystick = [](int on) { GameAnalyticsController::Instance().SendJoystickChanged(on); };
    auto durability = [](int on) { GameAnalyticsController::Instance().SendItemDurabilityChanged(on); };
    auto controlsSize = [](int size) { GameAnalyticsController::Instance().SendControlsSizeChanged(size); };
    // Some settings stand here twice, since the two services get them at different scales: the
    // volume goes to Firebase in percent and to game analytics as To100_25 gives it. Both copies
    // are built from this list, so a new entry may go anywhere, but none may depend on a
    // condition, or the positions would no longer match.
    _entries = {
        {"Game", "Third person view", settings.CamType() + 1},
        {"Game", "Difficulty level", settings.Difficulty()},
        {"Game", "Gender", settings.Gender()},
        {"Game", "Volume", Utils::To100_25(settings.SoundVolume()), Texts},
        {"Game", "Volume", percent(settings.SoundVolume()), Numbers},
        {"Game", "MusicVolume", Utils::To100_25(settings.MusicVolume()), Texts},
        {"Game", "MusicVolume", percent(settings.MusicVolume()), Numbers},
        {"Graphics", "Render Distance", settings.RenderDistance()},
        {"Graphics", "Field of view", static_cast<int>(settings.FieldOfView())},
        {"Graphics", "Quality", settings.Performance()},
        {"Graphics", "Brightness", percent(settings.Brightness()), Numbers},
        {"Graphics", "View bobbing", settings.Bobbing()},
        {"Graphics", "Show FPS", settings.FPSIndicator()},
        {"Graphics", "Breaking indicator", settings.BlockDestructionIndicator()},
        {"Controls", "Inversion Y", settings.InversionY()},
        {"Controls", "Left Hand", settings.LeftHand()},
        {"Controls", "Auto Jump", settings.AutoJump()},
        {"Controls", "Use joystick", settings.UseJoystick(), Both, joystick},
        {"Controls", "Item Durability", settings.ItemDurability(), Both, durability},
        {"Controls", "Size of Controls", Engine::RoundToInt(settings.ControlsSize()), Numbers, controlsSize},
        {"Controls", "Size of Control", Utils::To100_25(settings.ControlsSize() / 100), Texts},
    };
}

void SettingsState::SendChanges(const SettingsState& now) const {
    GameAnalyticsController& analytics = GameAnalyticsController::Instance();
    for (size_t i = 0; i < _entries.size(); i++) {
        // A default-made state has no entries, so as the old one it reports no settings; as the
        // new one against a full list, at() would throw.
        const Entry &old = _entries[i], &entry = now._entries.at(i);
        // Only the numbers are compared. A volume going from 0.50 to 0.52 changes its percent
        // entry from 50 to 52, while the To100_25 entry is sent only if its own result differs.
        if (entry.number == old.number) continue;
        if (entry.audience & Numbers)
            FirebaseAnalyticsController::Instance().SendSettingsChange(entry.key, old.number, entry.number,
                                                                       entry.section);
        if (entry.audience & Texts) analytics.SendSettings(entry.section, entry.key, entry.text);
        if (entry.sendExtra) entry.sendExtra(entry.number);
    }
    // Both marks are read from the older state, the one this is called on, and not from `now`.
    if (ReName) analytics.SendSettings("Network", "ReName");
    if (Reset) analytics.SendSettings("Network", "Reset");
}

}  // namespace Vantor::Cubora
