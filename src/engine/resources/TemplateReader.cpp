/*
 * Turns the JSON of one template into a tree of SceneObjects in two passes. Build first makes the
 * objects and components and notes each component with its JSON in _pending; only then does
 * ReadTree fill in the fields, which may name objects anywhere in the finished tree. Mistakes go
 * to Problem and reading goes on where it can; an exception ends it, and Read deletes the tree.
 * The JSON must stay in place until Read returns, as _pending points into it.
 */
#include "engine/resources/TemplateReader.h"

#include <nlohmann/json.hpp>

#include "engine/core/Cloner.h"
#include "engine/resources/Assets.h"

namespace Engine {

using Json = nlohmann::json;

// _reading, when set, is the component at hand; its path is put together from its object up to the
// root.
void TemplateReader::Problem(const std::string& what) {
    std::string where = _name;
    if (_reading) {
        std::string path;
        for (Transform* t = &_reading->GetObject().GetTransform(); t; t = t->Parent()) {
            path = path.empty() ? t->GetObject().Name() : t->GetObject().Name() + "/" + path;
        }
        std::string type = typeid(*_reading).name();
        where += ": " + path + " (" + type.substr(type.find_first_not_of("N0123456789")) + ")";
    }
    _problems.push_back(where + ": " + what);
}

static SceneObject* FindByName(SceneObject& object, const std::string& name) {
    if (object.Name() == name) return &object;
    for (Transform* child : object.GetTransform().Children()) {
        if (SceneObject* found = FindByName(child->GetObject(), name)) return found;
    }
    return nullptr;
}

// Looks in the nearest place first: the component's own object, a path below it, a path below the
// root, and for a plain name the first match in the whole tree, parents before children. A leading
// @ names another template instead. Needs _reading to be set for the rest.
SceneObject* TemplateReader::FindObject(const std::string& path) {
    if (path.starts_with('@')) {
        auto other = Assets::LoadTemplate(path.substr(1));
        if (!other) Problem("no template \"" + path.substr(1) + "\"");
        return other.Get();
    }
    if (path == ".") return &_reading->GetObject();
    if (Transform* found = _reading->GetTransform().Find(path)) return &found->GetObject();
    if (Transform* found = _root->GetTransform().Find(path)) return &found->GetObject();
    if (path.find('/') == std::string::npos) {
        if (SceneObject* found = FindByName(*_root, path)) return found;
    }
    Problem("no object \"" + path + "\"");
    return nullptr;
}

SceneObject* TemplateReader::Read(const Json& json) {
    try {
        return ReadTree(json);
    } catch (const std::exception& error) {  // a value of the wrong type
        // Cleared first, so that Problem names the template alone and doesn't walk up a tree that
        // is about to go.
        _reading = nullptr;
        Problem(error.what());
        if (_root) Delete(std::exchange(_root, nullptr));
        return nullptr;
    }
}

SceneObject* TemplateReader::ReadTree(const Json& json) {
    SceneObject* root = Build(json, nullptr);
    if (!root) return nullptr;
    for (const Pending& pending : _pending) {
        _reading = pending.component;
        Cloner::FieldsOf(*_reading).Read(*pending.fields, _reading, *this, {"type", "at", "enabled"});
    }
    CheckRequired(*root);
    _reading = nullptr;
    return root;
}

// Walks the whole tree, as components that came with a copied template may have no entry in
// _pending.
void TemplateReader::CheckRequired(SceneObject& object) {
    for (Component* component : object.Components()) {
        _reading = component;
        Cloner::FieldsOf(*component).CheckRequired(component, *this);
    }
    for (Transform* child : object.GetTransform().Children()) CheckRequired(child->GetObject());
}

SceneObject* TemplateReader::Build(const Json& json, Transform* parent) {
    static const std::vector<std::string> keys{"name", "active", "layer", "template", "components", "children"};
    if (!json.is_object()) {
        Problem("an object is expected");
        return nullptr;
    }
    for (const auto& [key, value] : json.items()) {
        if (std::find(keys.begin(), keys.end(), key) == keys.end()) Problem("unknown key \"" + key + "\"");
    }
    const Json& components = ListOf(json, "components");
    SceneObject* object = CopyBase(json);
    if (!object) object = MakeObject(components);
    // Set before the values below are read: when one has the wrong type and throws, Read finds the
    // tree by _root. Children are attached right away for the same reason.
    if (!_root) _root = object;
    if (parent) object->_transform->Attach(parent, parent->ChildCount());

    size_t slash = _name.rfind('/');
    std::string fallback = parent ? "" : _name.substr(slash == std::string::npos ? 0 : slash + 1);
    // A root without a name takes the last part of the template's, so "UI/Widgets/Frame" gives
    // "Frame", even when it is a copy of another. A copied child keeps the name it came with.
    if (json.contains("name") || object->_name.empty() || !parent) object->_name = json.value("name", fallback);
    object->_active = json.value("active", object->_active);
    ReadLayer(json, *object);
    // Components go before children, so "at" can reach objects that the copied template brought,
    // but not those listed under "children".
    for (const Json& component : components) BuildComponent(*object, component);
    for (const Json& child : ListOf(json, "children")) Build(child, object->_transform);
    return object;
}

// Returns a reference, hence the static empty list for a missing or wrong entry.
const Json& TemplateReader::ListOf(const Json& json, const char* key) {
    static const Json none = Json::array();
    const auto found = json.find(key);
    if (found == json.end()) return none;
    if (found->is_array()) return *found;
    Problem(std::string("\"") + key + "\" is a list");
    return none;
}

SceneObject* TemplateReader::CopyBase(const Json& json) {
    const std::string base = json.value("template", "");
    if (base.empty()) return nullptr;
    if (auto source = Assets::LoadTemplate(base)) return Cloner::CopyInert(*source);
    Problem("no template \"" + base + "\"");
    return nullptr;
}

SceneObject* TemplateReader::MakeObject(const Json& components) {
    // The first entry may ask for another kind of transform.
    std::string first = !components.empty() && components[0].is_object() ? components[0].value("type", "") : "";
    Component* transform = first.ends_with("Transform") ? Cloner::MakeComponent(first) : nullptr;
    auto* object = new SceneObject("");
    object->_template = true;
    // The cast also gives null for a null pointer, so a name that no component has ends in a plain
    // Transform; BuildComponent reports it later.
    if (!dynamic_cast<Transform*>(transform)) transform = new Transform;
    transform->_object = object;
    object->_transform = static_cast<Transform*>(transform);
    object->_components.push_back(transform);
    return object;
}

void TemplateReader::ReadLayer(const Json& json, SceneObject& object) {
    const auto layer = json.find("layer");
    if (layer == json.end()) return;
    object._layer = layer->is_string() ? Layer::FromName(layer->get<std::string>()) : layer->get<int>();
    if (object._layer >= 0 && object._layer <= 31) return;
    Problem("there is no layer " + layer->dump());
    object._layer = 0;
}

void TemplateReader::BuildComponent(SceneObject& owner, const Json& json) {
    std::string type = json.is_object() ? json.value("type", "") : "";
    SceneObject* object = &owner;
    if (std::string at = json.is_object() ? json.value("at", "") : ""; !at.empty()) {
        Transform* below = owner._transform->Find(at);
        if (!below) return Problem("no object \"" + at + "\" below \"" + owner._name + "\"");
        object = &below->GetObject();
    }
    // Made before the search because its type is what the present ones are compared with; it is
    // freed again unless it gets added.
    std::unique_ptr<Component> made(Cloner::MakeComponent(type));
    if (!made) return Problem("there is no component called \"" + type + "\"");
    Component* component = nullptr;
    // A transform is always there; of a template's copy, the components that it brought.
    for (Component* present : object->_components) {
        // An entry in _pending claims its component. If a copy brought two of one type, two
        // entries set up one each and a third adds a new one.
        bool taken =
            std::any_of(_pending.begin(), _pending.end(), [&](const Pending& p) { return p.component == present; });
        if (!taken && typeid(*present) == typeid(*made)) component = present;
        if (component) break;
    }
    if (!component) {
        if (dynamic_cast<Transform*>(made.get())) {
            return Problem("\"" + type + "\" must be the first component of a new object");
        }
        component = made.release();
        component->_object = object;
        object->_components.push_back(component);
    }
    component->_enabled = json.value("enabled", component->_enabled);
    _pending.push_back({component, &json});
}

void TemplateReader::Delete(SceneObject* root) {
    // Walks a copy of the list, so that deleting a child can't upset the loop; children go before
    // their parent.
    for (Transform* child : std::vector(root->GetTransform().Children())) Delete(&child->GetObject());
    delete root;
}

}  // namespace Engine
