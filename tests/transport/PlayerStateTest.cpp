/*
 * Checks the bytes a player's state turns into and what it makes of bytes that arrive. Setting a
 * value marks a change and writing uses it up, so the order of the two decides what the next
 * record holds. The last tests carry a scene object's pose through NetworkTransform: StoreData and
 * Serialize on the owner's side, Deserialize and ExtractData on the other.
 */
#include <gmock/gmock.h>

#include "engine/core/SceneObject.h"
#include "shared/coding/ByteWriter.h"
#include "support/EngineTest.h"
#include "transport/Samples.h"

using namespace Vantor::Cubora;
using testing::ElementsAre;

namespace {

// Writing uses the changes up: a second call with nothing set in between gives NothingNew.
Bytes Written(PlayerState& state) {
    UdpPacket packet;
    state.Write(packet);
    return packet.Take();
}

template <class T>
Bytes Written(CompressedNetworkData<T>& value) {
    UdpPacket packet(1);
    value.Serialize(packet);
    return packet.Take();
}

const Bytes Unchanged = {0};
const Bytes NothingNew(30);

}  // namespace

TEST(PlayerState, TellsEachChangeOnce) {
    PlayerState state;
    EXPECT_EQ(Written(state), NothingNew);
    FillPlayerState(state);
    EXPECT_EQ(ToHex(Written(state)), ToHex(FilledPlayerStateBytes()));
    EXPECT_EQ(Written(state), NothingNew);
}

TEST(PlayerState, TellsListenersWhatCame) {
    PlayerState state;
    std::vector<std::string> heard;
    state.PlayerData.FoodLevel.OnValueUpdated.Add([&](int32_t food) { heard.push_back(std::to_string(food)); });
    state.PlayerData.HotbarIds.OnValueUpdated.Add([&](const std::vector<int>& places) {
        // Only the changed places are named, and their new values can already be read inside the
        // handler.
        EXPECT_THAT(places, ElementsAre(1, 3));
        heard.push_back(std::to_string(state.PlayerData.HotbarIds.GetValue(3)));
    });
    state.Nickname.OnValueUpdated.Add([&](const std::string& name) { heard.push_back(name); });
    state.CameraInverseMode.OnValueUpdated.Add([&](bool) { heard.push_back("unchanged"); });
    state.OnDig.OnRaised.Add([&] { heard.push_back("digs"); });
    state.OnAttack.OnRaised.Add([&] { heard.push_back("strikes"); });

    const Bytes bytes = FilledPlayerStateBytes();
    ByteReader reader(bytes);
    state.Read(reader);
    EXPECT_TRUE(reader.AtEnd());
    // They come in the order in which the record is read. Neither the unchanged camera mode nor
    // the digging, which didn't happen, is reported.
    EXPECT_THAT(heard, ElementsAre("300", "-1", "Ann", "strikes"));
    EXPECT_EQ(state.PlayerData.InventoryItems.GetValue(39).Enchantments.size(), 1u);
    EXPECT_EQ(state.PlayerData.Dimension.Value(), DimensionType::Nether);
}

// Other games' states end before the rest of the record, or have spare zeros there.
TEST(PlayerState, TheRestOfTheRecordMayBeMissing) {
    PlayerState state;
    state.Rest.SetValue({1, 2});
    // One byte short of an empty record, exactly an empty record, and one with 50 spare zeros:
    // what was set before has to survive each.
    for (const Bytes& bytes : {Bytes(29), Bytes(30), Bytes(80)}) {
        ByteReader reader(bytes);
        state.Read(reader);
        EXPECT_EQ(state.Rest.Value(), Bytes({1, 2}));
    }
}

TEST(PlayerState, TheRestOfTheRecordHasALimit) {
    // The sender writes even too much; it is the reader that refuses. Exactly MostBytes passes,
    // one byte more throws and leaves Rest empty.
    for (const size_t tooMuch : {0, 1}) {
        PlayerState sender, state;
        sender.Rest.SetValue(Bytes(LastNetworkData::MostBytes + tooMuch, 1));
        const Bytes bytes = Written(sender);
        ByteReader reader(bytes);
        if (tooMuch)
            EXPECT_ANY_THROW(state.Read(reader));
        else
            EXPECT_NO_THROW(state.Read(reader));
        EXPECT_EQ(state.Rest.Value().empty(), tooMuch > 0);
    }
}

// Cells there can't be counted.
TEST(PlayerState, NobodyStandsOutsideOfEveryWorld) {
    NetworkTransform player;
    const auto take = [&](float x) {
        const Bytes bytes = ByteWriter().Bool(true).Float(x).Float(70).Float(0).Float(90).Take();
        ByteReader reader(bytes);
        player.Deserialize(reader);
    };
    EXPECT_NO_THROW(take(-1e7f));
    // NaN compares false with every bound, so a check like x > limit would not be enough to stop
    // it.
    for (float far : {1e9f, -1e30f, std::numeric_limits<float>::quiet_NaN()}) EXPECT_THROW(take(far), FormatError);
}

