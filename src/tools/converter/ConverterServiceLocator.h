#pragma once
#include <utility>

#include "frame/records/GameData.h"
#include "frame/services/EmptyLocator.h"
#include "tools/converter/ConverterWorld.h"
#include "world/persistence/SaveManager.h"

namespace Vantor::Cubora {

// What chunks, the rules of blocks and saving need while a world is converted: its cells, its record and its files. It
// takes the place of the game's locator for as long as it lives.
class ConverterServiceLocator : public EmptyLocator {
public:
    ConverterServiceLocator() {
        SetInstance(this);
        _saves.SetSaveSettings({.Player = true, .World = true, .Chunks = true});
    }
    ~ConverterServiceLocator() override { SetInstance(_former); }

    ServicePtr<IWorld> World() const override { return &_world; }
    ServicePtr<Cubora::GameData> GameData() const override { return &_game; }
    ServicePtr<ISaveManager> SaveManager() const override { return &_saves; }
    ConverterWorld& Cells() { return _world; }

private:
    IServiceLocator* const _former = Instance();
    mutable Cubora::GameData _game;
    mutable ConverterWorld _world{*this};
    mutable Cubora::SaveManager _saves{this};
};

}  // namespace Vantor::Cubora
