#pragma once
#include <string>

namespace Vantor::Cubora {

// How far the player has come in categories of content, and which finished pieces wait to be counted; kept in the
// preferences. `id` and `category` are lists with white space between, and go together by their places. Ids are
// compared as texts: "10" is below "9".
class ProgressControllerBase {
public:
    // Whether one of the categories has come as far as its id.
    bool CheckProgress(const std::string& id, const std::string& category) const;
    // Never backwards.
    void UpdateProgress(const std::string& id, const std::string& category);  // spare
    // Notes a finished piece, unless it was counted before.
    void TryObligateToUpdateProgress(const std::string& id, const std::string& category, bool free);
    bool IsObligatedBefore(const std::string& id, const std::string& category) const;
    bool IsFreeObligatedBefore(const std::string& category) const;  // spare

protected:
    explicit ProgressControllerBase(std::string keyPrefix) : _keyPrefix(std::move(keyPrefix)) {}

private:
    std::string Key(const char* kind, const std::string& subject) const;

    const std::string _keyPrefix;
};

}  // namespace Vantor::Cubora
