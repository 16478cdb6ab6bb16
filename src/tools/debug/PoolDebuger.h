#pragma once
#include "engine/core/Component.h"
#include "engine/ui/Text.h"

namespace Vantor::Cubora {

// How many objects the main pools have handed out; 0 for those that exist only in a world. Its template is
// "UI/Debug/PoolDebuger".
class PoolDebuger : public Engine::Component {
public:
    static constexpr int FramesBetweenRefreshes = 50;

    void Fields(Engine::FieldList& fields) override;
    void OnUpdate() override;

private:
    void Refresh();

    Engine::Ref<Engine::Text> _chunk, _itemViewer, _chunkletGo, _itemGo, _falingGo, _entity, _entityGo;
    int _counter = 0;
};

}  // namespace Vantor::Cubora
