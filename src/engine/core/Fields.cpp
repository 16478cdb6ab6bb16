/*
 * Turns template JSON into the members of objects, and copies those members from one object to
 * another, without knowing the object's class. A FieldList holds offsets measured on one owner;
 * Read, Copy and CheckRequired add them to the address of whichever object they are given and hand
 * that spot to the field's FieldType. Problems go to the FieldReader and reading carries on, as
 * JSON exceptions are caught field by field. The Detail functions serve the templates in Fields.h,
 * where the JSON type is only forward-declared.
 */
#include "engine/core/Fields.h"

#include <nlohmann/json.hpp>

#include "engine/core/Cloner.h"

namespace Engine {

using Json = nlohmann::json;

// `field` must lie inside the owner given to the constructor, as the distance is what gets stored:
// an owner at 1000 with a field at 1016 gives 16. The type is kept by address and has to outlive
// the list, as the static instances behind FieldTypeOf do.
FieldList& FieldList::Add(const char* name, const void* field, const FieldType& type, bool required) {
    _fields.push_back({name, static_cast<const char*>(field) - _owner, &type, required});
    return *this;
}

// The keys of the JSON drive the loop, so a field that it leaves out keeps the value it had.
void FieldList::Read(const Json& json, void* owner, FieldReader& reader, const std::vector<std::string>& skip) const {
    if (!json.is_object()) return reader.Problem("fields are expected");
    for (const auto& [key, value] : json.items()) {
        if (std::find(skip.begin(), skip.end(), key) != skip.end()) continue;
        auto field = std::find_if(_fields.begin(), _fields.end(), [&](const Field& f) { return f.name == key; });
        if (field == _fields.end()) {
            reader.Problem("unknown field \"" + key + "\"");
            continue;
        }
        try {
            field->type->Read(value, static_cast<char*>(owner) + field->offset, reader);
        } catch (const Json::exception&) {
            reader.Problem("field \"" + key + "\" has the wrong kind of value");
        }
    }
}

void FieldList::Copy(const void* from, void* to) const {
    for (const Field& field : _fields) {
        field.type->Copy(static_cast<const char*>(from) + field.offset, static_cast<char*>(to) + field.offset);
    }
}

// Looks at the fields rather than the JSON, so it also finds references that the template never
// mentions. Empty is false unless a type overrides it, so a number or an empty list passes.
void FieldList::CheckRequired(const void* owner, FieldReader& reader) const {
    for (const Field& field : _fields) {
        if (field.required && field.type->Empty(static_cast<const char*>(owner) + field.offset)) {
            reader.Problem("field \"" + field.name + "\" refers to nothing");
        }
    }
}

size_t Detail::JsonSize(const Json& json) {
    return json.size();
}
const Json& Detail::JsonAt(const Json& json, size_t index) {
    return json.at(index);
}
bool Detail::JsonIsList(const Json& json) {
    return json.is_array();
}

// Counts through `members` as the language does: in "A, B = 3, C", A is 0, "= 3" sets `next` for
// B, and C gets 4. A number is taken as it is, without looking for a member that has it. On
// failure `value` stays untouched, and EnumType leaves the field alone.
bool Detail::ReadEnum(const Json& json, int64_t& value, FieldReader& reader, const char* members) {
    if (json.is_number_integer()) {
        value = json.get<int64_t>();
        return true;
    }
    if (!json.is_string()) {
        reader.Problem("a name or number of the enumeration is expected");
        return false;
    }
    int64_t next = 0;
    for (const char* at = members; *at;) {
        while (*at == ',' || std::isspace(static_cast<unsigned char>(*at))) at++;
        const char* start = at;
        while (std::isalnum(static_cast<unsigned char>(*at)) || *at == '_') at++;
        std::string_view name(start, at);
        while (std::isspace(static_cast<unsigned char>(*at))) at++;
        // Base 0 also takes hexadecimal: "= 0x10" gives 16.
        if (*at == '=') next = std::strtoll(at + 1, nullptr, 0);
        if (!name.empty() && json.get_ref<const std::string&>() == name) {
            value = next;
            return true;
        }
        next++;
        while (*at && *at != ',') at++;
    }
    reader.Problem("there is no " + json.dump() + " in the enumeration");
    return false;
}

// An empty answer makes RefType::Read clear the field, both for null and after a reported problem.
std::string Detail::ReadReference(const Json& json, FieldReader& reader) {
    if (json.is_null()) return {};
    if (json.is_string()) return json.get<std::string>();
    reader.Problem("a reference is a text");
    return {};
}

Object* Detail::CopyOf(Object* original) {
    return Cloner::CopyOf(original);
}

Component* const* Detail::ComponentsOf(SceneObject* object, size_t& count) {
    count = object->Components().size();
    return object->Components().data();
}

namespace {

template <class T>
void ReadPlain(const Json& json, T& value) {
    value = json.get<T>();
}
// at() throws when the list is too short or the value is no list; numbers stored before that stay.
// Surplus entries are ignored.
void ReadNumbers(const Json& json, std::initializer_list<float*> numbers) {
    size_t i = 0;
    for (float* number : numbers) *number = json.at(i++).get<float>();
}
// This and the overloads below win over the template for their types. They must stand above
// PlainType, or its call would settle for the template.
void ReadPlain(const Json& json, Vector2& v) {
    ReadNumbers(json, {&v.x, &v.y});
}
void ReadPlain(const Json& json, Vector3& v) {
    ReadNumbers(json, {&v.x, &v.y, &v.z});
}
void ReadPlain(const Json& json, Vector4& v) {
    ReadNumbers(json, {&v.x, &v.y, &v.z, &v.w});
}
void ReadPlain(const Json& json, Rect& r) {
    ReadNumbers(json, {&r.x, &r.y, &r.width, &r.height});
}
// Three Euler angles, or the four numbers of the rotation itself.
void ReadPlain(const Json& json, Quat& q) {
    if (json.size() == 4) return ReadNumbers(json, {&q.x, &q.y, &q.z, &q.w});
    Vector3 degrees;
    ReadPlain(json, degrees);
    q = Quat::Euler(degrees);
}
// "#RRGGBB", "#RRGGBBAA", or three or four numbers from 0 to 1.
void ReadPlain(const Json& json, Color& c) {
    if (json.is_string()) {
        std::string text = json.get<std::string>();
        if ((text.size() != 7 && text.size() != 9) || text[0] != '#')
            throw Json::other_error::create(501, "colour", &json);
        // "#FF8000" reads as 0xFF8000 and becomes 0xFF8000FF with full alpha, so the shifts below
        // give 255, 128, 0, 255 in either length.
        uint32_t value = static_cast<uint32_t>(std::stoul(text.substr(1), nullptr, 16));
        if (text.size() == 7) value = value << 8 | 255;
        c = Color32(value >> 24, value >> 16 & 255, value >> 8 & 255, value & 255);
        return;
    }
    // Three numbers leave alpha alone, so it has to be set first.
    c.a = 1;
    json.size() == 3 ? ReadNumbers(json, {&c.r, &c.g, &c.b}) : ReadNumbers(json, {&c.r, &c.g, &c.b, &c.a});
}
void ReadPlain(const Json& json, Color32& c) {
    Color colour;
    ReadPlain(json, colour);
    c = colour;
}
void ReadPlain(const Json& json, Box& b) {
    ReadNumbers(json, {&b.centre.x, &b.centre.y, &b.centre.z, &b.extents.x, &b.extents.y, &b.extents.z});
}

template <class T>
struct PlainType : FieldType {
    void Read(const Json& json, void* field, FieldReader&) const override { ReadPlain(json, *static_cast<T*>(field)); }
    void Copy(const void* from, void* to) const override { *static_cast<T*>(to) = *static_cast<const T*>(from); }
};

}  // namespace

// Gives each type one static instance, whose address the lists may keep for good.
#define PLAIN_FIELD(...)                             \
    template <>                                      \
    const FieldType& PlainFieldType<__VA_ARGS__>() { \
        static const PlainType<__VA_ARGS__> type;    \
        return type;                                 \
    }
// A field type with neither a line here nor a specialisation elsewhere, such as that of LayerMask,
// fails to link.
PLAIN_FIELD(bool)
PLAIN_FIELD(int8_t)
PLAIN_FIELD(uint8_t)
PLAIN_FIELD(int16_t)
PLAIN_FIELD(uint16_t)
PLAIN_FIELD(int32_t)
PLAIN_FIELD(uint32_t)
PLAIN_FIELD(int64_t)
PLAIN_FIELD(uint64_t)
PLAIN_FIELD(float)
PLAIN_FIELD(double)
PLAIN_FIELD(std::string)
PLAIN_FIELD(Vector2)
PLAIN_FIELD(Vector3)
PLAIN_FIELD(Vector4)
PLAIN_FIELD(Quat)
PLAIN_FIELD(Color)
PLAIN_FIELD(Color32)
PLAIN_FIELD(Rect)
PLAIN_FIELD(Box)

}  // namespace Engine
