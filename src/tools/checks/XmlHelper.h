#pragma once
#include <charconv>
#include <string>
#include <string_view>
#include <vector>

#include "shared/types/Vector3i.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

// An element of an XML document, without its attributes, that records are read from. A record tells its fields once;
// those without an element keep their values, and a text that is no value of the field's type throws FormatError.
//
//     void Fields(const XmlElement& fields) { fields("Position", Position)("Height", Height); }
struct XmlElement {
    std::string Name;
    std::string Text;
    std::vector<XmlElement> Children;

    // The root. Throws FormatError on a document that isn't well-formed.
    static XmlElement Parse(std::string_view document);

    template <class T>
    const XmlElement& operator()(std::string_view name, T& field) const {
        if (const XmlElement* child = Find(name)) child->Read(field);
        return *this;
    }

    void Read(std::string& value) const { value = Text; }
    void Read(bool& value) const;  // spare
    void Read(Orbweave::Vector3i& value) const { (*this)("x", value.x)("y", value.y)("z", value.z); }
    template <class T>
    void Read(std::vector<T>& list) const {
        list.clear();
        for (const XmlElement& child : Children) child.Read(list.emplace_back());
    }
    template <class T>
    void Read(T& value) const {
        if constexpr (std::is_enum_v<T>) {
            const auto member = Orbweave::ParseEnum<T>(Trimmed());
            if (!member) Refuse();
            value = *member;
        } else if constexpr (std::is_arithmetic_v<T>) {
            const std::string_view text = Trimmed();
            const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
            if (error != std::errc() || end != text.data() + text.size()) Refuse();
        } else {
            value.Fields(*this);
        }
    }

private:
    const XmlElement* Find(std::string_view name) const;
    std::string_view Trimmed() const;
    [[noreturn]] void Refuse() const;
};

// Records in the application's XML resources. Main thread.
class XmlHelper {
public:
    // Throws when the resource is missing or doesn't hold such a record.
    template <class T>
    static T LoadXmlData(const std::string& filename) {
        T data{};
        Load(filename).Read(data);
        return data;
    }
    // Resources can't be written: nothing is saved.
    template <class T>
    static void SaveXmlData(const std::string&, const T&) {}  // spare

private:
    static XmlElement Load(const std::string& filename);
};

}  // namespace Vantor::Cubora
