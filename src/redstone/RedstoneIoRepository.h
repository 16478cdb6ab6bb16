#pragma once

#include <vector>

namespace Vantor::Cubora {

class RedstoneComponent;

enum class RedstoneType { Simple = 0, Opaque = 1, Wire = 2 };

// A component's link to one of its neighbours.
struct RedstoneIO {
    RedstoneComponent* Component = nullptr;
    RedstoneType Type = RedstoneType::Simple;
    bool IsInput = false, IsOutput = false;
};

// The neighbours that a component takes power from and gives power to. What comes in is asked of them each time, so it
// is never out of date.
class RedstoneIoRepository {
public:
    explicit RedstoneIoRepository(const RedstoneComponent& owner) : _owner(owner) {}

    // Replaces the link to it; one that is neither input nor output goes. False when nothing changed.
    bool Add(RedstoneComponent& component, bool input, bool output);
    // False when it wasn't linked.
    bool Remove(RedstoneComponent& component) { return Add(component, false, false); }
    void Clear() { _links.clear(); }
    bool Exists(const RedstoneComponent& component, bool input) const;
    const std::vector<RedstoneIO>& GetAllIOs() const { return _links; }

    // Whether the link is an input whose other end has the owner as an output.
    bool Feeds(const RedstoneIO& link) const;
    // The highest level that is fed in.
    int InputPower() const;
    bool IsPowered() const { return InputPower() > 0; }
    // Whether a solid block among the inputs is powered, strongly or weakly.
    bool IsPoweredOpaqueInput() const;
    bool IsPoweredAnyhow() const { return IsPowered() || IsPoweredOpaqueInput(); }

private:
    const RedstoneComponent& _owner;
    std::vector<RedstoneIO> _links;
};

}  // namespace Vantor::Cubora
