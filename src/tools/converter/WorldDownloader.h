#pragma once
#include <optional>
#include <string>
#include <vector>

namespace Vantor::Cubora {

// One link of a folder's listing.
struct LinkItem {
    std::optional<std::string> Href;
    std::string Text;  // without tags: the name of the file or folder
    bool IsFolder = false;
};

// Copies a world's folder from a web share into this game's worlds.
//
//     ./play --tool download-world http://192.168.1.120/WebShare '$4711'
class WorldDownloader {
public:
    static void Run(const std::vector<std::string>& arguments);
    // All that is in the share's folder; the world is there when all has come. Returns its path.
    static std::string Load(const std::string& share, const std::string& folder);
    // The links of a listing. A closing slash marks a folder.
    static std::vector<LinkItem> Find(const std::string& listing);
};

}  // namespace Vantor::Cubora
