#include "engine/graphics/Graphics.h"
#include "engine/graphics/Sprite.h"
#include "engine/input/Input.h"
#include "engine/resources/Assets.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "support/EngineTest.h"

using namespace Engine;

// Every widget and script, drawn offscreen. GALLERY names a folder that gets the pictures.
class GalleryTest : public EngineTest {
protected:
    GalleryTest() : EngineTest({.mode = RunMode::Offscreen, .width = 1920, .height = 1080}) {
        canvas = SceneObject::CreateRect("Canvas")->AddComponent<Canvas>();
        canvas->AddComponent<GraphicRaycaster>();
    }
    Ref<SceneObject> Show(const std::string& name) {
        auto source = Assets::Load<SceneObject>(name);
        return source ? Instantiate(*source, &canvas->GetTransform()) : nullptr;
    }
    static void Save(const std::string& name) {
        if (const char* folder = std::getenv("GALLERY")) EXPECT_TRUE(SaveScreenshot(std::string(folder) + "/" + name + ".png"));
    }
    Ref<Canvas> canvas;
};

TEST_F(GalleryTest, Widgets) {
    auto page = Show("UI/Gallery");
    ASSERT_TRUE(page);
    auto list = page->GetTransform().Find("Window/List");
    ASSERT_TRUE(list);
    ScrollView& view = *list->GetComponent<ScrollView>();
    for (const char* name : {"Sunny meadow", "Castle of the north", "Mining town", "Sky islands", "Red desert"}) {
        auto row = SceneObject::CreateRect(name, &view.Content());
        auto image = row->AddComponent<Image>();
        image->SetSprite(Detail::LoadAssetField<Sprite>("UI/Theme:Card"));
        image->SetKind(Image::Kind::Sliced);
        row->GetRectTransform()->SetSizeDelta({100, 92});
        auto label = SceneObject::CreateRect("Label", &row->GetTransform())->AddComponent<Text>();
        label->GetRectTransform()->Stretch(24, 4, 24, 0);
        label->SetText(name);
    }
    for (int i = 0; i < 3; i++) Step(0.1f);
    Save("widgets");

    auto tap = [&](const std::string& path, bool lift = true) {
        Input::PutFinger(0, page->GetTransform().Find(path)->GetObject().GetRectTransform()->ScreenRect().Centre());
        Step(0.1f);
        if (lift) Input::LiftFinger(0);
        Step(0.1f);
    };
    tap("Window/Name");
    Input::Type("Построй");
    Step(0.02f);
    Save("typing");
    tap("Window/Choice");
    tap("Window/Play", false);
    Save("choosing");
}

TEST_F(GalleryTest, OverTheGame) {
    ASSERT_TRUE(Show("UI/GalleryHud"));
    Step(0.02f);
    Save("hud");
    // Small screens, and wide and narrow ones.
    for (Vector2 size : {Vector2(1280, 720), Vector2(2340, 1080), Vector2(1440, 1080)}) {
        Graphics::Resize(static_cast<int>(size.x), static_cast<int>(size.y));
        Step(0.02f);
        Save("hud" + std::to_string(static_cast<int>(size.x)));
    }
}

TEST_F(GalleryTest, Scripts) {
    ASSERT_TRUE(Show("UI/GalleryScripts"));
    Step(0.02f);
    Save("scripts");
}
