#pragma once

#include <mutex>

#include "engine/core/Object.h"
#include "engine/maths/Maths.h"
#include "tileentities/parts/ShownTileEntity.h"

namespace Vantor::Cubora {

class SignGO;

// The text on a standing or hanging sign. It is written once. Any thread.
class Sign : public ShownTileEntity {
public:
    Sign();
    Sign(IServiceLocator& container, Vector3i worldPos, const BlockData& cell);
    ~Sign() override;

    // Breaks every run of ten characters without a space.
    static std::string FormatText(const std::string& text);

    ItemId Id() const { return _id; }
    void UpdateData(const BlockData& cell) override;
    // It no longer waits for its text.
    bool Inited() const { return _inited; }
    std::string Text() const;
    // Only the first one counts.
    void Init(const std::string& text);
    // For what the host of the world says.
    void ChangeText(const std::string& text);

protected:
    void ShowView() override;
    void HideView() override;

private:
    Engine::Vector3 GetPositionOffset() const;

    ItemId _id = ItemId::Standing_Sign;
    std::atomic<bool> _inited{false};
    mutable std::mutex _textLock;
    std::string _text;
    Engine::Ref<SignGO> _signGo;
};

}  // namespace Vantor::Cubora
