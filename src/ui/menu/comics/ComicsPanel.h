#pragma once
#include <functional>

#include "frame/settings/PrefsManager.h"
#include "ui/Panel.h"
#include "ui/menu/comics/ComicsPlayback.h"

namespace Vantor::Cubora {

struct ComicsPanelOptions : PanelOptions {
    // Whether it was watched or skipped. The opener closes or replaces the panel in it.
    std::function<void()> OnComicsClosed;
    bool IsFromSettings = false;
};

// A short story in pictures.
class ComicsPanel : public Panel {
public:
    // Whether the menu begins with it.
    static bool CanShow() { return false; }
    static bool IsComicsDisabled() { return PrefsManager::I().ComicsDisabled.Get(); }
    // How it ended last time.
    static bool IsComicsWatched() { return PrefsManager::I().ComicsWatched.Get(); }  // spare
    static bool IsComicsSkiped() { return PrefsManager::I().ComicsSkiped.Get(); }    // spare

    ComicsPanel() : Panel(PanelType::ComicsPanel) {}
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

    void NextButtonClicked();
    void OnComicsWatched() { End(Outcome::Watched); }
    void OnComicsSkipped() { End(Outcome::Skipped); }

private:
    enum class Outcome { Watched, Skipped };
    void End(Outcome outcome);

    ComicsPlayback _playback;
    float _skipButtonAppearTime = 1;  // seconds
    // Null once it has ended.
    std::shared_ptr<ComicsPanelOptions> _options;
};

}  // namespace Vantor::Cubora
