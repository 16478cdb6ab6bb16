/*
 * Turns an XML resource into a tree of elements with expat. Load gets the text and Parse runs the
 * parser over it, whose callbacks keep a stack of the elements still open and move each into its
 * parent when it closes. Records then take their fields from the finished tree through Find and
 * Read.
 */
#include "tools/checks/XmlHelper.h"

#include <expat.h>

#include "engine/resources/Assets.h"
#include "shared/util/Errors.h"
#include "shared/util/Utils.h"

namespace Vantor::Cubora {

using Orbweave::FormatError;

namespace {

constexpr size_t MaxDepth = 64;

// Takes what the parser meets. The first open element stands for the document.
struct TreeBuilder {
    XML_Parser Parser;
    std::vector<XmlElement> Open{1};

    static void Start(void* user, const char* name, const char**) {
        auto& self = *static_cast<TreeBuilder*>(user);
        self.Open.push_back({name});
        if (self.Open.size() > MaxDepth) XML_StopParser(self.Parser, false);
    }
    static void End(void* user, const char*) {
        auto& open = static_cast<TreeBuilder*>(user)->Open;
        open.end()[-2].Children.push_back(std::move(open.back()));
        open.pop_back();
    }
    // expat may deliver one text in several pieces, so they are appended. Blanks between child
    // elements land here as well.
    static void Characters(void* user, const char* text, int length) {
        static_cast<TreeBuilder*>(user)->Open.back().Text.append(text, static_cast<size_t>(length));
    }
};

}  // namespace

XmlElement XmlElement::Parse(std::string_view document) {
    const std::unique_ptr<XML_ParserStruct, void (*)(XML_Parser)> parser(XML_ParserCreate("UTF-8"), XML_ParserFree);
    if (!parser) throw std::bad_alloc();
    TreeBuilder tree{parser.get()};
    XML_SetUserData(tree.Parser, &tree);
    XML_SetElementHandler(tree.Parser, TreeBuilder::Start, TreeBuilder::End);
    XML_SetCharacterDataHandler(tree.Parser, TreeBuilder::Characters);
    if (XML_Parse(tree.Parser, document.data(), static_cast<int>(document.size()), true) != XML_STATUS_OK) {
        throw FormatError("XML, line " + std::to_string(XML_GetCurrentLineNumber(tree.Parser)) + ": " +
                          XML_ErrorString(XML_GetErrorCode(tree.Parser)));
    }
    // A document that parsed has exactly one root, so there is a child to take.
    return std::move(tree.Open.front().Children.front());
}

void XmlElement::Read(bool& value) const {
    const std::string_view text = Trimmed();
    value = text == "true" || text == "1";
    if (!value && text != "false" && text != "0") Refuse();
}

// The first child of that name counts; later ones are ignored.
const XmlElement* XmlElement::Find(std::string_view name) const {
    const auto child = std::ranges::find(Children, name, &XmlElement::Name);
    return child == Children.end() ? nullptr : &*child;
}

std::string_view XmlElement::Trimmed() const {
    return Orbweave::Utils::Trim(Text);
}

void XmlElement::Refuse() const {
    throw FormatError("No value for " + Name + ": " + Text);
}

XmlElement XmlHelper::Load(const std::string& filename) {
    constexpr std::string_view Extension = ".xml";
    // "Maps.xml" and "Maps" load the same resource: 8 - 4 characters leave "Maps".
    const size_t length = filename.size() - (filename.ends_with(Extension) ? Extension.size() : 0);
    const auto text = Engine::Assets::LoadText(filename.substr(0, length));
    if (!text) throw std::runtime_error("No file " + filename + " at this address!");
    return XmlElement::Parse(*text);
}

}  // namespace Vantor::Cubora
