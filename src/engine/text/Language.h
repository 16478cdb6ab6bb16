#pragma once
#include <string>

// What differs between languages, which are named by their codes: "tr", "ru".
namespace Engine {

// A Turkish i keeps its dot.
std::string UpperCase(const std::string& text, const std::string& language);

// "." or ",".
std::string DecimalMark(const std::string& language);

// The same for texts that differ only in case and accents, so that a search finds what any keyboard can type.
std::string SearchKey(const std::string& text);

// Whether all words of a search stand in a text, in any order. Both are search keys.
bool HasWords(const std::string& text, const std::string& search);

// Of "one={0} день|few={0} дня|{0} дней" the form that goes with this number. The names are zero, one, two, few and
// many; the last form serves all other numbers.
std::string PluralForm(const std::string& forms, double count, const std::string& language);

}  // namespace Engine
