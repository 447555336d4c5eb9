// The models of the actor made of seven.
#include "title/characters/seven_model_actor.h"

#include "title/actors/actor_record.h"
#include "title/effects/screen/screen_tint.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/system/heap.h"

#include <algorithm>

namespace title {

// Answers whether all seven models are ready and later tears the actor down. The readiness test
// stops at the first model that is not ready, beginning with number 5; destruction lets go of the
// models and the screen effect before it frees the record.
GUEST_FUNCTION(sub_0009D250, seven_model_actor_ready)
bool seven_model_actor_ready(Ptr<SevenModelRecord> record) {
    constexpr u32 order[] = {5, 0, 1, 2, 3, 4, 6};
    return std::ranges::all_of(order, [&](u32 i) { return multi_part_model_is_ready(record->models[i]); });
}

GUEST_FUNCTION(sub_0009D780, seven_model_actor_destroy)
void seven_model_actor_destroy(Ptr<ActorRecord> actor) {
    const auto record = actor->controller.as<SevenModelRecord>();
    for (const Ptr<MultiPartModel> model : record->models) {
        if (model) {
            multi_part_model_release(model);
        }
    }
    if (*seven_model_uses_camera_effect) {
        screen_tint_grab_release();
        *seven_model_uses_camera_effect = false;
    }
    // Cleared before the record goes, so the actor never points at freed memory.
    actor->controller = nullptr;
    heap_free(record);
}

}  // namespace title
