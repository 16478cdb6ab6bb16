#pragma once
#include <functional>
#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

#include "shared/types/Vector3iD.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class ITileEntity;
class Item;

// Settles who was first where several players change one container. Each changes his own copy at once, and hears the
// change again among everybody's, in the one order that holds for all. Until then it waits here: what others did is put
// before it, and it is done anew on what they left. Main thread.
class SharedContents {
public:
    // When a player gives back what he was too late for: the host at once, as his world is saved at any time; guests
    // when they hear their own change again, since until then the host puts their records right.
    enum class Settles { AtOnce, WhenHeard };
    using Stacks = std::vector<std::shared_ptr<Item>>;
    // Changes the container, and returns what this leaves in the hands of who did it: what he took, or what found no
    // room.
    using Change = std::function<Stacks()>;
    // Brings back what the container held at some time.
    using Past = std::function<void()>;
    struct Settlement {
        Stacks Had, Gets;  // the player's hands, as it seemed and as it is
        Stacks Others;     // what the other's change left in his
        Stacks Falls;      // out of a container that the player has broken
    };

    // This device's player is about to make the change, and to send it. `inVain` is what it leaves in his hands where
    // somebody else has broken the container before. `remember` is asked for the present contents.
    void OnOwn(Vector3iD place, Change change, Change inVain, Stacks hands, const std::function<Past()>& remember);
    // It came back. `isGone`: what he did it to only seems to stand here.
    Settlement OnOwnHeard(Vector3iD place, bool isGone, Settles own);
    // This device's player has broken the container, and his changes so far take out all that it held. Others still
    // reach into it until they hear so, with this device's event of that number: `takeRest` is what falls out besides.
    void OnBroken(Vector3iD place, std::shared_ptr<ITileEntity> container, Change takeRest,
                  const std::function<Past()>& remember, int64_t toldWith);
    // The one that others still know there; null if it wasn't broken here.
    std::shared_ptr<ITileEntity> Broken(Vector3iD place) const;
    // Of which everybody knows, once that many events have come back. Returns what falls out of each by then.
    std::vector<std::pair<Vector3iD, Stacks>> ForgetBroken(int64_t heardEvents);
    // Makes the change of another player.
    Settlement OnOthers(Vector3iD place, const Change& change, Settles own);
    // What stands there now is what others built, perhaps no container: then `remember` returns nothing. What this
    // player did to his own, or to the former one, is done to theirs.
    Settlement OnReplaced(Vector3iD place, const std::function<Past()>& remember, Settles own);
    // Whether an own change there hasn't come back yet.
    bool IsWaiting(Vector3iD place) const;
    // Own changes that haven't, anywhere.
    size_t Unheard() const;
    // The line that they would have come back on is gone.
    void Clear() { _containers.clear(); }

private:
    struct Step {
        Change Do, InVain = {};
        Stacks Hands = {}, Due = {};  // what it left there, and what should be there
    };
    struct Container {
        Past Restore;  // to before the first step; nothing where others have left no container
        std::vector<Step> Steps = {};
        size_t Heard = 0;  // so many of them are in their final order
        std::shared_ptr<ITileEntity> Broken = nullptr;
        int64_t ToldWith = 0;
        Change TakeRest = {};
        Stacks Rest = {}, LateRest = {};  // that has fallen out, and that will

        bool IsWaiting() const { return Heard < Steps.size(); }
    };
    // All that was done to it, in its order so far.
    static Settlement Replay(Container& container, Settles own);
    // What this player did to the container and hasn't heard again is done to the next one, or in vain.
    static Settlement Follow(Container& container, Past next, Settles own);
    // In the player's hands is what should be there.
    static void Settle(Step& step, Settlement& settlement);
    // The one that stands at the place. A new one may while others still know the broken one.
    Container& Standing(Vector3iD place, const std::function<Past()>& remember);

    std::unordered_map<Vector3iD, std::vector<Container>> _containers;  // the oldest first
};

}  // namespace Vantor::Cubora
