// The begin and the end of the hero's flight.
#include "title/minigames/flight_session.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/camera/camera_manager.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/part_table.h"
#include "title/maths/scalar_math.h"
#include "title/minigames/flight_course.h"
#include "title/minigames/flight_course_set_up.h"
#include "title/minigames/flight_driver.h"
#include "title/minigames/flight_rider.h"
#include "title/minigames/flight_score_panel.h"
#include "title/minigames/flight_steering.h"
#include "title/minigames/guide_chase.h"
#include "title/minigames/hoop_course.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/sound/object_sound.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

namespace FlightModes {
/// How a flight begins. 0 takes off from the ground.
enum FlightMode : s32 {
    // Free flight begins at once, with the hovering animation.
    in_air = 1,
    // Uses the fast values. A hero who was already flying goes on as with in_air, another one
    // takes off from the ground.
    fast_take_off = 2,
    // Goes straight to the flying state, without lifting the hero.
    fast = 3,
    // Raises flight_is_requested and otherwise runs through the same steps as 0.
    next_frame = 6,
};
}  // namespace FlightModes
using FlightModes::FlightMode;

// A name that is not found is passed over, so callers may ask for parts that this hero lacks.
void set_hidden(Ptr<SceneFrame> root, Ptr<char> name, bool is_hidden, u32 link_mask) {
    if (const Ptr<SceneFrame> frame = scene_frame_find(root, name, link_mask)) {
        frame->set(SceneFrame::hidden, is_hidden);
    }
}

constexpr Text first_flyer_name{0x205084, "part9"}, worn_part_name{0x205094, "part8"},
    second_flyer_part_name{0x205078, "part0"}, worn_glow_name{0x1FAD5C, "worn 2"};

/// Brings out what the hero flies on, and puts away what he wears on foot.
void dress_for_flight(Ptr<ActorRecord> hero) {
    // Decides which of the two is brought out; the second one is the fallback. dress_for_walking
    // hides both and so need not know the choice.
    const bool has_first = scene_frame_find(hero->frame, first_flyer_name, own_parts_only) != nullptr;
    set_hidden(hero->frame, has_first ? first_flyer_name : second_flyer_part_name, false, own_parts_only);
    set_hidden(hero->frame, worn_part_name, true, own_parts_only);
    if (const Ptr<NamedObject> worn = named_object_find(worn_glow_name)) {
        named_object_switch_off(worn);
    }
}

void dress_for_walking(Ptr<ActorRecord> hero) {
    set_hidden(hero->frame, first_flyer_name, true, 0);
    set_hidden(hero->frame, second_flyer_part_name, true, 0);
    set_hidden(hero->frame, worn_part_name, false, 0);
    if (const Ptr<NamedObject> worn = named_object_find(worn_glow_name)) {
        named_object_switch_on(worn);
    }
}

void reset_values() {
    // Lead and goal start out equal at 0.4. Later run_hoops lowers the goal alone.
    constexpr Number start_value{0x1FABB8, 100}, start_lead{0x1FB5EC, 0.4};
    *hoop_scale = 1;
    *streak_speed_gain = 3;
    *flight_value_3 = *flight_value_4 = start_value;
    *hero_path_parameter = *hero_track_parameter = 0;
    *follows_hero_path = *turns_to_hero_path = 0;
    *bonus_hit_count = 0;
    *guide_lead = *guide_lead_goal = start_lead;
    *flight_number_100 = 0;
}

void start_trail(Ptr<ActorRecord> hero) {
    *hero_trail = named_object_find_part(hero, trail_effect_suffix);
    if (*hero_trail) {
        effect_object_command((*hero_trail)->frame.as<EffectObject>(), EffectCommand::start, 1);
    }
}

constexpr Ptr<f32> flight_factor{0x2124A8};  // 3 in modes 2 and 3; its use is not known

// Must run after flight_reset_hero, which would put back the wider pitch limits of about 0.785 and
// the factor 1.5, and after flight_start has set the usual speed of 50.
void set_fast(FlightRecord& flight) {
    constexpr Number fast_speed{0x1FBC88, 30};
    constexpr Number fast_highest_pitch{0x205118, 0.5};  // highest_pitch in modes 2 and 3
    constexpr Number fast_lowest_pitch{0x205114, -0.5};  // lowest_pitch in modes 2 and 3
    // Word +12 of the FlightRecord in modes 2 and 3; its use is not known.
    constexpr Number fast_start_value{0x205110, 1};
    *base_flight_speed = flight.streak_speed = fast_speed;
    *flight_factor = 3;
    *highest_pitch = fast_highest_pitch;
    *lowest_pitch = fast_lowest_pitch;
    flight.unknown_12 = fast_start_value;
    // Takes away may_get_off too, which is among these bits (0x20 of 0xF0).
    flight.flags &= ~FlightRecord::start_flags;
    *flight_value_147 = 0;
}

