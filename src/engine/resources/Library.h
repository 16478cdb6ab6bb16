#pragma once
#include <map>
#include <typeindex>
#include <unordered_map>

#include "engine/resources/Assets.h"

namespace Engine {

// The files of one source by name, and what was loaded from them.
class Library {
public:
    explicit Library(std::unique_ptr<FileSource> source);
    ~Library();

    const FileSource& Source() const { return *_source; }
    Ref<Asset> Load(const std::type_info& type, const std::string& name);
    Ref<SceneObject> LoadTemplate(const std::string& name);
    // A template that stands in no file.
    void Own(SceneObject* root) { _templates["\n" + std::to_string(_templates.size())] = root; }  // for tests
    std::string FindPath(const std::string& name, const std::vector<std::string>& extensions) const;
    std::vector<std::string> PathsIn(const std::string& folder, const std::vector<std::string>& extensions) const;
    void UnloadUnused();
    // Every asset and template reads null from here on.
    void ReleaseAll();

    // What all libraries hold now, for those who measure it. Main thread.
    static std::vector<Asset*> LoadedAssets();
    static std::vector<SceneObject*> LoadedTemplates();

private:
    std::unique_ptr<FileSource> _source;
    // By lower-case path with the extension, and without the last one.
    std::unordered_map<std::string, std::string> _exact;
    std::unordered_multimap<std::string, std::string> _bare;
    std::map<std::pair<std::type_index, std::string>, Ref<Asset>> _loaded;
    std::unordered_map<std::string, SceneObject*> _templates;
    std::vector<std::string> _reading;  // templates that are being read: none may contain itself
};

class FolderSource : public FileSource {
public:
    explicit FolderSource(const std::string& folder);
    std::optional<Bytes> Read(const std::string& path) const override;
    std::vector<std::string> Paths() const override { return _paths; }

private:
    std::string _folder;
    std::vector<std::string> _paths;
};

}  // namespace Engine
