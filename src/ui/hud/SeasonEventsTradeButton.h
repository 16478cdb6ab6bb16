#pragma once
#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"

namespace Vantor::Cubora {

class IClientPlayerController;

// Calls the trader of a season's event, and tells how many of its items the player carries and how long it still runs.
class SeasonEventsTradeButton : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnEnable() override;
    void OnDisable() override { StopAllRoutines(); }

    // Shows it, if an event of items runs.
    void Init(IClientPlayerController& player);

private:
    void CountItems();
    void OpenTrader();
    void OnGameEjected();
    Engine::Routine UpdateTimeLeft();

    Engine::Ref<Engine::Button> _button;
    Engine::Ref<Engine::Image> _image;
    Engine::Ref<Engine::Text> _itemsCount, _endEventTimer;
    IClientPlayerController* _player = nullptr;
    int64_t _eventEndDate = 0;
};

}  // namespace Vantor::Cubora
