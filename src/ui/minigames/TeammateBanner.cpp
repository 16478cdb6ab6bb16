/*
 * Shows one player's name in a roster, on an object that is used again and again. Init must follow
 * each fetch from the pool, because Dispose wipes the name and the mark but leaves UserId.
 */
#include "ui/minigames/TeammateBanner.h"

#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "network/chat/ForeignText.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(TeammateBanner);

void TeammateBanner::Init(int64_t userId, const std::string& nickname, bool isPlayer) {
    UserId = userId;
    UpdateNickname(nickname);
    _background->SetEnabled(isPlayer);
}

void TeammateBanner::UpdateNickname(const std::string& nickname) {
    _nicknameText->SetText(ForeignText(nickname, LongestNickname));
}

void TeammateBanner::Dispose() {
    _nicknameText->SetText("");
    _background->SetEnabled(false);
    IServiceLocator::Current().PoolManager()->Put(this);
}

void TeammateBanner::OnGetFromPool() {
    GetObject().SetActive(true);
}

void TeammateBanner::OnPutToPool() {
    GetObject().SetActive(false);
    // Takes the banner out of its roster's layout. Without a container it keeps its old parent and
    // is merely inactive.
    if (const auto& container = IServiceLocator::Current().WorldObjects()->TeammateBannersContainer)
        GetTransform().SetParent(&container->GetTransform(), false);
}

}  // namespace Vantor::Cubora
