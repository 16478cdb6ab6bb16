/*
 * Builds blueprint files and world records byte by byte, hands them to the readers and compares
 * the resulting objects, folders and rewritten bytes. CurrentFile gives the versioned form with
 * big-endian numbers, OlderBody and OlderFile the tagged form with little-endian ones, and
 * InstanceRecord one placed blueprint inside a world's record. Tests of files on disk put them
 * below Root, where loading may also convert or rename them, so they check the folders afterwards.
 * Damage feeds cut and altered bytes to a reader, which has to fail cleanly or give a consistent
 * result.
 */
#include <fmt/format.h>

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintData.h"
#include "blueprints/BlueprintHelper.h"
#include "blueprints/BlueprintManager.h"
#include "blueprints/files/BlueprintFile.h"
#include "blueprints/files/LegacyBlueprintFile.h"
#include "common/nbt/NbtTag.h"
#include "world/SavedGame.h"
#include "world/persistence/WorldRecord.h"

namespace Vantor::Cubora {
namespace {

namespace fs = std::filesystem;

const std::string OwnId = "0f8fad5b-d9cb-469f-a165-70867728950e";

FileBytes Letters(std::string_view text) {
    return {text.begin(), text.end()};
}
// The length goes in front as four big-endian bytes, so "42" becomes 00 00 00 02 34 32.
FileBytes Counted(std::string_view text) {
    return FromHex(fmt::format("{:08X}", text.size())) + Letters(text);
}
// Here the length is a single byte, so a text must stay below 256 characters; "icon" becomes 04
// and its four letters.
FileBytes Tag(std::string_view text) {
    return FileBytes{uint8_t(text.size())} + Letters(text);
}

// Two cells, as one run of 16 literals.
const FileBytes TwoCells = FromHex("00000010 00000012  F0 01  01 00 03 FF 38 00 00 00  05 00 00 FF 39 04 05 06");

// The shared id is the first string of the inner record and comes back as Uid, which lets a test
// plant an unfit id in an otherwise sound file.
FileBytes CurrentFile(std::string_view sharedId = "42") {
    const FileBytes record = Counted(sharedId) + Counted("Hut") + Counted("u") + FromHex("0000000000000009") +
                             Counted("d") + FromHex("00000001 00000002 00000003 00000004") + Counted("houses") +
                             Counted("007") + FromHex("00000002 00000000 000000C8  00 01 00  FFFFFFFF");
    // Version 3, the size 1 x 1 x 2 and three additional bytes lead the file. The record then
    // carries its own byte count, so that count has to be computed again whenever the id changes
    // length. The outer name "Hut$1" differs from the "Hut" within the record, and it is the outer
    // one that Name() returns.
    return FromHex("00000003  00000001 00000001 00000002  00000003 AABBCC") +
           FromHex(fmt::format("{:08X}", record.size())) + record + FileBytes(23) + Counted("icon") + Counted("Hut$1") +
           Counted(OwnId) + TwoCells;
}

// Size and cells are fixed in place: 12 bytes of size, then 8 for each of the two cells, then the
// counted additional bytes AABB. What follows is a row of names, each with its value behind it.
FileBytes OlderBody() {
    return FromHex("01000000 01000000 02000000  010003FF38000000 050000FF39040000  02000000 AABB") + Tag("BpId") +
           FromHex("07000000") + Tag("SharedInfoCategory") + Tag("houses") + Tag("FreeTag") + FromHex("01000000") +
           Tag("IconDigestTag") + Tag("icon");
}

// Cuts the body into two pieces with a length before each. The first 20 bytes are the size and the
// first cell, 12 + 8, so the cut falls between the two cells. The rest must be at most 255 bytes,
// as only its low length byte is filled; the default body of 100 leaves 80.
FileBytes OlderFile(const FileBytes& body = OlderBody()) {
    return FileBytes{0, 0, 0, 20} + FileBytes(body.begin(), body.begin() + 20) +
           FileBytes{0, uint8_t(body.size() - 20)} + FileBytes(body.begin() + 20, body.end());
}

class BlueprintFiles : public SavedGameTest {
protected:
    static fs::path Root() { return PathHelper::BlueprintsSavePath(false); }
    static std::vector<std::string> Folders() { return Engine::Folders::List(Root()); }
    static void ExpectTwoCells(const Blueprint& blueprint) {
        EXPECT_EQ(blueprint.Size, Vector3i(1, 1, 2));
        // A failed ASSERT leaves only this helper, which is enough to keep the lines below from
        // indexing a short list; the calling test goes on.
        ASSERT_EQ(blueprint.Items.size(), 2u);
        EXPECT_EQ(blueprint.Items[0], BlockData(ItemId::Stone, 3));
        EXPECT_EQ(blueprint.Items[1].FaceDirection(), Direction::East);
        EXPECT_EQ(blueprint.IconDigest, "icon");
    }
    // Every shorter file, and every byte at its extremes.
    static void Damage(const FileBytes& sound, auto read) {
        // Gives five calls for each byte: one with the file cut off before it and four with it
        // replaced. A body of 100 bytes is thus read 500 times, starting with an empty one, and
        // the undamaged length is never offered as a cut.
        for (size_t i = 0; i < sound.size(); i++) {
            read(FileBytes(sound.begin(), sound.begin() + std::ptrdiff_t(i)));
            for (uint8_t value : {0x00, 0x7F, 0x80, 0xFF}) {
                FileBytes bytes = sound;
                bytes[i] = value;
                read(bytes);
            }
        }
    }
};

TEST_F(BlueprintFiles, TheCurrentFormIsReadAndWrittenByteForByte) {
    Blueprint hut;
    BlueprintFile::Read(CurrentFile(), hut);
    ExpectTwoCells(hut);
    EXPECT_EQ(hut.AdditionalData, FromHex("AABBCC"));
    EXPECT_TRUE(hut.Uid() == "42" && hut.Name() == "Hut$1" && hut.LocalId == OwnId && hut.Price() == 200);
    EXPECT_TRUE(hut.SharedInfo.Likes == 2 && hut.SharedInfo.IsDownloaded &&
                hut.SharedInfo.CategorySortingIndex == "007");
    // The "1:" is dropped on writing: the bytes still have to match those with plain "houses".
    hut.SharedInfo.Category = "1:houses";
    EXPECT_EQ(BlueprintFile::Write(hut), CurrentFile());
    // A copy has to carry each field that reaches the file, or its bytes would differ here.
    EXPECT_EQ(BlueprintFile::Write(*hut.Copy()), CurrentFile());
}

TEST_F(BlueprintFiles, EarlierVersionsAreBroughtUpToDateOnce) {
    const FileBytes size = FromHex("00000001 00000001 00000002  00000000");
    Put(Root() / "7/7.bp2", FromHex("00000002") + size + FromHex("00000001") + Counted("7") +
                                FromHex("00000000 01 00 00000005 00000006") + Counted("ships") + Counted("2") +
                                FromHex("00000001") + Counted("icon") + Counted("Boat") + Counted("") + TwoCells);
    // This version holds no id of its own, so LocalId can only come from the folder's name; the
    // file's name differs from it and must not matter.
    Put(Root() / OwnId / "other.bp2",
        FromHex("00000001") + size + FromHex("12345678 00000000") + Counted("icon") + TwoCells);
    // The first round reads versions 2 and 1 and brings them up to date, the second reads what the
    // first left on disk. A value lost in the conversion would show only in the second.
    for (int round = 0; round < 2; round++) {
        const Blueprint boat(Root() / "7", {}), own(Root() / OwnId, {});
        ExpectTwoCells(boat);
        ExpectTwoCells(own);
        EXPECT_TRUE(boat.Name() == "Boat" && boat.SharedInfo.Likes == 6 && boat.SharedInfo.Category == "ships");
        EXPECT_TRUE(own.IsUser() && own.LocalId == OwnId);
    }
    EXPECT_EQ(Folders(), (std::vector<std::string>{OwnId, "7"}));
    // The version is a big-endian number at the start of the file, so its lowest byte is at index
    // 3.
    EXPECT_EQ(SafeFile::Read(Root() / "7/7.bp2")[3], 3);
}

TEST_F(BlueprintFiles, TheOlderFormIsReadPackedOrNot) {
    const FileBytes shared = Tag("SharedInfo") + Tag("9") + FromHex("01000000 02 00 01 05000000 06000000");
    // The same body is read in two pieces and bare, so the loader has to tell the two apart from
    // the bytes alone.
    for (const FileBytes& file : {OlderFile(OlderBody() + shared), OlderBody() + shared}) {
        Blueprint hut;
        LegacyBlueprintFile::LoadLegacy(file, hut);
        // The list holds copies, so the clone outlives the temporary pointer it was taken from.
        for (const Blueprint& read : {hut, *LegacyBlueprintFile::LegacyClone(hut)}) {
            ExpectTwoCells(read);
            EXPECT_EQ(read.AdditionalData, FromHex("AABB"));
            const ClientSharedBlueprintInfo& info = read.SharedInfo;
            EXPECT_TRUE(info.UniqeId == "9" && info.IsDownloaded && info.IsReviewed && info.Downloads == 5);
            EXPECT_TRUE(info.Category == "houses" && info.Free == 1);
        }
    }
    // One error is expected for both loads and both clones together.
    EXPECT_EQ(TakeErrors().size(), 1u);
}

TEST_F(BlueprintFiles, TheScanConvertsWithPicturesAndDeletesNothingUnread) {
    Put(Root() / "House.bp", OlderFile());
    Put(Root() / "House.bp.png", {1});
    Put(Root() / "Broken/Broken.bp", {1, 2, 3});
    Put(Root() / "_tmp/_tmp.bp", OlderFile());
    Put(Root() / "Kept.bp", OlderFile());
    // "KEPT" matches Kept.bp in spite of its case, and a file named in this list is left
    // unconverted.
    BlueprintHelper::GetSavedBlueprintsFromFS(false, false, {"KEPT"}, false);
    TakeErrors();

    auto folders = BlueprintHelper::GetBlueprintsPathes(false);
    EXPECT_TRUE(fs::exists(Root() / "Broken/Broken.bp") && fs::exists(Root() / "_tmp/_tmp.bp"));
    // The erasures are part of the test: they take out the two folders that could not be
    // converted, so that the one left must be the new folder for House.bp.
    EXPECT_TRUE(fs::exists(Root() / "Kept.bp") && folders.erase("Broken") && folders.erase("_tmp"));
    ASSERT_EQ(folders.size(), 1u);
    const auto [id, folder] = *folders.begin();
    const Blueprint house(id, {.useName = true});
    ExpectTwoCells(house);
    // The folder bears the new local id, while the name comes from the file. The additional bytes
    // AABB of the older body are not carried over.
    EXPECT_TRUE(house.Name() == "House" && house.LocalId == id && house.AdditionalData.empty());
    EXPECT_TRUE(fs::exists(folder + "/screenshots/icon_big.png"));
    house.Delete(false);
    EXPECT_FALSE(fs::exists(folder));
}

TEST_F(BlueprintFiles, TemplatesLoseTheirGroups) {
    Put(Root() / "{5}Castle/Castle.bp", OlderFile());
    // The "{5}" goes from the folder on disk as well as from the name, even though saving is
    // skipped.
    EXPECT_EQ(BlueprintHelper::LoadBlueprint(Root() / "{5}Castle", {.skipSavingToDisk = true})->Name(), "Castle");
    EXPECT_EQ(Folders(), std::vector<std::string>{"Castle"});
}

TEST_F(BlueprintFiles, NoIdLeadsOutOfItsFolderAndNoFailureCostsAFile) {
    // The id would climb two folders up if it were joined to a path, so reading has to refuse it.
    Put(Root() / "1/1.bp2", CurrentFile("../../x"));
    EXPECT_THROW(Blueprint(Root() / "1", {}), BlueprintSerializeException);
    // A blueprint without an id has no folder of its own; joined to the root, an empty id would
    // name the root itself.
    Blueprint().Delete(false);
    EXPECT_FALSE(Blueprint().Serialize(false).Success);

    Put(Root() / "42/42.bp2", CurrentFile());
    Blueprint hut(Root() / "42", {});
    hut.SetName("Other");
    // Stops the save at its flush step, after the name has changed in memory. Serialize has to
    // report this as a failed result rather than throw, and the file must keep its former bytes.
    SafeFile::BeforeStep = [](std::string_view step) {
        if (step == "flush") throw std::runtime_error("full");
    };
    EXPECT_FALSE(hut.Serialize(false).Success);
    // The hook is shared by later writes, so it has to be cleared before the next one.
    SafeFile::BeforeStep = nullptr;
    EXPECT_EQ(SafeFile::Read(Root() / "42/42.bp2"), CurrentFile());

    Put(Root() / "Hut/Hut.bp2", {1, 2, 3});
    Put(Root() / "Hut/Hut.bp", OlderFile());
    // Hut.bp2 cannot be read, so the load falls back on Hut.bp beside it. The folder is then
    // looked up by the id, and two entries must be in it.
    const Blueprint older("Hut", {.useName = true});
    EXPECT_EQ(Engine::Folders::List(Root() / older.Uid()).size(), 2u) << "the damaged one is kept aside";
    EXPECT_EQ(TakeErrors().size(), 2u);
}

TEST_F(BlueprintFiles, DamagedBytesGiveAnErrorOrAWholeBox) {
    // Wraps a reader so that a standard exception counts as a proper answer. If it returns
    // instead, the number of items must equal the volume of the size it read; a changed size byte
    // with the old two cells must not pass.
    const auto bears = [](auto reader) {
        return [reader](const FileBytes& bytes) {
            try {
                Blueprint read;
                reader(bytes, read);
                EXPECT_EQ(read.Items.size(), CellBox::Volume(read.Size));
            } catch (const std::exception&) {
            }
        };
    };
    Damage(CurrentFile(), bears(BlueprintFile::Read));
    Damage(OlderFile(), bears(LegacyBlueprintFile::LoadLegacy));
    Damage(OlderBody(), bears(LegacyBlueprintFile::LoadLegacy));
    TakeErrors();
}

TEST_F(BlueprintFiles, GeometryAndSettingsLines) {
    Blueprint box(std::vector(6, BlockData(ItemId::Air)), {}, {2, 1, 3});
    box.Items[CellBox::IndexOf(box.Size, {1, 0, 2})] = BlockData(ItemId::Stone);
    // Sides of 2 and 3 have their centre at 1 and 2, so the odd side is rounded up.
    EXPECT_EQ(box.BasementCenter(), Vector2i(1, 2));
    // A turn by 270 degrees swaps the sides 2 and 3. The stone at x 1, z 2 goes to x = 3 - 1 - 2 =
    // 0 and z = 1, the old x.
    const Blueprint::Placement placed = box.CalcPlacement({10, 5, 20}, Blueprint::Rotation::Degree270, {});
    EXPECT_TRUE(placed.Pos == Vector3i(8, 5, 20) && placed.Size == Vector3i(3, 1, 2));
    EXPECT_EQ(placed.Items[CellBox::IndexOf(placed.Size, {0, 0, 1})].ItemId(), ItemId::Stone);

    // The last equals sign divides key from value, so a key may contain one but may not be empty.
    // Create trims the key and puts it in lower case.
    EXPECT_EQ(BlueprintHelper::Settings::Parse("a=b=c"), (std::pair<std::string, std::string>("a=b", "c")));
    EXPECT_FALSE(BlueprintHelper::Settings::Parse("=x"));
    EXPECT_EQ(BlueprintHelper::Settings::Create(" Key ", ""), "key=");
    EXPECT_EQ(BlueprintHelper::TransformToString(BlueprintWindowTab::Halloween), "1:halloween");
}

// --- In the world's record

// One kind, one waiting cell, one of the basement; of version 1, or of 2 without cells.
FileBytes InstanceRecord(std::string_view name, int version = 2, const char* kinds = "00000001  00000001 03 00000005") {
    // The version takes two bytes. Position is three whole numbers, but the size is packed into
    // one: 00C80211 is 200, 2 and 17. Version 2 ends with a count of cells, zero here, which
    // version 1 lacks.
    return FromHex(fmt::format("{:04X}", version)) + Counted(OwnId) + FromHex("00000001") + FromHex(kinds) +
           FromHex("00000001  00000001 00000002 00000003 01   00000001  00000001 00000001 00000003  00000004") +
           Counted(name) + Counted("42") + FromHex("00000001 00000002 00000003  00C80211  02") +
           FromHex(version == 2 ? "00000000" : "");
}

void ExpectTheInstance(const BlueprintData& instance) {
    EXPECT_TRUE(instance.Guid == Guid(OwnId) && instance.Uid == "42" && !instance.IsLocal());
    EXPECT_TRUE(instance.DimType == DimensionType::Nether && instance.Direction == BlueprintRotation::Degree180);
    EXPECT_TRUE(instance.Pos == Vector3i(1, 2, 3) && instance.Size == Vector3i(200, 2, 17));
    EXPECT_EQ(instance.CountBlocks().Blocks.at({ItemId::Stone, 3}), 5);
    // The total is stored apart from the kinds: 4 here against 5 stones, so a sum made from the
    // kinds would not pass.
    EXPECT_EQ(instance.TotalBlockCount, 4);
    EXPECT_EQ(instance.WaitingPositions(), std::vector{Vector3i(1, 2, 3)});
    EXPECT_EQ(instance.BasementPositions(), std::vector{Vector3i(1, 1, 3)});
}

TEST_F(BlueprintFiles, TheSectionIsReadOnlyWhenItIsNewer) {
    const FileBytes head = FromHex("0000000000000009 00000002");
    const FileBytes section = head + InstanceRecord("A", 1) + InstanceRecord("B");
    GameData game, newer;
    // The section carries the stamp 9 too, and an equal stamp is not newer, so this target must
    // stay empty.
    newer.BlueprintsLastUpdated = 9;
    for (GameData* target : {&game, &newer}) {
        ByteReader reader(section);
        // The reader has to reach the end even when nothing is taken over, since whatever follows
        // a section would otherwise be read from the wrong place.
        EXPECT_TRUE(BlueprintManager::Deserialize(Game, reader, *target) && reader.AtEnd());
    }
    EXPECT_TRUE(newer.Blueprints.empty());
    ASSERT_EQ(game.Blueprints.size(), 2u);
    for (const auto& instance : game.Blueprints) ExpectTheInstance(*instance);
    ByteWriter writer;
    BlueprintManager::Serialize(game, writer);
    // Both come back as version 2, though "A" was read as version 1.
    EXPECT_EQ(writer.Written(), head + InstanceRecord("A") + InstanceRecord("B"));
    // The size told beforehand may be too large but never too small.
    EXPECT_GE(BlueprintManager::GetSerializedSize(game), writer.Size());
}

TEST_F(BlueprintFiles, TheSectionOfTagsIsRead) {
    const auto at = [](int32_t x, int32_t y, int32_t z) { return NbtCompound().Add("X", x).Add("Y", y).Add("Z", z); };
    NbtCompound instance;
    instance.Add("V", 1).Add("G", OwnId).Add("DM", 1).Add("I", 4).Add("ID", "42").Add("PS", at(1, 2, 3));
    instance.Add("SZ", 0xC80211).Add("DR", uint8_t{2}).Add("BPBDN", 1).Add("PBN", 1).Add("PB0", at(1, 1, 3));
    instance.Add("BPBD0", NbtCompound().Add("RI", NbtCompound().Add("ID", 1).Add("D", uint8_t{3})).Add("N", 5));
    // Three positions are given, of which only P0, with B 1, is expected to wait; P2 has no B at
    // all.
    instance.Add("PN", 3).Add("P0", at(1, 2, 3).Add("B", 1)).Add("P1", at(2, 2, 3).Add("B", 2)).Add("P2", at(3, 2, 3));
    NbtCompound root;
    root.Add("BPL", int64_t{9}).Add("BPM", NbtCompound().Add("BPD0", NbtCompound()).Add("BPD1", instance));
    GameData game;
    BlueprintManager::Deserialize(Game, root, game);
    // The empty BPD0 costs one error and is left out, while BPD1 after it is still read.
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("Tag G for BlueprintData not found")));
    ASSERT_EQ(game.Blueprints.size(), 1u);
    ExpectTheInstance(*game.Blueprints[0]);
    EXPECT_EQ(game.Blueprints[0]->Positions().size(), 2u);
}

