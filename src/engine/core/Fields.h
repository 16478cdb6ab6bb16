#pragma once
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/core/Object.h"
#include "engine/maths/Maths.h"

// Template fields: a component or data asset tells them once, and that serves loading, copying and checking.
//
//     void Fields(FieldList& fields) override {
//         fields("speed", _speed)("label", _label).Optional("icon", _icon);
//     }
namespace Engine {

class Component;
class SceneObject;
class FieldList;

// Reads templates and gathers what is wrong with them.
class FieldReader {
public:
    virtual ~FieldReader() = default;
    virtual void Problem(const std::string& what) = 0;
    // The object a reference means: "." is the component's own, else a path below it, below the template's root, or a
    // unique name anywhere in the template. "@Name" means another template. Null without one.
    virtual SceneObject* FindObject(const std::string& path) = 0;
};

// How one kind of field is read from a template and copied to a clone.
class FieldType {
public:
    virtual ~FieldType() = default;
    virtual void Read(const nlohmann::json& json, void* field, FieldReader& reader) const = 0;
    virtual void Copy(const void* from, void* to) const = 0;
    virtual bool Empty(const void* field) const { return false; }
};

template <class T>
const FieldType& FieldTypeOf();

struct Field {
    std::string name;
    ptrdiff_t offset;
    const FieldType* type;
    bool required;  // an empty reference is an error
};

class FieldList {
public:
    explicit FieldList(const void* owner) : _owner(static_cast<const char*>(owner)) {}
    // References given this way must not stay empty.
    template <class T>
    FieldList& operator()(const char* name, T& field) {
        return Add(name, &field, FieldTypeOf<T>(), true);
    }
    template <class T>
    FieldList& Optional(const char* name, T& field) {
        return Add(name, &field, FieldTypeOf<T>(), false);
    }
    const std::vector<Field>& All() const { return _fields; }
    // Sets the fields that `json` names, but for the keys in `skip`.
    void Read(const nlohmann::json& json, void* owner, FieldReader& reader,
              const std::vector<std::string>& skip = {}) const;
    void Copy(const void* from, void* to) const;
    void CheckRequired(const void* owner, FieldReader& reader) const;

private:
    FieldList& Add(const char* name, const void* field, const FieldType& type, bool required);
    const char* _owner;
    std::vector<Field> _fields;
};

namespace Detail {
size_t JsonSize(const nlohmann::json& json);
const nlohmann::json& JsonAt(const nlohmann::json& json, size_t index);
bool JsonIsList(const nlohmann::json& json);
// A number, or a name of the enumeration where names are known.
// `members` is the text of the declaration, "A, B = 3, C", where MembersText gives it.
bool ReadEnum(const nlohmann::json& json, int64_t& value, FieldReader& reader, const char* members);
std::string ReadReference(const nlohmann::json& json, FieldReader& reader);
// The clone of an object or component inside the tree being copied; itself when it stands outside.
Object* CopyOf(Object* original);
Component* const* ComponentsOf(SceneObject* object, size_t& count);
// Loads an asset by name for a field; the type's own `Assets::Load`.
template <class T>
Ref<T> LoadAssetField(const std::string& name);
template <class T>
concept Record = requires(T& record, FieldList& fields) {
    record.Fields(fields);
};

template <class T>
struct RecordType : FieldType {
    static const FieldList& List() {
        static const FieldList list = [] {
            static T sample{};
            FieldList made(&sample);
            sample.Fields(made);
            return made;
        }();
        return list;
    }
    void Read(const nlohmann::json& json, void* field, FieldReader& reader) const override {
        List().Read(json, field, reader);
        List().CheckRequired(field, reader);
    }
    void Copy(const void* from, void* to) const override {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
        List().Copy(from, to);
    }
};

template <class T>
struct EnumType : FieldType {
    void Read(const nlohmann::json& json, void* field, FieldReader& reader) const override {
        int64_t value = 0;
        const char* members = "";
        if constexpr (requires { MembersText(T{}); }) members = MembersText(T{});
        if (ReadEnum(json, value, reader, members)) *static_cast<T*>(field) = static_cast<T>(value);
    }
    void Copy(const void* from, void* to) const override { *static_cast<T*>(to) = *static_cast<const T*>(from); }
};

template <class T>
struct RefType : FieldType {
    void Read(const nlohmann::json& json, void* field, FieldReader& reader) const override {
        auto& ref = *static_cast<Ref<T>*>(field);
        std::string name = ReadReference(json, reader);
        ref = nullptr;
        if (name.empty()) return;
        if constexpr (std::is_base_of_v<Asset, T>) {
            ref = LoadAssetField<T>(name);
            if (!ref) reader.Problem("no asset \"" + name + "\"");
        } else {
            SceneObject* object = reader.FindObject(name);
            if (!object) return;
            if constexpr (std::is_same_v<T, SceneObject>) {
                ref = object;
            } else {
                size_t count = 0;
                Component* const* components = ComponentsOf(object, count);
                for (size_t i = 0; i < count && !ref; i++) ref = Ref<T>(dynamic_cast<T*>(components[i]));
                if (!ref) reader.Problem("\"" + name + "\" has no component of the field's type");
            }
        }
    }
    void Copy(const void* from, void* to) const override {
        const auto& source = *static_cast<const Ref<T>*>(from);
        auto& target = *static_cast<Ref<T>*>(to);
        if constexpr (std::is_base_of_v<Asset, T>) {
            target = source;
        } else {
            T* pointer = source.Get();
            Object* original = nullptr;
            if constexpr (std::is_convertible_v<T*, Object*>) {
                original = pointer;
            } else {
                original = dynamic_cast<Object*>(pointer);
            }
            Object* copy = original ? CopyOf(original) : nullptr;
            if (copy == original) {
                target = source;
            } else {
                target = Ref<T>(dynamic_cast<T*>(copy));
            }
        }
    }
    bool Empty(const void* field) const override { return !*static_cast<const Ref<T>*>(field); }
};

template <class T>
struct ListType : FieldType {
    void Read(const nlohmann::json& json, void* field, FieldReader& reader) const override {
        auto& list = *static_cast<std::vector<T>*>(field);
        if (!JsonIsList(json)) return reader.Problem("a list is expected");
        list.clear();
        list.resize(JsonSize(json));
        for (size_t i = 0; i < list.size(); i++) FieldTypeOf<T>().Read(JsonAt(json, i), &list[i], reader);
    }
    void Copy(const void* from, void* to) const override {
        const auto& source = *static_cast<const std::vector<T>*>(from);
        auto& target = *static_cast<std::vector<T>*>(to);
        target.resize(source.size());
        for (size_t i = 0; i < source.size(); i++) FieldTypeOf<T>().Copy(&source[i], &target[i]);
    }
};

template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {
    using Target = T;
};
template <class T>
struct IsList : std::false_type {};
template <class T>
struct IsList<std::vector<T>> : std::true_type {
    using Element = T;
};
}  // namespace Detail

// Plain kinds are defined in Fields.cpp: numbers, bool, text, vectors, colours, rotations, rectangles, boxes.
template <class T>
const FieldType& PlainFieldType();

template <class T>
const FieldType& FieldTypeOf() {
    if constexpr (Detail::IsRef<T>::value) {
        static const Detail::RefType<typename Detail::IsRef<T>::Target> type;
        return type;
    } else if constexpr (Detail::IsList<T>::value) {
        static const Detail::ListType<typename Detail::IsList<T>::Element> type;
        return type;
    } else if constexpr (std::is_enum_v<T>) {
        static const Detail::EnumType<T> type;
        return type;
    } else if constexpr (Detail::Record<T>) {
        static const Detail::RecordType<T> type;
        return type;
    } else {
        return PlainFieldType<T>();
    }
}

}  // namespace Engine
