#pragma once
#include "engine/core/Event.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"

namespace Vantor::Cubora {

class IClientPlayerController;

// The lower right corner of the chat's box, by which its size is changed. The box hangs on the upper left corner of its
// parent, which limits it. Meanwhile the finger neither looks nor digs.
class ResizeChatButton : public Engine::Component,
                         public Engine::IPointerDownHandler,
                         public Engine::IDragHandler,
                         public Engine::IPointerUpHandler {
public:
    void Fields(Engine::FieldList& fields) override { fields("chatRect", _chatRect); }
    void OnCreate() override;
    void OnDisable() override;

    void SetPlayer(IClientPlayerController* player) { _player = player; }
    void ChangeSize(Engine::Vector2 size);
    Engine::Event<> SizeChanged;

    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnPointerUp(Engine::PointerEvent& event) override;

private:
    Engine::RectTransform& Container() const;
    Engine::Vector2 PointOf(const Engine::PointerEvent& event) const;
    void Hold(bool held);

    Engine::Ref<Engine::RectTransform> _chatRect;
    Engine::Ref<IClientPlayerController> _player;
    Engine::Vector2 _shift;  // from the finger to the size
    bool _held = false;
};

}  // namespace Vantor::Cubora
