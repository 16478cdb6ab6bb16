#include "engine/ui/RectTransform.h"

namespace Engine {

REGISTER_COMPONENT(RectTransform);

void RectTransform::Fields(FieldList& fields) {
    Transform::Fields(fields);
    fields("anchorMin", _anchorMin)("anchorMax", _anchorMax)("pivot", _pivot)("anchoredPosition", _anchoredPosition)(
        "sizeDelta", _sizeDelta);
}

SceneObject* SceneObject::CreateRect(const std::string& name, Engine::Transform* parent) {
    return CreateWith(name, new RectTransform, parent);
}

RectTransform* SceneObject::GetRectTransform() const { return dynamic_cast<RectTransform*>(_transform); }

}  // namespace Engine
