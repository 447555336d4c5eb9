// Sockets with the props that rest in them, where the game's own code is missing.
#include "title/actors/prop_object.h"

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/files/file_stream.h"
#include "title/models/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

template <class Act>
static void for_each_prop_in(Ptr<NamedObject> socket, const Act& act) {
    constexpr u32 prop_limit = 20;
    for (const Ptr<ActorRecord> prop : items(prop_objects, prop_limit)) {
        const auto state = prop ? prop->controller.as<PropStateRecord>() : nullptr;
        if (state && state->followed_object == socket) {
            act(prop);
        }
    }
}

/// A socket shows one of its two models while it is filled, and the other one else.
static void fill(Ptr<NamedObject> socket, bool is_filled) {
    constexpr u32 last_frame = 0xFFFF;
    constexpr f32 rate = 24;
    multi_part_def_swap_and_play(Ptr<MultiPartModelDef>::of(socket->models), PlayMode::once, 0, last_frame, rate, 0);
    if (const auto property = named_object_get_property(socket, active_property).as<f32>()) {
        *property = is_filled;
    }
}

static void restart(Ptr<NamedObject> socket) {
    if (socket->frame) {
        for_each_prop_in(socket, [place = scene_frame_world(socket->frame)](Ptr<ActorRecord> prop) {
            scene_frame_place(prop->frame, place, false);
            scene_frame_skip_blend(prop->frame);
        });
    }
    fill(socket, true);
}
GUEST_SUBSTITUTE(sub_0007C810, restart)

static void stop(Ptr<NamedObject> socket) {
    fill(socket, false);
    for_each_prop_in(socket, named_object_show);
}
GUEST_SUBSTITUTE(sub_0007CA90, stop)

}  // namespace title
