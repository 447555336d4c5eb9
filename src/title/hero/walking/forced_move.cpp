// Moves that the level forces on the hero.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hero/walking/forced_move.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/walking/movement_step.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/maths/matrix.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

/// Shows the model that a script has queued for him, at first in the frame that his property tells.
void start_queued(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    const GuestText first_frame_property("queued frame");  // only the game knows its name
    constexpr f32 rate = 0;                                // the player moves it on
    MultiPartModelDef& models = hero->models;
    const f32 frame = controller->scratch<QueuedMoveState>().frame = named_object_number(hero, first_frame_property, 0);
    multi_part_def_swap_and_play_whole(models, PlayMode::once, rate, hero_blend);
    multi_part_def_set_frame(models, frame);
}
GUEST_SUBSTITUTE(sub_0008BFB0, start_queued);

/// Up and down move it on and back, and the action button ends it.
void step_queued(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr f64 speed = 30;  // frames in a second
    f32& frame = controller->scratch<QueuedMoveState>().frame;
    const f64 push = f64{pad_control(menu_up_control).value} - pad_control(menu_down_control).value;
    frame = static_cast<f32>(std::max(frame + push * speed * *frame_duration, 0.0));
    multi_part_def_set_frame(hero->models, frame);
    if (!hero->models.current || pad_control(action_control).press) {
        controller->state = HeroState::start_on_foot;
    }
}
GUEST_SUBSTITUTE(sub_0008C010, step_queued);

/// The room has an object to which he goes. Without it he goes a little way on.
void start_in_room(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    const GuestText goal_name("room goal");  // only the game knows its name
    constexpr f32 little_way = 200;
    const Ptr<NamedObject> goal = named_object_find(goal_name);
    const Mat4& place = scene_frame_world(hero->frame);
    controller->scratch<RoomMoveState>().goal = goal && goal->frame ? scene_frame_world(goal->frame).translation()
                                                                    : place.translation() + place.axis(2) * little_way;
    hero_play(HeroModel::walking, PlayMode::loop);
}
GUEST_SUBSTITUTE(sub_00090BA0, start_in_room);

/// Returns how far it is to there over level ground.
f64 face_goal(Mat4& place, const Vec3& goal) {
    Vec3 way = goal - place.translation();
    way.y = 0;
    const f64 distance = normalise(way);
    if (distance > 0) {
        place_face(place, way);
    }
    return distance;
}

/// He walks until he is there, or comes no nearer.
void move_in_room(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Number ground_pull{0x205B58, -10};
    constexpr u32 walking = 1;  // in gait_strides
    const Vec3 goal = controller->scratch<RoomMoveState>().goal;
    Mat4 place = scene_frame_world(hero->frame);
    const f64 distance = face_goal(place, goal);
    const f64 speed = controller->gait_strides[walking] * hero_models[HeroModel::walking].rate;
    const f64 step = std::min(speed * *frame_duration, distance);
    Vec3 way = place.axis(2) * static_cast<f32>(step);
    way.y = ground_pull;
    CharacterMoveRecord move = hero_move_request(hero, way);
    movement_step_run(hero, place, move);
    scene_frame_move(hero->frame, place);
    if (step == distance || !(face_goal(place, goal) < distance)) {
        controller->state = HeroState::start_on_foot;
    }
}
GUEST_SUBSTITUTE(sub_00090C10, move_in_room);

}  // namespace

}  // namespace title
