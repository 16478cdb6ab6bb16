#pragma once
#include "player/avatar/PlayerGo.h"
#include "shared/types/Team.h"

namespace Vantor::Cubora {

class CloudMessageViewer;
class NickNameViewer;
class SkinMapValue;
class TPHandController;

// The body of another player, with a hand of its own, the name above it and what the player says.
class SpectatorGO : public PlayerGo {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnGetFromPool() override;
    void OnPutToPool() override;
    void UpdateCore() override;

    TPHandController& Hand() const { return *_hand; }
    using PlayerGo::Wear;
    void Wear(const SkinMapValue& skin);
    void ShowMove(bool moves);

    void SetNickName(const std::string& nickName, Orbweave::Team team);
    // Nothing while the player wants no chat.
    void ShowChatMessage(const std::string& message);
    // Of what floats above the body, and its hair.
    void SetVisibility(bool isVisible);

    using PlayerGo::SetLight;
    void SetLight(const ModelLight& light) override;

protected:
    void InitEntityCloneData() override;
    // The skin is that of whoever is shown.
    void LoadLocalTextures() override {}

private:
    Engine::Ref<TPHandController> _hand;
    Engine::Ref<NickNameViewer> _nickNameViewer;
    Engine::Ref<CloudMessageViewer> _cloudMessageViewer;
    bool _isUnderWater = true;  // until it is seen
};

}  // namespace Vantor::Cubora
