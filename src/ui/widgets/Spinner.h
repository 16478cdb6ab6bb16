#pragma once
#include <memory>

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/ui/Selectable.h"

namespace Vantor::Cubora {

class IRESTApiRequest;

// Turns while something is awaited. Bound to a web request that only asks, it sends that anew while no answer comes,
// until its time is up; the request's owner hears AbortedErrorCode for each copy that is given up.
class Spinner : public Engine::Component {
public:
    static constexpr float RequestTimeout = 4;  // seconds until a request is sent again
    static constexpr float ClickTimeout = 3;    // between two presses of the retry button

    // Someone else has cancelled the request.
    Engine::Event<> Abandoned;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnUpdate() override;

    void SetState(bool enable) { GetObject().SetActive(enable); }
    void Rotate();
    void Idle() { _turnsUntil = 0; }
    // Turns for so many seconds.
    void StartRotateCor(float timeout);
    bool IsRotating() const;

    // The request may be null.
    void Init(std::shared_ptr<IRESTApiRequest> request, float timeout);
    void Dispose();

private:
    void ProcessRequest();
    void OnRetry();

    Engine::Ref<Engine::Transform> _wheel;  // its own object unless the template names another
    Engine::Ref<Engine::Button> _requestButton;
    std::shared_ptr<IRESTApiRequest> _request;
    float _rotateTimeout = 0;
    float _turnsUntil = 0, _resendAt = 0, _startedAt = 0;
};

}  // namespace Vantor::Cubora
