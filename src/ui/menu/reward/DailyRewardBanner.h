/*
 * Describes one day of the reward schedule and the banner that displays it, with the day passed in
 * whole through Init.
 */
#pragma once
#include "engine/ui/Text.h"

namespace Vantor::Cubora {

struct RewardDay {
    std::string Name;
    int Amount = 0;
    bool Collected = false, Today = false;
};

// A day of the schedule.
class DailyRewardBanner : public Engine::Component {
public:
    // The smallest amount drawn as a bag instead of loose coins.
    static constexpr int CoinsInABag = 500;

    void Fields(Engine::FieldList& fields) override;
    void Init(const RewardDay& day);

private:
    Engine::Ref<Engine::Image> _background;
    Engine::Ref<Engine::Sprite> _collectedBackSprite, _todayBackSprite, _nextDaySprite;
    Engine::Ref<Engine::SceneObject> _coinsImage, _checkImage, _coinsBagImage;
    Engine::Ref<Engine::Text> _coinsText, _dayText;
};

}  // namespace Vantor::Cubora
