// How a launcher works, only the game's own code knows. Here it throws everybody who steps on it.
#include "title/objects/movers/hero_launcher.h"

#include <cmath>

#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/actors/hero_bearing.h"
#include "title/hero/controller.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/sound/object_sound.h"
#include "title/system/heap.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

// Throws the hero when he stands close to the launching place and is on foot. create hangs a
// record on the actor's controller and looks up reach and node once; update reads them every time,
// and release frees the record. The throw itself is only a change of the hero's state. is_throwing
// blocks a second throw until the launcher's own animation has ended.
struct HeroLauncher {
    ActionRecord action;
    f32 reach;       // on the ground around the node from which it throws
    s32 node;        // of its model; -1: it throws from its own place
    b8 is_throwing;  // until its animation ends
};

void create(Ptr<ActorRecord> launcher) {
    // The controller is set even when there is no memory; update and release both accept the null.
    const auto record = heap_new<HeroLauncher>();
    launcher->controller = record;
    launcher->flags |= NamedObject::no_focus_target;
    if (record) {
        action_record_construct(launcher, record->action);
        record->reach = named_object_number(launcher, GuestText("reach"), 60);
        const Ptr<PoseObject> pose = launcher->models.pose;
        record->node = pose ? pose_object_find_node(pose, GuestText("launch")) : -1;
    }
}
GUEST_SUBSTITUTE(sub_000C5C80, create);

void release(Ptr<ActorRecord> launcher) {
    // Clearing the controller makes a second release do nothing and stops update from using a
    // freed record.
    if (launcher->controller) {
        heap_free(launcher->controller);
        launcher->controller = nullptr;
    }
}
GUEST_SUBSTITUTE(sub_000C5C60, release);

Vec3 launching_place(const ActorRecord& launcher, s32 node) {
    Mat4 place = identity;
    // With node -1 the matrix stays the identity, so its translation is zero and the result is the
    // origin of the launcher's own frame.
    if (node >= 0) {
        pose_object_get_node_matrix(launcher.models.pose, node, place);
    }
    return transform(place.translation(), scene_frame_world(launcher.frame));
}

void play(Ptr<ActorRecord> launcher, u32 last_frame) {
    constexpr f32 rate = 30;
    multi_part_def_swap_and_play(launcher->models, PlayMode::once, 0, last_frame, rate, 0);
}

void update(Ptr<ActorRecord> launcher) {
    constexpr f32 height = 20;
    const auto record = launcher->controller.as<HeroLauncher>();
    if (!record) {
        return;
    }
    const auto sound = named_object_find_part(launcher, GuestText("sound")).as<ObjectSound>();
    if (record->is_throwing) {
        // The return below also covers the frame in which the animation ends, so the next throw
        // comes one update later at the earliest. Playing up to frame 0 puts the model back to its
        // start.
        if (!actor_is_animated(launcher)) {
            record->is_throwing = false;
            play(launcher, 0);
            if (sound) {
                object_sound_detach(sound);
            }
        }
        return;
    }
    const auto hero = hero_controller_get();
    const Vec3 way = hero_position() - launching_place(*launcher, record->node);
    // Height and ground distance are tested apart. With a reach of 60, an offset of (30, 10, 40)
    // counts, as 10 < 20 and the ground distance is 50; (36, 10, 48) does not, as 60 is not below
    // 60.
    const bool stands_on_it = std::abs(way.y) < height && length(Vec3{way.x, 0, way.z}) < record->reach;
    if (stands_on_it && hero->state == HeroState::on_foot) {
        hero->state = HeroState::start_launched;
        record->is_throwing = true;
        play(launcher, last_animation_frame);
        if (sound) {
            object_sound_attach(sound);
        }
    }
}
GUEST_SUBSTITUTE(sub_000C5F30, update);

}  // namespace

}  // namespace title
