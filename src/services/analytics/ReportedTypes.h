/*
 * Declares the conversions into report categories. GameData and WebRequest are only
 * forward-declared, which is enough for references; callers that use their members must include
 * the full headers.
 */
#pragma once
#include <string>

#include "services/GameTypeExt.h"
#include "shared/util/NamedEnum.h"

namespace Engine {
class WebRequest;
}  // namespace Engine

namespace Vantor::Cubora {

struct GameData;

NAMED_ENUM(Interval100_25Type, int32_t, Interval_LessThen0 = 0, Interval_0_25 = 1, Interval_26_50 = 2,
           Interval_51_75 = 3, Interval_76_100 = 4, Interval_MoreThen100 = 5)

namespace Utils {

GameTypeExt ToGameTypeExt(const GameData& game);
Interval100_25Type To100_25(float value);
std::string AsString(Interval100_25Type interval);        // spare
std::string AsString(const Engine::WebRequest& request);  // spare

}  // namespace Utils

}  // namespace Vantor::Cubora
