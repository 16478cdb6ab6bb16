/*
 * Resolves which blueprint archive to use and swaps its contents in as the cache. The server's
 * answer leads to a copy on the device or to a download; a failed request, address or download
 * leads to the local fallback. These paths meet in ApplyNewCacheInfo, which unpacks on a worker
 * while the main thread polls once a frame. _resolving is true from InitCache until the unpacking
 * ends or the fallback finds nothing to read, and keeps a second run from starting meanwhile.
 */
#include "network/sharing/BlueprintCacheArchive.h"

#include <zip.h>
#include <algorithm>

#include "blueprints/Blueprint.h"
#include "common/PathHelper.h"
#include "engine/platform/Folders.h"
#include "frame/DebugVantor.h"
#include "frame/events/Signal.h"
#include "frame/tasks/Task.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "network/sharing/ContentHelper.h"
#include "network/sharing/packs/PackVolumes.h"
#include "network/webapi/DownloadHelper.h"
#include "network/webapi/RestApiClient.h"
#include "shared/util/Encryption.h"
#include "start/UpgradeController.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

namespace {

std::string WorkingCopy(const std::string& digest) {
    return PathHelper::ArchiveFilePath(BlueprintCacheArchive::Prefix, digest, false);
}

std::string ShippedArchive(const std::string& digest) {
    return PathHelper::ArchiveFilePath(BlueprintCacheArchive::Prefix, digest, true);
}

// Returns its digest.
std::string KeepArchive(const std::vector<uint8_t>& archive) {
    // The name comes from the bytes themselves, not from the digest the server stated, so a kept
    // archive is found again under what it really holds.
    const std::string digest = Encryption::GetDigestAsString(archive);
    SafeFile::Write(WorkingCopy(digest), archive);
    return digest;
}

void RemoveOtherArchives(const fs::path& kept) {
    for (const std::string& name : Engine::Folders::List(kept.parent_path()))
        if (name.starts_with(BlueprintCacheArchive::Prefix) && name != kept.filename())
            fs::remove(kept.parent_path() / name);
}

// The cache changes in one step, and an empty file in it tells from which archive it was made.
void ReplaceCache(const fs::path& archive, const std::string& password) {
    const fs::path cache = PathHelper::BlueprintsSavePath(true), aside = cache.string() + ".new";
    const std::string mark = "." + archive.stem().string();
    // The mark is the archive's name without its extension and with a dot in front, so an archive
    // that is already unpacked costs one lookup. Another digest gives another mark and a new
    // unpacking.
    if (fs::exists(cache / mark)) return;
    // An earlier run that was cut short may have left a half-filled folder here.
    fs::remove_all(aside);
    try {
        BlueprintCacheArchive::Unzip(archive, aside, password);
        // Written last, after Unzip has returned, so that a marked folder is a completely unpacked
        // one.
        PackVolumes::WriteFile(aside / mark, {});
    } catch (...) {
        fs::remove_all(aside);
        throw;
    }
    // Only the swap is done under the lock; the slow unpacking happened beside the cache. Code
    // that takes the same lock never meets the moment between the removal and the rename.
    std::lock_guard lock(Blueprint::SerializationLock);
    fs::remove_all(cache);
    fs::rename(aside, cache);
    DebugVantor::Log("BP cache archive unpack completed successfully");
}

bool StaysInside(const fs::path& name) {
    // Each part is judged alone: "a/./b" passes, "a/../b" fails at "..", and "/a" fails because
    // its root is a part that holds a slash.
    return std::all_of(name.begin(), name.end(),
                       [](const fs::path& part) { return part == "." || ContentHelper::IsPlainName(part.native()); });
}

// Takes its length from `room`, whatever the archive says of it.
std::vector<uint8_t> ReadZipEntry(zip_t* zip, zip_uint64_t index, size_t& room) {
    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(zip, index, 0), zip_fclose);
    if (!file) throw std::runtime_error(zip_strerror(zip));
    std::vector<uint8_t> content;
    std::array<uint8_t, 4096> buffer;
    // A count of 0 ends the entry, while a negative one is an error and still enters the loop,
    // where it throws.
    while (const zip_int64_t count = zip_fread(file.get(), buffer.data(), buffer.size())) {
        if (count < 0) throw std::runtime_error(zip_file_strerror(file.get()));
        content.insert(content.end(), buffer.begin(), buffer.begin() + count);
        // Checked after each piece, so memory grows past the limit by one buffer of 4096 bytes at
        // most. One entry may take 128 MiB, or what is left of the shared room if that is less.
        if (content.size() > std::min(room, BlueprintCacheArchive::MaxArchiveBytes))
            throw std::runtime_error("The archive holds too much");
    }
    room -= content.size();
    return content;
}

}  // namespace

