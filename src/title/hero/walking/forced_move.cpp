// Moves that the level forces on the hero.
#include "title/hero/walking/forced_move.h"

#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/walking/movement_step.h"
#include "title/models/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

#include "guest/substitute.h"

namespace title {

/// Plays the model that a script has queued for him.
static void start_queued(Ptr<ActorRecord> hero, Ptr<HeroController>) {
    constexpr f32 rate = 30;  // frames a second
    multi_part_def_swap_and_play(Ptr<MultiPartModelDef>::of(hero->models), PlayMode::once, 0, last_animation_frame,
                                 rate, hero_blend);
}
GUEST_SUBSTITUTE(sub_0008BFB0, start_queued);

/// One that goes on for ever is none of a move: then there was nothing to play.
static void end_with_animation(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    if (multi_part_model_is_playing(hero->models.last_played) != PlayMode::once) {
        controller->state = HeroState::start_on_foot;
    }
}
GUEST_SUBSTITUTE(sub_0008C010, end_with_animation);

static void start_in_room(Ptr<ActorRecord>, Ptr<HeroController>) {
    hero_play(HeroModel::walking, PlayMode::once);
}
GUEST_SUBSTITUTE(sub_00090BA0, start_in_room);

/// He walks straight on until his animation ends.
static void move_in_room(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Ptr<const f32> ground_pull{0x205B58};
    constexpr u32 walking = 1;  // in gait_strides
    Mat4 place = scene_frame_world(hero->frame);
    const f64 speed = controller->gait_strides[walking] * hero_models[HeroModel::walking].rate;
    Vec3 way = place.axis(2) * static_cast<f32>(speed * *frame_duration);
    way.y = *ground_pull;
    CharacterMoveRecord move = hero_move_request(hero, way);
    movement_step_run(hero, place, move);
    scene_frame_place(hero->frame, place, true);
    end_with_animation(hero, controller);
}
GUEST_SUBSTITUTE(sub_00090C10, move_in_room);

}  // namespace title
