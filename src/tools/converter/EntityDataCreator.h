#pragma once
#include <string>
#include <vector>

namespace Vantor::Cubora {

// Changes the numbers of one kind of entity for one edition of the game.
//
//     ./play --tool creature-settings assets/EntitySettings/Cow.json Ironholm MovementData.WalkSpeed 1.5
class EntityDataCreator {
public:
    static void Run(const std::vector<std::string>& arguments);
    // Of such a file, with one field changed; the value is JSON. An edition that wasn't there begins with the defaults.
    // Throws for what the game couldn't read.
    static std::string Change(const std::string& settings, const std::string& edition, const std::string& field,
                              const std::string& value);
};

}  // namespace Vantor::Cubora
