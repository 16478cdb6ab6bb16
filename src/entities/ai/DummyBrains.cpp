#include "entities/ai/DummyBrains.h"

#include <algorithm>

#include "entities/views/EntityGo.h"
#include "items/Item.h"
#include "network/minigames/DataMapper.h"

namespace Vantor::Cubora {

namespace {

bool IsEquipment(const std::string& partName) {
    constexpr std::string_view Fragments[] = {"Collar", "Saddle", "Sedlo", "Armor", "Bag"};
    return std::ranges::any_of(Fragments, [&](std::string_view word) { return partName.find(word) != partName.npos; });
}

}  // namespace

void DummyBrains::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    _dummy.emplace(Body(), Container);
    _toDisable.clear();
    if (View())
        for (const auto& renderer : View()->EntityRenderers)
            if (renderer && IsEquipment(renderer->GetObject().Name())) _toDisable.push_back(renderer);
    CreatureBrains::Init(chunk, entityData, loaded);
}

void DummyBrains::UpdateCreature() {
    if (_dummy) _dummy->DummyUpdate();
}

void DummyBrains::SetMeshRendererVisibility(bool, EntityGo*, bool) {
    for (const auto& renderer : _toDisable)
        if (renderer) renderer->SetEnabled(false);
}

bool DummyBrains::ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity*) {
    if (damageType != DamageType::Player) {
        ShowHurt();
        return false;
    }
    Body().RaiseHited({.PlayerId = "",
                       .Damage = damage,
                       .Dir = DataMapper::Convert(dir),
                       .ItemId = item ? item->ItemId : ItemId::Void,
                       .DecorId = item ? item->DecorId : uint8_t(0),
                       .DamageType = damageType});
    return false;
}

}  // namespace Vantor::Cubora
