/*
 * Turns web pages that draw a structure layer by layer into blueprints, and checks the result.
 * Page writes such a page and its script of layers, and Hut fills one with a small house. The
 * tests store both as files or serve them from a local server, run the convert-blueprint command
 * on them, and look at its exit code and at the blueprints saved. The last test goes straight to
 * the map from block names to block data, for different compass directions.
 */
#include "tools/converter/BlueprintsConverter.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "ToolTest.h"
#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintHelper.h"
#include "blueprints/CellBox.h"
#include "common/DirectionExtension.h"
#include "common/Vector3Extension.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "support/StandInServer.h"
#include "tileentities/Bed.h"
#include "tileentities/Door.h"
#include "tools/commands/ToolCommands.h"
#include "tools/converter/StringToBlockMap.h"

namespace Vantor::Cubora {

namespace {

// Draws a structure as such pages do: 20 pixels a block, each layer from its first line down.
class Page {
public:
    // The characters stand for blocks; blanks stay empty.
    void AddLayer(const std::vector<std::string>& lines) {
        std::string elements;
        for (size_t y = 0; y < lines.size(); y++)
            for (size_t x = 0; x < lines[y].size(); x++)
                if (lines[y][x] != ' ')
                    elements += fmt::format(R"({}{{"x": {}, "y": {}, "h": "{}"}})", elements.empty() ? "" : ", ",
                                            30 + 20 * x, 10 + 20 * y, Legend.at(lines[y][x]));
        // Layers are numbered from 1, bottom first, and a comma goes before each but the first.
        _layers += fmt::format("{}\"{}\": [{}]", _count ? ", " : "", _count + 1, elements);
        _count++;
    }
    std::string LayerMap() const { return "var LayerMap = {" + _layers + "};"; }
    // The letter tells on which side of the page north lies: N is the top, E the right.
    static std::string Html(const std::string& layerMap, char north = 'N') {
        return fmt::format("<html>\n<script src=\"{}\"></script>\n  <span id=\"north\" class=\"pull-left\">{}</span>",
                           layerMap, north);
    }

