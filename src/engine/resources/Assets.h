#pragma once
#include <memory>
#include <optional>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Object.h"
#include "engine/core/SceneObject.h"

// Resources by name. Names ignore case and leave out the last extension; what is missing is null.
namespace Engine {

using Bytes = std::vector<uint8_t>;

// Where files come from: a folder or a bundle. Paths are relative, with "/" and the extension.
class FileSource {
public:
    virtual ~FileSource() = default;
    virtual std::optional<Bytes> Read(const std::string& path) const = 0;
    virtual std::vector<std::string> Paths() const = 0;  // sorted
};

// Plain data under a name, told by fields as components are. Load with Assets::Load<T>.
class DataAsset : public Asset {
public:
    virtual void Fields(FieldList& fields) = 0;
};

// A text or any other bytes.
class FileAsset : public Asset {
public:
    Bytes bytes;
    std::string Text() const { return {bytes.begin(), bytes.end()}; }
};

// How one kind of asset is made from a file. `path` is the file's, for what lies beside it.
struct AssetLoader {
    std::vector<std::string> extensions;  // ".png"
    Ref<Asset> (*load)(const FileSource& source, const std::string& path);
};

namespace Assets {
// For the kinds of the engine; stands in the kind's .cpp file.
bool RegisterLoader(const std::type_info& type, AssetLoader loader);

Ref<Asset> LoadOf(const std::type_info& type, const std::string& name);
Ref<SceneObject> LoadTemplate(const std::string& name);
bool ReadData(DataAsset& data, const std::string& name);

template <class T>
Ref<T> Load(const std::string& name) {
    if constexpr (std::is_same_v<T, SceneObject>) {
        return LoadTemplate(name);
    } else if constexpr (std::is_base_of_v<Component, T>) {
        auto object = LoadTemplate(name);
        return object ? object->template GetComponent<T>() : nullptr;
    } else if constexpr (std::is_base_of_v<DataAsset, T>) {
        Ref<T> data = Make<T>();
        return ReadData(*data, name) ? data : nullptr;
    } else {
        auto asset = LoadOf(typeid(T), name);
        return Ref<T>(static_cast<T*>(asset.Get()));
    }
}
// A whole folder in order of name; empty when it is missing.
template <class T>
std::vector<Ref<T>> LoadFolder(const std::string& folder);
std::vector<std::string> NamesIn(const std::string& folder, const std::type_info& type);
std::optional<std::string> LoadText(const std::string& name);

// Frees loaded assets that nobody holds.
void UnloadUnused();

// Scene objects from a template's text, for tests and tools; problems are gathered instead of logged.
Ref<SceneObject> ParseTemplate(const std::string& json, const std::string& name,  // for tests
                               std::vector<std::string>* problems = nullptr);
// Opens every template and data asset of the asset folder and tells unknown fields and empty references.
std::vector<std::string> CheckAll();  // for tests
}  // namespace Assets

template <class T>
std::vector<Ref<T>> Assets::LoadFolder(const std::string& folder) {
    std::vector<Ref<T>> assets;
    for (const auto& name : NamesIn(folder, typeid(T))) {
        if (auto asset = Load<T>(name)) assets.push_back(std::move(asset));
    }
    return assets;
}

template <class T>
Ref<T> Detail::LoadAssetField(const std::string& name) {
    return Assets::Load<T>(name);
}

}  // namespace Engine
