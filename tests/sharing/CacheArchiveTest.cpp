/*
 * Tests how the blueprint cache is filled from a zip archive that the server names together with
 * its digest. Offer puts an archive on the fake server, Resolve makes the client look again and
 * waits for it, and Cached reads what was unpacked. A working copy of the archive is kept beside
 * the cache folder, and it is what restores the cache when the server fails.
 */
#include <zip.h>

#include "network/sharing/BlueprintCacheArchive.h"
#include "sharing/SharingTest.h"

namespace Vantor::Cubora {

class CacheArchive : public SharingTest {
protected:
    static std::string Zip(const Files::Folder& files) {
        const fs::path path = Data() / "made.zip";
        zip_t* zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
        // The buffers are not copied, so the contents must stay alive until zip_close writes the
        // file.
        for (const auto& [name, content] : files)
            zip_file_add(zip, name.c_str(), zip_source_buffer(zip, content.data(), content.size(), 0), 0);
        zip_close(zip);
        return Files::Get(path);
    }
    // Returns where its working copy belongs.
    fs::path Offer(const std::string& archive, std::string digest = "") {
        // A given digest changes only what the server claims; the returned path is still named
        // after the archive's real digest.
        if (digest.empty()) digest = Encryption::GetDigestAsString(archive);
        Api.Folders["cache"]["all.zip"] = archive;
        Api.Answer(
            "GET", "/Cacheinfo/Blueprints",
            CacheInfoViewModel{.Digest = digest, .Url = Api.UrlOf("cache/all.zip"), .DisabledCategoryTabs = "Ships"});
        return Data() / ("bpcachearchive" + Encryption::GetDigestAsString(archive) + ".zip");
    }
    static void Resolve() {
        BlueprintCacheArchive& archive = Blueprints().CacheArchive();
        ASSERT_TRUE(Await([&] { return !archive.IsResolving(); }));
        // Without this a remembered answer could hide the newly offered archive.
        RestApiClient::Instance().InvalidateCache();
        archive.TimeoutSeconds = 200;
        archive.InitCache();
        ASSERT_TRUE(Await([&] { return !archive.IsResolving(); }));
    }
    static std::string Cached(const char* name) { return Files::Get(Data() / "_BlueprintsCache" / name); }
};

TEST_F(CacheArchive, IsFetchedOnceAndReplacedByTheNext) {
    // Two entries point outside the cache folder, one by a relative and one by an absolute path.
    // Both lead to the same file, which must not appear, while their neighbours are still
    // unpacked.
    const fs::path first =
        Offer(Zip({{"notes/a", "1"}, {"../out", "x"}, {(Data() / "out").string(), "x"}, {"b", "2"}}));
    Resolve();
    EXPECT_EQ(Cached("notes/a") + Cached("b"), "12");
    EXPECT_FALSE(fs::exists(Data() / "out"));
    EXPECT_EQ(Blueprints().CacheInfo().DisabledTabs(), "Ships");

    // The changed file survives only if an unchanged digest leads to no second unpacking.
    Files::Put(Data() / "_BlueprintsCache/b", "kept");
    Resolve();
    EXPECT_EQ(Cached("b"), "kept");
    EXPECT_EQ(Api.Count("GET", "/content/*"), 1);

    const fs::path second = Offer(Zip({{"b", "3"}}), "../../no digest");
    Resolve();
    // notes/a is gone and reads as empty, so the new archive replaces the old content and is not
    // merged into it.
    EXPECT_EQ(Cached("notes/a") + Cached("b"), "3");
    EXPECT_TRUE(fs::exists(second) && !fs::exists(first));
}

TEST_F(CacheArchive, OutlastsABadServer) {
    const fs::path sound = Offer(Zip({{"a", "1"}}));
    Resolve();
    // The second archive is small to download but unpacks to 130 MiB, and it is refused like the
    // one that is no zip.
    for (const std::string& bad : {std::string("no archive"), Zip({{"a", std::string(130 << 20, 'x')}})}) {
        const fs::path copy = Offer(bad);
        Resolve();
        EXPECT_EQ(Cached("a"), "1");
        EXPECT_TRUE(fs::exists(sound) && !fs::exists(copy));
    }
    for (const char* failing : {"all.zip", "/Cacheinfo"}) {
        Api.SpoilAll(failing, Mishap::Error);
        // With the folder gone and the server failing, the content can only come from the kept
        // working copy.
        fs::remove_all(Data() / "_BlueprintsCache");
        Resolve();
        EXPECT_EQ(Cached("a"), "1");
    }
    ExpectErrors(1);
}

}  // namespace Vantor::Cubora
