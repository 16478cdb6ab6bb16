#pragma once
#include "engine/core/Component.h"
#include "shared/types/DamageType.h"
#include "shared/types/EnchantmentType.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class ClientPlayerController;
class IServiceLocator;

// What the developers' tools that act on the local player work with. It puts the panels of "UI/Debug" on the HUD that
// the program was started for: ./play -panel PoolDebuger -panel FpsGraph
class PlayerEditorToolsController : public Engine::Component {
public:
    struct DamageParams {
        float DamageValue = 10000;
        Engine::Vector3 Dir{0, 0, 1};
        Orbweave::DamageType DamageType = Orbweave::DamageType::None;
    };
    struct ItemParams {
        ItemId ID = ItemId::Void;
        int32_t Decor = 0, Count = 1;
    };

    void Init(IServiceLocator* container, ClientPlayerController* player);

    int32_t X = 0, Y = 57, Z = 1075;

private:
    void ShowPanels();

    EnchantmentType _enchantmentType = EnchantmentType::None;
    IServiceLocator* _container = nullptr;
    ClientPlayerController* _player = nullptr;
    float _timespan = 0;
    DamageParams _damageParams;
    ItemParams _itemParams;
};

}  // namespace Vantor::Cubora