/// Lifts the hero off the ground and starts an animation without a blend.
void take_off(Ptr<ActorRecord> hero, Ptr<HeroController> controller, s32 row) {
    constexpr Number height{0x1FAC10, 50};
    Mat4 place = scene_frame_world(hero->frame);
    place.translation().y += height;
    flight_move(hero, place);
    scene_frame_skip_blend(hero->frame);
    // Sets the shared blend time to 0 for this one animation and keeps the old value, which is put
    // back below for the later ones.
    const f32 blend = std::exchange(*flight_start_blend, 0.0f);
    flight_rider_play_row(controller, row, row);
    *flight_start_blend = blend;
}

void begin_moving(Ptr<ActorRecord> hero, Ptr<HeroController> controller, s32 mode, bool was_flying) {
    FlightRecord& flight = controller->flight;
    // Returns early, so the hero is neither raised by take_off nor passed to flight_fly_freely.
    // The state replaces the taking_off that the reset has left.
    if (mode == FlightMode::fast) {
        flight.flags |= FlightRecord::is_fast;
        flight.state = FlightRecord::flying;
        flight_rider_play_row(controller, FlightRow::flying_fast, FlightRow::flying_fast);
        return;
    }
    if (mode == FlightMode::fast_take_off) {
        flight.flags |= FlightRecord::took_off_fast;
        // Has to be cleared here, since flight_reset_hero carries it over from the flight before.
        flight.unknown_120 = 0;
    }
    // Mode 2 counts as in the air just when the hero was flying already. Modes 0 and 6 take off
    // even then.
    const bool is_in_air = mode == FlightMode::in_air || (mode == FlightMode::fast_take_off && was_flying);
    if (is_in_air) {
        flight_fly_freely(flight);
    }
    // Without free flight the state remains taking_off, until flight_take_off_update sees the end
    // of that animation.
    take_off(hero, controller, is_in_air ? FlightRow::hovering : FlightRow::taking_off);
}

void find_sounds(Ptr<ActorRecord> hero) {
    // The order fixes the index in flight_sounds: 0 is the bounce, and 1 is the wind that the
    // steering switches on and off.
    constexpr Ptr<char> suffixes[flight_sound_count] = {
        Text{0x205104, "bounce"},         Text{0x2050F0, "flight sound 2"}, Text{0x2050DC, "flight sound 3"},
        Text{0x2050CC, "flight sound 4"}, Text{0x2050BC, "flight sound 5"}, Text{0x2050A8, "flight sound 6"}};
    std::ranges::transform(suffixes, flight_sounds.begin(),
                           [&](Ptr<char> suffix) { return named_object_find_part(hero, suffix).as<ObjectSound>(); });
}

}  // namespace

constexpr Ptr<Vec3> flight_start_position{0x334FF4};
constexpr Ptr<b8> flight_models_are_loaded{0x3326AC};

// The order matters: was_flying is read before the state changes, the flags are set before the
// reset that keeps them, and the speeds and limits come after it. uses_companion is cleared last,
// because the branches here still ask for it and flight_row picks the companion's models by it.
GUEST_FUNCTION(sub_0006BCB0, flight_start);
void flight_start(Ptr<ActorRecord> hero, s32 mode) {
    constexpr Number usual_speed{0x1FABD0, 50};
    constexpr s32 restart_number = 100;
    // Without a hero or his controller the call does nothing.
    const auto controller = hero ? hero->controller.as<HeroController>() : nullptr;
    if (!controller) {
        return;
    }
    if (*current_level == Level::winglock_flight) {
        *flight_is_swarm_chase = 1;
    }
    reset_values();
    // With the companion hero_trail keeps its former value.
    if (!*uses_companion) {
        start_trail(hero);
    }
    if (mode == FlightMode::next_frame) {
        *flight_is_requested = 1;
    }
    *flight_start_position = scene_frame_world(hero->frame).translation();

    // After flight_get_off the hero still has the state flying but is already dressed for walking.
    // Waiting for models therefore counts as not flying, so that he is dressed for flight again.
    const bool was_flying =
        controller->state == HeroState::flying && controller->flight.state != FlightRecord::waiting_for_models;
    if (!was_flying) {
        dress_for_flight(hero);
    }
    controller->state = HeroState::flying;
    // Replaces what an earlier flight left, such as is_fast; the reset below copies this new
    // value.
    controller->flight.flags = FlightRecord::start_flags;
    flight_reset_hero(hero, controller);
    *base_flight_speed = controller->flight.streak_speed = usual_speed;
    // The fast values go over those that the reset and the line above have just written.
    if (mode == FlightMode::fast_take_off || mode == FlightMode::fast) {
        set_fast(controller->flight);
    }
    begin_moving(hero, controller, mode, was_flying);

    if (*uses_companion) {
        *flight_number_100 = restart_number;
    } else {
        hero_animations_select(hero, models_in_flight);
        *flight_models_are_loaded = true;
    }
    // Exchanges the bits for every occasion for those of flight and leaves the other bits of the
    // mask alone.
    hero_part_table_set_mask((*hero_part_mask & ~HeroPart::every_occasion) | HeroPart::in_flight);
    find_sounds(hero);
    *uses_companion = 0;
}

