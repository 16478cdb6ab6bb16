#pragma once
#include <nlohmann/json_fwd.hpp>

#include "engine/core/Fields.h"
#include "engine/core/SceneObject.h"

namespace Engine {

// Builds an inert tree of objects from a template's text:
//
//     {"name": "Panel", "active": true, "layer": "UI", "template": "UI/Widgets/Frame",
//      "components": [{"type": "Image", "sprite": "Panel"}, {"type": "Text", "at": "Title", "text": "Hello"}],
//      "children": [ … ]}
//
// "template" starts from a copy of another template. Components then name those of the copy, "at" a path below the
// object; what isn't there yet is added.
class TemplateReader : public FieldReader {
public:
    TemplateReader(std::string name, std::vector<std::string>& problems)
        : _name(std::move(name)), _problems(problems) {}
    SceneObject* Read(const nlohmann::json& json);
    static void Delete(SceneObject* root);

    void Problem(const std::string& what) override;
    SceneObject* FindObject(const std::string& path) override;

private:
    struct Pending {
        Component* component;
        const nlohmann::json* fields;
    };
    SceneObject* ReadTree(const nlohmann::json& json);
    SceneObject* Build(const nlohmann::json& json, Transform* parent);
    const nlohmann::json& ListOf(const nlohmann::json& json, const char* key);
    // Null without a sound one.
    SceneObject* CopyBase(const nlohmann::json& json);
    static SceneObject* MakeObject(const nlohmann::json& components);
    void ReadLayer(const nlohmann::json& json, SceneObject& object);
    void BuildComponent(SceneObject& object, const nlohmann::json& json);
    void CheckRequired(SceneObject& object);

    std::string _name;
    std::vector<std::string>& _problems;
    std::vector<Pending> _pending;
    SceneObject* _root = nullptr;
    Component* _reading = nullptr;
};

}  // namespace Engine
