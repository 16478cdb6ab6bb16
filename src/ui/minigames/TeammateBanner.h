#pragma once
#include "common/pools/IPoolable.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"

namespace Vantor::Cubora {

// One player in the roster of a team.
class TeammateBanner : public Engine::Component, public Pool::IPoolable {
public:
    int64_t UserId = 0;

    void Fields(Engine::FieldList& fields) override {
        fields("background", _background)("nicknameText", _nicknameText);
    }
    // The local player's own entry is marked.
    void Init(int64_t userId, const std::string& nickname, bool isPlayer);
    void UpdateNickname(const std::string& nickname);
    // Back to the pool.
    void Dispose();

    void OnGetFromPool() override;
    void OnPutToPool() override;

private:
    Engine::Ref<Engine::Image> _background;
    Engine::Ref<Engine::Text> _nicknameText;
};

}  // namespace Vantor::Cubora
