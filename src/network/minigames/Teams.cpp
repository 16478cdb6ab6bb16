#include "network/minigames/Teams.h"

#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"

namespace Vantor::Cubora {

Engine::Color Utils::ToColor(Team team) {
    switch (team) {
        case Team::Team_1: return Engine::Color::Blue;
        case Team::Team_2: return Engine::Color::Red;
        case Team::Team_3: return Engine::Color::Green;
        case Team::Team_4: return Engine::Color::Yellow;
        default: return Engine::Color::White;
    }
}

ColorId Utils::ToDecorColor(Team team) {
    switch (team) {
        case Team::Team_1: return ColorId::Blue;
        case Team::Team_2: return ColorId::Red;
        case Team::Team_3: return ColorId::Green;
        case Team::Team_4: return ColorId::Yellow;
        default: return ColorId::White;
    }
}

Direction Utils::ToFourDirections(Vector3i way) {
    if (std::abs(way.x) > std::abs(way.z)) return way.x > 0 ? Direction::East : Direction::West;
    return way.z > 0 ? Direction::North : Direction::South;
}

std::string Utils::ToColorText(const std::string& nickName, Team team) {
    switch (team) {
        case Team::Team_1: return "<color=#0000FF>" + nickName + "</color>";
        case Team::Team_2: return "<color=#FF0000>" + nickName + "</color>";
        case Team::Team_4: return "<color=#FFFF00>" + nickName + "</color>";
        default: return "<color=#00FF00>" + nickName + "</color>";
    }
}

std::string Utils::ToTeamName(Team team) {
    constexpr UIElement Names[] = {UIElement::BlueTeam, UIElement::RedTeam, UIElement::GreenTeam,
                                   UIElement::YellowTeam};
    const size_t index = static_cast<size_t>(team) - 1;
    if (index >= std::size(Names)) return {};
    return IServiceLocator::Current().LocalizationController()->GetDescription(Names[index]);
}

}  // namespace Vantor::Cubora
