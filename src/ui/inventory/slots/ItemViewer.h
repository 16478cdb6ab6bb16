#pragma once

#include <memory>

#include "common/pools/IPoolable.h"
#include "engine/core/Routine.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "player/CancelHandler.h"
#include "ui/inventory/slots/ShownItem.h"
#include "ui/widgets/EventProtector9K.h"

namespace Vantor::Cubora {

class ProgressBar;

// A slot of the grids in ui/spare. It follows its stack by itself, and a drag never ends in a tap. The game keeps a
// pool of them, but its own panels show other slots (PooledItemViewers.h).
class ItemViewer : public Engine::Selectable,
                   public Engine::IBeginDragHandler,
                   public Engine::IEndDragHandler,
                   public Pool::IPoolable {
public:
    EventProtector9K<ItemViewer*> OnItemClickEvent;
    // With how far the bar had filled: 1 comes while the finger is still down.
    EventProtector9K<ItemViewer*, float> OnHoldFinishedEvent;
    // Whether a press can become a hold.
    bool LongClickEnabled = false;

    void Fields(Engine::FieldList& fields) override;
    void OnGetFromPool() override { GetObject().SetActive(true); }

    // Without an item it goes on showing the last one: Remove empties it.
    virtual void Init(ShownItem item);
    virtual void Remove();
    // Back into its pool.
    virtual void Dispose();

    const std::shared_ptr<const Cubora::Item>& Item() const { return Shown.Item; }
    // Null for a template of the catalogue.
    const std::shared_ptr<Cubora::Item>& Stack() const { return Shown.Stack; }
    int Count() const { return _count; }
    bool IsEmpty() const { return _count == 0; }
    Engine::Text& DescriptionText() const { return *_descriptionText; }
    Engine::Image& Icon() const { return *_icon; }
    // Of the present press.
    Cubora::CancelHandler& CancelHandler() { return _cancelHandler; }

    void SetCount(int count, bool showOne = false);
    void ShowCount(bool show);
    void UpdateDurability(bool display);
    // Whether the bar shows how far a hold has come.
    void SetFilledPossibility(bool canBeFilled) { _canBeFilled = canBeFilled; }
    void EnableBackground(bool enable);
    void EnableLongClick() { LongClickEnabled = true; }  // spare
    void DisableLongClick() { LongClickEnabled = false; }
    void SetIcon(Engine::Ref<Engine::Sprite> sprite) { _icon->SetSprite(std::move(sprite)); }  // spare
    Engine::Ref<Engine::Sprite> GetSprite() const { return _icon->GetSprite(); }               // spare
    void SetIconAlpha(float alpha) { _icon->SetAlpha(alpha); }                                 // spare

    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnPointerUp(Engine::PointerEvent& event) override;
    void OnBeginDrag(Engine::PointerEvent& event) override;
    void OnEndDrag(Engine::PointerEvent&) override { IsDragging = false; }

protected:
    void ReturnToPool(const Engine::Ref<Engine::SceneObject>& container);

    ShownItem Shown;
    bool IsDragging = false;

private:
    void StopFollowing();
    void ShowText(const std::string& text);
    bool IsPastHoldDelay() const;
    Engine::Routine HoldTimer();
    void ResetHold();

    Engine::Ref<Engine::Image> _background, _icon;
    Engine::Ref<Engine::SceneObject> _descriptionTextBackground;
    Engine::Ref<Engine::Text> _descriptionText;
    Engine::Ref<ProgressBar> _holdFill, _durability;

    Cubora::CancelHandler _cancelHandler;
    Engine::Routine _holdTimer;
    float _holdTime = 0, _pressTime = 0;
    int _count = 0;
    bool _canBeFilled = false, _enableBackground = false, _showCount = true;
};

// Shows an item of the catalogue, without count and without holds.
class CreativeItemViewer : public ItemViewer {
public:
    void Init(ShownItem item) override;
    void Remove() override { Shown = {}; }
    void Dispose() override;
};

}  // namespace Vantor::Cubora
