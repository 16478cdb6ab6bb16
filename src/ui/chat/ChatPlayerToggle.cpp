/*
 * Shows one player in the chat panel's list and reports with the player's id when the toggle is
 * switched on or off.
 */
#include "ui/chat/ChatPlayerToggle.h"

#include "network/chat/ForeignText.h"
#include "network/minigames/SpectatorData.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ChatPlayerToggle);

void ChatPlayerToggle::Fields(Engine::FieldList& fields) {
    fields("toggle", _toggle)("image", _image)("nickname", _nickname);
    fields("femaleAvatar", _femaleAvatar)("maleAvatar", _maleAvatar);
}

void ChatPlayerToggle::OnCreate() {
    _toggle->valueChanged.Add(this, [this](bool on) {
        _nickname->SetColor(on ? Engine::Color::Yellow : Engine::Color::White);
        PlayerSelected.Raise(_playerId, on);
    });
}

void ChatPlayerToggle::Init(int64_t id, const SpectatorData& data) {
    _playerId = id;
    _image->SetSprite(data.Gender == 0 ? _femaleAvatar : _maleAvatar);
    // Nickname() reads this label back, so the address in the chat panel uses the name as it is
    // shown.
    Rename(data.NickName);
    GetObject().SetActive(true);
}

void ChatPlayerToggle::Rename(const std::string& nickname) {
    _nickname->SetText(ForeignText(nickname, LongestNickname));
}

void ChatPlayerToggle::Disable() {
    // Deactivating comes before clearing the id: OnDisable switches the toggle off, and the chat
    // panel drops its selection only if that report still carries the player's id, not 0.
    GetObject().SetActive(false);
    _playerId = 0;
}

}  // namespace Vantor::Cubora
