// What the hero's states share: they play his animations, read the stick, lead him from one place to another, let him
// walk into things, and offer actions to the player.
#pragma once

#include "guest/guest.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/files/file_stream.h"
#include "title/hero/animations.h"
#include "title/hero/walking/movement_step.h"
#include "title/hud/context_action.h"
#include "title/models/animation/anim_play_record.h"
#include "title/records.h"
#include "title/rooms/level_slots.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"

namespace title {

constexpr f32 hero_blend = 0.2f;  // seconds from one animation of the hero to the next

/// Plays one of the hero's animations, at the rate of its slot or another one, or only some frames of it.
void hero_play(HeroModel model, PlayMode mode, f32 blend = hero_blend);
void hero_play_at(HeroModel model, PlayMode mode, f64 rate, f32 blend = hero_blend);
void hero_play_frames(HeroModel model, PlayMode mode, u32 first_frame, u32 last_frame, f64 rate, f32 blend);

/// How much of one of his animations the hero has shown: 0 to 1, and 1 for a model that is not loaded.
f64 hero_animation_share(Ptr<ActorRecord> hero, HeroModel model);

/// The same of the frames that carry him: an animation can begin late, and its move be over early, at a higher speed.
f64 hero_move_share(Ptr<ActorRecord> hero, u32 model, f64 speed = 1);

/// Puts the hero somewhere at once, without gliding there.
void hero_put(Ptr<ActorRecord> hero, const Mat4& place);

/// Lets the hero stand, the other way round than the animation before had him. His root stays where that has left it;
/// the height can be that of the place.
void hero_stand_turned(Ptr<ActorRecord> hero, Mat4& place, const Vec3& root, bool keeps_height);

/// Whether a body has room at a place among the colliders. It passes through surfaces with a flag of the mask. Its
/// owner is not in his own way.
bool body_has_room(const Mat4& place, const Vec3& half_extents, const GatherBuffer& colliders, u32 passed_surfaces = 0,
                   f32 steepest = 0, Ptr<ActorRecord> owner = nullptr);

/// Where a node of the hero's model is, in his own space.
Vec3 hero_node_place(Ptr<ActorRecord> hero, s32 node);

/// Whether the stick is pushed, and where to in the world, as the player sees it.
bool stick_is_pushed();
Vec3 stick_push();

/// The same along the ground, and no longer than 1.
Vec3 stick_direction();

/// Offers an action to the player unless it is offered already.
void hero_offer_action(ContextAction action);

/// A request for moving the hero, with what holds for each of his moves on foot.
CharacterMoveRecord hero_move_request(Ptr<ActorRecord> hero, const Vec3& move);

/// Carries out such a request. His body stands straight in the world, however he is turned.
void hero_move(Ptr<ActorRecord> hero, Mat4& place, CharacterMoveRecord& move);

}  // namespace title
