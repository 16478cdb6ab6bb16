#pragma once
#include "network/sharing/PregeneratedControllerBase.h"

namespace Vantor::Cubora {

class BlueprintCacheArchive;
class CacheInfo;

// The catalogue of shared blueprints. On the weakest devices it asks for no lists.
class PregeneratedBlueprintsController : public PregeneratedControllerBase<Blueprint> {
public:
    PregeneratedBlueprintsController();
    ~PregeneratedBlueprintsController() override;
    // Also begins to bring the cache up to date.
    void Init(IServiceLocator* container) override;

    const Cubora::CacheInfo& CacheInfo() const;  // spare
    BlueprintCacheArchive& CacheArchive() { return *_cacheArchive; }

    // The server picks one of the category. Nobody is called back when it has none, or fails.
    std::shared_ptr<IRESTApiRequest> UnlockBlueprint(const std::string& category,
                                                     std::function<void(std::shared_ptr<Blueprint>, int)> onComplete);

    std::string GetIconDigest(const Blueprint& data) const override;
    std::string GetDataName(const Blueprint& data) const override;
    const ClientSharedBlueprintInfo& GetDataInfo(const Blueprint& data) const override;
    std::shared_ptr<Blueprint> UpdateDataOnDownloaded(const Blueprint& data, const Info& dataInfo,
                                                      bool caching) override;

    // A page as the list shows it.
    static Records ToData(std::vector<Info> infos, const SortingData& sorting);
    // Without cells.
    static std::shared_ptr<Blueprint> Convert(const Info& info, const std::string& category);

private:
    std::shared_ptr<IRESTApiRequest> SendRequest(const SharedEditModel& page, const UserRequest& request,
                                                 Listed onComplete, Failed onFail) override;

    const std::shared_ptr<BlueprintCacheArchive> _cacheArchive;
};

}  // namespace Vantor::Cubora
