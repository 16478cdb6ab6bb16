// Views that no panel of the game has in its template.
#include "MenuTest.h"
#include "engine/resources/Assets.h"
#include "player/avatar/SkinsManager.h"
#include "ui/spare/ComicsController.h"
#include "ui/spare/GetPlayerAge.h"
#include "ui/spare/SkinView.h"

namespace Vantor::Cubora {

// Builds one view at a time from a JSON template written in the test and drives it inside the
// running menu. Make hangs the object on the UIManager's transform and hands back the wanted
// component from anywhere in its tree, so the view may sit below the root, as the skin tile does.
class LooseViewsTest : public MenuTest {
protected:
    // In front of the menu.
    template <class View>
    static Engine::Ref<View> Make(const std::string& json) {
        // The root is named "Loose" here, which is the name the DragForwarder of the age wheel
        // gives as its parent.
        const auto original = Engine::Assets::ParseTemplate(json, "Loose");
        return Engine::Instantiate(*original, &UIManager::Instance().GetTransform())->GetComponentInChildren<View>();
    }
};

TEST_F(LooseViewsTest, TheAgeWheelSettlesOnAWholeAge) {
    // The list of ages is 12200 high in a window of 300, so it can scroll by 11900. That is 100
    // for each of the 119 steps from age 1 to age 120.
    const auto dialog = Make<GetPlayerAge>(R"({"components": [{"type": "RectTransform"},
        {"type": "GetPlayerAge", "message": "Any/Label", "ageText": "Wheel/Ages", "scrollRect": "Wheel",
         "left": {"button": "Any", "label": "Any/Label"}, "middle": {"button": "Any", "label": "Any/Label"},
         "right": {"button": "Any", "label": "Any/Label"}}],
      "children": [{"name": "Any", "template": "UI/Widgets/Button"},
        {"name": "Wheel", "components": [{"type": "RectTransform", "size": [300, 300]}, {"type": "Image"},
          {"type": "ScrollView", "content": "Ages", "viewport": "."}, {"type": "DragForwarder", "parent": "Loose"}],
         "children": [{"name": "Ages", "components": [{"type": "RectTransform", "anchors": "StretchTop", "size": [0, 12200]},
           {"type": "Text", "style": "Body"}]}]}], "name": "Loose"})");
    dialog->Init("", {}, {}, {});
    dialog->Show();
    Screen::Wait(0.1f);
    EXPECT_EQ(dialog->GetAge(), 1);
    const auto wheel = dialog->GetObject().GetComponentInChildren<Engine::ScrollView>();
    // 137 is no multiple of a step's 100, so the wheel has to move on by itself after the release
    // to rest on an age.
    Drag(wheel->GetObject(), {0, 137});
    Screen::Wait(0.2f);
    EXPECT_GT(dialog->GetAge(), 1);
    // Position 1 is the top and gives 120 - 119 = 1, position 0 is the bottom and gives 120. A
    // wheel resting between two ages would miss the tolerance of 0.01.
    EXPECT_NEAR(120 - 119 * wheel->VerticalPosition(), dialog->GetAge(), 0.01);
}

TEST_F(LooseViewsTest, ASkinTileFadesInEachTimeItComesIntoSight) {
    const auto tile = Make<SkinView>(R"({"components": [{"type": "RectTransform", "size": [400, 400]}],
      "children": [{"name": "Row", "components": [{"type": "RectTransform"}], "children": [
        {"name": "Tile", "components": [{"type": "RectTransform", "size": [100, 100]}, {"type": "CanvasGroup"}, {"type": "Image"},
          {"type": "SkinView", "skin": ".", "lock": ".", "canvasGroup": ".", "toggle": "Pick", "buySkinButton": "Buy",
           "skinPrice": "Buy/Label", "animationDuration": 1}],
         "children": [{"name": "Pick", "template": "UI/Widgets/Toggle"}, {"name": "Buy", "template": "UI/Widgets/Button"}]}]}]})");
    // Moves the tile, lets the time pass and reads how opaque it is then. At x = 900 the tile is
    // out of sight, at 0 it is in sight.
    const auto alphaAt = [&](float x, float seconds) {
        tile->GetRectTransform()->SetAnchoredPosition({x, 0});
        Screen::Wait(seconds);
        return tile->GetComponent<Engine::CanvasGroup>()->Alpha();
    };
    tile->Init(Locator().SkinsManager()->SkinDatasGirl().at(2), 30);
    EXPECT_EQ(alphaAt(900, 0.5f), 0);
    // The fade takes one second, so half a second leads to about 0.5. Out of sight the tile is
    // back at 0 within 0.1 seconds, and the next fade starts from there.
    EXPECT_NEAR(alphaAt(0, 0.5f), 0.5f, 0.1f);
    EXPECT_EQ(alphaAt(900, 0.1f), 0);
    EXPECT_EQ(alphaAt(0, 1.2f), 1);

    std::pair<int, bool> asked;
    tile->OnBuySkinViewButtonClick.Add([&](int id, bool isGirl) { asked = {id, isGirl}; });
    ASSERT_TRUE(Screen::Tap("Tile/Buy"));
    // The event names the skin given to Init: number 2 of the girls' list.
    EXPECT_EQ(asked, std::pair(2, true));
}

TEST_F(LooseViewsTest, AComicPastThePanelsEndsOnceAndIsGone) {
    for (const bool skips : {false, true}) {
        const auto comic = Make<ComicsController>(R"({"components": [{"type": "RectTransform"},
            {"type": "ComicsController", "skipButton": "Skip", "skipButtonImage": "Skip", "skipButtonText": "Skip/Label",
             "nextButton": "Next", "comicsAnimator": "Story", "comicsPlaybackTimeStamps": [0, 0.5, 1]}],
          "children": [{"name": "Story", "template": "UI/Comics/Story"}, {"name": "Next", "template": "UI/Widgets/Button"},
            {"name": "Skip", "template": "UI/Widgets/Button"}]})");
        // The events append to one text, so an ending told twice would read "watchedwatched" and
        // fail, as would a skip that also counts as watched.
        std::string told;
        comic->ComicsWatched.Add([&] { told += "watched"; });
        comic->ComicsSkiped.Add([&] { told += "skipped"; });
        // The comic is still running after 19 seconds, or the skip would come too late, and it
        // ends by itself within the 2 seconds that follow.
        Screen::Wait(19);
        if (skips) Screen::Tap("Skip");
        Screen::Wait(2);
        EXPECT_EQ(told, skips ? "skipped" : "watched");
        // The reference turns false once the comic's object is destroyed.
        EXPECT_FALSE(comic);
    }
}

}  // namespace Vantor::Cubora
