#pragma once
#include <optional>

#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "ui/Panel.h"
#include "ui/widgets/FlyingSpriteController.h"

// Coins for watching a video, in the menu and in a world.
namespace Vantor::Cubora {

class RewardedVideoPanelBase : public Panel {
public:
    void Fields(Engine::FieldList& fields) override { fields("rewardCost", _rewardCost); }
    void Open(PanelOptionsPtr options) override;
    Cubora::BackgroundType BackgroundType() const override;
    Cubora::BackgroundEffectType BackgroundEffectType() const override;

protected:
    explicit RewardedVideoPanelBase(PanelType type) : Panel(type, {PanelType::CoinsPanel}) {}

private:
    Engine::Ref<Engine::Text> _rewardCost;
};

// Offers the reward and starts the video. The network's first word on its end decides whether it counts.
class RewardedVideoWatchPanel : public RewardedVideoPanelBase {
public:
    // One that ran longer counts, whatever the network says.
    static constexpr float MinRewardedVideoDuration = 10;

    RewardedVideoWatchPanel() : RewardedVideoPanelBase(PanelType::RewardedVideoWatchPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;
    bool SystemBackButtonEnabled() const override { return _systemBackButtonEnabled; }

private:
    void OnWatchButtonClicked();
    void OnRewardedVideoFinished(bool finished);

    Engine::Ref<Engine::Button> _watchButton, _closeButton;
    bool _systemBackButtonEnabled = true;
    std::optional<float> _videoStart;  // in real seconds, while it runs
};

// Hands the reward over: by its button, after a while, or when it closes.
class RewardedVideoClaimPanel : public RewardedVideoPanelBase {
public:
    RewardedVideoClaimPanel() : RewardedVideoPanelBase(PanelType::RewardedVideoClaimPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

private:
    void CollectReward();
    // The panel may be gone by the time that the server answers.
    static void Collect(const Engine::Ref<RewardedVideoClaimPanel>& panel, int balance);
    void LetCoinsFly();

    Engine::Ref<Engine::Button> _collectButton;
    Engine::Ref<Engine::RectTransform> _startingPoint;
    float _autoCollectAfterSecs = 5;
    FlyingSpritesSettings _flyingCoinSettings;
    FlyingSpriteController _flyingSpriteController;
    bool _claimable = false;
};

}  // namespace Vantor::Cubora
