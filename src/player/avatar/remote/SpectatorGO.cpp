/*
 * Shows another player's body with its held item, shield, name and speech. It is driven in one of
 * two ways: by its entity in UpdateCore, or, when it has none, by a controller that calls ShowMove
 * itself. ShowMove picks the walk or idle animation and also looks at the blocks around the body,
 * for the shadow and for light in the hand. Bodies are pooled, so what one player wore is taken
 * off when the body goes back.
 */
#include "player/avatar/remote/SpectatorGO.h"

#include "common/Vector3Extension.h"
#include "entities/Entity.h"
#include "entities/views/Shadow.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/avatar/SkinMapValue.h"
#include "player/avatar/hands/TPHandController.h"
#include "shared/types/ArmorSlots.h"
#include "ui/chat/CloudMessageViewer.h"
#include "ui/hud/NickNameViewer.h"
#include "world/blocks/Is.h"
#include "world/render/ParticleInHandManager.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SpectatorGO);

using Engine::Vector3;

// Squared, so about 0.03 units.
constexpr float LeastWaySqr = 0.001f;  // to an entity that has moved on

void SpectatorGO::Fields(Engine::FieldList& fields) {
    PlayerGo::Fields(fields);
    fields("Hand", _hand)("NickName", _nickNameViewer)("Speech", _cloudMessageViewer);
}

void SpectatorGO::InitEntityCloneData() {
    // Set before Init, so the hand already knows it when it is set up.
    _hand->IsDummy = true;
    _hand->Init(*this);
}

void SpectatorGO::OnGetFromPool() {
    PlayerGo::OnGetFromPool();
    InitShadow();
}

void SpectatorGO::OnPutToPool() {
    PlayerGo::OnPutToPool();
    // Whatever stays on here would be seen on the next player who gets this body from the pool.
    _hand->SetItem(nullptr);
    _hand->WearShield(nullptr);
    for (const ArmorType piece : BodyArmor) EnableArmor(piece, ItemMaterial::None, {.enable = false});
    _cloudMessageViewer->Forget();
}

void SpectatorGO::UpdateCore() {
    if (!Entity()) return;  // whoever has no entity is moved by a DummyPlayerController
    // Who dies lies down undisturbed.
    if (MoveState() != MoveAnimState::Death) ShowMove((Entity()->Position() - Position()).SqrLength() > LeastWaySqr);
    PlayerGo::UpdateCore();
}

void SpectatorGO::ShowMove(bool moves) {
    // The state is chosen first, and the speed is then adjusted for walking alone.
    moves ? PlayWalkState() : PlayIdleState();
    if (moves) CheckMoveAnimSpeed();

    IServiceLocator& locator = IServiceLocator::Current();
    const Vector3i feet = RoundToV3i(Position());
    const auto isWet = [&](Vector3i cell) { return Is::Liquid(VoxelPtr(locator, cell).BlockData().ItemId()); };
    // Either the cell of the feet or the one below may carry him: on a low block the feet can be
    // in the block's own cell. In the air both are empty, and the shadow goes.
    const bool stands = VoxelPtr(locator, feet).IsCollider() || VoxelPtr(locator, feet + Vector3i::Down).IsCollider();
    if (_shadow) _shadow->GetObject().SetActive(IsVisible() && stands && !isWet(feet));
    if (std::exchange(_isUnderWater, isWet(feet + Vector3i::Up)) != _isUnderWater)
        _hand->ParticleManager()->OnDynamicLightStateChanged(!_isUnderWater);
}

void SpectatorGO::Wear(const SkinMapValue& skin) {
    SetTexture(skin.Texture());
    SetHairColorFromSkinData(skin.HairColor());
    // Skin 0 has separate clothes on the model.
    SetShowClothRequired(skin.Id() == 0);
}

void SpectatorGO::SetNickName(const std::string& nickName, Team team) {
    _nickNameViewer->Init(nickName, team);
}

void SpectatorGO::ShowChatMessage(const std::string& message) {
    if (IServiceLocator::Current().GameSettings()->ChatStatus()) _cloudMessageViewer->Show(message);
}

void SpectatorGO::SetVisibility(bool isVisible) {
    _nickNameViewer->SetIsVisible(isVisible);
    _cloudMessageViewer->SetIsVisible(isVisible);
    CheckHairVisibility(isVisible);
}

void SpectatorGO::SetLight(const ModelLight& light) {
    // Inside a block it is dark, but whoever is seen isn't wholly there.
    const VoxelPtr head(IServiceLocator::Current(), RoundToV3i(Position()) + Vector3i::Up);
    // The last light is kept then, for the body and the hand alike. With the feet at a height of
    // 64.3 the cell looked at is 65. A cell without a value doesn't stop the light.
    if (head.HasValue() && head.IsCollider()) return;
    PlayerGo::SetLight(light);
    _hand->SetLight(light);
}

}  // namespace Vantor::Cubora
