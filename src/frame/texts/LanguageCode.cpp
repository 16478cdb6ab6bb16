/*
 * Turns a language into its short code with a plain switch; the match with the device's language
 * and the rules for plurals and capitals go by these codes.
 */
#include "frame/texts/LanguageCode.h"

namespace Vantor::Cubora {

std::string LanguageCode(SystemLanguage language) {
    switch (language) {
        case SystemLanguage::Arabic: return "ar";
        case SystemLanguage::ChineseSimplified: return "zh-cn";
        case SystemLanguage::French: return "fr";
        case SystemLanguage::German: return "de";
        case SystemLanguage::Indonesian: return "id";
        case SystemLanguage::Italian: return "it";
        case SystemLanguage::Korean: return "ko";
        case SystemLanguage::Polish: return "pl";
        case SystemLanguage::Portuguese: return "pt";
        case SystemLanguage::Russian: return "ru";
        case SystemLanguage::Spanish: return "es";
        case SystemLanguage::Thai: return "th";
        case SystemLanguage::Turkish: return "tr";
        case SystemLanguage::Vietnamese: return "vi";
        // English has no case of its own and comes out here, as does a number outside the
        // enumeration.
        default: return "en";
    }
}

}  // namespace Vantor::Cubora
