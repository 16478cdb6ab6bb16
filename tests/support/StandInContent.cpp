/*
 * Serves content folders, shared worlds and the blueprint shop from fields in memory. The
 * constructor registers handlers that capture the object, so requests work on the same Folders,
 * Worlds and Blueprints that a test sees. One id joins the parts: it names a folder and, through
 * UrlOf, the Url of the list entry. A world is announced first and listed when its upload
 * completes, while Publish lists a blueprint in one go.
 */
#include "support/StandInContent.h"

#include "blueprints/Blueprint.h"
#include "engine/platform/Folders.h"
#include "network/sharing/packs/PackController.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

namespace {

struct FormPart {
    std::string fileName, content;
};

FormPart PartOfForm(const std::string& form, const std::string& name) {
    const std::string boundary = "\r\n" + form.substr(0, form.find('\r')), fileMark = "filename=\"";
    const size_t head = form.find(" name=\"" + name + "\""), start = form.find("\r\n\r\n", head) + 4;
    FormPart part{"", form.substr(start, form.find(boundary, start) - start)};
    // A file name counts only if it stands before this part's content; one found later belongs to
    // another part.
    if (size_t at = form.find(fileMark, head); at < start) {
        at += fileMark.size();
        part.fileName = form.substr(at, form.find('"', at) - at);
    }
    return part;
}

// Both indices count from 1 and both ends are included: 3 to 4 of five entries becomes the range
// from 2 up to 4. Clamping cuts 1 to 10 down to all five, and makes 11 to 20 an empty page.
template <class Info>
SharedViewModel<Info> PageOf(const std::vector<Info>& all, const StandInServer::Request& request) {
    auto at = [&](int index) { return all.begin() + std::clamp(index, 0, int(all.size())); };
    return {{at(std::stoi(request.Query.at("pageStartIndex")) - 1), at(std::stoi(request.Query.at("pageEndIndex")))}};
}

}  // namespace

StandInContent::StandInContent() {
    AddFiles();
    AddWorlds();
    AddBlueprints();
}

void StandInContent::AddFiles() {
    Route("GET", "/content/*", [this](const Request& request) {
        const std::filesystem::path path = request.Rest;
        if (Folders.contains(path)) {
            std::string page = "<a href=\"?C=N\">Name</a>\n<a href=\"../\">Up</a>\n";
            for (const auto& [name, content] : Folders[path]) page += "<a href=\"" + name + "\">" + name + "</a>\n";
            return Reply{page};
        }
        // "101/icon.jpg" is no folder, so it splits into folder "101" and file "icon.jpg"; if
        // either is unknown the answer is 404.
        const auto folder = Folders.find(path.parent_path());
        const bool found = folder != Folders.end() && folder->second.contains(path.filename());
        return found ? Reply{folder->second[path.filename()]} : Reply{"", 404};
    });
    Route("POST", "/cgi-bin/upload.cgi", [this](const Request& request) {
        const FormPart file = PartOfForm(request.Body, "file");
        Folders[PartOfForm(request.Body, "folder").content][file.fileName] = file.content;
        return Reply{"OK, stored"};
    });
}

void StandInContent::AddWorlds() {
    Endpoint("GET", "/SharedWorlds", [this](const Request& request) { return Json(PageOf(Worlds, request)); });
    Endpoint("POST", "/UploadSharedWorld/Initialize", [this](const Request& request) {
        const auto world = RecordJson::Read<UploadSharedWorldInitializeEditModel>(request.Body);
        const std::string id = NewId();
        // Kept aside until Complete names the same id, so a world whose upload was broken off
        // isn't listed.
        _announced[id] = {{.UniqeId = id, .Name = world.Name, .Url = UrlOf(id), .Size = world.Size}};
        return Json(UploadSharedWorldInitializeViewModel{id, world.Name, id, Url() + "/"});
    });
    Endpoint("POST", "/UploadSharedWorld/Complete", [this](const Request& request) {
        const auto upload = RecordJson::Read<UploadSharedWorldCompleteEditModel>(request.Body);
        Worlds.emplace_back(_announced.at(upload.Id)).ServerIconDigest = upload.IconDigest;
        return Reply{};
    });
    for (const char* path : {"/Ratesharedworld/*", "/Ratesharedblueprint/*", "/SharedWorlds/UpdateIconDigest"})
        Endpoint("POST", path, [](const Request&) { return Reply{}; });
}

