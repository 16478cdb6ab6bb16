/*
 * Stores a recorded walk as an NBT file and reads it back. Save and Load mirror each other through
 * the Write and Read helpers, so a tag changed on one side has to change on the other.
 */
#include "tools/benchmark/WalkRecording.h"

#include "common/nbt/NbtFile.h"
#include "engine/core/Engine.h"

namespace Vantor::Cubora {

using Engine::Vector3;

namespace {

// The names of a vector's three numbers.
struct Axes {
    const char *X, *Y, *Z;
};
// These names are part of the file format: other names would make the walks already saved
// unreadable.
constexpr Axes Place{"PosX", "PosY", "PosZ"}, Turn{"RotX", "RotY", "RotZ"}, Way{"DirX", "DirY", "DirZ"};

NbtCompound Write(Vector3 vector, const Axes& names) {
    NbtCompound tag;
    tag.Add(names.X, vector.x).Add(names.Y, vector.y).Add(names.Z, vector.z);
    return tag;
}
float ReadNumber(const NbtTag& tag) {
    constexpr float Limit = 1e8f;  // worlds come from strangers, and places become cells
    const float number = tag.FloatValue();
    // Written as a negation so that NaN, for which every such comparison is false, is refused as
    // well. Exactly 1e8 still passes.
    if (!(std::abs(number) <= Limit)) throw std::runtime_error("A walk leads out of the world");
    return number;
}
Vector3 Read(const NbtTag& tag, const Axes& names) {
    const NbtCompound& vector = tag.AsCompound();
    return {ReadNumber(vector.At(names.X)), ReadNumber(vector.At(names.Y)), ReadNumber(vector.At(names.Z))};
}

NbtCompound Write(const RecordedAction& action) {
    NbtCompound tag;
    tag.Add("Action", static_cast<int32_t>(action.ActionType)).Add("Time", action.Time);
    if (action.Direction) tag.Add("Direction", Write(*action.Direction, Way));
    return tag;
}
RecordedAction ReadAction(const NbtTag& element) {
    const NbtCompound& tag = element.AsCompound();
    std::optional<Vector3> direction;
    // The direction may be absent, as it is for a jump; the action and its time are required.
    if (const NbtTag* way = tag.Find("Direction")) direction = Read(*way, Way);
    return RecordedAction(static_cast<ActionType>(tag.At("Action").IntValue()), direction, tag.At("Time").FloatValue());
}

}  // namespace

// A time of zero stands for "not given" and becomes the present game time, even if the zero was
// read from a file.
RecordedAction::RecordedAction(Cubora::ActionType type, std::optional<Vector3> direction, float time)
    : ActionType(type), Time(time == 0 ? Engine::Clock::Now() : time), Direction(direction) {}

WalkRecording WalkRecording::Load(const std::string& path) {
    const NbtCompound root = NbtFile::LoadFromFile(path).Root;
    WalkRecording walk{Read(root.At("StartPos"), Place), Read(root.At("StartRot"), Turn), {}};
    for (const NbtTag& element : root.At("Actions").AsList()) walk.Actions.push_back(ReadAction(element));
    return walk;
}

void WalkRecording::Save(const std::string& path) const {
    NbtList actions(NbtTagType::Compound);
    for (const RecordedAction& action : Actions) actions.Add(Write(action));
    NbtFile file{"Root", {}};
    file.Root.Add("StartPos", Write(StartPos, Place)).Add("StartRot", Write(StartRot, Turn)).Add("Actions", actions);
    file.SaveToFile(path);
}

}  // namespace Vantor::Cubora
