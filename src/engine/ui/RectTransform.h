#pragma once
#include "engine/core/Transform.h"

namespace Engine {

// A rectangle placed in that of its parent.
class RectTransform : public Transform {
public:
    void Fields(FieldList& fields) override;

    Vector2 AnchorMin() const { return _anchorMin; }
    Vector2 AnchorMax() const { return _anchorMax; }
    Vector2 Pivot() const { return _pivot; }
    Vector2 AnchoredPosition() const { return _anchoredPosition; }
    Vector2 SizeDelta() const { return _sizeDelta; }

private:
    Vector2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f}, _anchoredPosition, _sizeDelta{100, 100};
};

}  // namespace Engine
