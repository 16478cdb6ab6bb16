#pragma once
#include <optional>
#include <vector>

#include "engine/core/Routine.h"
#include "frame/panels/IPanels.h"
#include "ui/Panel.h"

namespace Engine {
class Button;
class Text;
}  // namespace Engine

namespace Vantor::Cubora {

class ProgressBar;

// Covers the screen while long work runs: callers announce units of work and report each that is done. It closes by
// itself soon after the last one.
class LoadingScreenPanel : public Panel, public ILoadingScreen {
public:
    static constexpr float DelayedCloseWaitTime = 1;
    // Work on chunks that stops reporting for so many seconds is over.
    static constexpr float ForceCloseForChunksRelatedOperationsTime = 3;

    LoadingScreenPanel() : Panel(PanelType::LoadingScreenPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnUpdate() override;

    void Open(const LoadingScreenPanelOptions& options) override;
    void Close(bool bySystemButton) override;
    void OpenBlocker(const std::string& text = {}, CancelStrategy cancelStrategy = CancelStrategy::None) override;
    bool HasFinished(LoadingScreenType type) const override {
        return _finishedAt && !_totalProgress.empty() && _totalProgress.back().Type == type;
    }
    void CloseIfFinished() override;
    void Advance(LoadingScreenType screenType, const std::string& text = {}) override;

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
