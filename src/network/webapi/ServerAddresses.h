#pragma once
#include <string>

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

    void Fields(Engine::FieldList& fields) override {
        fields("content", content)("errors", ErrorApiUrl)("forum", Forum)("internetCheck", CheckInternetConnectionUrl);
        fields("api", DefaultProductionServerUrl)("developApi", DefaultDevelopServerUrl);
    }

    static const ServerAddresses& Get();
};

}  // namespace Vantor::Cubora
