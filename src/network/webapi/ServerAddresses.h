#pragma once
#include <string>

#include "engine/resources/Assets.h"

namespace Vantor::Cubora {

// Where the maker's servers are: `assets/ServerAddresses.json`. An empty address means that there is none.
class ServerAddresses : public Engine::DataAsset {
public:
    std::string content;      // downloadable asset bundles
    std::string ErrorApiUrl;  // takes reports of errors
    void Fields(Engine::FieldList& fields) override { fields("content", content)("errors", ErrorApiUrl); }
    static const ServerAddresses& Get();
};

}  // namespace Vantor::Cubora
