/*
 * Checks that a player comes back from the stored world as he left it, and that a damaged record
 * costs no more than the damaged part. Returning gives him a known state, changes the stored
 * record between two sessions, and compares the result after entering again. The last two tests
 * work without a new session: one cuts a written record short and reads it back, the other holds
 * the binary layout in place and reads the older tags.
 */
#include "SurvivalPlay.h"
#include "common/PathHelper.h"
#include "common/nbt/NbtTag.h"
#include "items/PotionSet.h"
#include "network/webapi/UserData.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "world/persistence/WorldRecord.h"

namespace Vantor::Cubora {

namespace {

struct Returning : SurvivalPlay {
    // ExpectEquipped compares these very values, so the two have to be changed together. The
    // stones go to slots 0 and 3 as separate stacks, and the sword is given last to be in the
    // hand.
    void Equip() {
        Player().Armor().EquipArmor(Give(ItemId::Iron_Helmet).get());
        Give(ItemId::Stone, 10);
        Player().Hotbar().SelectItem(3);
        Give(ItemId::Stone, 20);
        Player().Hotbar().SelectItem(5);
        Give(ItemId::Iron_Sword)->ItemProperties.SetDurability(17);
        Body().Effects()->AddPotion(PotionSet::GetPotion(PotionType::Swiftness, 0, false));
        Stats().SetHunger(12);
        Stats().SetHealth(13);
        Stats().SetTotalExperience(100);
        StandAt(At(20, 0, -7), 90);
    }
    void ExpectEquipped() {
        EXPECT_EQ(Player().CurrentPosWorld(), At(20, 0, -7));
        EXPECT_NEAR(Player().TrRotation().EulerAngles().y, 90, 0.1f);
        EXPECT_TRUE(Stats().Health() == 13 && Stats().Hunger() == 12 && Stats().TotalExperience() == 100);
        EXPECT_TRUE(Player().Armor().Helmet() && Stats().Armor() == 2);
        EXPECT_EQ(Body().Effects()->Potions().size(), 1u);
        ASSERT_EQ(Player().Backpack().GetItems().size(), 3u);
        EXPECT_EQ(Player().Hotbar().GetItemInSlot(0)->StackCount(), 10);
        EXPECT_EQ(Player().Hotbar().GetItemInSlot(3)->StackCount(), 20);
        EXPECT_EQ(Player().ItemInHand()->ItemProperties.Durability(), 17);
    }
    // Leaves, changes the stored player, and comes back.
    void ComeBackWith(const std::function<void(PlayerData&)>& change) {
        // Read before leaving, because the world is opened again by this number.
        const int id = Locator().GameData()->WorldData.WorldId;
        LeaveWorld();
        OpenWorld(id);
        change(*Locator().GameData()->GetPlayers().at(0));
        Locator().SaveManager()->SerializeWorld(*Locator().GameData());
        // Goes on as after a kill, so that no orderly leaving writes the old state over the
        // change.
        PlayAgainAfterAKill();
    }
    static std::filesystem::path Level() {
        const WorldData& world = Locator().GameData()->WorldData;
        return PathHelper::WorldFilePath("level", world.WorldName, world.WorldId);
    }
    static int FilesKeptAside() {
        // Counts the files with ".error" in their name beside the level, where a record that could
        // not be read cleanly is kept.
        int count = 0;
        for (const auto& file : std::filesystem::directory_iterator(Level().parent_path()))
            count += file.path().string().find(".error") != std::string::npos;
        return count;
    }
};

}  // namespace

TEST_F(Returning, EverythingIsAsItWasAlsoWithANewAccount) {
    Equip();
    ComeBackWith([](PlayerData& record) { record.PlayerId = ""; });  // as older versions saved it
    EXPECT_EQ(Player().PlayerId(), UserData::Instance().DeviceId());
    ExpectEquipped();
    // The account now has a different id, yet the record stored under the device's id has to be
    // taken for the same player.
    UserData::Instance().SetPlayerPublicKey("abcdef");
    PlayAgain();
    EXPECT_EQ(Player().PlayerId(), "abcdef");
    ExpectEquipped();
    EXPECT_EQ(FilesKeptAside(), 0);
}

TEST_F(Returning, AKillCostsTenSecondsAtMost) {
    Equip();
    // At 20 ticks a second this is just over ten seconds, so the world has been saved by itself
    // since Equip.
    Ticks(201);
    PlayAgainAfterAKill();
    ExpectEquipped();
}

TEST_F(Returning, HeartsFromAGoldenAppleAreNotRenewed) {
    Body().Effects()->AddPotion(PotionSet::GetPotion(PotionType::Absorption, 2, false, 2000, 2400));
    // Fewer hearts than the potion gave. Loading applies the effect again and must leave the 3 as
    // they are, while ending the effect takes them away.
    Stats().SetAbsorption(3);
    PlayAgain();
    EXPECT_EQ(Stats().Absorption(), 3);
    Body().Effects()->ResetPotionEffects(true);
    EXPECT_EQ(Stats().Absorption(), 0);
}

TEST_F(Returning, WhoFlewWhenTheWorldWasCreativeStandsOnTheGroundBelow) {
    // A platform in the air: whoever flew above it must land on top at y = 6, not on the ground
    // beneath.
    Put(At(20, 5, 0), BlockData(ItemId::Stone));
    for (auto [above, ground] : {std::pair(At(0, 40, 0), At()), {At(20, 30, 0), At(20, 6, 0)}}) {
        ComeBackWith([&](PlayerData& record) {
            record.IsFlying = 1;
            record.SpawnPosition = above;
        });
        EXPECT_EQ(Player().CurrentPosWorld(), ground);
        // Long enough for a fall to end, so harm from the lost height would show.
        Ticks(60);
        EXPECT_EQ(Stats().Health(), 20);
    }
}

TEST_F(Returning, ImpossibleValuesCostOnlyThemselves) {
    Equip();
    // One impossible value for each part, and the parts must fail separately. Item 0, the ten
    // stones, is lost with its unknown id. Item 1, the twenty, only loses its place and is still
    // owned. Position and health fall back to the start and 20, while hunger keeps its 12.
    ComeBackWith([](PlayerData& record) {
        record.SpawnPosition.x = INT32_MIN;
        record.PlayerRotation.x = record.HealthLevel = NAN;
        record.SelectedId = -3;
        record.InventoryItems[0].ItemId = ItemId(31000);
        record.InventoryItems[1].BackpackId = 99;
        record.Effects[0].Lvl = 77;
    });
    EXPECT_EQ(Player().CurrentPosWorld(), At());
    EXPECT_TRUE(Stats().Health() == 20 && Stats().Hunger() == 12);
    EXPECT_TRUE(Owned(ItemId::Stone) == 20 && Owned(ItemId::Iron_Sword) == 1 && Player().Armor().Helmet());
    EXPECT_EQ(FilesKeptAside(), 1);
    ExpectErrors(1);  // the item
}

TEST_F(Returning, FromBelowTheWorldOrABrokenJourneyThePlayerGetsToSafeGround) {
    ComeBackWith([](PlayerData& record) { record.SpawnPosition = At(3, -500, 3); });
    EXPECT_EQ(Player().CurrentPosWorld(), At(3, 0, 3));
    // The journey to the other dimension never ended, so the earlier position and dimension count.
    ComeBackWith([](PlayerData& record) {
        record.TeleportationIsInProgress = 1;
        record.DimensionType = DimensionType::Nether;
        record.PreviousSpawnPosition = record.PreviousPlayerSafePosition = At(8, 0, 8);
    });
    // A second return shows that the repaired state was also stored.
    PlayAgain();
    EXPECT_EQ(Player().CurrentPosWorld(), At(8, 0, 8));
    EXPECT_EQ(Player().PlayerData()->DimensionType, DimensionType::Upper);
}

TEST_F(Returning, TheWorldIsFoundBehindAPlayerWhoseRecordBreaksOff) {
    // A recognisable value that leads to the list of quests in the written bytes.
    constexpr int32_t Mark = 0x7A7B7C7D;
    Equip();
    Player().SavePlayer();
    Player().PlayerData()->CompletedQuests = {Mark};
    std::vector<uint8_t> bytes = WorldRecord::Write(*Locator().GameData(), Locator());
    const auto mark = std::ranges::search(bytes, ByteWriter().Int32(Mark).Written()).begin();
    // The count stands in the four bytes before the first entry. It was 1 and now claims at least
    // 127, so reading runs past what is there.
    mark[-4] = 0x7F;  // the list's count

    GameData game;
    const WorldRecord::Reading reading = WorldRecord::Read(bytes, game, Locator());
    // The seed and the three items precede the damage and must be kept, though the record as a
    // whole is reported as broken.
    EXPECT_TRUE(reading.HasSeed && !reading.IsWhole);
    EXPECT_TRUE(game.WorldData.RandomSeed == 1 && game.WorldData.WorldType == WorldType::Flat);
    ASSERT_EQ(game.GetPlayers().size(), 1u);
    EXPECT_EQ(game.GetPlayers()[0]->InventoryItems.size(), 3u);
    ExpectErrors(1);
}

TEST_F(Returning, TheRecordKeepsItsLayoutAndOlderTagsAreRead) {
    ISaveManager& saver = *Locator().SaveManager();
    PlayerData player(5);
    player.HotbarIds = {0x01020304};
    player.ActiveQuests = {{4, {{ConditionType::GoToPosition, 1, 2, {3, 4, 5}, {6, 7}}}, 99}};
    ByteWriter writer;
    saver.SerializePlayer(player, writer);
    // Fixes the place of the hotbar's ids. A field added, removed or resized before them would
    // move it and make stored worlds unreadable.
    EXPECT_EQ(ByteReader(writer.Written(), 154 + 3 * 4).Int32(), 0x01020304);
    ByteReader reader(writer.Written());
    EXPECT_EQ(saver.DeserializePlayer(reader)->ActiveQuests, player.ActiveQuests);
    // Nothing may be left over, or whatever follows the player would be read from the wrong place.
    EXPECT_TRUE(reader.AtEnd());

    NbtCompound tags, quest, condition;
    // The mixed spelling is part of the stored names and must stay as it is.
    for (const char* name :
         {"SpawnX", "Spawny", "Spawnz", "RespawnX", "Respawny", "Respawnz", "FoodLevel", "ArmorLevel", "OxygenLevel"})
        tags.Add(name, int32_t{7});
    GameData game;
    condition.Add("ConditionType", int32_t{1}).Add("CurrentProgress", int32_t{2}).Add("RequiredProgress", int32_t{3});
    quest.Add("Id", int32_t{4}).Add("QuestActivationTick", int64_t{5}).Add("Conditions", NbtList().Add(condition));
    tags.Add("HealthLevel", 6.5f).Add("ActiveQuests", NbtList().Add(quest));
    const auto old = saver.DeserializePlayer(game, tags);
    EXPECT_EQ(old->HealthLevel, 6.5f);
    // Older tags have the spawn with the player, and reading them passes it on to the world, which
    // is why the game is handed over too.
    EXPECT_EQ(game.WorldData.WorldSpawnPosition, Vector3i(7, 7, 7));
    EXPECT_EQ(old->ActiveQuests.at(0), (QuestData{4, {{ConditionType::Collect, 2, 3}}, 5}));
}

}  // namespace Vantor::Cubora
