#pragma once
#include "blueprints/BlueprintDimensions.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "network/webapi/IRESTApiRequest.h"
#include "world/storage/CountBlocksData.h"

namespace Vantor::Cubora {

class BlueprintManager;
class ProgressBar;

// A card of the HUD for the blueprint that the player is building: how far it is, and buttons to finish it for coins
// or to remove it.
class BlueprintsProgressPanel : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    static BlueprintManager& Manager();
    void OnGameInjected();
    void Follow(Engine::Event<BlueprintDimensions>& event,
                void (BlueprintsProgressPanel::*handler)(BlueprintDimensions));
    void OnSelected(BlueprintDimensions instance);
    void OnChanged(BlueprintDimensions instance);
    void OnRemoved(BlueprintDimensions instance);
    void OnRemovedFromWaitlist(BlueprintDimensions instance);

    bool IsShown() const { return _card->ActiveSelf(); }
    int Placed() const { return _count.InitialBlockCount - _count.Count; }
    void RefreshData(BlueprintDimensions instance);
    void Hide();
    void SetButtonsInteractivity(bool enable);

    void OnBuyAllButtonClicked();
    void ForceFinish(Orbweave::Guid id);
    void OnRemoveBlueprintButtonClicked();
    void Remove(Orbweave::Guid id);

    Engine::Ref<Engine::SceneObject> _card;
    Engine::Ref<Engine::Text> _titleText, _progressText, _buyAllPriceText;
    Engine::Ref<Engine::Button> _buyAllButton, _removeBlueprintButton;
    Engine::Ref<ProgressBar> _progressBar;

    BlueprintDimensions _current;  // empty while hidden
    CountBlocksData _count;
    int _animationCursor = 0;  // the blocks that the bar shows; it catches up by one a frame
    int _lastCount = -1;       // missing after the last filling step
    ApiRequest _request;
};

}  // namespace Vantor::Cubora
