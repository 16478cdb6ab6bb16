#pragma once

#include <functional>
#include <string>

#include "common/pools/IPoolable.h"
#include "engine/core/Routine.h"
#include "engine/ui/Selectable.h"
#include "ui/inventory/slots/ShownItem.h"

namespace Engine {
class Text;
}

namespace Vantor::Cubora {

class ProgressBar;

// A slot of the lists of items: it shows one stack or none, and tells its owner of taps and holds. Templates start
// from "ItemViewers/Slot".
class BaseItemViewer : public Engine::Selectable, public Engine::IPointerClickHandler, public Pool::IPoolable {
public:
    // What the owner wants to hear; each may be empty.
    struct InteractionParams {
        std::function<void(BaseItemViewer&)> Clicked;
        // With how far the bar had filled: 1 comes while the finger is still down.
        std::function<void(BaseItemViewer&, float)> Held;
        std::function<void(BaseItemViewer&)> Selected;
    };

    void Fields(Engine::FieldList& fields) override;
    void OnDisable() override;

    // Also in place of what it showed before.
    virtual void Initialize(ShownItem item, InteractionParams interactionParams);
    // Stops following the item.
    virtual void Dispose();
    // Gives a pooled kind back.
    virtual void PutToPool() {}
    void OnPutToPool() override;

    // Null for an empty slot.
    const std::shared_ptr<const Cubora::Item>& Item() const { return _shown.Item; }
    // The same where it is somebody's stack; null for a template of the catalogue.
    const std::shared_ptr<Cubora::Item>& Stack() const { return _shown.Stack; }
    const InteractionParams& Params() const { return _params; }

    virtual bool CanShowDurability() const { return false; }
    void SetActiveDurabilityProgressBar(bool active);
    // Shows the size of a stack of two or more, where the template has a label for it.
    void SetActiveCount(bool value);
    void UpdateCount() { SetActiveCount(true); }
    // For pictures other than an item's.
    void SetIcon(Engine::Ref<Engine::Sprite> sprite);
    Engine::Image& Icon() const { return *_icon; }

    // Ends a press without a report.
    void ResetHolding();
    bool IsHoldRegistered() const;

    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnPointerUp(Engine::PointerEvent& event) override;
    void OnPointerExit(Engine::PointerEvent& event) override;
    void OnPointerClick(Engine::PointerEvent& event) override;

protected:
    // A tap, after the owner heard of it.
    virtual void OnItemClicked(BaseItemViewer& viewer) {}
    // No item, no icon, no count.
    void ShowEmpty();
    void DropParams() { _params = {}; }
    void SetCountText(const std::string& text);
    // For pooled kinds.
    void ReturnToPool();
    void ParkUnder(const Engine::Ref<Engine::SceneObject>& container);

private:
    void StopFollowing();
    void OnDurabilityChanged(Cubora::Item&) { UpdateDurability(); }
    void UpdateDurability();
    Engine::Routine Hold();
    void ReportHeld(float fill);

    Engine::Ref<Engine::Image> _icon, _countBackground;
    Engine::Ref<Engine::Text> _count;
    Engine::Ref<ProgressBar> _holdProgressBar, _durability;
    Engine::Ref<Engine::SceneObject> _durabilityBackground;

    ShownItem _shown;
    InteractionParams _params;
    Engine::Routine _holdRoutine;
    float _holdingDelayTime = 0, _holdingTime = 0;
    bool _heldEventWasPublished = false, _pointerDownRegistered = false;
};

}  // namespace Vantor::Cubora
