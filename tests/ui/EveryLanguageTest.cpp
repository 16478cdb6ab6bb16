/*
 * Opens panel after panel in the available languages and at two window widths, and reports labels
 * whose letters are cut off, too small, split within a word or outside their place. The tests go
 * from InEveryLanguage through Visit, Look or CheckRoom down to CheckLabel, which asks FaultOf and
 * adds a failure with path, language and text. Reports are remembered for the length of a test, so
 * the same one fails it once. A panel opened with Show is left with Hide before the next is
 * opened. With a picture folder set, visited panels are photographed too.
 */
#include <fmt/format.h>

#include <set>

#include "engine/resources/Assets.h"
#include "engine/text/BrokenWords.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "frame/texts/LocalizationController.h"
#include "frame/texts/Localized.h"
#include "quests/Quest.h"
#include "quests/QuestSet.h"
#include "shared/util/EnumNames.h"
#include "support/EveryPanel.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/localization/ButtonLocalization.h"
#include "ui/quests/QuestPanelOptions.h"
#include "ui/wiki/Wiki.h"

namespace Vantor::Cubora {
namespace {

using Engine::SceneObject;

// Some pages hide by their canvas.
bool IsDrawn(const Engine::Component& part) {
    // One disabled canvas on the object or anywhere above it is enough. The objects below such a
    // canvas can still be active, so a search for active children finds them.
    for (const SceneObject* each = &part.GetObject(); each; each = each->ParentObject()) {
        if (const auto canvas = each->GetComponent<Engine::Canvas>(); canvas && !canvas->Enabled()) return false;
    }
    return true;
}

// --- What can be wrong with a label

constexpr float SmallestLetters = 17;

// Where its letters are, without the blank above and below its lines.
Engine::Rect LettersOnScreen(const Engine::Text& label) {
    const Engine::TextLayout& layout = label.Arranged();
    const Engine::RectTransform& place = *label.GetComponent<Engine::RectTransform>();
    // The first rectangle is in the label's own units, the second on the screen, and their widths
    // give the scale. The lower bound of 1 avoids dividing by zero for a label without width.
    const Engine::Rect own = place.GetRect(), screen = place.ScreenRect();
    const float scale = screen.width / std::max(own.width, 1.f), blank = layout.FontSize() / 4;
    // Lines may start at different places, as when centred, so the leftmost one counts. There must
    // be at least one line, for the minimum of an empty range is undefined.
    const float left = std::ranges::min(layout.Lines(), {}, &Engine::TextLayout::Line::left).left;
    // Heights count upwards and the text hangs down from Origin, so its foot is Origin less its
    // height. With letters of size 20 the blank is 5: a layout 48 high counts as 38, starting 5
    // above its foot.
    return {screen.x + left * scale, screen.y + (label.Origin().y - layout.Size().y + blank - own.y) * scale,
            layout.Size().x * scale, (layout.Size().y - 2 * blank) * scale};
}

bool Encloses(const Engine::Rect& outer, const Engine::Rect& inner) {
    // Forgives one unit on each side: with an outer edge at 10, letters from 9.2 pass and letters
    // from 8.9 don't.
    constexpr float Slack = 1;
    return inner.x >= outer.x - Slack && inner.XMax() <= outer.XMax() + Slack && inner.y >= outer.y - Slack &&
           inner.YMax() <= outer.YMax() + Slack;
}

// The nearest frame that it stands on. What scrolls may be anywhere.
bool StaysInItsFrame(const Engine::Text& label) {
    const Engine::Rect letters = LettersOnScreen(label);
    // Climbs from the parent and lets the first sliced image that overlaps the letters decide.
    // Images that don't touch them are passed over. A mask ends the search before its own image is
    // looked at, and a label without any frame passes.
    for (const SceneObject* above = label.GetObject().ParentObject(); above; above = above->ParentObject()) {
        if (above->GetComponent<Engine::Mask>()) break;
        const auto image = above->GetComponent<Engine::Image>();
        if (!image || image->GetKind() != Engine::Image::Kind::Sliced) continue;
        const Engine::Rect frame = above->GetComponent<Engine::RectTransform>()->ScreenRect();
        if (frame.Overlaps(letters)) return Encloses(frame, letters);
    }
    return true;
}

// Gives the first fault that applies, or nullptr for a good label, so the order decides which one
// is reported.
const char* FaultOf(const Engine::Text& label) {
    const Engine::TextLayout& layout = label.Arranged();
    // An ellipsis that the label's own text doesn't end with was put there by the layout.
    if (layout.Text().text.ends_with(u'…') && !label.GetText().ends_with("…")) return "is cut off";
    // A label set to 30 may shrink to 17, while one set to 14 on purpose is held to its own 14.
    if (layout.FontSize() < std::min(SmallestLetters, label.FontSize())) return "is too small";
    if (Engine::BreaksAWord(layout)) return "breaks a word";
    if (!Encloses(label.GetComponent<Engine::RectTransform>()->ScreenRect(), LettersOnScreen(label)))
        return "lacks room";
    return StaysInItsFrame(label) ? nullptr : "runs over its frame";
}

// Latin words in a Chinese panel had no key, or have missed the change of language.
bool HasEnglishWords(std::string text) {
    // These stay in Latin letters in Chinese too, so they are taken out before letters are
    // counted.
    for (const char* name :
         {"Ironholm", "IRONHOLM", "Honey Hills", "HONEY HILLS", "Test", "TNT", "FPS", "Esc", "Shift"})
        text = ReplaceAll(text, name, "");
    if (text.starts_with('[') || text.find('/') != std::string::npos) return false;  // the build; commands
    int letters = 0;
    // Looks for three letters in a row: "OK" passes, "Map" doesn't. In the C locale the bytes of
    // Chinese characters aren't letters and set the count back to 0. Reading them as unsigned
    // keeps them in the range that isalpha accepts.
    return std::ranges::any_of(text, [&](uint8_t c) { return (letters = std::isalpha(c) ? letters + 1 : 0) == 3; });
}

// PANEL=ChestPanel picks one kind, TONGUE=Thai one language.
class EveryLanguageTest : public PlayTest {
protected:
    explicit EveryLanguageTest(GameType type = GameType::Survival) : PlayTest(type, OptionsOfRun()) {}

