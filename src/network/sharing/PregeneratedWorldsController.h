#pragma once
#include "network/sharing/PregeneratedControllerBase.h"
#include "network/sharing/uploads/UploadSharedWorldController.h"
#include "network/webapi/records/CacheInfo.h"

namespace Vantor::Cubora {

// The catalogue of shared worlds.
class PregeneratedWorldsController : public PregeneratedControllerBase<GameData> {
public:
    PregeneratedWorldsController();
    ~PregeneratedWorldsController() override;
    void Init(IServiceLocator* container) override;

    // It has no archive of ready-made content.
    static const Cubora::CacheInfo& CacheInfo() { return *Cubora::CacheInfo::Empty(); }  // spare

    // `needSave` for the world that is being played.
    void Upload(IServiceLocator& container, std::shared_ptr<GameData> data, bool needSave,
                UploadSharedWorldController::Progress onComplete);
    void StopUploading() override { _uploadController->StopUploading(); }
    // Ends the upload as failed.
    void ErrorFromServer(bool preventShowMessage);  // spare

    std::string GetIconDigest(const GameData& data) const override;
    std::string GetDataName(const GameData& data) const override;
    const ClientSharedWorldInfo& GetDataInfo(const GameData& data) const override;
    std::shared_ptr<GameData> UpdateDataOnDownloaded(const GameData& data, const Info& dataInfo, bool caching) override;

    // A page as the list shows it. Throws for a category that isn't one.
    static Records ToData(std::vector<Info> infos, bool isMultiplayer, const SortingData& sorting);

private:
    std::shared_ptr<IRESTApiRequest> SendRequest(const SharedEditModel& page, const UserRequest& request,
                                                 Listed onComplete, Failed onFail) override;
    void OnApplicationClosed() override;

    const std::shared_ptr<UploadSharedWorldController> _uploadController;
};

}  // namespace Vantor::Cubora