TEST_F(BlueprintFiles, ADamagedInstanceDoesNotCostTheWorldsRecord) {
    GameData game;
    // An unusual stamp, so that its eight bytes can be found again in the written record.
    game.BlueprintsLastUpdated = 0x1122334455667788;
    game.WorldData.GeneratorVersion = 47;
    const FileBytes bare = WorldRecord::Write(game, Game), stamp = FromHex("1122334455667788");
    // Points just behind the stamp, where the four-byte count of instances begins.
    const auto count = std::ranges::search(bare, stamp).end();
    const auto namesAfter = [&](const FileBytes& second) {
        // Puts a count of 3 and three instances in place of the empty list; count + 4 skips the
        // old count, and the rest of the record follows unchanged.
        const FileBytes record = FileBytes(bare.begin(), count) + FromHex("00000003") + InstanceRecord("A") + second +
                                 InstanceRecord("C") + FileBytes(count + 4, bare.end());
        GameData read;
        const bool isWhole = WorldRecord::Read(record, read, Game).IsWhole;
        EXPECT_EQ(read.WorldData.GeneratorVersion, 47);
        std::string names = isWhole ? "" : "damaged ";
        for (const auto& instance : read.Blueprints) names += instance->Name;
        return names;
    };
    EXPECT_EQ(namesAfter(InstanceRecord("B")), "ABC");
    // The same kind appears twice, which spoils B, but its end can still be found and C is read.
    EXPECT_EQ(namesAfter(InstanceRecord("B", 2, "00000002  00000001 03 00000005  00000001 03 00000001")), "damaged AC");
    // With an impossible number of kinds the end of B is lost, so C goes with it, yet the world's
    // other data must survive.
    EXPECT_EQ(namesAfter(InstanceRecord("B", 2, "7FFFFFFF")), "damaged A");
    // The names are ignored here; what counts is that no exception escapes and that the generator
    // version is still 47 each time.
    Damage(InstanceRecord("B"), namesAfter);
    TakeErrors();
}

}  // namespace
}  // namespace Vantor::Cubora