    static Engine::Options OptionsOfRun() {
        return Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options();
    }
    static bool Wanted(const char* variable, const std::string& name) {
        // An unset variable wants everything. A set one must match the whole name, so Chest
        // doesn't pick ChestPanel.
        return !std::getenv(variable) || std::getenv(variable) == name;
    }
    static ILocalizationController& Texts() { return *Locator().LocalizationController(); }
    static UIManager& Panels() { return UIManager::Instance(); }

    void InEveryLanguage(const std::function<void()>& look) {
        Ticks(30);  // the loading screen goes
        for (SystemLanguage language : LocalizationController::AvailableLanguages) {
            if (!Wanted("TONGUE", ToString(language))) continue;
            Texts().ChangeLanguage(language);
            look();
        }
    }

    void CheckLabel(const Engine::Text& label) {
        // Turning empty labels away also keeps FaultOf from measuring a text without lines.
        if (label.GetText().empty() || !label.Running()) return;
        // Labels inside an empty field, such as a hint to type something, are still checked.
        const auto field = label.GetObject().GetComponentInParent<Engine::TextField>();
        if (field && !field->GetText().empty()) return;  // it scrolls
        std::string path;
        // Stops before the topmost object, whose name is therefore missing from the path.
        for (const SceneObject* each = &label.GetObject(); each->ParentObject(); each = each->ParentObject())
            path = "/" + each->Name() + path;
        const char* fault = FaultOf(label);
        // Comes after the check of the layout and replaces its result, so a label with both faults
        // is reported as English.
        if (Texts().SystemLanguage() == SystemLanguage::ChineseSimplified && HasEnglishWords(label.GetText()) &&
            path.find("LanguagePanel") == std::string::npos)
            fault = "is English";
        if (!fault) return;
        const std::string report =
            fmt::format("{} {} in {}: {}", path, fault, ToString(Texts().SystemLanguage()), label.GetText());
        // The same label is met at both widths and again on each tab, and only the first insertion
        // of a report succeeds.
        if (_reported.insert(report).second) ADD_FAILURE() << report;
    }

