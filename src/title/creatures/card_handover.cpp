// The second character lets go of his card, which flies into the hand of the first one.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/creatures/card_handover.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/behaviour_state.h"
#include "title/actors/prop_object.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/files/file_path.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/curve_path.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/point_curve_advance.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

// Runs the scene as a state machine: update calls one state function per step, and each of these
// waits for a condition before it sets the next state. set_up finds the two characters, their
// models, the path and the traveller, then the scene rests until card_handover_start is called.
// After that begin, let_go, travel and carry follow one another, driven by animation frames and by
// the place reached on the path. They share the pointers below and use the path and the traveller
// without looking them up again. set_up reads the path without a test, so card_handover_check has
// to run first in a level.
constexpr Ptr<Ptr<ActorRecord>> handover_receiver{held<0x3325E0>};
constexpr Ptr<Ptr<ActorRecord>> handover_giver{held<0x3325E4>};
constexpr Ptr<Ptr<CurvePath>> handover_path{held<0x3325F0>};
constexpr Ptr<Ptr<NamedObject>> handover_card{held<0x3325F4>};  // moves along handover_path
constexpr Ptr<f32> handover_parameter{0x3325FC};                // along the path of the moved object
constexpr Ptr<f32> handover_speed{0x332600};                    // along the path

/// Part of the first object that carries the traveller at the end.
constexpr Ptr<Ptr<NamedObject>> handover_hand{held<0x3325F8>};

// Going back to set_up makes the next update look everything up again, so no pointer from the old
// level is used. handover_receiver_holds_still is not reset here and keeps its value.
void card_handover_clear() {
    *handover_state = CardHandoverState::set_up;
    *handover_receiver = *handover_giver = nullptr;
    *handover_receiver_model = *handover_giver_model = nullptr;
    *handover_path = nullptr;
    *handover_card = *handover_hand = nullptr;
    *handover_parameter = *handover_speed = 0;
}

static constexpr Text card_holder_name{0x204D28, "companion"};

void card_handover_check() {
    // Waiting for the script counts as running too, so a scene that has not begun yet also ends
    // when one of its pointers is gone.
    const bool is_running = *handover_state != CardHandoverState::set_up && *handover_state != CardHandoverState::over;
    if (is_running && (!*handover_receiver || !*handover_giver || !*handover_path)) {
        *handover_state = CardHandoverState::over;  // one of them has gone with his level
    }
    // The lookups below are made just once the scene is due and not yet set up. In other levels
    // the state stays at set_up, where update does nothing.
    if (*handover_state != CardHandoverState::set_up || *current_level != Level::day_0) {
        return;
    }
    // A path without points counts as no path, because let_go overwrites the point at point_count
    // - 1, which does not exist when the count is 0.
    const Ptr<TypePath> path = named_object_find_path(*root_object, handover_path_name);
    if (!named_object_find(card_holder_name) || !named_object_find(handover_giver_name) || !path ||
        path->path.point_count == 0) {
        *handover_state = CardHandoverState::over;
    }
}

GUEST_FUNCTION(sub_00065710, card_handover_start);
// Sets the state and nothing else. The animations start in a later update, and begin may hold the
// scene there until both models are ready.
void card_handover_start() {
    *handover_state = CardHandoverState::beginning;
}

