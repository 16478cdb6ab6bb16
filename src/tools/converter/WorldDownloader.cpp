#include "tools/converter/WorldDownloader.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <stdexcept>

#include "common/PathHelper.h"
#include "common/WorkFolder.h"
#include "network/sharing/ContentHelper.h"
#include "services/UriData.h"
#include "tools/converter/FetchPage.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

// Without tags and the white space around them.
static std::string TextOf(std::string_view anchor) {
    constexpr std::string_view Blanks = " \t\r\n\f\v";
    std::string text;
    while (!anchor.empty()) {
        const size_t tag = anchor.find('<'), end = anchor.find('>', tag);
        text += anchor.substr(0, tag);
        if (tag == anchor.npos || end == anchor.npos) break;
        text.erase(text.find_last_not_of(Blanks) + 1);
        anchor.remove_prefix(end + 1);
        anchor.remove_prefix(std::min(anchor.find_first_not_of(Blanks), anchor.size()));
    }
    return text;
}

static std::optional<std::string> HrefOf(const std::string& anchor) {
    constexpr std::string_view Name = "href=\"";
    const size_t start = anchor.find(Name);
    if (start == anchor.npos) return {};
    const size_t end = anchor.find('"', start + Name.size());
    if (end == anchor.npos) return {};
    return anchor.substr(start + Name.size(), end - start - Name.size());
}

std::vector<LinkItem> WorldDownloader::Find(const std::string& listing) {
    constexpr std::string_view End = "</A>";
    std::vector<LinkItem> links;
    for (size_t start = 0; (start = listing.find("<A", start)) != listing.npos;) {
        const size_t end = listing.find(End, start);
        if (end == listing.npos) break;
        const std::string anchor = listing.substr(start, end + End.size() - start);
        links.push_back({HrefOf(anchor), TextOf(anchor)});
        start = end + End.size();
    }
    return links;
}

std::string WorldDownloader::Load(const std::string& share, const std::string& folder) {
    if (!ContentHelper::IsPlainName(folder)) throw std::invalid_argument("This can't name a world's folder: " + folder);
    const fs::path target = fs::path(PathHelper::WorldsSavePath()) / folder;
    if (fs::exists(target)) throw std::runtime_error("It is there already: " + target.string());

    const std::string address = share + (share.ends_with('/') ? "" : "/") + EscapeUriData(folder) + "/";
    std::vector<LinkItem> links = Find(FetchPage(address));
    if (links.size() < 2) throw std::runtime_error("No files are listed at " + address);
    links.erase(links.begin());  // leads to the parent folder

    const fs::path work = WorkFolder::New();
    try {
        fs::create_directory(work);
        for (const LinkItem& link : links) {
            if (!ContentHelper::IsPlainName(link.Text))
                throw std::runtime_error("The listing has a name that is no file's: " + link.Text);
            const std::string content = FetchPage(address + EscapeUriData(link.Text));
            std::ofstream file(work / link.Text, std::ios::binary);
            file.exceptions(std::ios::badbit | std::ios::failbit);
            file << content;
            file.close();
        }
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