// Somebody new is told all that isn't as it was in the beginning; and whoever was here before misses no change by that.
TEST(PlayerState, OfSomebodyNewIsWhole) {
    PlayerState state;
    FillPlayerState(state);
    Written(state);
    state.PlayerData.FoodLevel.SetValue(0);
    // Food was told as 300 and then set to 0 without a write, so the next record also has to carry
    // that change to those already here.
    state.MarkDataAsDirty();
    Bytes whole = FilledPlayerStateBytes();
    const Bytes pose = FromHex("01 00x16 01 00x16");  // also where it is still zero
    whole.erase(whole.begin(), whole.begin() + 2);
    whole.insert(whole.begin(), pose.begin(), pose.end());
    // 300 is 2C 01 in its two low bytes; clearing them makes the food 0 and leaves its flag set.
    whole[pose.size() + 14 + 5 + 3] = whole[pose.size() + 14 + 5 + 4] = 0;
    whole[whole.size() - 15 - 7] = 0;  // the blow isn't repeated
    EXPECT_EQ(ToHex(Written(state)), ToHex(whole));
}

TEST(PlayerState, SmallChangesStayAtHome) {
    CompressedNetworkData<float> health;
    health.SetValue(1);
    Written(health);
    // A difference of 0.005 is neither sent nor stored, while 0.02 is enough and takes a flag and
    // four bytes.
    health.SetValue(1.005f);
    EXPECT_EQ(Written(health), Unchanged);
    EXPECT_EQ(health.Value(), 1);
    health.SetValue(1.02f);
    EXPECT_EQ(Written(health).size(), 5u);

    CompressedNetworkData<ItemData> hand;
    ItemData sword;
    sword.Enchantments = {{1, EnchantmentType::Sharpness}, {1, EnchantmentType::Mending}};
    hand.SetValue(sword);
    Written(hand);
    sword.Durability = 0.005f;
    hand.SetValue(sword);
    EXPECT_EQ(Written(hand), Unchanged);
    std::swap(sword.Enchantments[0], sword.Enchantments[1]);
    hand.SetValue(sword);
    EXPECT_NE(Written(hand), Unchanged);

    CompressedNetworkArrayData<int32_t, 4> slots;
    EXPECT_THROW(slots.SetValue(4, 1), ArgumentError);
    EXPECT_THROW(slots.GetValue(-1), ArgumentError);
}

struct Pose : EngineTest {
    Engine::Transform& Thing = Engine::SceneObject::Create("Thing")->GetTransform();
    NetworkTransform Carried;

    size_t Size() {
        UdpPacket packet(1);
        Carried.Serialize(packet);
        return packet.Written().size();
    }
};

TEST_F(Pose, IsTakenFromTheOwnersObject) {
    Carried.SetTransform(&Thing, true);
    for (int i = 1; i < 10; ++i) {
        Thing.SetPosition({0.005f * static_cast<float>(i), 0, 0});
        Carried.StoreData();
    }
    // Nine stores end 0.045 from the start, which is still too little to tell; turning by one
    // degree is enough.
    EXPECT_EQ(Size(), 1u);
    Thing.SetEulerAngles({0, 1, 0});
    Carried.StoreData();
    EXPECT_EQ(Size(), 17u);
    EXPECT_EQ(Size(), 1u);
}

TEST_F(Pose, MovesTheOthersObject) {
    Carried.SetTransform(&Thing, false);
    const Bytes far = FromHex("01 00 00 C0 40 00x8 00 00 B4 42");  // 6 to the east, heading 90
    ByteReader reader(far);
    Carried.Deserialize(reader);
    Engine::Step(0.0625f);
    Carried.ExtractData();
    EXPECT_EQ(Thing.Position().x, 6) << "too far to walk";
    // A way of 6 was jumped, but one of 4 is walked: half of it gives 2 + 2 = 4. No Step lies
    // between, so the time passed is still 0.0625.
    Thing.SetPosition({2, 0, 0});
    Carried.ExtractData();
    EXPECT_FLOAT_EQ(Thing.Position().x, 4) << "half of the way in a sixteenth of a second";
    Engine::Step(0.25f);
    Carried.ExtractData();
    EXPECT_NEAR(Thing.EulerAngles().y, 90, 0.1f);
    Engine::Destroy(&Thing.GetObject());
    Engine::Step(0.1f);
    // There is nothing to compare here: it is enough that ExtractData gets by without the
    // destroyed object.
    Carried.ExtractData();
}
