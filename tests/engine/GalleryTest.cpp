/*
 * Puts UI pages from the assets on a shared canvas, steps the engine and checks the result through
 * pixels, screen rectangles and input state. The fixture makes the canvas, Show hangs a copy of a
 * template under it, and Save stores the current picture when a folder is set. Some tests are
 * mainly there for their pictures; others read the frame back and skip themselves without
 * graphics. The last two feed SDL events straight to Input and restart the engine. A Step has to
 * come between a change and the look at it, because drawing and input are worked off there.
 */
#include <SDL2/SDL_events.h>
#include <SDL2/SDL_video.h>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Sprite.h"
#include "engine/input/Input.h"
#include "engine/platform/Folders.h"
#include "engine/resources/Assets.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "support/EngineTest.h"
#include "support/Pictures.h"

using namespace Engine;

// Every widget and script, drawn offscreen. With PICTURES set to a folder, the pictures stay there.
class GalleryTest : public EngineTest {
protected:
    // Positions further down rest on this height, such as the mouse that is expected at y 1000.
    GalleryTest() : EngineTest({.mode = Pictures::Mode, .width = 1920, .height = 1080}) {
        canvas = SceneObject::CreateRect("Canvas")->AddComponent<Canvas>();
        canvas->AddComponent<GraphicRaycaster>();
    }
    // Gives null when the asset is missing, so callers can assert on the result before they use
    // it.
    Ref<SceneObject> Show(const std::string& name) {
        auto source = Assets::Load<SceneObject>(name);
        return source ? Instantiate(*source, &canvas->GetTransform()) : nullptr;
    }
    // Does nothing without a folder, so the tests run the same way whether or not pictures are
    // wanted.
    static void Save(const std::string& name) {
        if (const char* folder = Pictures::Folder()) {
            EXPECT_TRUE(SaveScreenshot(std::string(folder) + "/" + name + ".png"));
        }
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
    // Several frames pass before the picture, since the rows were added after the page was made.
    for (int i = 0; i < 3; i++) Step(0.1f);
    Save("widgets");

    // Presses finger 0 on the middle of the widget at path, with a step after the press and
    // another after the lift, so that both are seen in frames of their own. With lift false the
    // finger stays down.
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
    // The finger is not lifted, so the picture shows the page while Play is still held.
    tap("Window/Play", false);
    Save("choosing");
}

TEST_F(GalleryTest, ALongTextStaysInSightWhileItIsTyped) {
    if (!Graphics::Active()) GTEST_SKIP() << "needs pictures";
    auto field = Show("UI/Widgets/TextField");
    field->GetComponent<TextField>()->Activate();
    // Eighty wide letters, meant to be more than the field can show at once.
    Input::Type(std::string(80, 'm'));
    Step(0.02f);
    Step(0.02f);
    Save("long");
    const Rect area = field->GetTransform().Find("Area")->GetObject().GetRectTransform()->ScreenRect();
    const Picture frame = ReadFrame();
    int ink = 0;
    // Reads one row of pixels through the middle of the text area and leaves out 10 pixels at
    // either end, so that the borders don't count as ink.
    for (int x = int(area.x) + 10; x < int(area.XMax()) - 10; x++) {
        const Color32 pixel = frame.At(x, int(area.Centre().y));
        // The comparison is made last, so a dark pixel adds 1. Three channels of 99 make 297 and
        // count; three of 100 make 300 and don't.
        ink += pixel.r + pixel.g + pixel.b < 300;
    }
    EXPECT_GT(ink, 50);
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

// Whatever the window's size, and wherever a line stands, its letters have the same rows and columns of pixels.
TEST_F(GalleryTest, LettersAreWholeInWindowsOfOddSize) {
    if (!Graphics::Active()) GTEST_SKIP() << "needs pictures";
    constexpr int Lines = 12;
    for (int i = 0; i < Lines; i++) {
        auto line = SceneObject::CreateRect("Line", &canvas->GetTransform())->AddComponent<Text>();
        RectTransform& place = *line->GetRectTransform();
        place.SetAnchors({0, 1}, {0, 1});
        place.SetPivot({0, 1});
        // The step of 81.3 is no whole number, so the lines would start at different fractions of
        // a pixel: 0, 81.3, 162.6 and so on.
        place.SetAnchoredPosition({20, -81.3f * float(i)});
        line->SetText("Hello");
    }
    // The ink in each row of pixels, line by line.
    auto draw = [](int width, int height) {
        // Resizes, draws a frame and cuts it into lines of text. Each inner vector has the ink of
        // one line, row by row from its top.
        Graphics::Resize(width, height);
        Step(0.02f);
        Save("lines" + std::to_string(width) + "x" + std::to_string(height));
        const Picture frame = ReadFrame();
        std::vector<std::vector<int>> lines(1);
        // Row 0 is at the bottom, so counting down from height - 1 reads the lines in the order
        // they were placed.
        for (int y = height - 1; y >= 0; y--) {
            int ink = 0;
            // Ink is the distance in green from the corner pixel, which stands for the background.
            for (int x = 0; x < width; x++) ink += std::abs(frame.At(x, y).g - frame.At(0, 0).g);
            if (ink) lines.back().push_back(ink);
            // The first empty row after some ink closes a line; further empty ones change nothing.
            // Row sums 5, 7, 0, 0, 3, 0 give {5, 7}, {3} and an empty vector.
            if (!ink && !lines.back().empty()) lines.emplace_back();
        }
        // Drops the empty vector opened after the last line. This relies on an empty row below
        // that line.
        lines.pop_back();
        return lines;
    };
    const auto even = draw(1280, 720);
    // Compares the number of lines as well as their ink: twelve copies of the first are expected.
    EXPECT_EQ(even, std::vector(Lines, even[0]));
    // An odd width must not change a single row, so this is compared with the even window itself.
    // The odd height below is compared only within itself.
    EXPECT_EQ(draw(1279, 720), even);
    const auto odd = draw(1280, 699);
    EXPECT_EQ(odd, std::vector(Lines, odd[0]));
}

TEST_F(GalleryTest, Scripts) {
    ASSERT_TRUE(Show("UI/GalleryScripts"));
    Step(0.02f);
    Save("scripts");
}

// The same page above everything, and in front of a camera that stands somewhere and looks aside.
TEST_F(GalleryTest, CamerasShowCanvasesAsTheyAre) {
    auto page = Show("UI/Gallery");
    ASSERT_TRUE(page);
    Step(0.02f);
    // The reference picture, taken before the canvas gets a camera.
    Picture overlay = ReadFrame();

    auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
    camera->GetTransform().SetPosition({5, 70, -20});
    camera->GetTransform().SetEulerAngles({10, 40, 0});
    camera->SetFar(200);
    canvas->SetCamera(camera);
    // Must be less than the far distance of 200 set above, or the camera would cut the canvas
    // away.
    canvas->SetPlaneDistance(100);
    canvas->SetMode(Canvas::Mode::Camera);
    Step(0.02f);
    Picture seen = ReadFrame();
    Save("camera");
    size_t different = 0;
    for (size_t i = 0; i < seen.pixels.size(); i++) {
        Color32 a = seen.pixels[i], b = overlay.pixels[i];
        // Adds 1 when the three channels together differ by more than 96, so slight differences
        // from filtering are let through.
        different += std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) > 96;
    }
    // A frame of 1920 by 1080 has 2073600 pixels, so fewer than 4147 may differ.
    EXPECT_LT(different, seen.pixels.size() / 500);

    auto* play = page->GetTransform().Find("Window/Play")->GetObject().GetRectTransform();
    EXPECT_NEAR(play->ScreenRect().width, 336, 0.5f);
    // The hit test has to go through the turned camera too: the middle of the button must still
    // find the button first.
    EXPECT_EQ(Pointer::HitsAt(play->ScreenRect().Centre()).front(), &play->GetObject());
}

TEST_F(GalleryTest, WindowEventsBecomeInput) {
    if (!Graphics::Active()) GTEST_SKIP() << "needs a window";
    SDL_Event event{};
    event.type = SDL_MOUSEBUTTONDOWN;
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = 100;
    // SDL counts y down from the top and MousePosition counts up from the bottom: 1080 - 80 =
    // 1000.
    event.button.y = 80;
    Input::Handle(event);
    // Cleared between events because SDL_Event is a union, and the old fields would be read as the
    // new ones.
    event = {};
    event.type = SDL_FINGERDOWN;
    event.tfinger.fingerId = 777;
    event.tfinger.x = event.tfinger.y = 0.25f;
    Input::Handle(event);
    event = {};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = SDLK_LSHIFT;
    Input::Handle(event);
    Step(0.02f);
    EXPECT_EQ(Input::MousePosition(), Vector2(100, 1000));
    EXPECT_TRUE(Input::KeyDown(304));
    ASSERT_FALSE(Input::Touches().empty());
    EXPECT_EQ(Input::Touches()[0].position, Vector2(100, 1000)) << "the mouse is finger 0";

    std::vector<bool> pauses;
    auto noting = App().paused.Add([&](bool paused) { pauses.push_back(paused); });
    // The first RESTORED has no MINIMIZED before it and must raise nothing; the other two give
    // true and then false.
    for (auto what : {SDL_WINDOWEVENT_RESTORED, SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}) {
        event = {};
        event.type = SDL_WINDOWEVENT;
        event.window.event = static_cast<uint8_t>(what);
        Input::Handle(event);
    }
    EXPECT_EQ(pauses, (std::vector<bool>{true, false})) << "only a window that was gone comes back";
    // The handler writes to the local vector, so it has to go before the test returns.
    App().paused.Remove(noting);
}

TEST_F(GalleryTest, AFilledScreenIsFilledAgainAtTheNextStart) {
    if (!Graphics::Active()) GTEST_SKIP() << "needs a window";
    auto isFull = [] { return bool(SDL_GetWindowFlags(Graphics::Window()) & SDL_WINDOW_FULLSCREEN); };
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = SDLK_F11;
    // The same key press is handled twice: the first fills the screen, the second brings the
    // window back. Each state must outlast a restart.
    for (bool full : {true, false}) {
        Input::Handle(event);
        EXPECT_EQ(isFull(), full);
        // Made before Stop, while the running engine can still name its data folder. The new start
        // gets the same folder and so finds the state that was left there.
        const Options options{.mode = Pictures::Mode, .assets = SOURCE_ASSETS, .data = Folders::Persistent()};
        Stop();
        Start(options);
        EXPECT_EQ(isFull(), full);
    }
}