BlueprintCacheArchive::BlueprintCacheArchive() : _abortSignal(std::make_shared<SignalHandler>()) {}

// --- Which archive

void BlueprintCacheArchive::InitCache() {
    // Calls during a run do nothing. Each path that ends a run has to reset the flag, or no later
    // call could start one.
    if (std::exchange(_resolving, true)) return;
    DebugVantor::Log("Pregen data resolving is suspended.");
    RestApiClient::Instance().RequestCacheInfo(
        [self = weak_from_this()](int, const CacheInfoViewModel& answer) {
            if (const auto archive = self.lock()) archive->CacheInfoResponse(answer);
        },
        [self = weak_from_this()](int) {
            if (const auto archive = self.lock()) archive->CacheInfoResponseError();
        },
        false);
}

void BlueprintCacheArchive::CacheInfoResponse(const CacheInfoViewModel& answer) {
    _cacheInfo.SetDigest(answer.Digest);
    _cacheInfo.SetUrl(answer.Url);
    _cacheInfo.SetDisabledTabs(answer.DisabledCategoryTabs);
    _cacheInfo.SetEnabledTabs(answer.EnabledCategoryTabs);

    // The digest becomes part of a file name, so one that fails the test is never looked up on the
    // disk and the download follows directly.
    if (PathHelper::ValidateDigest(answer.Digest)) {
        const std::string copy = WorkingCopy(answer.Digest), shipped = ShippedArchive(answer.Digest);
        // A shipped archive is first copied to the working place, since ApplyNewCacheInfo reads
        // only from there. If the copying fails, the error is logged and the download takes over.
        if (!fs::exists(copy) && fs::exists(shipped))
            LogErrorsOf([&] { SafeFile::Write(copy, SafeFile::Read(shipped)); });
        if (fs::exists(copy)) return void(Task(ApplyNewCacheInfo(shared_from_this(), false)));
    }
    Task(DownloadCache(shared_from_this()));
}

void BlueprintCacheArchive::CacheInfoResponseError() {
    std::string digest;
    try {
        if (PathHelper::DetectLocal(Prefix, digest).empty()) digest = KeepArchive(SafeFile::Read(ShippedArchive("")));
    } catch (const std::exception& error) {
        // Nothing is left to unpack, so the run ends here and InitCache may be called again.
        _resolving = false;
        return DebugVantor::LogWarning(std::string("Reading local archive failed.\n") + error.what());
    }
    _cacheInfo.SetDigest(digest);
    Task(ApplyNewCacheInfo(shared_from_this(), false));
}

