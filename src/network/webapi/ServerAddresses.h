#pragma once
#include <string>
#include <vector>

#include "engine/resources/Assets.h"

namespace Vantor::Cubora {

// Where the maker's servers are: `assets/ServerAddresses.json`. An empty address means that there is none.
class ServerAddresses : public Engine::DataAsset {
public:
    std::string content;      // downloadable asset bundles, and the lists of the web API's servers
    std::string ErrorApiUrl;  // takes reports of errors
    std::string DefaultProductionServerUrl, DefaultDevelopServerUrl;  // of the web API, without such a list
    std::string CheckInternetConnectionUrl;                           // any page that always answers
    std::string Forum;
    std::string DefaultUploadServerUrl;  // takes shared worlds when the web API names no server; ends in "/"
    std::string Relay;                   // of hosted worlds that friends join from anywhere: "HOST:PORT"
    std::string ModerationHelp;          // a page for moderators
    std::string StorePage;               // where the game is rated
    std::string HttpDumpAdress;          // a developer's machine that takes reports of the game's memory
    // Where those who rate it low are heard, by the name of their language; else in English, else in the forum.
    struct FeedbackForum {
        std::string Language, Address;
        void Fields(Engine::FieldList& fields) { fields("language", Language)("address", Address); }
    };
    std::vector<FeedbackForum> FeedbackForums;
    std::string ApiKey;                 // the web API's public RSA key in hexadecimal; no other is trusted
    std::string ClientId = "ironholm";  // tells the web API what kind of program signs in

    void Fields(Engine::FieldList& fields) override {
        fields("content", content)("errors", ErrorApiUrl)("forum", Forum)("internetCheck", CheckInternetConnectionUrl);
        fields("storePage", StorePage)("feedbackForums", FeedbackForums);
        fields("relay", Relay)("upload", DefaultUploadServerUrl)("moderationHelp", ModerationHelp);
        fields("heapDumps", HttpDumpAdress);
        fields("api", DefaultProductionServerUrl)("developApi", DefaultDevelopServerUrl)("apiKey", ApiKey)("clientId",
                                                                                                           ClientId);
    }

    static const ServerAddresses& Get() { return Edit(); }
    // For tests, before the program starts.
    static ServerAddresses& Edit();
};

// Nobody on the way can read or change what is said to that address.
bool IsPrivateChannel(const std::string& address);

}  // namespace Vantor::Cubora
