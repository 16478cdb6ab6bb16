/*
 * Puts the C library's buffered files behind plain handles. A handle from nCreateFileStream may
 * open one file after another, until nFreeFileStream closes what is still open and deletes the
 * handle. Failures come back as error numbers; reading, writing and seeking without an open file
 * give EBADF.
 */
#include <sys/stat.h>

#include <cerrno>
#include <cstdio>

#include "native/NativePlugin.h"

namespace Vantor::NativePlugin {

namespace {

struct FileStream {
    explicit FileStream(uint32_t bufferSize) : Buffer(bufferSize) {}
    ~FileStream() { Close(); }

    int32_t Open(const char* path, const char* mode) {
        Close();
        File = std::fopen(path, mode);
        if (!File) return errno;
        // The buffer has to be set before the first read or write. A size of 0 turns buffering
        // off.
        std::setvbuf(File, Buffer.empty() ? nullptr : Buffer.data(), Buffer.empty() ? _IONBF : _IOFBF, Buffer.size());
        return 0;
    }
    int32_t Close() {
        // The pointer is dropped first, as fclose makes it invalid even when closing fails.
        // Closing twice therefore answers 0.
        std::FILE* file = std::exchange(File, nullptr);
        return !file || std::fclose(file) == 0 ? 0 : errno;
    }

    // An open file uses this memory, so it must be closed before the vector goes; the destructor's
    // body runs before members are destroyed.
    std::vector<char> Buffer;
    std::FILE* File = nullptr;
};

std::FILE* FileOf(void* stream) {
    return stream ? static_cast<FileStream*>(stream)->File : nullptr;
}

constexpr ResultPair NotOpen{EBADF, 0};

bool IsFile(const char* path, struct stat& info) {
    return path && stat(path, &info) == 0 && S_ISREG(info.st_mode);
}

}  // namespace

uint8_t nIsExists(const char* path) {
    struct stat info;
    return IsFile(path, info);
}

uint8_t nIsCuboraChunkExist(const char* dirPath, int16_t dimensionType, int32_t x, int32_t y) {
    if (!dirPath || dimensionType < 0 || dimensionType > 1) return 0;
    // Dimension 1, x -3 and y 7 give `/cn.-3.7.lcf` below the folder.
    std::string name = dimensionType == 0 ? "/c." : "/cn.";
    return nIsExists((dirPath + name + std::to_string(x) + "." + std::to_string(y) + ".lcf").c_str());
}

int64_t nGetFileSize(const char* filename) {
    struct stat info;
    return IsFile(filename, info) ? int64_t(info.st_size) : -1;
}

void* nCreateFileStream(uint32_t bufferSize) {
    return new FileStream(bufferSize);
}

void nFreeFileStream(void* stream) {
    delete static_cast<FileStream*>(stream);
}

int32_t nOpenFile(void* stream, const char* path, const char* mode) {
    if (!stream || !path || !mode) return EINVAL;
    return static_cast<FileStream*>(stream)->Open(path, mode);
}

int32_t nCloseFile(void* stream) {
    return stream ? static_cast<FileStream*>(stream)->Close() : EINVAL;
}

ResultPair nReadData(void* stream, void* buffer, uint32_t size) {
    std::FILE* file = FileOf(stream);
    if (!file) return NotOpen;
    if (!buffer || size == 0) return {0, 0};
    errno = 0;
    auto read = int64_t(std::fread(buffer, 1, size, file));
    // A short read at the end of the file is no error: asking for 100 bytes with 40 left gives {0,
    // 40}.
    return {std::ferror(file) ? errno : 0, read};
}

ResultPair nWriteData(void* stream, const void* buffer, uint32_t size) {
    std::FILE* file = FileOf(stream);
    if (!file) return NotOpen;
    if (!buffer || size == 0) return {0, 0};
    errno = 0;
    auto written = int64_t(std::fwrite(buffer, 1, size, file));
    // Here a short count is the failure. Bytes may still wait in the buffer, so a full disk can
    // show up as late as nFlush or nCloseFile.
    return {written == size ? 0 : errno, written};
}

ResultPair nGetStreamPos(void* stream) {
    std::FILE* file = FileOf(stream);
    if (!file) return NotOpen;
    int64_t position = ftello(file);
    return {position < 0 ? errno : 0, position};
}

int32_t nSetStreamPos(void* stream, int64_t pos, uint8_t seekType) {
    std::FILE* file = FileOf(stream);
    if (!file) return EBADF;
    if (seekType > uint8_t(SEEK::END)) return EINVAL;
    constexpr int Origins[] = {SEEK_SET, SEEK_CUR, SEEK_END};
    return fseeko(file, pos, Origins[seekType]) == 0 ? 0 : errno;
}

int32_t nFlush(void* stream) {
    std::FILE* file = FileOf(stream);
    if (!file) return EBADF;
    return std::fflush(file) == 0 ? 0 : errno;
}

ResultPair nFeof(void* stream) {
    std::FILE* file = FileOf(stream);
    // The mark is set by a read that ran past the end: after reading exactly up to the last byte
    // it is still 0.
    return file ? ResultPair{0, std::feof(file) != 0} : NotOpen;
}

int32_t nDeleteFile(const char* path) {
    if (!path) return EINVAL;
    return std::remove(path) == 0 ? 0 : errno;
}

}  // namespace Vantor::NativePlugin
