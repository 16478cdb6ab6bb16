/*
 * Fills one banner of the reward schedule from a RewardDay, choosing its background, icon and
 * texts.
 */
#include "ui/menu/reward/DailyRewardBanner.h"

#include "engine/core/SceneObject.h"
#include "engine/graphics/Sprite.h"
#include "engine/resources/Assets.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(DailyRewardBanner);

void DailyRewardBanner::Fields(Engine::FieldList& fields) {
    fields("background", _background)("collectedBackSprite", _collectedBackSprite);
    fields("todayBackSprite", _todayBackSprite)("nextDaySprite", _nextDaySprite);
    fields("coinsImage", _coinsImage)("checkImage", _checkImage)("coinsBagImage", _coinsBagImage);
    fields("coinsText", _coinsText)("dayText", _dayText);
}

void DailyRewardBanner::Init(const RewardDay& day) {
    // Today is tested first, because today's banner can be collected as well and should still
    // stand out.
    _background->SetSprite(day.Today ? _todayBackSprite : day.Collected ? _collectedBackSprite : _nextDaySprite);
    _checkImage->SetActive(day.Collected);
    // A collected day shows only the check mark. Otherwise 499 shows loose coins and 500 the bag.
    _coinsImage->SetActive(!day.Collected && day.Amount < CoinsInABag);
    _coinsBagImage->SetActive(!day.Collected && day.Amount >= CoinsInABag);
    _dayText->SetText(day.Name);
    _coinsText->SetText(std::to_string(day.Amount));
}

}  // namespace Vantor::Cubora
