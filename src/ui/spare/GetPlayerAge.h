#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <optional>

#include "engine/ui/ScrollView.h"
#include "engine/ui/Tween.h"
#include "ui/spare/DialogWindows.h"

namespace Vantor::Cubora {

// A dialog with a wheel of ages, which settles on a whole one.
class GetPlayerAge : public AdvancedDialogWindow, public Engine::IBeginDragHandler, public Engine::IEndDragHandler {
public:
    static constexpr int AgeAmount = 120;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Init(const std::string& message, const ButtonContent& left, const ButtonContent& middle,
              const ButtonContent& right);
    // The top of the wheel is 1.
    int GetAge() const;

    // A DragForwarder passes the wheel's drags on to these.
    void OnBeginDrag(Engine::PointerEvent&) override;
    void OnEndDrag(Engine::PointerEvent&) override;

private:
    void OnScroll();

    Engine::Ref<Engine::Text> _ageText;
    Engine::Ref<Engine::ScrollView> _scrollRect;
    bool _dragging = false;
    // Kept until the next drag, so that the wheel settles once.
    std::optional<Engine::Tween> _centering;
};

}  // namespace Vantor::Cubora
