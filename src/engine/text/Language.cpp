/*
 * Answers questions that depend on language with the help of ICU: capitals, the decimal mark,
 * plural forms and keys for searching. Text comes in and goes out as UTF-8 and is UTF-16 in
 * between. SearchKey and HasWords belong together: the second compares bytes, so both of its texts
 * must have gone through the first.
 */
#include "engine/text/Language.h"

#include <unicode/dcfmtsym.h>
#include <unicode/locid.h>
#include <unicode/normalizer2.h>
#include <unicode/plurrule.h>
#include <unicode/uchar.h>

#include <algorithm>
#include <memory>
#include <ranges>
#include <stdexcept>

namespace Engine {

static void CheckLanguageData(UErrorCode status) {
    if (U_FAILURE(status)) throw std::runtime_error("The data on languages is missing");
}

std::string UpperCase(const std::string& text, const std::string& language) {
    std::string upper;
    return icu::UnicodeString::fromUTF8(text).toUpper(icu::Locale(language.c_str())).toUTF8String(upper);
}

std::string DecimalMark(const std::string& language) {
    UErrorCode status = U_ZERO_ERROR;
    // Asks for the mark that goes with the digits 0 to 9, since a language may have digits of its
    // own with another mark.
    const icu::DecimalFormatSymbols symbols(icu::Locale((language + "@numbers=latn").c_str()), status);
    CheckLanguageData(status);
    std::string mark;
    return symbols.getSymbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol).toUTF8String(mark);
}

// The marks of Thai are vowels and tones, which make another word.
static bool IsAccent(char16_t character) {
    return u_charType(character) == U_NON_SPACING_MARK && ublock_getCode(character) != UBLOCK_THAI;
}

std::string SearchKey(const std::string& text) {
    UErrorCode status = U_ZERO_ERROR;
    const icu::Normalizer2* splitter = icu::Normalizer2::getNFDInstance(status);
    CheckLanguageData(status);
    // Capitals come first, so that only Ł and Đ need replacing below; these don't split into a
    // letter and a mark. An é becomes É, then E and U+0301, and the mark is dropped.
    const auto split = splitter->normalize(icu::UnicodeString::fromUTF8(text).toUpper(icu::Locale::getRoot()), status);
    icu::UnicodeString bare;
    for (int32_t i = 0; i < split.length(); i++) {
        const char16_t character = split[i];
        if (!IsAccent(character)) bare += character == u'Ł' ? u'L' : character == u'Đ' ? u'D' : character;
    }
    std::string key;
    return bare.toUTF8String(key);
}

bool HasWords(const std::string& text, const std::string& search) {
    // An empty piece, as between two blanks, is found in any text, so an empty search matches
    // everything.
    return std::ranges::all_of(std::views::split(search, ' '), [&](const auto& word) {
        return text.find(std::string_view(word.begin(), word.end())) != std::string::npos;
    });
}

// With the header's example in "ru", 3 selects few and gives "{0} дня"; 5 selects many, which has
// no form there, and gives the last one.
std::string PluralForm(const std::string& forms, double count, const std::string& language) {
    const size_t last = forms.rfind('|');
    if (last == std::string::npos) return forms;
    UErrorCode status = U_ZERO_ERROR;
    const std::unique_ptr<icu::PluralRules> rules(icu::PluralRules::forLocale(icu::Locale(language.c_str()), status));
    CheckLanguageData(status);
    std::string name;
    rules->select(count).toUTF8String(name) += '=';
    for (size_t start = 0, end; start <= last; start = end + 1) {
        end = forms.find('|', start);
        const std::string form = forms.substr(start, end - start);
        if (form.starts_with(name)) return form.substr(name.size());
    }
    return forms.substr(last + 1);
}

}  // namespace Engine
