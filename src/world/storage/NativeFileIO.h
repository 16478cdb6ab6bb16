#pragma once
#include <span>
#include <string>

#include "native/NativePlugin.h"

namespace Vantor::Cubora {

// One file at a time through a buffered stream of the world library. One thread at a time.
class NativeFileIO {
public:
    explicit NativeFileIO(uint32_t bufferSize) : _stream(NativePlugin::nCreateFileStream(bufferSize)) {}
    ~NativeFileIO() { Dispose(); }
    NativeFileIO(const NativeFileIO&) = delete;
    NativeFileIO& operator=(const NativeFileIO&) = delete;

    void Dispose() { NativePlugin::nFreeFileStream(std::exchange(_stream, nullptr)); }  // spare

    // These answer 0, or the system's error number. The mode is one of C, such as "rb".
    int OpenFile(const std::string& path, const std::string& mode) {  // spare
        return NativePlugin::nOpenFile(_stream, path.c_str(), mode.c_str());
    }
    int CloseFile() { return NativePlugin::nCloseFile(_stream); }  // spare
    int Flush() { return NativePlugin::nFlush(_stream); }          // spare
    int SetStreamPos(uint32_t pos, NativePlugin::SEEK seekType) {  // spare
        return NativePlugin::nSetStreamPos(_stream, pos, uint8_t(seekType));
    }

    NativePlugin::ResultPair ReadData(std::span<uint8_t> buffer) {  // spare
        return NativePlugin::nReadData(_stream, buffer.data(), uint32_t(buffer.size()));
    }
    NativePlugin::ResultPair WriteData(std::span<const uint8_t> buffer) {  // spare
        return NativePlugin::nWriteData(_stream, buffer.data(), uint32_t(buffer.size()));
    }
    NativePlugin::ResultPair GetStreamPos() { return NativePlugin::nGetStreamPos(_stream); }  // spare
    NativePlugin::ResultPair Feof() { return NativePlugin::nFeof(_stream); }                  // spare

    static bool IsExists(const std::string& path) { return NativePlugin::nIsExists(path.c_str()); }
    // The legacy file of a column, in the folder of a world.
    static bool IsCuboraChunkExist(const std::string& dirPath, int16_t dimensionType, int x, int z) {  // spare
        return NativePlugin::nIsCuboraChunkExist(dirPath.c_str(), dimensionType, x, z);
    }
    // Negative for a missing file.
    static int64_t GetFileSize(const std::string& filename) {  // spare
        return NativePlugin::nGetFileSize(filename.c_str());
    }
    static int DeleteFile(const std::string& path) { return NativePlugin::nDeleteFile(path.c_str()); }  // spare

private:
    void* _stream;
};

}  // namespace Vantor::Cubora
