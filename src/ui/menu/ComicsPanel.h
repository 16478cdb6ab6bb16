#pragma once
#include <functional>

#include "frame/settings/PrefsManager.h"
#include "ui/PanelOptions.h"

namespace Vantor::Cubora {

struct ComicsPanelOptions : PanelOptions {
    std::function<void()> OnComicsClosed;
    bool IsFromSettings = false;
};

// A short story in pictures.
class ComicsPanel {
public:
    // Whether the menu begins with it.
    static bool CanShow() { return false; }
    static bool IsComicsDisabled() { return PrefsManager::I().ComicsDisabled.Get(); }
};

}  // namespace Vantor::Cubora
