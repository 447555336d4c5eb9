// Lets the hero take up an object when he stands right for it.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hero/carrying/object_lift.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/behaviour_state.h"
#include "title/actors/prop_object.h"
#include "title/characters/attackers/cloud_puffer.h"
#include "title/effects/commanded_effect.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/attached_effects.h"
#include "title/hero/controller_setup.h"
#include "title/hero/touching/interaction_tests.h"
#include "title/hero/touching/notice.h"
#include "title/level_files/level_object_loader.h"
#include "title/maths/matrix.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/ground_shades.h"
#include "title/objects/movers/object_motion.h"
#include "title/objects/movers/turning_object.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;
using Lift = LiftCarryState;

/// How an object lies in the hand, and what becomes of it.
enum Kind : u8 {
    held_upright = 0,
    challenge_item = 1,
    turned_with_body = 2,
    held_flat = 3,
    plays_own_animation = 4,
    // The order counts: place_in_hand leaves objects of this kind and higher ones where they are,
    // so a new kind that follows the hand needs a smaller number.
    left_to_itself = 5,
    stays = 6,
};

/// Rows of lift_variants.
enum Variant : u8 { usual = 0, taken_for_good = 1, stays_in_place = 2, animated = 3, variant_count = 4 };

struct LiftedType {
    Ptr<char> name;
    Kind kind;
    Variant variant;
};
constexpr LiftedType types[] = {
    {Text{0x206368, "kind 6"}, stays, stays_in_place},   {Text{0x206358, "kind 3 a"}, held_flat, usual},
    {Text{0x206348, "kind 3 b"}, held_flat, usual},      {Text{0x206334, "kind 4"}, plays_own_animation, animated},
    {Text{0x206320, "kind 2"}, turned_with_body, usual}, {Text{0x20630C, "kind 5 a"}, left_to_itself, usual},
    {Text{0x2062FC, "kind 5 b"}, left_to_itself, usual}, {Text{0x2062EC, "kind 5 c"}, left_to_itself, usual},
    {Text{0x2062DC, "kind 5 d"}, left_to_itself, usual}, {Text{0x2062C4, "kind 5 e"}, left_to_itself, usual},
    {challenge_item_name, challenge_item, usual},
};

// A file name that is not in the table keeps held_upright and usual. The loop does not stop at a
// match, so the last of two equal names would count.
void choose_kind(Lift& lift) {
    constexpr Text lift_variant_property{0x2062B4, "lift variant"};  // row of lift_variants for an object
    lift.kind = held_upright;
    lift.variant = usual;
    for (const LiftedType& type : types) {
        if (text_equals(lift.object->definition->file_name, type.name)) {
            lift.kind = type.kind;
            lift.variant = type.variant;
        }
    }
    // A property of the object overrides the row from the table but leaves the kind alone. Values
    // outside 0 to 3, such as 7, give usual and not the table's row, which keeps row_of within its
    // four rows.
    const s32 variant = static_cast<s32>(named_object_number(lift.object, lift_variant_property, lift.variant));
    lift.variant = variant >= 0 && variant < variant_count ? static_cast<u8>(variant) : u8{usual};
}

// The index is not checked here, so choose_kind must have run first.
const LiftVariantRow& row_of(const Lift& lift) {
    return lift_variants[lift.variant];
}

/// A part in his hand stands for what he takes for good, from his grip until it is his. Else it is not drawn.
void show_taken_thing(Hero hero, bool shown) {
    constexpr Text part_name{0x2062A4, "hand part"};
    if (const Ptr<SceneFrame> part = scene_frame_find(hero->frame, part_name, 0)) {
        part->set(SceneFrame::not_listed, !shown);
    }
}

}  // namespace