GUEST_FUNCTION(sub_0006BB60, flight_reset_hero);
void flight_reset_hero(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Number start_value_76{0x1FAC3C, 1.5}, start_highest_pitch{0x2050A4, 0.7853982};
    constexpr Number start_lowest_pitch{0x2050A0, -0.7853982};  // initial lowest_pitch
    constexpr Number flight_start_factor{0x20509C, 1.5};        // initial flight_factor
    FlightRecord& flight = controller->flight;
    // The yaw comes from the direction he faces, so he does not turn at the start: facing along x,
    // (1, 0, 0), gives about 1.571. Pitch and bank begin at 0.
    const Vec3 forward = scene_frame_world(hero->frame).axis(2);
    // Must happen before the record is overwritten, since the new one holds null here and the
    // pointer would be lost.
    multi_part_model_release(flight.random_model);
    // Fields that are not set below become 0 or null.
    FlightRecord fresh{};
    fresh.state = FlightRecord::taking_off;
    fresh.yaw = static_cast<f32>(math_arctangent_2(forward.x, forward.z));
    fresh.unknown_76 = start_value_76;
    fresh.unknown_128[0] = fresh.unknown_128[1] = flight_start_value_128;
    // These outlast a reset.
    fresh.flags = flight.flags;
    // Bobbing has already moved the hero by this offset, and his position is not reset here, so
    // the two must stay together.
    fresh.air_offset = flight.air_offset;
    fresh.animation = flight.animation;
    fresh.unknown_120 = flight.unknown_120;
    fresh.streak_speed = flight.streak_speed;
    fresh.velocity = flight.velocity;
    flight = fresh;

    *highest_pitch = start_highest_pitch;
    *lowest_pitch = start_lowest_pitch;
    *flight_factor = flight_start_factor;
    // Posted once the new record and the pitch limits are in place. flight_start still changes
    // speed, flags and perhaps the state afterwards.
    event_post(*flight_start_event, hero, hero.address);
}

GUEST_FUNCTION(sub_0006C190, flight_end);
void flight_end(Ptr<ActorRecord> hero, s32 dismount) {
    const auto controller = hero ? hero->controller.as<HeroController>() : nullptr;
    if (!controller) {
        return;
    }
    // Clears the shown score in this mode alone; the saved best score stays.
    if (*score_panel_mode == ScorePanelMode::resets_at_end) {
        flight_score_panel_set_score(0);
    }
    flight_course_stop();
    // A dismount puts him on his feet at once and posts the end event. Otherwise only the state
    // changes to landing, and the event is not posted here.
    if (dismount) {
        flight_get_off(hero, controller);
        event_post(*flight_end_event, hero, hero.address);
    } else {
        controller->flight.state = FlightRecord::landing;
    }
    flight_score_panel_hide();
    *camera_blend = *camera_blend_target = *camera_zoom_x = *camera_zoom_y = 1;
}

void flight_get_off(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    // controller->state is left at flying, so this inner state is what tells a waiting hero from
    // one in the air.
    controller->flight.state = FlightRecord::waiting_for_models;
    hero_animations_select(hero, models_on_foot);
    progress_block_refresh_spell_props();
    // He stands in this loop, started without a blend, while the walking models selected above are
    // loading.
    flight_play(hero_models[HeroModel::standing].model, PlayMode::loop, 0);
    dress_for_walking(hero);
}

void flight_silence() {
    for (const Ptr<ObjectSound> sound : flight_sounds) {
        // The slot is tested first because a hero may lack a sound.
        if (sound && sound->sound_node.previous) {  // the others end by themselves
            object_sound_detach(sound);
        }
    }
    *flight_sound_is_on = 0;
}

/// As the endless row of hoops, but here others place them: a hoop that the hero has passed stays switched off until
/// then. In the chase each hoop that he flies through brings him nearer to the guide.
static void run_hoops(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Number course_clock_scale{0x205438, 0.001};  // from course_clock to the score panel's time
    if (!*course_entries) {
        return;
    }
    // The clock counts calls: 250 of them fill a quarter of the gauge and 1000 all of it, after
    // which the setter holds it at 1.
    flight_score_panel_set_gauge(static_cast<f32>(++*course_clock) * course_clock_scale);
    hoop_course_pose();
    // Hoop and score are read before the judging, which may change them; the comparison below
    // needs the old score.
    const Ptr<NamedObject> hoop = (*course_entries)[*current_hoop].object;
    const s32 score = *hoop_score;
    // A hoop that is switched off is not judged again, because the test stops before the call.
    if (hoop && !(hoop->flags & NamedObject::switched_off) && hoop_course_judge(hero, controller)) {
        constexpr f32 gained_lead = 0.02f;
        // Any hoop judged as passed is switched off, but the goal falls by 0.02 only if the score
        // rose. Five such hoops bring it from 0.4 to about 0.3.
        named_object_switch_off(hoop);
        *guide_lead_goal -= *hoop_score > score ? gained_lead : 0;
    }
}
// flight_course_run_hoops calls this same address, so its callers come here when the substitute is
// in use.
GUEST_SUBSTITUTE(sub_0006E180, run_hoops);

}  // namespace title
