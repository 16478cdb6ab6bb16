/*
 * Backs a pooled audio source whose constructor ignores its transform, whose Id is an empty view,
 * and whose pool hooks just call Pending.
 */
#include "environment/AudioSourceData.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

AudioSourceData::AudioSourceData(Engine::Transform*) {
    Pending("AudioSourceData::AudioSourceData");
}
std::string_view AudioSourceData::Id() const {
    Pending("AudioSourceData::Id");
    return {};
}
void AudioSourceData::OnGetFromPool() {
    Pending("AudioSourceData::OnGetFromPool");
}
void AudioSourceData::OnPutToPool() {
    Pending("AudioSourceData::OnPutToPool");
}

}  // namespace Vantor::Cubora