void StandInContent::AddBlueprints() {
    Endpoint("GET", "/SharedBlueprints/Categories", [this](const Request&) {
        BlueprintCategoriesViewModel tabs;
        // Categories come in the order of their first blueprint: Walls, Roofs, Walls gives Walls
        // and Roofs.
        for (const SharedBlueprintInfo& info : Blueprints)
            if (!std::ranges::count(tabs.Categories, info.Category, &BlueprintCategory::Category))
                tabs.Categories.push_back({info.Category});
        return Json(tabs);
    });
    Endpoint("GET", "/SharedBlueprints", [this](const Request& request) {
        std::vector<SharedBlueprintInfo> found;
        // A search takes every blueprint, whatever its text. The page is cut after this choice, so
        // its indices count within what was found.
        for (const SharedBlueprintInfo& info : Blueprints)
            if (request.Query.contains("searchString") || info.Category == request.Query.at("category"))
                found.push_back(info);
        return Json(PageOf(found, request));
    });
    Endpoint("POST", "/SharedBlueprints/Buy", [this](const Request& request) {
        const std::string id = std::to_string(RecordJson::Read<BuyBlueprintsEditModel>(request.Body).Ids.at(0));
        SharedBlueprintInfo& info = *std::ranges::find(Blueprints, id, &SharedBlueprintInfo::UniqeId);
        if (info.IsPurchased) return Refusal(ErrorCode::AlreadyBought);
        // Settled before Charge lowers Coins: with 100 coins and a price of 60 it is bought and 40
        // remain, and 60 <= 40 would fail afterwards.
        info.IsPurchased = info.Price <= Coins;
        return Charge(info.Price);
    });
    Endpoint("POST", "/SharedBlueprints/BuyInstantBuild",
             [this](const Request&) { return Charge(Blueprint::InstantPlacePrice); });
    Endpoint("POST", "/SharedBlueprints/*/Unlock", [this](const Request& request) {
        // The star matched the category; its first blueprint that isn't free is given away without
        // touching Coins. With none, the record goes out empty.
        for (SharedBlueprintInfo& info : Blueprints) {
            if (info.Category != request.Rest || info.IsFree()) continue;
            info.IsPurchased = true;
            return Json(UnlockBlueprintViewModel{info});
        }
        return Json(UnlockBlueprintViewModel{});
    });
}

SharedBlueprintInfo& StandInContent::Publish(const Blueprint& blueprint, const std::string& category, int price) {
    PackControllerBlueprint packs;
    const InfoData pack = packs.Pack(blueprint, false, false);
    const std::string id = NewId();
    for (const std::string& name : Engine::Folders::List(packs.GetPakDirectoryPath(blueprint, false))) {
        const std::vector<uint8_t> file = SafeFile::Read(packs.GetPakFilePath(name, blueprint, false));
        Folders[id][name == "icon.png" ? "icon.jpg" : name].assign(file.begin(), file.end());
    }
    // Has to follow the loop, which still reads the packed files from the device.
    std::filesystem::remove_all(packs.GetDataPath(blueprint, false));
    const SharedInfo entry{id, pack.WorldName, UrlOf(id), pack.Size, pack.IconDigest.value_or("")};
    // Blueprints is a deque, so this reference stays valid when more are published behind it.
    return Blueprints.emplace_back(SharedBlueprintInfo{entry, category, id, pack.BlocksCount, price == 0, price});
}

}  // namespace Vantor::Cubora
