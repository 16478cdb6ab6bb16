#pragma once
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/Panel.h"

namespace Vantor::Cubora {

// The player's coins in the corner of other panels; counts up or down to a new balance.
class CoinsPanel : public Panel {
public:
    static constexpr float TIME_SCALE = 4;  // seconds that counting takes

    CoinsPanel() : Panel(PanelType::CoinsPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnUpdate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

    // Where flying coins land.
    Engine::RectTransform& CoinTransform() const { return *_coinTransform; }
    void UpdateCoinsAmount(int coins);

private:
    void RequestCoins();
    void ShowCoins(int coins);

    Engine::Ref<Engine::SceneObject> _purse;
    Engine::Ref<Engine::RectTransform> _coinTransform;
    Engine::Ref<Engine::Text> _coins;
    int _shownValue = 0, _completeValue = 0;
    float _progress = 0;  // of the counting, 0 to 1
};

}  // namespace Vantor::Cubora
