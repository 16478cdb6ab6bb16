#pragma once
#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "start/GameComponents.h"
#include "world/storage/ChunkSaveResult.h"

namespace Vantor::Cubora {

// Makes the game's services when the game scene starts, and saves the world when the application is paused.
class GameInitializer : public Engine::Component {
public:
    // Holds the automatic pilot still.
    static inline bool IsPauseBot = false;
    // A line "result:count" for each result, the most frequent first.
    static std::string Summary(const std::vector<ChunkSaveResult>& results);

    void Fields(Engine::FieldList& fields) override { fields("gameComponents", _gameComponents); }
    void OnStart() override;
    void OnPause(bool paused) override;

private:
    static Engine::Routine StartGame(Engine::Ref<GameInitializer> self);
    void RegisterGame();
    void OnEjectedGame() { _ignorePause = true; }

    GameComponents _gameComponents;
    bool _ignorePause = false;
};

}  // namespace Vantor::Cubora
