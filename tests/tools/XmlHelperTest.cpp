#include "tools/checks/XmlHelper.h"

#include <fstream>

#include "shared/types/ItemId.h"
#include "shared/util/Errors.h"
#include "support/EngineTest.h"

namespace Vantor::Cubora {

using namespace Orbweave;

namespace {

struct Liquid {
    Vector3i Position;
    ItemId Kind = ItemId::Air;
    uint8_t Height = 9;
    float Speed = 0;
    bool Falls = false;
    void Fields(const XmlElement& fields) {
        fields("Position", Position)("Kind", Kind)("Height", Height)("Speed", Speed)("Falls", Falls);
    }
};

struct Lake {
    std::string Name;
    std::vector<Liquid> Liquids;
    void Fields(const XmlElement& fields) { fields("Name", Name)("Liquids", Liquids); }
};

struct OwnAssets {
    OwnAssets() {
        std::filesystem::create_directories(Folder / "levels");
        std::ofstream(Folder / "levels/lake.xml") << R"(<?xml version="1.0" encoding="utf-8"?>
            <Lake unknown="1"><Name>Salt &amp; é</Name><Unknown/>
              <Liquids>
                <Liquid><Position><x>1</x><y> -2 </y><z>3</z></Position><Kind>Flowing_Water</Kind>
                        <Height>15</Height><Speed>0.5</Speed><Falls>true</Falls></Liquid>
                <Liquid/>
              </Liquids>
            </Lake>)";
    }
    ~OwnAssets() { std::filesystem::remove_all(Folder); }
    const std::filesystem::path Folder = testing::TempDir() + "ironholm-xml-" + std::to_string(getpid());
};

struct XmlResources : OwnAssets, EngineTest {
    XmlResources() : EngineTest({.assets = Folder}) {}
};

}  // namespace

TEST_F(XmlResources, BecomeRecords) {
    const auto lake = XmlHelper::LoadXmlData<Lake>("levels/lake.xml");
    EXPECT_EQ(lake.Name, "Salt & é");
    ASSERT_EQ(lake.Liquids.size(), 2u);
    const Liquid& first = lake.Liquids[0];
    EXPECT_EQ(std::tuple(first.Position, first.Kind, first.Height, first.Speed, first.Falls),
              std::tuple(Vector3i(1, -2, 3), ItemId::Flowing_Water, 15, 0.5f, true));
    EXPECT_EQ(lake.Liquids[1].Height, 9);
    EXPECT_EQ(XmlHelper::LoadXmlData<Lake>("levels/lake").Name, lake.Name);
    EXPECT_THROW(XmlHelper::LoadXmlData<Lake>("levels/sea.xml"), std::runtime_error);
}

TEST(Xml, RefusesWhatIsNoRecord) {
    std::string deep;
    for (int i = 0; i < 100; i++) deep = "<a>" + deep + "</a>";
    for (const char* document : {"", "<a>", "<a></b>", deep.c_str(), "<a><Height>256</Height></a>",
                                 "<a><Speed>1x</Speed></a>", "<a><Kind>Tea</Kind></a>", "<a><Falls>yes</Falls></a>"}) {
        Liquid liquid;
        EXPECT_THROW(XmlElement::Parse(document).Read(liquid), FormatError) << document;
    }
}

}  // namespace Vantor::Cubora
