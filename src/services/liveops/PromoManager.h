#pragma once
#include <optional>
#include <vector>

#include "frame/tasks/Task.h"
#include "network/webapi/IRESTApiRequest.h"
#include "network/webapi/records/SettingsRecords.h"
#include "services/liveops/IPromoManager.h"

namespace Vantor::Cubora {

// Picks one of the web API's promotions at random. Pictures are fetched once and kept as files, those of one more
// promotion with each choice.
class PromoManager : public IPromoManager, public Engine::Subscriber {
public:
    static constexpr int PixelsPerUnit = 12;
    static constexpr size_t MaxPictureBytes = 4u << 20;

    PromoManager();
    ~PromoManager() override;

    std::shared_ptr<PromoData> ActivePromo() const override { return _activePromo; }
    void GetPromoData() override;

    static std::string PromoImagesPath(const std::string& name);

private:
    void OnMenuInjected();
    void OnMenuEjected();
    void OnPromoDataReceived(const PromoViewModel& reply);
    void StartChoosing();
    Engine::Routine DownloadAndSaveImagesInternal();
    void Load(const Promo& promo);

    ApiRequest _request;
    std::optional<std::vector<Promo>> _clientPromoData;
    int _callsToAnswer = 0;
    Task _downloadAndSaveTask;
    std::shared_ptr<PromoData> _activePromo;
};

}  // namespace Vantor::Cubora
