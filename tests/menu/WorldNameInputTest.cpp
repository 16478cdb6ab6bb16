/*
 * Types names into the widget, presses its save button and compares what the widget then holds:
 * the tidied name or, in its place, the reason for refusing it.
 */
#include "ui/menu/worlds/WorldNameInput.h"

#include "frame/texts/Localized.h"
#include "menu/MenuTest.h"

namespace Vantor::Cubora {

using WorldNameInputTest = MenuTest;

TEST_F(WorldNameInputTest, TidiesANameOrShowsWhyItIsRefused) {
    auto block = Engine::Instantiate(*Engine::Assets::LoadTemplate("UI/Menu/Widgets/WorldNameInput"),
                                     &UIManager::Instance().ActivePanel()->GetTransform());
    WorldNameInput& input = *block->GetComponent<WorldNameInput>();
    input.Init("Old", true);
    int saves = 0;
    input.SaveButtonPressed.Add(&input, [&] { saves++; });

    const std::string refusal = Localized(UIElement::WorldNameErrorEngine);
    // Spaces at the ends and emoji are dropped, and sixty letters are cut to fifty. A dot or an
    // empty name is refused.
    const std::pair<std::string, std::string> Names[] = {{"  Fort 🙂Knot ", "Fort Knot"},
                                                         {std::string(60, 'a'), std::string(50, 'a')},
                                                         {"a.b", refusal},
                                                         {"", refusal}};
    for (const auto& [typed, shown] : Names) {
        ASSERT_TRUE(Screen::Type("NameField", typed));
        ASSERT_TRUE(Screen::Tap("SaveButton"));
        EXPECT_EQ(input.Value(), shown);
    }
    // Each press raises the event, for the two refused names as well, so a listener must not take
    // it for approval.
    EXPECT_EQ(saves, 4);

    input.Init("Fixed", false);
    // Typing is only tried once the button is found hidden, and must then fail too.
    EXPECT_FALSE(Screen::Shows("SaveButton") || Screen::Type("NameField", "other"));
}

}  // namespace Vantor::Cubora
