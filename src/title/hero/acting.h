// What the hero's states share: they play his animations, read the stick, lead him from one place to another, let him
// walk into things, and offer actions to the player.
#pragma once

#include "guest/guest.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/files/file_stream.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/walking/movement_step.h"
#include "title/hud/context_action.h"
#include "title/input/pad_port.h"
#include "title/models/animation/anim_play_record.h"
#include "title/records.h"
#include "title/rooms/level_slots.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"

namespace title {

constexpr f32 hero_blend = 0.2f;  // seconds from one animation of the hero to the next
constexpr u32 last_animation_frame = 0xFFFF;

/// Plays one of the hero's animations, at the rate of its slot or another one, or only some frames of it.
void hero_play(HeroModel model, PlayMode mode, f32 blend = hero_blend);
void hero_play_at(HeroModel model, PlayMode mode, f64 rate, f32 blend = hero_blend);
void hero_play_frames(HeroModel model, PlayMode mode, u32 first_frame, u32 last_frame, f64 rate, f32 blend);

/// Whether the loader still works on a model. One whose files are missing never gets ready.
bool model_is_loading(Ptr<MultiPartModel> model);

/// How much of one of his animations the hero has shown: 0 to 1, and 1 for a model that is not loaded.
f64 hero_animation_share(Ptr<ActorRecord> hero, HeroModel model);

/// The same of the frames that carry him: an animation can begin late, and its move be over early, at a higher speed.
f64 hero_move_share(Ptr<ActorRecord> hero, u32 model, f64 speed = 1);

/// The matrix between two others, element by element.
Mat4 place_between(const Mat4& start, const Mat4& end, f64 share);

/// What leads from one matrix to another, and the matrix a share of it beyond the start, element by element.
Mat4 place_difference(const Mat4& start, const Mat4& end);
Mat4 place_along(const Mat4& start, const Mat4& difference, f64 share);

/// Turns an upright place towards a direction.
void place_face(Mat4& place, const Vec3& direction);

/// A place as seen from a frame, with which it moves from then on.
Mat4 place_on(const Mat4& place, Ptr<SceneFrame> frame);

/// Puts the hero somewhere at once, without gliding there.
void hero_put(Ptr<ActorRecord> hero, const Mat4& place);

/// Lets the hero stand, the other way round than the animation before had him. His root stays where that has left it;
/// the height can be that of the place.
void hero_stand_turned(Ptr<ActorRecord> hero, Mat4& place, const Vec3& root, bool keeps_height);

/// Whether a body has room at a place among the colliders. It passes through surfaces with a flag of the mask. Its
/// owner is not in his own way.
bool body_has_room(const Mat4& place, const Vec3& half_extents, Ptr<const GatherBuffer> colliders,
                   u32 passed_surfaces = 0, f32 steepest = 0, Ptr<ActorRecord> owner = nullptr);

/// What a straight line through the world hits first among the colliders.
bool line_hits(const Vec3& from, const Vec3& to, Ptr<const GatherBuffer> colliders, SegmentHit& hit);

/// Where a node of the hero's model is, in his own space.
Vec3 hero_node_place(Ptr<ActorRecord> hero, s32 node);

/// A control of the pad that plays: pad_control(action_control).press.
InputControl& pad_control(Ptr<u32> control);

/// Whether the stick is pushed, and where it points in the world as the player sees it; no longer than 1.
bool stick_is_pushed();
Vec3 stick_direction();

/// Offers an action to the player unless it is offered already.
void hero_offer_action(ContextAction action);

/// A request for moving the hero, with what holds for each of his moves on foot.
CharacterMoveRecord hero_move_request(Ptr<ActorRecord> hero, const Vec3& move);

/// Moves him so. His body stands straight in the world, however he is turned.
void hero_move(Ptr<ActorRecord> hero, Mat4& place, CharacterMoveRecord& move);

/// Hangs a frame below another and lets it stay where it is.
void scene_frame_change_parent(Ptr<SceneFrame> frame, Ptr<SceneFrame> parent);
/// The frame that a frame hangs on: for the hero the root of his room; null without one.
Ptr<SceneFrame> scene_frame_parent(Ptr<SceneFrame> frame);

/// Posts an event to each binding of the level that waits for this type of event and that the test accepts.
template <class Test>
void post_to_bindings(u32 event_type, Test accepts) {
    for (u32 i = 0; i < *level_slot_count; ++i) {
        const LevelSlot& level = level_slots[i];
        for (const Ptr<EventBinding> binding : items(level.bindings, level.binding_count)) {
            if (binding->is_active && binding->type == event_type && accepts(*binding)) {
                event_binding_post(binding, 0);
            }
        }
    }
}

}  // namespace title
