/*
 * Turns JSON text into creature records keyed by edition. ReadEditions parses the text and passes
 * each edition's object to ReadInfo, which starts from the defaults and overwrites the fields that
 * are present. Members does the reading: it is called once per field name, counts the names it
 * finds, and End compares that count with the object's size, so a misspelt name is an error and
 * not a silent default. Nested values go through the Read overloads, which apply the same check at
 * their own level.
 */
#include "entities/CreatureInfo.h"

#include <nlohmann/json.hpp>

#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

namespace {

using Json = nlohmann::json;

// Reads the members that a record has; an object with others is wrong.
class Members {
public:
    // Only a reference is kept, so the JSON value must outlive this reader.
    explicit Members(const Json& json) : _json(json) {
        if (!json.is_object()) throw std::runtime_error("fields are expected in place of " + json.dump());
    }
    template <class T>
    Members& operator()(const char* name, T& field) {
        auto found = _json.find(name);
        // An absent name is no error; the field keeps its default.
        if (found == _json.end()) return *this;
        Read(*found, field);
        // The count holds only while each name is asked for once. Asking twice would count twice
        // and could hide an unknown field from End.
        _known++;
        return *this;
    }
    void End() const {
        // For a Vector2i, {"x": 1, "w": 2} finds one name of two, and 1 < 2 throws.
        if (_known < _json.size()) throw std::runtime_error("there are unknown fields in " + _json.dump());
    }

private:
    // A value of an unfit kind, such as a string here, makes get_to throw a Json::exception, which
    // ReadEditions converts.
    static void Read(const Json& json, bool& value) { json.get_to(value); }
    static void Read(const Json& json, int& value) { json.get_to(value); }
    static void Read(const Json& json, float& value) { json.get_to(value); }
    static void Read(const Json& json, Engine::Vector3& v) { Members{json}("x", v.x)("y", v.y)("z", v.z).End(); }
    static void Read(const Json& json, Vector2i& v) { Members{json}("x", v.x)("z", v.z).End(); }
    static void Read(const Json& json, Vector3i& v) { Members{json}("x", v.x)("y", v.y)("z", v.z).End(); }
    static void Read(const Json& json, Engine::Box& b) {
        Members{json}("center", b.centre)("extents", b.extents).End();
    }
    static void Read(const Json& json, PotionType& type) {
        // Anything but a string is handed over as its JSON text, so ParseEnum judges it too.
        auto known = ParseEnum<PotionType>(json.is_string() ? json.get<std::string>() : json.dump());
        if (!known) throw std::runtime_error("there is no effect " + json.dump());
        type = *known;
    }
    static void Read(const Json& json, MovementBaseData& m) {
        Members read(json);
        read("IsAbleToClimb", m.IsAbleToClimb)("IsAbleToMove", m.IsAbleToMove)("NoGravity", m.NoGravity);
        read("CanBouncing", m.CanBouncing)("GravityMultiplier", m.GravityMultiplier);
        read("FlowingWaterSpeed", m.FlowingWaterSpeed)("FlowingLavaSpeed", m.FlowingLavaSpeed);
        read("ClimbingSpeed", m.ClimbingSpeed)("JumpSpeed", m.JumpSpeed)("FlySpeed", m.FlySpeed);
        read("WalkSpeed", m.WalkSpeed)("WaterSpeed", m.WaterSpeed)("LavaSpeed", m.LavaSpeed)("RunSpeed", m.RunSpeed);
        read("SneakSpeed", m.SneakSpeed)("EatingSpeed", m.EatingSpeed)("ShootingSpeed", m.ShootingSpeed);
        read.End();
    }
    template <class T>
    static void Read(const Json& json, std::vector<T>& list) {
        if (!json.is_array()) throw std::runtime_error("a list is expected in place of " + json.dump());
        // Lists have defaults that must give way: [4] read into {2, 2, 3} leaves {4}, not four
        // entries.
        list.clear();
        for (const Json& element : json) Read(element, list.emplace_back());
    }

    const Json& _json;
    size_t _known = 0;
};

CreatureInfo ReadInfo(const Json& json) {
    CreatureInfo i;
    Members read(json);
    read("MovementData", i.MovementData)("BoundBox", i.BoundBox)("IsFatMove", i.IsFatMove);
    read("SafeFallingDistance", i.SafeFallingDistance)("HasShadow", i.HasShadow);
    read("HPFireParticleShift", i.HPFireParticleShift);
    read("HPFireParticleSizeSpeedLifetime", i.HPFireParticleSizeSpeedLifetime);
    read("HPKidFireParticleShift", i.HPKidFireParticleShift);
    read("HPKidFireParticleSizeSpeedLifetime", i.HPKidFireParticleSizeSpeedLifetime)("HPLoveHearts", i.HPLoveHearts);
    read("MaxHealth", i.MaxHealth)("Armor", i.Armor)("Immunity", i.Immunity)("MaxChaseDistance", i.MaxChaseDistance);
    read("AttackCooldown", i.AttackCooldown)("AttackRange", i.AttackRange)("AttackDamage", i.AttackDamage);
    read("MaxFollowDistance", i.MaxFollowDistance)("KnockBackStrength", i.KnockBackStrength);
    read("ExperienceRange", i.ExperienceRange)("HeadPosition", i.HeadPosition)("OccupiedBlocks", i.OccupiedBlocks);
    // Must follow the last read, or known fields would pass for unknown ones.
    read.End();
    return i;
}

}  // namespace

int CreatureInfo::AttackDamageIn(LevelDifficulty difficulty) const {
    // A short list is allowed: the default three entries give 0 in a peaceful world.
    auto at = [&](size_t index) { return index < AttackDamage.size() ? AttackDamage[index] : 0; };
    switch (difficulty) {
        case LevelDifficulty::Easy: return at(0);
        case LevelDifficulty::Normal: return at(1);
        case LevelDifficulty::Hard: return at(2);
        case LevelDifficulty::Peaceful: return at(3);
        default: return 0;
    }
}

std::map<CloneId, CreatureInfo> CreatureInfo::ReadEditions(const std::string& text) {
    std::map<CloneId, CreatureInfo> editions;
    try {
        // The parsed value needs a name because items() and the readers refer into it throughout
        // the loop.
        const Json json = Json::parse(text);
        if (!json.is_object()) throw std::runtime_error("editions are expected");
        for (const auto& [name, info] : json.items()) {
            auto edition = ParseEnum<CloneId>(name);
            if (!edition) throw std::runtime_error("there is no edition " + name);
            // Should two names parse to the same edition, emplace keeps the first record.
            editions.emplace(*edition, ReadInfo(info));
        }
    } catch (const Json::exception& error) {
        // Parser and type errors become std::runtime_error, the one kind callers are promised;
        // those thrown above pass through as they are.
        throw std::runtime_error(error.what());
    }
    return editions;
}

}  // namespace Vantor::Cubora