    // The names differ in case, separators and brackets, so they can be matched only by their
    // words.
    std::map<char, std::string> Legend = {
        {'#', "Cobblestone"},
        {'_', "Oak Wood Plank"},
        {'g', "Glass Pane"},
        {'d', "Oak Door (Facing North, Closed, Lower)"},
        {'D', "Oak Door (Hinge Left, Unpowered, Upper"},
        {'f', "Oak Fence"},
        {'r', "Rail (straight; east and west)"},
        {'^', "Oak Wood Stairs (North, Normal)"},
        {'v', "Oak Wood Stairs (South, Normal)"},
        {'<', "Oak Wood Stairs (West, Normal)"},
        {'>', "Oak Wood Stairs (East, Normal)"},
        {'t', "Torch (Facing South)"},
        {'l', "Lever (On Block Side Facing South, Not Active)"},
        {'H', "Ladder (facing south)"},
        {'s', "Wall Sign, south"},
        {'?', "Perpetual Motion Machine"},
    };

private:
    std::string _layers;
    int _count = 0;
};

// Its door and a torch beside it look south.
Page Hut() {
    // Characters run along x, lines along z and layers upwards. The first layer is the largest
    // with 8 lines of 11, and there are six layers, hence the size of 11, 6, 8 that the test
    // expects. Later layers may have fewer lines; what they leave out is empty.
    Page hut;
    hut.AddLayer({"###########", "###########", "###########", "###########", "###########", "###########",
                  "###########", "###########"});
    hut.AddLayer({"           ", " #######  f", " #     #  f", " #     #  f", " #     #  f", " ###d### ff",
                  "rrrrrrrrr  ", "r       r  "});
    // The upper half of the door is in the same column and line as the lower half in the layer
    // before. Torch, ladder, lever and sign are one line south of the wall they hang on.
    hut.AddLayer(
        {"           ", " #######   ", " g     g   ", " g     g   ", " #     #   ", " ###D###   ", "  tH  l s  "});
    hut.AddLayer(
        {"vvvvvvvvv  ", ">_______<  ", ">       <  ", ">       <  ", ">       <  ", ">_______<  ", "^^^^^^^^^  "});
    hut.AddLayer({"           ", " vvvvvvv   ", " >     <   ", " >     <   ", " >     <   ", " ^^^^^^^   "});
    hut.AddLayer({"           ", "           ", "  vvvvv    ", "  >___<    ", "  ^^^^^    "});
    return hut;
}

}  // namespace

class BlueprintsConverterTest : public ToolTest {
protected:
    // Returns the command's exit code, 0 for success and 1 for failure. The source may be a page,
    // a folder of pages or a web address.
    static int Convert(const std::string& source) { return ToolCommands::Run({"convert-blueprint", source}); }
    // Folders by name.
    static std::map<std::string, std::string> Saved() { return BlueprintHelper::GetBlueprintsPathes(false); }
};

TEST_F(BlueprintsConverterTest, AHutLooksAsIfBuiltByHand) {
    WriteFile("LayerMap_7.js", Hut().LayerMap());
    ASSERT_EQ(Convert(WriteFile("Hut - Small houses.html", Page::Html("LayerMap_7.js"))), 0);
    ASSERT_EQ(Saved().size(), 1u);
    const auto hut = std::make_shared<Blueprint>(Saved().begin()->second, Blueprint::Reading{});
    // The name is the part of the file name before " - ".
    EXPECT_EQ(hut->Name(), "Hut");
    EXPECT_EQ(hut->Size, Vector3i(11, 6, 8));

    PlayNewWorld(GameType::Creative);
    // The lambda holds the blueprint by shared pointer until the scheduled build has run, and the
    // ticks after it give it time to. It is built one block down, so the cobblestone layer takes
    // the place of the ground.
    Schedule([hut] { hut->Copy()->Build(At(0, -1, 0), true, BlueprintRotation::Degree0); }, Priority::High);
    Ticks(4);
    Look(Utils::ToV3(At(4, 1, -5)), Utils::ToV3(At(4, 1, 5)), "page 1 front");
    Look(Utils::ToV3(At(15, 9, -4)), Utils::ToV3(At(5, 1, 4)), "page 2 side");
    Look(Utils::ToV3(At(-4, 8, 12)), Utils::ToV3(At(5, 1, 4)), "page 3 back");
}

TEST_F(BlueprintsConverterTest, APageThatIsNotWholeGivesNoBlueprint) {
    // Each call writes both files anew, so no case sees what an earlier one left behind.
    const auto convert = [](const std::string& layerMap, const std::string& page = Page::Html("LayerMap_7.js")) {
        WriteFile("LayerMap_7.js", layerMap);
        return Convert(WriteFile("hut.html", page));
    };
    const std::string layers = Hut().LayerMap();
    // In turn: nothing at all, a text that ends right after the equals sign, one cut off within
    // the first layer, a map without layers, and a layer without blocks.
    for (const std::string& damaged : {std::string(), layers.substr(0, 14), layers.substr(0, 3000),
                                       std::string("var LayerMap = {};"), std::string("var LayerMap = {\"1\": []};")})
        EXPECT_EQ(convert(damaged), 1) << damaged.substr(0, 40);
    // Layers and places that no structure has.
    EXPECT_EQ(convert(R"(var LayerMap = {"1": [{"x": 1, "y": 1, "h": "Dirt"}], "3": []})"), 1);
    // The last x is far from the other two, so a size taken from the smallest to the largest would
    // be enormous. Such a page must be refused.
    EXPECT_EQ(convert(R"(var LayerMap = {"1": [{"x": 0, "y": 1, "h": "Dirt"}, {"x": 1, "y": 1, "h": "Dirt"},
                                               {"x": 2000000000, "y": 1, "h": "Dirt"}]})"),
              1);
    // A page must name exactly one file of layers and have a compass: these name none, name two,
    // or lack the compass.
    for (const char* page : {"<html></html>", "\"LayerMap_7.js\"\n\"LayerMap_8.js\"", "\"LayerMap_7.js\"\n no compass"})
        EXPECT_EQ(convert(layers, page), 1) << page;
    // The layers are whole here, but the path climbs out of the page's folder, and that alone must
    // be refused.
    EXPECT_EQ(convert(layers, Page::Html("../cache/LayerMap_7.js")), 1);
    EXPECT_EQ(convert(layers, Page::Html("LayerMap_7.js", 'X')), 1);
    EXPECT_TRUE(Saved().empty());
    // The same layers with a proper page convert, so the failures above came from the damage and
    // not from the hut.
    EXPECT_EQ(convert(layers), 0);
}

