#include "shared/SurvivesDamage.h"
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
