#pragma once
#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Toggle.h"
#include "ui/hud/HudSlide.h"
#include "ui/hud/HudWorld.h"

namespace Vantor::Cubora {

class CompassViewer;
class IClientPlayerController;
class QuestButton;
class WeatherPanel;

// The HUD's buttons in the upper right corner, which fold away, and the compass strip that one of them lets down.
// Buttons to panels that the game lacks stay hidden.
class HudTopRight : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    void Open(IClientPlayerController& player);
    void Close();
    // Shows what the world, the player's dimension and the toggle call for.
    void CheckTopRightGroup();
    void HideWeather();

private:
    void BindButtons();
    void BindCompass();
    bool HasAnythingToFold() const;
    void Place(bool unfolded);
    void SlideTopRightGroup(bool unfolded);
    void CheckTopCenterGroup();
    void ShowCompass(bool shown);
    void SlideTopCenterGroup(bool shown);

    Engine::Ref<Engine::Toggle> _stateToggle, _compassToggle;
    Engine::Ref<Engine::Image> _stateImage;
    Engine::Ref<Engine::Sprite> _stateShowSprite, _stateHideSprite;
    Engine::Ref<Engine::Button> _menuButton, _cameraViewButton, _mapButton, _wikiButton, _itemShopButton,
        _blueprintButton, _compassHideButton;
    Engine::Ref<Engine::SceneObject> _survivalContainer, _creativeContainer, _commonContainer;
    Engine::Ref<WeatherPanel> _weatherViewer;
    Engine::Ref<QuestButton> _questButton;  // null in worlds without quests
    Engine::Ref<CompassViewer> _compassViewer;
    Engine::Ref<Engine::RectTransform> _topCenterRect;

    HudWorld _world;
    Engine::Ref<IClientPlayerController> _player;
    Engine::Vector2 _stateStartPosition;
    HudSlide _topRightSlide{1.2f}, _compassSlide;
};

}  // namespace Vantor::Cubora
