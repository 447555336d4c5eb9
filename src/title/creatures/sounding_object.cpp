// How objects with a sound start where the game's own code is missing.
#include "title/creatures/sounding_object.h"

#include <cstddef>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/sound/object_sound.h"

namespace title {

static_assert(offsetof(SoundingObjectData, sound) == 124);

static void start(Ptr<ActorRecord> object) {
    constexpr u32 started = 2;
    const auto data = object->controller.as<SoundingObjectData>();
    if (!data) {
        return;
    }
    data->state = started;
    data->unknown_48 = 500;
    data->unknown_128 = 2;
    data->unknown_132 = data->unknown_133 = true;
    if (data->sound) {
        object_sound_attach_continuous(data->sound);
    }
}
GUEST_SUBSTITUTE(sub_0009F8B0, start);

}  // namespace title
