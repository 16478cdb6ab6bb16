/*
 * Reads a LayerMask field from a template, either as a number or as names taken in turn, each
 * adding bits or, after a minus, clearing them.
 */
#include "engine/core/LayerMask.h"

#include <nlohmann/json.hpp>

#include "engine/core/SceneObject.h"

namespace Engine {

namespace {

struct MaskType : FieldType {
    void Read(const nlohmann::json& json, void* field, FieldReader& reader) const override {
        uint32_t& bits = static_cast<LayerMask*>(field)->bits;
        if (json.is_number()) {
            bits = json.get<uint32_t>();
            return;
        }
        bits = 0;
        for (const auto& entry : json) {
            std::string name = entry.get<std::string>();
            bool without = name.starts_with('-');
            if (without) name.erase(0, 1);
            int layer = Layer::FromName(name);
            // With a layer 3 named X, ["all", "-X"] gives 0xFFFFFFFF, then 0xFFFFFFF7; the reverse
            // order ends with all bits set. An unknown name changes no bits.
            uint32_t picked = name == "all" ? ~0u : layer >= 0 ? 1u << layer : 0;
            if (!picked) reader.Problem("no layer \"" + name + "\"");
            bits = without ? bits & ~picked : bits | picked;
        }
    }
    void Copy(const void* from, void* to) const override {
        *static_cast<LayerMask*>(to) = *static_cast<const LayerMask*>(from);
    }
};

}  // namespace

template <>
const FieldType& PlainFieldType<LayerMask>() {
    static const MaskType type;
    return type;
}

}  // namespace Engine
