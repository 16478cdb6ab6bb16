#pragma once

#include "player/stats/Exp.h"
#include "player/stats/ReactiveValue.h"

namespace Vantor::Cubora {

// Experience whose changes are told: each one, and apart from that those of the level.
class ReactExp {
public:
    const Exp& Value() const { return OnChange.Value(); }
    void SetValue(Exp value) {
        OnChange.SetValue(value);
        OnChangeLevel.SetValue(value.Level());
    }
    void Dispose() {  // spare
        OnChange.Dispose();
        OnChangeLevel.Dispose();
    }

    ReactiveValue<Exp> OnChange;
    ReactiveValue<int> OnChangeLevel;
};

}  // namespace Vantor::Cubora