GUEST_FUNCTION(sub_00099F70, hero_object_lift_enter);
void hero_object_lift_enter(Ptr<ActorRecord> hero, LiftCarryState& carry, LiftRequest& request) {
    const Ptr<NamedObject> object = request.object;
    // Only objects of this class are treated as an ActorRecord, which is what the cast below
    // relies on.
    if (object->class_number == ObjectClass::liftable) {
        behaviour_state_set(object.as<ActorRecord>(), Behaviour::none);
    }
    carry.object = object;
    // Reads carry.object and sets the variant by which row_of finds the animation, so it stands
    // between the two.
    choose_kind(carry);
    carry.target = request.placement;
    hero_play(row_of(carry).model, PlayMode::once);
    carry.start = scene_frame_world(hero->frame);
    carry.phase = Lift::reaching;
    // May be null; place_in_hand then does not move the object.
    carry.hand = named_object_find_part(hero, carry_node_name);
    hero_notice_show_pickup(hero, object);
    show_taken_thing(hero, false);
}

namespace {

/// The object follows his hand. Its middle lies there, whichever way it is turned.
void place_in_hand(const Lift& lift) {
    if (lift.kind >= left_to_itself || lift.kind == plays_own_animation || !lift.hand) {
        return;
    }
    const Mat4& hand = scene_frame_world(lift.hand->frame);
    Mat4 place = hand;
    // These two kinds take only their position from the hand and keep the axes of the world. The
    // rotation has to go before the centre is turned by it below.
    if (lift.kind == turned_with_body || lift.kind == held_flat) {
        mat4_reset_rotation(place);
    }
    place.translation() = hand.translation() - rotate(lift.object->centre, place);
    scene_frame_move(lift.object->frame, place);
}

/// Objects with an animation of their own take his place and play along.
void play_along(Hero hero, const Lift& lift) {
    MultiPartModelDef& models = lift.object->models;
    scene_frame_place(lift.object->frame, scene_frame_world(hero->frame));
    multi_part_def_swap_and_play_whole(models, PlayMode::once, hero_models[row_of(lift).model].rate, 0);
    // The grip comes when the hero's animation is already under way. If he is at frame 21.5, the
    // object starts there too and not at 0, so both stay together.
    multi_part_def_set_frame(models, static_cast<f32>(actor_animation_frame(hero)));
}

void grip(Hero hero, Lift& lift) {
    lift.phase = Lift::carrying;
    // From here on the part in his hand is seen in place of the real object.
    if (lift.variant == taken_for_good) {
        show_taken_thing(hero, true);
        named_object_switch_off(lift.object);
    }
}

/// The object is visible once more for the scripts that wait for it.
void post_received(const Lift& lift) {
    // The flag ends up set, whatever it was before. Release therefore calls this before it
    // switches the object off.
    const Ptr<SceneFrame> frame = lift.object->frame;
    const auto is_object = [&](const EventBinding& binding) { return binding.target == lift.object; };
    frame->set(SceneFrame::hidden, false);
    post_to_bindings(*object_received_event, is_object);
    post_to_bindings(*item_collected_event, is_object);
    frame->set(SceneFrame::hidden, true);
}

void keep_for_good(Hero hero, const Lift& lift) {
    show_taken_thing(hero, false);
    if (const Ptr<GroundShade> node = ground_shade_find(lift.object->frame)) {
        scene_frame_destroy(node.as<SceneFrame>());
    }
    // Row taken_for_good may only be given to objects that really are a TurningObject, whether it
    // comes from the table or from the property, as nothing tests it here.
    const Ptr<TurningObject> item = lift.object.as<TurningObject>();
    item->state = TurningObject::collecting;
    item->time = 0;
    // Posted twice, to the root object and to the object itself, each time with the object's
    // address as the value.
    event_post(*item_taken_event, *root_object, lift.object.address);
    event_post(*item_taken_event, lift.object, lift.object.address);
    // Zero means that there is nothing to award.
    if (item->item != 0) {
        item_award(Item(item->item));
    }
}

void release(Hero hero, Lift& lift) {
    // Ends the work of carry_on, which returns early in this phase, so events and award come once
    // for each lift.
    lift.phase = Lift::let_go;
    effect_part_command(hero, hand_effect_suffix, EffectCommand::start);
    post_received(lift);
    named_object_switch_off(lift.object);
    if (lift.variant == taken_for_good) {
        keep_for_good(hero, lift);
    }
}

void carry_on(Hero hero, Lift& lift, f64 frame) {
    const LiftVariantRow& row = row_of(lift);
    // Kept in a variable because grip changes the phase, while the last block still has to know
    // that this is the frame of the grip.
    const bool grips = lift.phase == Lift::reaching && frame > row.grip_frame;
    if (grips) {
        grip(hero, lift);
    }
    if (lift.phase != Lift::carrying) {
        return;
    }
    // Also reached in the frame of the grip. With a grip at 20 and a release at 25, a step from
    // frame 19 to 26 does both in one call.
    if (frame < row.release_frame) {
        place_in_hand(lift);
    } else {
        release(hero, lift);
    }
    // Done once, after the object has been placed: a motion it still had would compete with the
    // hand, and its jump into the hand is not to be blended.
    if (grips) {
        object_motion_remove(nullptr, lift.object->frame);
        if (lift.kind == plays_own_animation) {
            play_along(hero, lift);
        }
        scene_frame_skip_blend(lift.object->frame);
    }
}

bool lift_on(Hero hero, Ptr<Lift> lift) {
    constexpr f64 approach_speed = 5;
    const LiftVariantRow& row = row_of(*lift);
    const f64 frame = actor_animation_frame(hero);
    // He is at his place after a fifth of the animation: a share of 0.1 gives 0.5, and 0.2 or more
    // gives 1.
    const f64 share = std::min(hero_animation_share(hero, row.model) * approach_speed, 1.0);
    scene_frame_move(hero->frame, place_between(lift->start, lift->target, share));
    // Follows the move of the hero, since the place of the hand depends on his.
    carry_on(hero, *lift, frame);

    // Past the free frame a pushed stick ends the state, though the animation still runs.
    const bool is_cut_short = frame > row.free_frame && stick_is_pushed();
    if (!is_cut_short && actor_is_animated(hero)) {
        return false;
    }
    // Width and depth of his volume are set to half the upright ones; the height is left as it is.
    hero->volume.half_extents.x = upright_half_extents->x * 0.5f;
    hero->volume.half_extents.z = upright_half_extents->z * 0.5f;
    if (lift->kind == stays) {
        // The property may be missing, and then there is nothing to reset.
        if (const auto is_down = named_object_get_property(lift->object, is_down_property).as<f32>()) {
            *is_down = 0;
        }
    }
    return true;
}
GUEST_SUBSTITUTE(sub_0009A1F0, lift_on);

/// He stands near the object and looks at it. Most such objects lie about in any direction, so theirs does not count.
bool can_lift(Hero hero, Ptr<NamedObject> object, LiftRequest& request) {
    constexpr Number usual_reach{0x20626C, 150}, character_reach{0x205B4C, 60};
    // The cosine of 60 degrees: the object may lie up to that far to either side of where he
    // looks.
    constexpr f64 least_cosine = 0.5;

    const Mat4 &world = scene_frame_world(hero->frame), &object_world = scene_frame_world(object->frame);
    constexpr f64 arm = 60;
    Vec3 direction = transform(object->centre, object_world) - actor_position(hero);
    // Taken before the height is dropped, so an object far above or below him is out of reach even
    // when it is close on the level.
    const f64 distance = length(direction);
    direction.y = 0;
    // Shortens the direction to length 1 in place and gives the length it had.
    const f64 level_distance = normalise(direction);
    const bool is_character = object->class_number == ObjectClass::liftable;
    const f64 reach = is_character ? f64{character_reach} : f64{usual_reach};
    if (!(reach > distance) || !(dot(direction, world.axis(2)) > least_cosine)) {
        return false;
    }
    request.object = object;
    request.placement = identity;
    place_face(request.placement, direction);
    // He stops 60 short of the middle of the object and keeps his height. From 100 away he goes 40
    // forward; from 45 away the greater value is 0, and he only turns.
    request.placement.translation() =
        world.translation() + direction * static_cast<f32>(std::max(level_distance - arm, 0.0));
    // The request is filled by now even if the answer is false, so only a true result makes it
    // valid. An object without the property counts as not taken.
    return named_object_number(object, taken_property, 0) < 0.5f;
}
GUEST_SUBSTITUTE(sub_00099D60, can_lift);

}  // namespace

}  // namespace title
