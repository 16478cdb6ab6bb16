#pragma once
#include "engine/core/Event.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

namespace Vantor::Cubora {

struct SpectatorData;

// One of the players to whom the chat panel may write alone.
class ChatPlayerToggle : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    // Hidden ones are never selected.
    void OnDisable() override { _toggle->SetOn(false); }

    Engine::Event<int64_t, bool> PlayerSelected;

    void Init(int64_t id, const SpectatorData& data);
    void Rename(const std::string& nickname);
    // Frees it for the next player.
    void Disable();
    // 0 while it is free.
    int64_t PlayerId() const { return _playerId; }
    const std::string& Nickname() const { return _nickname->GetText(); }
    void SetToggleGroup(Engine::ToggleGroup* group) { _toggle->SetGroup(group); }

private:
    Engine::Ref<Engine::Toggle> _toggle;
    Engine::Ref<Engine::Image> _image;
    Engine::Ref<Engine::Sprite> _femaleAvatar, _maleAvatar;
    Engine::Ref<Engine::Text> _nickname;
    int64_t _playerId = 0;
};

}  // namespace Vantor::Cubora