namespace {

constexpr f32 rate = 24, blend = 0.2f;

constexpr Text card_name{0x204CEC, "card"};

void set_up() {
    if (*current_level != Level::day_0) {
        return;
    }
    const Ptr<NamedObject> first = named_object_find(card_holder_name);
    const Ptr<NamedObject> second = named_object_find(handover_giver_name);
    *handover_receiver = first.as<ActorRecord>();
    *handover_giver = second.as<ActorRecord>();
    {
        // The braces end the life of this folder object before the one for the second character is
        // made, so each folder is there for its own model alone.
        const FileFolder folder(Text{0x2048EC, "hero\\"});
        *handover_receiver_model = multi_part_model_create_for_object(first, Text{0x204D0C, "first model"});
    }
    {
        const FileFolder folder(Text{0x204CF8, "models/second/"});
        *handover_giver_model = multi_part_model_create_for_object(second, card_name);
    }
    *handover_path = Ptr<CurvePath>::of(named_object_find_path(*root_object, handover_path_name)->path);
    *handover_card = named_object_find_part(*root_object, handover_card_suffix);
    *handover_state = CardHandoverState::waiting;
}

// When set, begin shows the first character in one fixed frame, let_go does not start his whole
// animation, and catching_hand takes his present place instead of the stored matrix.
constexpr Ptr<b8> handover_receiver_holds_still{0x332604};  // the first object stays at frame 40

void begin() {
    constexpr u32 still_frame = 40;
    // Returning without a change of state means that the next update asks again, so both
    // animations can start together.
    if (!multi_part_model_is_ready(*handover_receiver_model) || !multi_part_model_is_ready(*handover_giver_model)) {
        return;
    }
    behaviour_state_set(*handover_receiver, Behaviour::none);
    behaviour_state_set(*handover_giver, Behaviour::none);
    multi_part_model_play_whole(*handover_giver_model, PlayMode::once, rate, blend);
    if (*handover_receiver_holds_still) {
        // The same frame as first and last gives a fixed pose instead of a movement.
        multi_part_model_play(*handover_receiver_model, PlayMode::once, still_frame, still_frame, rate, 0);
    }
    *handover_parameter = *handover_speed = 0;
    *handover_state = CardHandoverState::letting_go;
}

/// The place of the traveller in a hand.
Mat4 held_place(Mat4 hand) {
    constexpr f32 grip_depth = 3;
    const NamedObject& traveller = **handover_card;
    // The centre of the traveller is turned into the axes of the hand and taken off, so that its
    // centre and not its origin lies at the hand.
    hand.translation() -= rotate(traveller.centre, hand);
    // Lifts it by half its height less the grip. With a half height of 10 it rises by 7, so the
    // lower edge of an upright traveller lies 3 below the hand.
    hand.translation().y += traveller.half_extents.y - grip_depth;
    return hand;
}

/// Numbers of the matrix by which the end of the path is turned; 0x1FAF30 is one more.
constexpr Array<const f32, 11> handover_rotation{0x204CA4};

/// Where the first character will catch it. That his place ends with the shared number is assumed.
Mat4 catching_hand() {
    constexpr Number last_number{0x1FAF30, 0.7};
    if (*handover_receiver_holds_still) {
        return scene_frame_world((*handover_receiver)->frame);
    }
    const Ptr<const f32> hand = handover_rotation;
    // Nine numbers fill the three axes and two more the x and y of the place, which uses up the 11
    // of the table. The z comes from its own address.
    return {{{hand[0], hand[1], hand[2], 0},
             {hand[3], hand[4], hand[5], 0},
             {hand[6], hand[7], hand[8], 0},
             {hand[9], hand[10], last_number, 1}}};
}

/// The second character lets go of his card; the traveller takes its place and sets off to the first one's hand.
void let_go() {
    constexpr Number release_frame{0x1FD058, 40};
    // Frame 40 itself still waits; the card is let go at the first update beyond it.
    if (!(multi_part_model_get_frame(*handover_giver_model) > release_frame)) {
        return;
    }
    const Ptr<NamedObject> traveller = *handover_card;
    *handover_hand = named_object_find_part(*handover_receiver, carry_node_name);
    // Both are tested here because travel and carry use them without a test.
    if (!traveller || !*handover_hand) {
        *handover_state = CardHandoverState::over;
        return;
    }
    named_object_switch_on(traveller);
    // The giver's card is exchanged for the traveller at the same place. If he has no such part,
    // the traveller sets off from where it already is.
    if (const Ptr<NamedObject> card = named_object_find_part(*handover_giver, card_name)) {
        const Mat4 place = scene_frame_world(card->frame);
        named_object_switch_off(card);
        scene_frame_place(traveller->frame, place);
        // Without this the traveller would be seen to glide from its old place to the giver's
        // hand.
        scene_frame_skip_blend(traveller->frame);
    }
    if (!*handover_receiver_holds_still) {
        multi_part_model_play_whole(*handover_receiver_model, PlayMode::once, rate, blend);
    }
    const CurvePath& path = **handover_path;
    // Moves the last point of the path itself to the catching place, so that the flight ends in
    // the hand wherever the path was drawn to. Just x, y and z are replaced.
    path.points[path.point_count - 1].xyz() = held_place(catching_hand()).translation();
    *handover_state = CardHandoverState::travelling;
}

void travel() {
    // The same number is the gain and the limit, so full speed is reached after one second. With
    // frames of 1/30 second the speed grows by 10 in each.
    constexpr Number top_speed{0x1FAB38, 300};        // also gained in each second
    constexpr Number handover_path_end{0x204CA0, 5};  // place on the path at which the traveller stops
    const Ptr<SceneFrame> frame = (*handover_card)->frame;
    *handover_speed = static_cast<f32>(std::min<f64>(*handover_speed + *frame_duration * top_speed, top_speed));
    // Starts from a copy of the present matrix, of which the translation alone is handed to the
    // curve, so the traveller keeps its rotation in flight.
    Mat4 place = scene_frame_world(frame);
    point_curve_advance(*handover_path, *handover_parameter, place.translation(), nullptr, *handover_speed, 1);
    scene_frame_place(frame, place);
    if (*handover_parameter >= handover_path_end) {
        *handover_state = CardHandoverState::carried;
    }
}

void carry() {
    constexpr Text glow_suffix{0x204C90, "sparkle"};
    constexpr Number effect_frame{0x1FB5D4, 70};
    const Ptr<NamedObject> traveller = *handover_card;
    // Worked out anew in every step, so the traveller follows the hand while the animation moves
    // it.
    const Mat4 place = held_place(scene_frame_world((*handover_hand)->frame));
    scene_frame_place(traveller->frame, place);
    if (!(multi_part_model_get_frame(*handover_receiver_model) > effect_frame)) {
        return;
    }
    // The effect is optional. It is put where the traveller is before it starts, and the traveller
    // vanishes in the same step even if there is no effect.
    if (const Ptr<NamedObject> effect = named_object_find_part(*handover_receiver, glow_suffix)) {
        scene_frame_place(effect->frame, place);
        scene_frame_skip_blend(effect->frame);
        effect_object_command(effect->frame.as<EffectObject>(), EffectCommand::start, 1);
    }
    named_object_switch_off(traveller);
    *handover_state = CardHandoverState::ending;
}

void update() {
    // One state runs per call. A state set by a function takes effect at the next call, not in the
    // same one.
    switch (*handover_state) {
        case CardHandoverState::set_up:
            return set_up();
        case CardHandoverState::waiting:
            return;
        case CardHandoverState::beginning:
            return begin();
        case CardHandoverState::letting_go:
            return let_go();
        case CardHandoverState::travelling:
            return travel();
        case CardHandoverState::carried:
            return carry();
        case CardHandoverState::ending:
            // The scene is over when the first character's animation has run out, which comes
            // after the traveller has gone.
            if (!multi_part_model_is_playing(*handover_receiver_model)) {
                *handover_state = CardHandoverState::over;
            }
            return;
        case CardHandoverState::over:
            return;
    }
}
GUEST_SUBSTITUTE(sub_00065720, update);

}  // namespace

}  // namespace title
