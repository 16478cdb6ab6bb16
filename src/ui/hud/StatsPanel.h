#pragma once
#include "engine/ui/Text.h"
#include "ui/hud/StatBar.h"

namespace Vantor::Cubora {

class IPlayerStats;

// The HUD's bars of health, hunger, armour, air and experience.
class StatsPanel : public Engine::Component {
public:
    // Health, hunger and air warn from here down.
    static constexpr float LIMIT_VALUE = 4;

    void Fields(Engine::FieldList& fields) override;
    // Follows these stats from now on, also while the HUD is closed.
    void Open(IPlayerStats* playerStats);

private:
    static void Show(StatBar& bar, float& shown, float current, int max);
    void OnHealthChanged(float current, int max);
    void OnHungerChanged(int current, int max);
    void OnArmorChanged(int current, int max);
    void OnOxygenChanged(int current, int max);
    void OnRestore();

    Engine::Ref<StatBar> _health, _hunger, _armour, _oxygen;
    Engine::Ref<Engine::Image> _experienceBar;
    Engine::Ref<Engine::Text> _levelText;

    const IPlayerStats* _playerStats = nullptr;  // only compared
    float _currentHealth = 0, _currentHunger = 0, _currentOxygen = 0;
};

}  // namespace Vantor::Cubora
