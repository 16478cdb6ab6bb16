#include "network/transport/GameDataRecord.h"
#include "network/transport/ObjectWriter.h"
#include "shared/SurvivesDamage.h"
#include "shared/coding/ByteWriter.h"
#include "shared/util/EnumNames.h"
#include "transport/Samples.h"

using namespace Vantor::Cubora;

namespace {

std::unique_ptr<RelayMessageEvent> Read(const Bytes& payload) {
    const auto number = ByteReader(payload).Int64();
    auto event = NewRelayEvent(number);
    if (!event) throw std::runtime_error("No event");
    event->Deserialize(9, payload);
    return event;
}

}  // namespace

TEST(Events, HaveTheAgreedBytes) {
    std::set<int64_t> kinds;
    for (const auto& [name, event, payload] : EventSamples()) {
        EXPECT_EQ(ToHex(event->Serialize()), ToHex(payload)) << name;
        const auto read = Read(payload);
        EXPECT_EQ(read->RaisedBy, 9) << name;
        EXPECT_EQ(ToHex(read->Serialize()), ToHex(payload)) << name;
        kinds.insert(event->EventTypeId);
    }
    EXPECT_EQ(kinds.size(), 21u);
    EXPECT_FALSE(NewRelayEvent(0) || NewRelayEvent(22));
}

TEST(Events, PlayerSettingsHaveTheAgreedBytes) {
    const auto [settings, record] = PlayerSettingsSample();
    EXPECT_EQ(ToHex(settings.Serialize()), ToHex(record));
    EXPECT_EQ(PlayerInitialSetting::Deserialize(record), settings);
}

// Another writer may name his classes as he likes, order the members otherwise, have more of them, refer to a text that
// came before, and leave out what he hasn't got.
TEST(Events, GameDataGoesByTheNamesOfItsMembers) {
    using Writer = ObjectWriter;
    Writer writer;
    writer.Object(Writer::RootId, "Other.Event",
                  {{"Difficulty", Writer::Int32},
                   {"Extra", Writer::Text},
                   {"More", {ObjectFormat::Kind::Class, "Other.Thing"}},
                   {"Again", Writer::Text},
                   {"FurnitureIcons", {ObjectFormat::Kind::Object}},
                   {"Data", Writer::Bytes}});
    writer.Value(2);
    writer.TextValue("text");
    writer.Object(writer.NewValueId(), "Other.Thing", {{"Data", Writer::Boolean}});
    writer.Value(true);
    writer.Reference(3);
    writer.Nulls(1);
    writer.Reference(9);
    writer.ByteList(9, Bytes{5, 6});
    GameDataEvent event;
    ReadGameDataRecord(writer.Finish(), event);
    EXPECT_EQ(event.Difficulty, LevelDifficulty::Normal);
    EXPECT_EQ(event.Data, (Bytes{5, 6}));
    EXPECT_TRUE(event.FurnitureIcons.empty());
}

TEST(Events, GameDataIsRefusedWhenItsListsDiffer) {
    GameDataEvent sent, received;
    sent.FurnitureInfo = {std::nullopt, std::nullopt};
    sent.FurnitureBlockData = {{}, {}};
    sent.FurnitureIcons = {{}};
    EXPECT_THROW(ReadGameDataRecord(WriteGameDataRecord(sent), received), FormatError);
}

// Peers that know no dimension end before it, or with spare zeros.
TEST(Events, WithoutADimensionAreOfTheNormalWorld) {
    for (const auto& sample : EventSamples()) {
        if (sample.Name != "WorldChange" && sample.Name != "UpdateTileEntity") continue;
        for (size_t zeros : {0, 3, 4, 9}) {
            Bytes payload(sample.Payload.begin(), sample.Payload.end() - 4);
            payload.resize(payload.size() + zeros);
            const auto read = Read(payload);
            const auto* change = dynamic_cast<const WorldChangeEvent*>(read.get());
            EXPECT_EQ(change ? change->Dimension : dynamic_cast<const UpdateTileEntityEvent&>(*read).Dimension,
                      DimensionType::Upper)
                << sample.Name << zeros;
        }
    }
}

// A long one takes less memory than itself before it is refused.
TEST(Events, ClaimNoMoreStakesThanFollow) {
    constexpr int32_t Claimed = 100'000, BytesEach = 40;
    WorldChangeEvent change;
    change.Data.resize(1);
    change.Origins.resize(1);
    ByteWriter payload;
    payload.Bytes(change.Serialize()).Int32(Claimed).Bytes(Bytes(size_t(Claimed) * BytesEach));
    const size_t before = allocated;
    EXPECT_ANY_THROW(change.Deserialize(9, payload.Written()));
    EXPECT_LT(allocated - before, payload.Written().size());
}

TEST(Events, ItemsComeWithoutEndlessNamesAndEnchantments) {
    UpdateTileEntityEvent event;
    for (const EnchantmentType kind : ValuesOf<EnchantmentType>())
        event.Item.Enchantments.push_back({.Level = 1, .EnchantmentType = kind});
    for (int letter = 0; letter < 40; letter++) event.Item.ItemName += "ก";
    const ItemData honest = event.Item;
    event.Deserialize(9, event.Serialize());
    EXPECT_TRUE(SameForOthers(event.Item, honest));
    event.Item.Enchantments.resize(350'000);
    event.Item.ItemName = std::string(5000, 'x');
    event.Deserialize(9, event.Serialize());
    EXPECT_LT(event.Item.Enchantments.size(), 100u);
    EXPECT_EQ(event.Item.ItemName, "");
}

TEST(Events, SurviveDamage) {
    for (const auto& sample : EventSamples()) Read(sample.Payload);  // names of enumerations are made once
    for (const auto& [name, event, payload] : EventSamples())
        SurvivesDamage({name, [](const Bytes& bytes) { Read(bytes); }, {payload}});
    SurvivesDamage({"Settings",
                    [](const Bytes& bytes) { PlayerInitialSetting::Deserialize(bytes); },
                    {PlayerSettingsSample().Record}});
    PlayerState state;
    SurvivesDamage({"State",
                    [&](const Bytes& bytes) {
                        ByteReader reader(bytes);
                        state.Read(reader);
                    },
                    {FilledPlayerStateBytes()}});
}
