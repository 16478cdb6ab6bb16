/*
 * Gives the blueprint tests their ways through the panels: tapping widgets, dragging, saving a
 * wall, starting to place it and reading what is on the screen. Camera, Marker and Active ask the
 * running program anew at each call, so they follow panels that open and close. The usual path is
 * SaveWall, which puts a blueprint on the disk, and then StartPlacing, which needs the HUD and
 * ends with the marker ready.
 */
#pragma once
#include "HouseChecks.h"
#include "blueprints/camera/IBlueprintCameraController.h"
#include "blueprints/camera/IBlueprintMarker.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "frame/texts/Localized.h"
#include "support/Pictures.h"
#include "support/Screen.h"
#include "ui/Panel.h"
#include "world/persistence/DataCache.h"

namespace Vantor::Cubora {

// The ways of a player through the blueprint panels. With PICTURES set, they are drawn.
class PanelsTest : public HouseChecks {
protected:
    // Without a picture folder the default engine options are kept, and Draw does nothing.
    PanelsTest() : HouseChecks(Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {}

    static IBlueprintCameraController& Camera() { return *Locator().BlueprintCamera(); }
    static IBlueprintMarker& Marker() { return *Camera().Marker(); }
    static PanelType Active() { return UIManager::Instance().ActivePanel()->Type(); }
    static void Draw(const std::string& name) {
        if (Pictures::Folder()) Pictures::Take("Blueprints" + name);
    }

    static void TapAll(std::initializer_list<const char*> paths) {
        // A path that cannot be tapped fails the test and skips the remaining paths, but returns
        // only from here. The calling test goes on.
        for (const char* path : paths) ASSERT_TRUE(Screen::Tap(path));
    }

    // Over the middle of the screen, by so many pixels a frame.
    static void Drag(Engine::Vector2 step, int frames) {
        Engine::Vector2 point(float(Camera().Camera()->PixelWidth()) / 2, float(Camera().Camera()->PixelHeight()) / 2);
        Engine::Input::MoveMouse(point);
        Engine::Input::PressMouse();
        // One frame passes after the press, after each move and after the release. Ten frames thus
        // move the pointer by ten steps, each seen by the program on its own.
        for (Ticks(1); frames > 0; frames--, Ticks(1)) Engine::Input::MoveMouse(point += step);
        Engine::Input::ReleaseMouse();
        Ticks(1);
    }

    // A wall of planks among the player's own.
    static std::shared_ptr<Blueprint> SaveWall(const std::string& name, Vector3i size = {4, 2, 1}) {
        auto wall =
            std::make_shared<Blueprint>(std::vector(size_t(size.x * size.y * size.z), BlockData(ItemId::Wooden_Planks)),
                                        std::vector<uint8_t>{}, size);
        wall->SetName(name);
        wall->LocalId = Guid::NewGuid().ToString();
        // Writing it is what makes it show up among the banners; the returned object can also be
        // placed directly.
        EXPECT_TRUE(wall->Serialize(false).Success);
        return wall;
    }

    // From the HUD, with the only blueprint on show.
    static void StartPlacing() {
        TapAll({"BlueprintButton", "BlueprintBanner(Clone)", "GoButton"});
        ASSERT_EQ(Active(), PanelType::PlaceBlueprintPanel);
        Ticks(10);
    }

    static std::vector<std::string> BannerNames() {
        std::vector<std::string> names;
        // Names come in the order of the list, and children without a name label are passed over.
        for (const Engine::Transform* cell :
             Engine::Scenes::Find("Blueprints/Viewport/Content")->GetTransform().Children())
            if (const Engine::Transform* name = cell->Find("Name"))
                names.push_back(name->GetComponent<Engine::Text>()->GetText());
        return names;
    }

    // Whether a label anywhere on the screen says it.
    static bool Says(UIElement text) {
        const auto labels = UIManager::Instance().GetObject().GetComponentsInChildren<Engine::Text>();
        // The whole text has to be equal in the current language. A message within a longer label
        // is not found.
        return std::ranges::any_of(labels, [&](const auto& label) { return label->GetText() == Localized(text); });
    }
};

}  // namespace Vantor::Cubora
