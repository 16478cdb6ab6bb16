/*
 * Writes a player's name on a sign in the team's colour, with a style chosen by team.
 */
#include "ui/hud/NickNameViewer.h"

#include "network/chat/ForeignText.h"
#include "network/minigames/Teams.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(NickNameViewer);

void NickNameViewer::OnStart() {
    FacingSign::OnStart();
    DrawAfterTransparentThings(*_nickName);
}

void NickNameViewer::Init(const std::string& nickName, Orbweave::Team team) {
    constexpr size_t MaxLength = 30;
    const bool isDark = team == Orbweave::Team::Team_1 || team == Orbweave::Team::Team_2;
    _nickName->SetStyle(isDark ? "HudDark" : "Hud");
    // The length limit is applied before the colour is added, so it cannot cut into the colouring.
    _nickName->SetText(Utils::ToColorText(ForeignText(nickName, MaxLength), team));
}

}  // namespace Vantor::Cubora
