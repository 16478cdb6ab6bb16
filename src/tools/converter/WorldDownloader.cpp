/*
 * Copies a folder from a web server by reading its HTML listings. Run passes its two arguments to
 * Load, which checks the name and the target, lets LoadFolder fill a work folder, and renames that
 * into place at the end. LoadFolder takes the links of a page from Find, writes files under the
 * links' texts and calls itself for subfolders. Addresses are built from the texts too; an href
 * serves only to tell folders and the parent's link.
 */
#include "tools/converter/WorldDownloader.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <stdexcept>

#include "common/PathHelper.h"
#include "common/WorkFolder.h"
#include "engine/text/LowerCase.h"
#include "frame/texts/Localized.h"
#include "network/sharing/ContentHelper.h"
#include "services/UriData.h"
#include "tools/commands/ToolCommands.h"
#include "tools/converter/FetchPage.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

// The characters for which a page has names.
static std::string Unescaped(std::string text) {
    // The ampersand has to come last. "&amp;lt;" then ends as "&lt;", which is what the page
    // meant; replaced first, it would go on to become "<".
    constexpr std::pair<const char*, const char*> Names[] = {{"&lt;", "<"},  {"&gt;", ">"},   {"&quot;", "\""},
                                                             {"&#39;", "'"}, {"&#x27;", "'"}, {"&amp;", "&"}};
    for (const auto& [name, character] : Names) text = ReplaceAll(std::move(text), name, character);
    return text;
}

// Without tags and the white space around them.
static std::string TextOf(std::string_view anchor) {
    constexpr std::string_view Blanks = " \t\r\n\f\v";
    std::string text;
    while (!anchor.empty()) {
        const size_t tag = anchor.find('<'), end = anchor.find('>', tag);
        text += anchor.substr(0, tag);
        // Either no tag is left, and all the text has been added, or a tag is never closed, and
        // what follows it is dropped.
        if (tag == anchor.npos || end == anchor.npos) break;
        text.erase(text.find_last_not_of(Blanks) + 1);
        anchor.remove_prefix(end + 1);
        anchor.remove_prefix(std::min(anchor.find_first_not_of(Blanks), anchor.size()));
    }
    return text;
}

// The attribute is looked for in a lower-case copy, but its value is cut from the original, as
// case counts in paths. This needs a copy of the same length, as does Find. A value that isn't in
// double quotes counts as none.
static std::optional<std::string> HrefOf(const std::string& anchor) {
    constexpr std::string_view Name = "href=\"";
    const size_t start = Engine::LowerCase(anchor).find(Name);
    if (start == anchor.npos) return {};
    const size_t end = anchor.find('"', start + Name.size());
    if (end == anchor.npos) return {};
    return anchor.substr(start + Name.size(), end - start - Name.size());
}

static std::string WithoutSlash(std::string path) {
    if (path.ends_with('/')) path.pop_back();
    return path;
}

std::vector<LinkItem> WorldDownloader::Find(const std::string& listing) {
    constexpr std::string_view End = "</a>";
    const std::string lower = Engine::LowerCase(listing);
    std::vector<LinkItem> links;
    for (size_t start = 0; (start = lower.find("<a", start)) != lower.npos;) {
        const size_t end = lower.find(End, start);
        // A link that is never closed ends the search; those before it are kept.
        if (end == lower.npos) break;
        const std::string anchor = listing.substr(start, end + End.size() - start);
        const std::string text = Unescaped(TextOf(anchor));
        const std::optional<std::string> href = HrefOf(anchor);
        links.push_back({href, WithoutSlash(text), text.ends_with('/') || (href && href->ends_with('/'))});
        start = end + End.size();
    }
    return links;
}

// Some servers list the parent folder first, under any text.
static bool LeadsToParent(const LinkItem& first) {
    if (!first.Href || !ContentHelper::IsPlainName(first.Text)) return true;
    // A path from the server's root is still a child's when it ends in the link's text:
    // "/share/world/" under the text "world" is kept.
    const std::string path = WithoutSlash(*first.Href);
    return !ContentHelper::IsPlainName(path) && !path.ends_with("/" + first.Text);
}

// The address must end with a slash, since names are appended to it as they are; Load and the call
// below both add one.
static void LoadFolder(const std::string& address, const fs::path& target, int depth) {
    constexpr int Deepest = 8;  // a world's folders have no others in them
    if (depth > Deepest) throw std::runtime_error("The folders lead in a circle at " + address);
    std::vector<LinkItem> links = WorldDownloader::Find(FetchPage(address));
    if (!links.empty() && LeadsToParent(links.front())) links.erase(links.begin());
    // Subfolders may be empty. At the top, an empty list more likely means a wrong address.
    if (links.empty() && depth == 0) throw std::runtime_error("No files are listed at " + address);

    fs::create_directory(target);
    for (const LinkItem& link : links) {
        // The text comes from the server and becomes part of a local path, so it is checked before
        // it is used for either a file or a folder.
        if (!ContentHelper::IsPlainName(link.Text))
            throw std::runtime_error("The listing has a name that is no file's: " + link.Text);
        const std::string from = address + EscapeUriData(link.Text);
        if (link.IsFolder) {
            LoadFolder(from + "/", target / link.Text, depth + 1);
            continue;
        }
        const std::string content = FetchPage(from);
        std::ofstream file(target / link.Text, std::ios::binary);
        // This line throws at once if the file couldn't be opened. The explicit close matters as
        // well: a last write that fails there throws, while the destructor would swallow it.
        file.exceptions(std::ios::badbit | std::ios::failbit);
        file << content;
        file.close();
    }
}

std::string WorldDownloader::Load(const std::string& share, const std::string& folder) {
    if (!ContentHelper::IsPlainName(folder)) throw std::invalid_argument("This can't name a world's folder: " + folder);
    const fs::path target = fs::path(PathHelper::WorldsSavePath()) / folder;
    ToolCommands::ExpectNothingAt(target);

    const fs::path work = WorkFolder::New();
    try {
        LoadFolder(share + (share.ends_with('/') ? "" : "/") + EscapeUriData(folder) + "/", work, 0);
        // The world appears under its name in one step, which needs both folders on the same file
        // system.
        fs::rename(work, target);
    } catch (...) {
        fs::remove_all(work);
        throw;
    }
    return target;
}

void WorldDownloader::Run(const std::vector<std::string>& arguments) {
    std::printf("World downloaded: %s\n", Load(arguments[0], arguments[1]).c_str());
}

}  // namespace Vantor::Cubora
