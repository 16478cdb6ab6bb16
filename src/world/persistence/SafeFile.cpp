/*
 * Replaces files so that an interrupted write leaves the old content in place. A single file is
 * written under a second name, flushed and renamed. Several are gathered in one folder whose
 * renaming commits them all, and FinishTogether then moves them out, also for a batch that an
 * earlier run left committed. Content must be flushed before the rename that makes it count. The
 * remaining functions read whole files and manage the numbered copies kept aside.
 */
#include "world/persistence/SafeFile.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <future>
#include <system_error>

namespace Vantor::Cubora {

namespace fs = std::filesystem;

static constexpr const char *Unfinished = ".new", *Aside = ".bak.error";

static void Step(const char* step) {
    if (SafeFile::BeforeStep) SafeFile::BeforeStep(step);
}

// Takes the reason from errno, so it must come right after the call it checks.
static void Check(bool done, const std::string& path) {
    if (!done) throw std::system_error(errno, std::generic_category(), path);
}

namespace {

class NewFile {
public:
    explicit NewFile(std::string path) : _path(std::move(path)) {}
    ~NewFile() {
        if (_file >= 0) close(_file);
    }
    NewFile(const NewFile&) = delete;

    void Write(std::span<const uint8_t> bytes) {
        Step("open");
        _file = open(_path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
        Check(_file >= 0, _path);
        Step("write");
        // One write may take only part: if 4096 of 10000 bytes are taken, the next starts at 4096.
        // An interrupted call is simply repeated.
        for (size_t done = 0; done < bytes.size();) {
            ssize_t written = write(_file, bytes.data() + done, bytes.size() - done);
            if (written < 0 && errno == EINTR) continue;
            Check(written > 0, _path);
            done += static_cast<size_t>(written);
        }
        Step("flush");
    }
    // It is on the disk when this returns.
    void Flush() { Check(fdatasync(_file) == 0, _path); }
    void Close() {
        Step("close");
        // The descriptor is given up before the result is checked, so the destructor doesn't close
        // it again when this throws.
        Check(close(std::exchange(_file, -1)) == 0, _path);
    }

private:
    const std::string _path;
    int _file = -1;
};

}  // namespace

static void WriteNew(const std::string& path, std::span<const uint8_t> bytes) {
    NewFile file(path);
    file.Write(bytes);
    file.Flush();
    file.Close();
}

// A disk takes several flushes at once in little more time than one.
static void WriteAllNew(const fs::path& folder, const std::map<std::string, std::vector<uint8_t>>& files) {
    constexpr size_t FlushedAtOnce = 8;
    for (auto next = files.begin(); next != files.end();) {
        std::vector<std::unique_ptr<NewFile>> written;
        // Twenty files go in groups of 8, 8 and 4.
        for (; next != files.end() && written.size() < FlushedAtOnce; ++next) {
            written.push_back(std::make_unique<NewFile>(folder / next->first));
            written.back()->Write(next->second);
        }
        // Declared after `written`, so if get throws, the futures are destroyed first, and they
        // wait for running flushes that still use the files.
        std::vector<std::future<void>> flushes;
        for (const auto& file : written) flushes.push_back(std::async(&NewFile::Flush, file.get()));
        for (auto& flush : flushes) flush.get();
        for (const auto& file : written) file->Close();
    }
}

// The names in it, which a power cut could take from files whose content is on the disk.
static void FlushFolder(const fs::path& path) {
    const int folder = open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    Check(folder >= 0, path);
    const bool isDone = fsync(folder) == 0 || errno == EINVAL;  // of file systems that can't
    close(folder);
    Check(isDone, path);
}

void SafeFile::Write(const std::string& path, std::span<const uint8_t> bytes) {
    std::string beside = path + Unfinished;
    try {
        WriteNew(beside, bytes);
        Step("rename");
        Check(rename(beside.c_str(), path.c_str()) == 0, path);
    } catch (...) {
        unlink(beside.c_str());
        throw;
    }
}

// The files are written into one folder, which gets its second name once it is complete. From then on they only have
// to be moved, by whoever comes next.
static constexpr const char *Incomplete = "saving", *Complete = "saved";

void SafeFile::WriteTogether(const std::string& folder, const std::map<std::string, std::vector<uint8_t>>& files) {
    fs::create_directories(folder);
    // An older committed batch must be moved out first; later it would overwrite what is written
    // now.
    FinishTogether(folder);
    if (files.size() == 1) return Write(fs::path(folder) / files.begin()->first, files.begin()->second);
    const fs::path incomplete = fs::path(folder) / Incomplete;
    try {
        Step("folder");
        fs::create_directory(incomplete);
        WriteAllNew(incomplete, files);
        FlushFolder(incomplete);
        Step("commit");
        // The commit: a failure before it discards the whole batch, and after it the batch is only
        // ever completed.
        fs::rename(incomplete, fs::path(folder) / Complete);
    } catch (...) {
        std::error_code ignored;
        fs::remove_all(incomplete, ignored);
        throw;
    }
    // Outside the try, since the batch is committed. The new folder name is flushed before files
    // start to leave the folder.
    FlushFolder(folder);
    FinishTogether(folder);
}

void SafeFile::FinishTogether(const std::string& folder) {
    // A folder that still has this name was never committed.
    fs::remove_all(fs::path(folder) / Incomplete);
    const fs::path complete = fs::path(folder) / Complete;
    if (!fs::exists(complete)) return;
    // Listed in full beforehand, because the moves change the folder.
    const std::vector<fs::directory_entry> files(fs::directory_iterator(complete), {});
    for (const auto& file : files) {
        Step("move");
        // If this stops halfway, the files already moved are gone from the folder and the next
        // call moves the rest.
        fs::rename(file.path(), folder / file.path().filename());
    }
    Step("remove");
    fs::remove(complete);
}

std::vector<uint8_t> SafeFile::Read(const std::string& path, size_t limit) {
    // Opened at the end so that tellg gives the size, which is checked against the limit before
    // memory is taken.
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    Check(file.is_open(), path);
    auto size = static_cast<size_t>(file.tellg());
    if (size > limit) throw std::runtime_error("The file is too long: " + path);
    std::vector<uint8_t> bytes(size);
    file.seekg(0);
    file.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(size));
    Check(static_cast<bool>(file), path);
    return bytes;
}

std::string SafeFile::ReadText(const std::string& path) {
    const std::vector<uint8_t> bytes = Read(path);
    return {bytes.begin(), bytes.end()};
}

bool SafeFile::IsErrorOfSystem(const std::exception& error) {
    // Errors from Check and std::filesystem are system errors; the one for a file that is too long
    // is not.
    return dynamic_cast<const std::system_error*>(&error) || dynamic_cast<const std::bad_alloc*>(&error);
}

static std::string AsideName(const std::string& path, int number) {
    // Number 0 adds no digit, so the names run ".bak.error", ".bak.error1", ".bak.error2".
    return path + Aside + (number ? std::to_string(number) : "");
}

std::string SafeFile::AsidePath(const std::string& path) {
    int number = 0;
    while (fs::exists(AsideName(path, number))) number++;
    return AsideName(path, number);
}

bool SafeFile::IsKeptAside(const std::string& path, std::span<const uint8_t> bytes) {
    // Stops at the first number without a file. Sizes are compared first, which spares reading
    // copies that can't match.
    for (int number = 0; fs::exists(AsideName(path, number)); number++)
        if (fs::file_size(AsideName(path, number)) == bytes.size() &&
            std::ranges::equal(Read(AsideName(path, number)), bytes))
            return true;
    return false;
}

bool SafeFile::IsLeftover(const std::string& name) {
    // Aside is looked for anywhere in the name, as a number may follow it.
    return name.ends_with(Unfinished) || name.find(Aside) != name.npos;
}

}  // namespace Vantor::Cubora