    void CheckLabels(const SceneObject& root) {
        for (const auto& label : root.GetComponentsInChildren<Engine::Text>()) {
            if (IsDrawn(*label)) CheckLabel(*label);
        }
    }

    // Those that wait for their moment, one at a time.
    void CheckHiddenLabels(SceneObject& object) {
        // Branches without a localized label are skipped, with inactive ones counted in the
        // search.
        if (!object.GetComponentInChildren<ButtonLocalization>(true) || object.Name().starts_with("Debug")) return;
        const bool hidden = !object.ActiveSelf();
        object.SetActive(true);
        // Only what was hidden is checked here, since CheckLabels has seen the rest. Objects
        // further down that are still inactive wait until the recursion reaches them.
        for (const auto& key : hidden ? object.GetComponentsInChildren<ButtonLocalization>()
                                      : std::vector<Engine::Ref<ButtonLocalization>>())
            CheckLabel(*key->GetComponent<Engine::Text>());
        // Walks over a copy, so the loop stays valid if waking an object adds children to the
        // list.
        for (Engine::Transform* child : std::vector(object.GetTransform().Children()))
            CheckHiddenLabels(child->GetObject());
        // Restored only after the children, because nothing below an inactive object is active.
        object.SetActive(!hidden);
    }

    void AtBothShapes(const std::function<void()>& check) {
        // At a height of 720 these are the shapes 4:3 and 16:9. The wide one comes last, so the
        // picture in Look is taken at that width. The step of no time lets the new size take
        // effect before the check.
        for (int width : {960, 1280}) {
            Engine::Graphics::Resize(width, 720);
            Engine::Step(0);
            check();
        }
    }

    void Look(SceneObject& panel, const std::string& name) {
        AtBothShapes([&] { CheckLabels(panel); });
        if (Pictures::Folder()) Pictures::Take(name + "-" + ToString(Texts().SystemLanguage()));
    }

    static SceneObject& Show(PanelType type, PanelOptionsPtr options) {
        // The main panel is already open, so it isn't shown again and its options go unused.
        if (type != Panels().GetMainPanelType()) Panels().Show(type, std::move(options));
        if (Pictures::Folder()) Ticks(12);
        return Panels().GetPanel(type)->GetObject();
    }

    static void Hide(PanelType type) {
        // An inner panel is closed by itself first, then the main panel is brought back for the
        // next visit.
        if (Panel& panel = *Panels().GetPanel(type); panel.IsInnerPanel()) panel.Close(false);
        Panels().ReturnToMainPanel();
    }

    void Visit(const PanelCase& row) {
        if (!Wanted("PANEL", ToString(row.Type))) return;
        SceneObject& panel = Show(row.Type, row.Options());
        Look(panel, ToString(row.Type));
        // The list is taken once, but choosing a tab can change the panel, so each entry is tested
        // again before use. Tabs are known by the end of their name and may be toggles or buttons.
        for (const auto& tab : panel.GetComponentsInChildren<Engine::Selectable>()) {
            if (!tab || !tab->GetObject().Name().ends_with("Tab") || !IsDrawn(*tab)) continue;
            if (const auto toggle = tab->GetComponent<Engine::Toggle>()) toggle->SetOn(true);
            if (const auto button = tab->GetComponent<Engine::Button>()) button->clicked.Raise();
            Look(panel, ToString(row.Type) + "-" + tab->GetObject().Name());
        }
        // Follows the tabs, because it switches parts of the panel on and off.
        AtBothShapes([&] { CheckHiddenLabels(panel); });
        Hide(row.Type);
    }

    void VisitAll(PanelCase::Place place) {
        for (const PanelCase& row : EveryPanel()) {
            if (row.In == place) Visit(row);
        }
    }

