#pragma once
#include <map>
#include <vector>

#include "engine/core/Component.h"
#include "engine/maths/Maths.h"
#include "frame/panels/IPanels.h"

namespace Vantor::Cubora {

class BackgroundPanel;
class LoadingScreenPanel;
class Panel;
class SpinnerPanel;
class UICamera;

// Opens and closes every panel, and remembers the way back. Main thread, but for Instance and LoadingScreenPanel.
class UIManager : public Engine::Component, public IPanels {
public:
    // The one that the start scene made. Where the game runs without a screen, one that shows nothing.
    static UIManager& Instance();
    // Puts another in the place of the game's own; null goes back to that.
    static void SetInstance(UIManager* manager);  // spare

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

    void Show(PanelType type, PanelOptionsPtr options = nullptr) override;
    void ShowAlert(const std::string& message) override;
    void ShowPopUp(UIElement message) override;
    // Closes the active panel; the one before returns. `bySystemButton`: the device's own key asked for it.
    void RaiseBackClicked(bool bySystemButton);
    // Drops the panel beneath from the way back.
    void SkipPreviousPanel();
    void ReturnToMainPanel();
    // Of the active scene.
    PanelType GetMainPanelType() const;

    // Made at the first request in a scene, and closed until it is shown. Null for a kind without a template.
    Panel* GetPanel(PanelType type);
    template <class T>
    T* GetPanel(PanelType type) {
        return dynamic_cast<T*>(GetPanel(type));
    }
    // Whether the game has this kind of panel: nothing invites to one that it lacks.
    static bool HasPanel(PanelType type);
    // Makes no panel.
    bool IsOpen(PanelType type) const;
    // The last one shown that isn't an inner panel; may be null.
    Panel* ActivePanel() const;
    void SetActivePanel(Panel* panel);  // spare
    // Whether a panel is open under which the player walks. True also where there are no panels.
    bool LetsPlayerMove() const;
    // Whether a question or the loading screen is open: until it closes, no input reaches the player.
    bool MakesPlayerWait() const;

    Cubora::LoadingScreenPanel& LoadingScreenPanel();
    ILoadingScreen& LoadingScreen() override;
    Cubora::SpinnerPanel& SpinnerPanel();
    Cubora::UICamera& UICamera() const;  // spare

    // What an advertisement takes from the top of the panels' area now, and what one takes when it is there.
    float ParentOffsetFromTop() const;
    float BannerSizeInCanvasPixels() const;
    static float CalculateBannerSizeInCanvasPixels(int screenWidth, int screenHeight, float dpi);
    // The panels' area changed, through an advertisement or with the window.
    Engine::Event<Engine::RectTransform&> ParentSizeChanged;

private:
    struct Opening {
        PanelType Type;
        PanelOptionsPtr Options;
    };

    void CreateCamera();
    Panel& LoadOutsideOfParent(PanelType type);
    Panel* HostOf(PanelType type) const;
    void ShowInner(Panel& panel, PanelOptionsPtr options);
    void MakeRoomFor(const Panel& next);
    void ClosePanelBeneath();
    void ShowBackground();
    void AskToQuit();
    bool TakesBackKey() const;
    void AdjustParent();

    void OnMenuInjected();
    void ShowFirstMenuPanel();
    void OnMenuEjected();
    void OnGameInjected();
    void ClearLeftovers();

    Engine::Ref<Engine::RectTransform> _parent;
    Engine::Ref<Engine::SceneObject> _cameraTemplate;
    Engine::Ref<Cubora::UICamera> _camera;
    Engine::Ref<Cubora::LoadingScreenPanel> _loadingScreen;
    Engine::Ref<BackgroundPanel> _backgroundPanel;
    Engine::Ref<Panel> _activePanel;
    std::map<PanelType, Engine::Ref<Panel>> _panels;
    std::vector<Opening> _openingHistory, _menuHistory;  // the latest last
    Engine::Vector2 _parentSize;
    mutable float _bannerSizeInCanvasPixels = -1;
};

}  // namespace Vantor::Cubora
