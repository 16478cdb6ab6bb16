#pragma once
#include <string>
#include <vector>

namespace Vantor::Cubora {

class IGameSettings;

// The settings at one moment, as reports tell of them.
class SettingsState {
public:
    SettingsState() = default;
    explicit SettingsState(const IGameSettings& settings);

    // Reports each setting that is different `now`, and the two marks.
    void SendChanges(const SettingsState& now) const;

    bool ReName = false;  // the nickname has changed since
    bool Reset = false;   // the settings were reset since

private:
    // Which service hears of it: Firebase gets numbers, game analytics texts.
    enum Audience { Numbers = 1, Texts = 2, Both = Numbers | Texts };
    struct Entry {
        template <class Value>
        Entry(const char* section, const char* key, Value value, Audience audience = Both,
              void (*sendExtra)(int) = nullptr);

        const char *section, *key;
        int number;
        std::string text;
        Audience audience;
        void (*sendExtra)(int);
    };

    std::vector<Entry> _entries;
};

}  // namespace Vantor::Cubora
