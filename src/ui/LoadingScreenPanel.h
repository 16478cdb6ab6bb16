#pragma once
#include <optional>
#include <vector>

#include "engine/core/Routine.h"
#include "ui/LoadingScreenPanelOptions.h"
#include "ui/Panel.h"

namespace Engine {
class Button;
class Text;
}  // namespace Engine

namespace Vantor::Cubora {

class ProgressBar;

// Covers the screen while long work runs: callers announce units of work and report each that is done. It closes by
// itself soon after the last one.
class LoadingScreenPanel : public Panel {
public:
    static constexpr float DelayedCloseWaitTime = 1;
    // Work on chunks that stops reporting for so many seconds is over.
    static constexpr float ForceCloseForChunksRelatedOperationsTime = 3;

    LoadingScreenPanel() : Panel(PanelType::LoadingScreenPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnUpdate() override;

    // Any thread.
    void Open(const LoadingScreenPanelOptions& options);
    // Forgets all work. Any thread.
    void Close(bool bySystemButton) override;
    // One unit, until it is reported or a request removes it. Without a text it asks to wait.
    void OpenBlocker(const std::string& text = {}, CancelStrategy cancelStrategy = CancelStrategy::None);
    // All announced work is done, the last of it of this kind, and the screen only waits for more.
    bool HasFinished(LoadingScreenType type) const {
        return _finishedAt && !_totalProgress.empty() && _totalProgress.back().Type == type;
    }
    // Nothing more will come: it needn't wait. Main thread.
    void CloseIfFinished();
    // One more unit is finished.
    void Advance(LoadingScreenType screenType, const std::string& text = {});

    void HideCancelButton() { ActivateExitButton(CancelStrategy::None); }
    void ActivateExitButton(CancelStrategy strategy);

private:
    struct Unit {
        LoadingScreenType Type;
        std::string Text;
    };

    using Panel::Open;
    bool HasScreen() const { return bool(_loadingText); }
    void SetProgress(const LoadingScreenPanelOptions& options);
    void UpdateProgress(const LoadingScreenPanelOptions& options);
    void ShowHint(HintType hint);
    void CloseNow(bool bySystemButton);
    void OnCancel();
    void LoadMenuScene();

    Engine::Ref<Engine::Text> _loadingText, _hintText;
    Engine::Ref<ProgressBar> _progressBar;
    Engine::Ref<Engine::Button> _cancelButton;

    std::vector<Unit> _totalProgress, _currentProgress;  // all of this batch, and those still to be done
    std::vector<Chunk2i> _uniqueChunklets;               // that were counted
    CancelStrategy _cancelStrategy = CancelStrategy::None;
    int _lastAnnouncedCount = 0;
    Engine::Subscriber _discarding;                        // waits for the end of a world that was given up
    std::optional<float> _lastChunkReportAt, _finishedAt;  // real time
};

}  // namespace Vantor::Cubora