    // A label that shows any of many texts has room for the longest.
    void CheckRoom(SceneObject& panel, const std::string& path, std::vector<std::string> texts) {
        // Sorts by bytes, which only comes near the width on screen, so the six longest are tried
        // rather than one. The minimum keeps a list of two from being filled up with empty texts.
        std::ranges::sort(texts, std::greater(), &std::string::size);
        texts.resize(std::min<size_t>(texts.size(), 6));
        Engine::Text& label = *Engine::Need(panel.GetTransform().Find(path)).GetComponent<Engine::Text>();
        AtBothShapes([&] {
            for (const std::string& text : texts) {
                label.SetText(text);
                CheckLabel(label);
            }
        });
    }

    // The type must have a row in EveryPanel, as the result of the search is dereferenced at once.
    static const PanelCase& RowOf(PanelType type) { return *std::ranges::find(EveryPanel(), type, &PanelCase::Type); }
    void CheckRoom(PanelType type, const std::string& path, std::vector<std::string> texts) {
        CheckRoom(Show(type, RowOf(type).Options()), path, std::move(texts));
        Hide(type);
    }

    // Picks keys by how their names begin, with case counting, hence both "CanNot" and "Cannot" in
    // the notices. The texts are in the language of the moment, so the call belongs inside
    // InEveryLanguage.
    static std::vector<std::string> TextsOfKeys(std::initializer_list<const char*> beginnings) {
        std::vector<std::string> texts;
        for (UIElement key : ValuesOf<UIElement>()) {
            if (std::ranges::any_of(beginnings, [&](const char* start) { return NameOf(key).starts_with(start); }))
                texts.push_back(Localized(key));
        }
        return texts;
    }

private:
    std::set<std::string> _reported;
};

TEST_F(EveryLanguageTest, TheMenu) {
    LeaveWorld();
    InEveryLanguage([&] { VisitAll(PanelCase::Place::Menu); });
}

TEST_F(EveryLanguageTest, ThePanelsOfAWorld) {
    Give(ItemId::Wooden_Planks, 24);
    InEveryLanguage([&] { VisitAll(PanelCase::Place::World); });
}

TEST_F(EveryLanguageTest, EveryQuest) {
    InEveryLanguage([&] {
        for (const auto& quest : QuestSet::GetAllQuests()) {
            constexpr PanelType Type = PanelType::QuestDescriptionPanel;
            Look(Show(Type, std::make_shared<QuestDescriptionPanelOptions>(quest)), "Quest");
            Hide(Type);
        }
    });
}

TEST_F(EveryLanguageTest, NoticesTipsAndItems) {
    InEveryLanguage([&] {
        const auto notices = TextsOfKeys({"CanNot", "Cannot", "Cant", "Save", "NotEnough", "Lock", "World", "Quest",
                                          "KeysAre", "RestsWhile", "Thrown"});
        CheckRoom(PanelType::PopUpNotificationPanel, "Banner/Card/Text", notices);
        CheckRoom(PanelType::DialogPanel, "Window/Message", notices);
        CheckRoom(PanelType::DeathPanel, "Message", TextsOfKeys({"Slain"}));
        CheckRoom(PanelType::DeathPanel, "KeepsThings", TextsOfKeys({"DeathKeeps"}));
        CheckRoom(PanelType::WikiPanel, "Window/Side/NothingFound", TextsOfKeys({"WikiNothing"}));
        CheckRoom(PanelType::ActionButtonPanel, "ActionButton/Label", TextsOfKeys({"UseMob", "UseVehicle"}));

        std::vector<std::string> names, descriptions, tips{Localized(UIElement::LoadingFirstTip)};
        for (const auto& item : Wiki::CategoryToItems(GameWikiItemsCategory::All)) {
            names.push_back(item->GetDescription());
            descriptions.push_back(Wiki::DescriptionOf(*item));
        }
        const ItemSet::Template pickaxe = ItemSet::GetItem(ItemId::Iron_Pickaxe, 0);
        // The search must find an item by its name in capitals too, in each language tried.
        EXPECT_EQ(Wiki::Search({pickaxe}, Capitals(pickaxe->GetDescription())).size(), 1u);
        CheckRoom(PanelType::WikiDescriptionPanel, "Window/Sign/Label", names);
        CheckRoom(PanelType::WikiDescriptionPanel, "Window/Description", descriptions);

        for (const Translations& tip :
             TextCollections::ParseTips(Engine::Assets::LoadText("Localization/tipscollection").value()))
            tips.push_back(tip.at(Texts().SystemLanguage()));
        // This panel is opened and closed by hand instead of through Show and Hide, so the
        // CheckRoom that takes an object is used.
        LoadingScreenPanel& loading = Panels().LoadingScreenPanel();
        loading.OpenBlocker();
        CheckRoom(loading.GetObject(), "Board/Hint", tips);
        loading.Close(false);
    });
}

TEST_F(EveryLanguageTest, WordsStayWholeAndFaultsAreSeen) {
    SceneObject& panel = Show(PanelType::DialogPanel, RowOf(PanelType::DialogPanel).Options());
    Engine::Text& label = *panel.GetTransform().Find("Window/Message")->GetComponent<Engine::Text>();
    // Sets the text first, because the width is a share of what that text would like to have. A
    // share of 0.9 leaves a tenth too little.
    const auto lay = [&](const std::string& text, float shareOfWidth, float height) {
        label.SetText(text);
        label.GetComponent<Engine::RectTransform>()->SetSize({label.PreferredSize().x * shareOfWidth, height});
        const char* fault = FaultOf(label);
        return std::string(fault ? fault : "");
    };
    EXPECT_EQ(lay("Zaubertisch", 0.9f, 200), "");
    EXPECT_EQ(label.Arranged().Lines().size(), 1u) << "it shrinks rather than breaks";
    // Korean may break at its blank: four syllables and the blank come before the second line,
    // which starts at 5.
    EXPECT_EQ(lay("마을에서 거래하기", 0.8f, 200), "");
    EXPECT_EQ(label.Arranged().Lines().at(1).start, 5);
    // Thai is written without blanks between words, so a break between two of them must not count
    // as a fault.
    EXPECT_EQ(lay("กินเนื้อหมูย่าง", 0.6f, 200), "");

    // From here on each case provokes one fault: too narrow even after shrinking, too low for the
    // wrapped lines, and a line that fits its own label but is wider than the window.
    EXPECT_EQ(lay("Zaubertisch", 0.3f, 200), "breaks a word");
    EXPECT_EQ(lay("one two six ten", 0.3f, 30), "lacks room");
    EXPECT_EQ(lay(std::string(200, 'i'), 1, 200), "runs over its frame");
}

TEST_F(EveryLanguageTest, TheCardsOfTheTutorial) {
    const auto lesson = Engine::Assets::LoadTemplate("UI/Tutorial/TutorialBasic");
    Engine::Transform& screen = Panels().GetPanel(PanelType::PlayerHUDPanel)->GetTransform();
    std::vector<Engine::Ref<SceneObject>> cards;
    for (const auto& key : lesson->GetComponentsInChildren<ButtonLocalization>(true)) {
        const SceneObject& card = *key->GetObject().ParentObject();
        // The card is the parent of a localized label. Labels named "Text" are passed over, and
        // the copies hang under the HUD panel to be laid out on a real screen.
        if (key->GetObject().Name() != "Text") cards.push_back(Engine::Instantiate(card, &screen));
    }
    // Without cards the loops below would check nothing and still pass.
    ASSERT_FALSE(cards.empty());
    // The cards are made once and stay through the changes of language, so their labels have to
    // follow each change.
    InEveryLanguage([&] {
        AtBothShapes([&] {
            for (const auto& card : cards) CheckLabels(*card);
        });
    });
}

// Runs the same checks in a creative world: only the game type differs, so PANEL, TONGUE and the
// picture folder work as before.
class EveryLanguageCreativeTest : public EveryLanguageTest {
protected:
    EveryLanguageCreativeTest() : EveryLanguageTest(GameType::Creative) {}
};

TEST_F(EveryLanguageCreativeTest, TheCatalogue) {
    InEveryLanguage([&] { Visit(RowOf(PanelType::InventoryPanel)); });
}

}  // namespace
}  // namespace Vantor::Cubora
