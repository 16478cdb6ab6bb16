#pragma once
#include <vector>

#include "engine/core/SceneObject.h"

namespace Vantor::Cubora {

// The rows or tiles of a panel: copies of one template below one parent, made as needed and used again.
template <class View>
class ViewList {
public:
    // For the panel's Fields.
    Engine::Ref<View> Template;
    Engine::Ref<Engine::Transform> Parent;

    // Shows one more, after those that are shown.
    View& Add() {
        if (_shown == _views.size()) _views.push_back(Engine::Instantiate(Template, Parent.Get()));
        View& view = *_views[_shown++];
        view.GetObject().SetActive(true);
        return view;
    }

    // Hides all.
    void Clear() {
        while (_shown > 0) _views[--_shown]->GetObject().SetActive(false);
    }

    bool Empty() const { return _shown == 0; }

private:
    std::vector<Engine::Ref<View>> _views;
    size_t _shown = 0;
};

}  // namespace Vantor::Cubora