Engine::Routine BlueprintCacheArchive::DownloadCache(Self self) {
    const std::string url = self->_cacheInfo.Url();
    if (!ContentHelper::IsWebAddress(url)) co_return self->CacheInfoResponseError();
    // The same signal serves each download, so an earlier abort must be cleared before the next
    // one starts.
    self->_abortSignal->Reset();
    const DataDownload download = DownloadHelper::DownloadDataAsync(
        DownloadHelper::EngineWebRequest, url, self->TimeoutSeconds, self->_abortSignal, MaxArchiveBytes);
    while (!download->Completed) co_yield Engine::NextFrame;

    if (!download->Error.empty())
        DebugVantor::LogError("Error while downloading BP cache archive:\n" + download->Error);
    auto keep = [&] { self->_cacheInfo.SetDigest(KeepArchive(download->Result)); };
    // An empty result is not stored at all. It leads to the fallback, as does a result that can't
    // be written.
    if (download->Result.empty() || !LogErrorsOf(keep)) co_return self->CacheInfoResponseError();
    Task(ApplyNewCacheInfo(self, true));
}

void BlueprintCacheArchive::AbortDownload() {
    _abortSignal->Raise();
}

// --- Unpacking

Engine::Routine BlueprintCacheArchive::ApplyNewCacheInfo(Self self, bool downloaded) {
    const std::string archive = WorkingCopy(self->_cacheInfo.Digest());
    self->_cacheInfo.SetCacheFilePath(archive);
    // Copies of the path and the password go to the worker, so it doesn't touch _cacheInfo, which
    // belongs to the main thread.
    auto apply = [archive, downloaded, password = self->_cacheInfo.Password()] {
        try {
            ReplaceCache(archive, password);
        } catch (const std::exception& error) {
            // After an error of the system the archive itself may be sound, so it stays for
            // another try.
            if (!SafeFile::IsErrorOfSystem(error)) fs::remove(archive);  // or it would never be fetched again
            throw;
        }
        // Reached only when the new archive has unpacked, so a broken download leaves the older
        // ones for the fallback.
        if (downloaded) RemoveOtherArchives(archive);
    };
    bool success = true;
    try {
        // What the worker throws comes out of Step, here on the main thread, and is turned into
        // the flag.
        for (const auto work = ContentHelper::OnWorker(apply, Priority::Low); work.Step();) co_yield Engine::NextFrame;
    } catch (const std::exception& error) {
        DebugVantor::LogWarning(error.what());
        success = false;
    }
    self->OnApplyCacheFinished(success);
}

void BlueprintCacheArchive::OnApplyCacheFinished(bool success) {
    if (success) {
        DebugVantor::Log("BP cache archive unpack succeeded");
        Schedule(UpgradeController::UpgradeBlueprints, Priority::Low);
    } else {
        DebugVantor::LogWarning("BP cache archive unpacking failed");
    }
    DebugVantor::Log("Pregen data resolving is resumed.");
    _resolving = false;
}

// A throw leaves the folder partly filled; ReplaceCache removes it then.
void BlueprintCacheArchive::Unzip(const std::string& archive, const fs::path& folder, const std::string& password) {
    const std::unique_ptr<zip_t, decltype(&zip_discard)> zip(zip_open(archive.c_str(), ZIP_RDONLY, nullptr),
                                                             zip_discard);
    if (!zip) throw std::runtime_error("Not a ZIP archive: " + archive);
    if (!password.empty()) zip_set_default_password(zip.get(), password.c_str());
    const auto count = zip_uint64_t(zip_get_num_entries(zip.get(), 0));
    if (count > MaxFiles) throw std::runtime_error("The archive has too many files");

    fs::create_directories(folder);
    // Shared by all entries: after one of 100 MiB, 412 of the 512 MiB are left for the rest.
    size_t room = MaxUnpackedBytes;
    for (zip_uint64_t index = 0; index < count; index++) {
        const char* text = zip_get_name(zip.get(), index, 0);
        const fs::path name = text ? text : "";
        // Names that end in a slash stand for folders and are skipped; the folders that files need
        // are made below.
        if (!name.has_filename() || !StaysInside(name)) continue;
        fs::create_directories((folder / name).parent_path());
        PackVolumes::WriteFile(folder / name, ReadZipEntry(zip.get(), index, room));
    }
}

}  // namespace Vantor::Cubora