TEST_F(BlueprintsConverterTest, PagesComeFromTheWebAndFromFolders) {
    StandInServer server;
    // The page names its layers by a path from the server's root, not from its own folder.
    server.Route("GET", "/houses/hut/view",
                 [](const auto&) { return StandInServer::Reply{Page::Html("/js/LayerMap_7.js")}; });
    server.Route("GET", "/js/LayerMap_7.js", [](const auto&) { return StandInServer::Reply{Hut().LayerMap()}; });
    EXPECT_EQ(Convert(server.Url() + "/houses/hut/view"), 0);
    EXPECT_EQ(Convert(server.Url() + "/houses/shed/view"), 1);

    const std::string folder = PathHelper::ApplicationTemporaryCachePath() + "/pages";
    std::filesystem::create_directory(folder);
    WriteFile("pages/LayerMap_7.js", Hut().LayerMap());
    EXPECT_EQ(Convert(folder), 1);  // no page yet
    WriteFile("pages/a.html", Page::Html("LayerMap_8.js"));
    WriteFile("pages/b.html", Page::Html("LayerMap_7.js"));
    // Page a names layers that aren't there, which gives one error and exit code 1, yet page b is
    // still converted.
    ExpectErrors(1);
    EXPECT_EQ(Convert(folder), 1);  // one is missing its layers
    std::vector<std::string> names;
    for (const auto& [id, path] : Saved()) names.push_back(Blueprint(path, {}).Name());
    // The page from the web is called "hut" after the part of its address before "view". The order
    // is left open because it follows the folder names.
    EXPECT_THAT(names, testing::UnorderedElementsAre("hut", "b"));
}

// Words may come in any order and with extra blanks. A bed's name tells where its head is while
// the stored face is the opposite: head South gives face North, for both halves.
TEST(StringToBlockMapTest, FindsBlocksByTheirWords) {
    using enum ItemId;
    const StringToBlockMap names(CompassController('N'));
    for (const char* name : {"red carpet", "Carpet Red", "Red  Carpet"})
        EXPECT_EQ(names.Block(name), BlockData({.ItemId = Carpet, .DecorId = 14, .Height = 1})) << name;
    EXPECT_EQ(names.Block("Stone Slab"), BlockData({.ItemId = Stone_Slab, .Height = 7}));
    EXPECT_EQ(names.Block(" Bedrock "), BlockData(Bedrock));
    // A name that can't be matched must throw rather than end up as some other block.
    for (const char* name : {"", "  ", "Observer", "Apple", "bedrock", "-1", "Stone Brick Stairs (East, Normal)"})
        EXPECT_ANY_THROW(names.Block(name)) << name;

    const BlockData sign = names.Block("Standing Sign (East)");
    EXPECT_EQ(sign.FaceDirection(), Direction::East);
    EXPECT_EQ(sign.AdditionalData(), 4);
    // With north at the bottom the page is turned by half, so its east is west in the world.
    EXPECT_EQ(StringToBlockMap(CompassController('S')).Block("Standing Sign (East)").FaceDirection(), Direction::West);
    // North is on the right of the page, so east is below; the torch hangs on what is above.
    EXPECT_EQ(StringToBlockMap(CompassController('E')).Block("Torch (Facing East)").OverlayDirection(),
              Direction::North);
    // Only the four horizontal directions can be a compass.
    EXPECT_ANY_THROW(CompassController{Direction::Up});

    // As if placed by a player who stands to the south.
    for (const char* front : {"Chest (South)", "Furnace (Facing South)", "Piston (Facing south, Not Extended)"})
        EXPECT_EQ(names.Block(front).FaceDirection(), Direction::South) << front;
    // Both halves of a bed look to its foot.
    for (Direction head : {Direction::South, Direction::East, Direction::North, Direction::West})
        for (const auto& [half, decor] : {std::pair{"Foot", Bed::Foot}, {"Head", Bed::Head}})
            EXPECT_EQ(names.Block(fmt::format("Bed ({}, Empty, {} of the bed)", ToString(head), half)),
                      BlockData({.ItemId = ItemId::Bed, .DecorId = decor, .Height = 11, .Face = Anti(head)}));
}

}  // namespace Vantor::Cubora
