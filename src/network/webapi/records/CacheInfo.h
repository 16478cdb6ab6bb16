#pragma once
#include <memory>
#include <string>

namespace Vantor::Cubora {

// How a catalogue describes its archive of ready-made content.
class CacheInfo {
public:
    // That of a catalogue without an archive: it stays empty whatever is set.
    static const std::shared_ptr<CacheInfo>& Empty();

    // Until anything is set.
    bool IsEmpty() const { return _isEmpty; }

    const std::string& Digest() const { return _digest; }
    void SetDigest(std::string value) { Set(_digest, std::move(value)); }
    const std::string& Url() const { return _url; }
    void SetUrl(std::string value) { Set(_url, std::move(value)); }
    // The working copy on the device.
    const std::string& CacheFilePath() const { return _cacheFilePath; }
    void SetCacheFilePath(std::string value) { Set(_cacheFilePath, std::move(value)); }
    const std::string& Password() const { return _password; }
    void SetPassword(std::string value) { Set(_password, std::move(value)); }  // spare
    // The server's lists of category tabs, as received.
    const std::string& DisabledTabs() const { return _disabledTabs; }
    void SetDisabledTabs(std::string value) { Set(_disabledTabs, std::move(value)); }
    const std::string& EnabledTabs() const { return _enabledTabs; }
    void SetEnabledTabs(std::string value) { Set(_enabledTabs, std::move(value)); }
    bool IsUpToDate() const { return _isUpToDate; }
    void SetIsUpToDate(bool value) { Set(_isUpToDate, value); }  // spare

    // For the log; without the password.
    std::string ToString() const;  // spare

private:
    template <class T>
    void Set(T& field, T value) {
        if (this == Empty().get()) return;
        field = std::move(value);
        _isEmpty = false;
    }

    std::string _digest, _url, _cacheFilePath, _password, _disabledTabs, _enabledTabs;
    bool _isEmpty = true, _isUpToDate = false;
};

}  // namespace Vantor::Cubora
