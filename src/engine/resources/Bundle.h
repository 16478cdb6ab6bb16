#pragma once
#include <memory>

#include "engine/platform/Web.h"
#include "engine/resources/Assets.h"

namespace Engine {

class Library;

// A pack of assets that can be downloaded. The program's own are plain folders; `assets/tools/pack_bundle.py` makes the
// one-file form for a server.
class Bundle : public Asset {
public:
    // A packed file or a folder; null when it is missing or damaged.
    static Ref<Bundle> Open(const std::string& path);
    static Ref<Bundle> FromBytes(Bytes bytes);
    ~Bundle() override;

    // In a fixed order, lower case, with folder and extension.
    const std::vector<std::string>& AssetNames() const { return _names; }
    // By a name of the list; for a component, the one on the template's root.
    template <class T>
    Ref<T> Load(const std::string& name);

private:
    explicit Bundle(std::unique_ptr<FileSource> source);
    Ref<Asset> LoadOf(const std::type_info& type, const std::string& name);
    Ref<SceneObject> LoadTemplate(const std::string& name);
    void OnRelease() override;  // its assets read null

    std::unique_ptr<Library> _library;
    std::vector<std::string> _names;
};

template <class T>
Ref<T> Bundle::Load(const std::string& name) {
    if constexpr (std::is_same_v<T, SceneObject>) {
        return LoadTemplate(name);
    } else if constexpr (std::is_base_of_v<Component, T>) {
        auto object = LoadTemplate(name);
        return object ? object->template GetComponent<T>() : nullptr;
    } else {
        return Ref<T>(static_cast<T*>(LoadOf(typeid(T), name).Get()));
    }
}

// Where downloaded bundles are kept: <folder>/<bundle>/<hash>/__data.
struct BundleCache {
    std::string folder;
    int64_t maximum = INT64_MAX;  // bytes; the oldest files go first
    static BundleCache& Current();
};

// Fetches a bundle from a server or by "file:///". Routines can wait for it.
class BundleRequest : public KeepWaiting {
public:
    // The hash names the cached copy, empty: not cached; a crc of 0 isn't checked.
    BundleRequest(const std::string& address, const std::string& hash, uint32_t crc);
    void Send();
    void Abort();
    bool Done() const;
    bool Waiting() const override { return !Done(); }
    // Once done; null on any failure.
    Ref<Bundle> Result();

private:
    std::string _address, _hash;
    uint32_t _crc;
    std::shared_ptr<WebRequest> _request;
    Ref<Bundle> _bundle;
    bool _taken = false;
};

}  // namespace Engine
