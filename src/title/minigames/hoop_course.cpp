// An endless row of hoops along a path: each that the hero has passed goes to the front again.
#include "title/minigames/hoop_course.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/hero/controller.h"
#include "title/maths/angles.h"
#include "title/maths/curve_path.h"
#include "title/maths/matrix.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/scalar_math.h"
#include "title/minigames/flight_course.h"
#include "title/minigames/flight_course_set_up.h"
#include "title/minigames/flight_defaults.h"
#include "title/minigames/flight_score_panel.h"
#include "title/minigames/flight_session.h"
#include "title/minigames/flight_steering.h"
#include "title/navigation/point_curve_advance.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"

namespace title {

// Keeps a ring of course entries, numbered from 1, and uses an entry again once the hero has
// crossed its plane. hoop_course_start lays out the row and clears course_is_idle; from then on
// hoop_course_update poses the hoops, judges the current one and, after a hit or a miss, sends it
// ahead and aims at the next. Streak, score and the place on the path are shared state at fixed
// addresses, so hoops have to be placed in the order in which the hero meets them.
constexpr Ptr<f32> hoop_spacing{0x3327C0};  // speed along the path that goes from hoop to hoop in one frame

GUEST_FUNCTION(sub_00069B30, hoop_course_place_next);
void hoop_course_place_next(Mat4& out) {
    constexpr s32 steps = 10;
    Vec3 position{}, direction{};
    point_curve_advance(Ptr<CurvePath>::of((*hoop_path)->path), *hoop_path_parameter, position, &direction,
                        *next_hoop_distance, steps);
    *next_hoop_distance = *hoop_spacing;
    out = identity;
    out.translation() = position;
    // The turn about y follows the heading of the path: a direction along +z gives 0, one along +x
    // a quarter turn.
    mat4_rotate_y(out, static_cast<f32>(math_arctangent_2(direction.x, direction.z)));
    mat4_rotate_x(out, static_cast<f32>(-math_arctangent_2(direction.y, 1)));
    hoop_face_back(out);
}

// Negates the three axes and leaves the translation alone, so a second call undoes the first.
void hoop_face_back(Mat4& placement) {
    for (int i = 0; i < 3; ++i) {
        placement.axis(i) = -placement.axis(i);
    }
}

constexpr Ptr<s32> hoop_course_word{0x335FDC};  // cleared when a hoop course starts; more is not known

GUEST_FUNCTION(sub_0006DFB0, hoop_course_start);
void hoop_course_start(Ptr<char> name) {
    constexpr s32 row_length = 3;
    constexpr u32 compared_letters = 5;
    // Speed along the path that goes from hoop to hoop in one frame.
    constexpr Number first_hoop_spacing{0x2053D8, 30000};
    constexpr Number second_hoop_spacing{0x2053EC, 45000};
    *wanted_hoop_count = row_length;
    flight_course_build(hoop_name_prefix);
    *hoop_course_word = 0;
    // A longer name that begins with the same letters also chooses the first path. The name must
    // not be null, as strncmp reads it.
    const bool is_first = std::strncmp(name.get(), swarm_hoop_prefix.get(), compared_letters) == 0;
    *hoop_path = named_object_find_path(nullptr, is_first ? Text{0x2053DC, "first path"} : second_hoop_path_name);
    *hoop_spacing = is_first ? f64{first_hoop_spacing} : f64{second_hoop_spacing};
    *score_panel_mode = is_first ? ScorePanelMode::last_score : ScorePanelMode::best_score;
    if (!is_first) {
        flight_score_panel_set_score(0);
    }
    // Without a path nothing can be placed, so the course stays idle and hoop_course_update leaves
    // early. The panel mode has already changed by then.
    if (!*hoop_path) {
        *course_is_idle = 1;
        return;
    }

    *hoop_path_parameter = 0;
    *next_hoop_distance = *hoop_spacing;
    // Entries count from 1. The path parameter starts at 0 and each renewal moves on by one
    // spacing, so hoops 1, 2 and 3 stand one, two and three spacings along the path.
    for (s32 i = 1; i <= row_length; ++i) {
        hoop_course_renew(i);
        CourseEntry& hoop = (*course_entries)[i];
        hoop.flags &= ~(CourseEntry::bobs | CourseEntry::sways);
        if (hoop.object) {
            // hoop_course_renew only fills the entry; the frame of the object has to be moved
            // here.
            scene_frame_move(hoop.object->frame, hoop.placement);
        }
    }
    flight_course_aim_at_hoop(1);
    (*course_entries)[1].scale = 1;
    *course_is_idle = 0;
    flight_score_panel_show(ScoreLayout::score_and_gauge, 1);
}

namespace {

constexpr Ptr<f32> wobble_scale{0x2124AC};  // factor of the wobble of all hoops

/// Places a hoop at its scale, and wobbling if it does.
void pose(const CourseEntry& hoop) {
    if (!hoop.object) {
        return;
    }
    // Works on a copy, so that the wobble is added to the resting placement anew in each frame and
    // does not pile up.
    Mat4 place = hoop.placement;
    mat4_scale_rotation(place, place, hoop.scale);
    const f32 phase = static_cast<f32>(*course_clock) * hoop.wobble_rate + hoop.wobble_phase;
    const f32 size = hoop.wobble_size * *wobble_scale;
    // For an axis 2 of (0, 0, 1) this gives (-1, 0, 0), which is sideways and level; the second
    // cross product below then gives (0, 1, 0), which is up.
    Vec3 axis = cross({0, -1, 0}, place.axis(2));
    if (hoop.flags & CourseEntry::sways) {
        // A quarter turn ahead of the bobbing, so a hoop that does both goes round in a loop and
        // not to and fro on a slanted line.
        place.translation() += axis * static_cast<f32>(math_sine(phase + right_angle) * size);
    }
    if (hoop.flags & CourseEntry::bobs) {
        axis = cross(axis, place.axis(2));
        place.translation() += axis * static_cast<f32>(math_sine(phase) * size);
    }
    scene_frame_move(hoop.object->frame, place);
}

void count_hit(Ptr<ActorRecord> hero) {
    constexpr s32 highest_score = 99;
    event_post(*hoop_hit_event, hero, hero.address);
    // The count is not set back here: with bonus_hits at 5, the sixth hit posts the event again
    // unless other code has cleared the count.
    if (++*bonus_hit_count >= *bonus_hits) {
        const Ptr<ActorRecord> companion = *flight_companion;
        // The checkpoint is added to the event type, so the types of the bonus events must follow
        // one another without a gap.
        event_post(*flight_bonus_event + static_cast<u32>(*course_checkpoint), companion, companion.address);
    }
    *hoop_score = std::min(*hoop_score + 1, highest_score);
    ++*hoop_streak;
    if (*score_panel_mode == ScorePanelMode::last_score) {
        *flight_score = *hoop_score;
    } else if (*score_panel_mode == ScorePanelMode::best_score) {
        flight_score_panel_set_score(*hoop_score);
    }
}

// A miss costs one step of the streak, not all of it, and leaves the score and the bonus count as
// they are.
void count_miss(Ptr<ActorRecord> hero) {
    event_post(*hoop_missed_event, hero, hero.address);
    *hoop_streak = std::max(*hoop_streak - 1, 0);
}

// Must run after the hit or miss is counted: count_hit lets the streak rise to 6, and the cap here
// brings it back to 5, so that a later miss leaves 4.
void apply_streak(FlightRecord& flight) {
    constexpr s32 full_streak = 5;
    *hoop_streak = std::min(*hoop_streak, full_streak);
    // A kept boost holds both the boost and the streak speed as they are, though the streak itself
    // still changes.
    if (flight.boost != FlightRecord::kept_boost) {
        flight.boost =
            *hoop_streak == full_streak && *boost_is_enabled ? FlightRecord::streak_boost : FlightRecord::no_boost;
        flight_set_streak_speed(flight);
    }
}

}  // namespace

void flight_set_streak_speed(FlightRecord& flight) {
    flight.streak_speed = static_cast<f32>(*hoop_streak) * *streak_speed_gain + *base_flight_speed;
}

// Only the current hoop grows; the others wait at the scale that they have. From 0.5 it takes
// about five frames to reach a hoop_scale of 1.
void hoop_course_pose() {
    constexpr Number growth{0x1FAC38, 0.1};  // in a frame
    f32& scale = (*course_entries)[*current_hoop].scale;
    scale = std::min(static_cast<f32>(scale + growth), *hoop_scale);
    std::ranges::for_each(course_hoops(), pose);
}

bool hoop_course_judge(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Number small_radius{0x1FBF9C, 20}, full_radius{0x1FAFD4, 240};
    const Vec3 place = scene_frame_world(hero->frame).translation();
    const Ptr<NamedObject> hoop = (*course_entries)[*current_hoop].object;
    // The hero has crossed once his signed distance from the plane is no longer negative. A
    // current hoop without an object is never judged, so the course waits at it.
    if (!hoop || !(dot(*hoop_plane_normal, place) - *hoop_plane_distance < 0)) {
        return false;
    }
    // Blends by hoop_scale, not by the scale that this hoop has grown to: 1 gives 240, 0.5 gives
    // 20 + 120 = 140, and 0 gives 40.
    const f32 radius = 2 * (1 - *hoop_scale) * small_radius + *hoop_scale * full_radius;
    if (radius > distance(place, scene_frame_world(hoop->frame).translation())) {
        count_hit(hero);
    } else {
        count_miss(hero);
    }
    apply_streak(controller->flight);
    return true;
}

void hoop_course_renew(s32 index) {
    constexpr f32 small = 0.5f;
    CourseEntry& hoop = (*course_entries)[index];
    hoop_course_place_next(hoop.placement);
    hoop.scale = small;
    flight_course_show_hoop(index);
}

// With three hoops 1 leads to 2, 2 to 3 and 3 back to 1. The lower limit of 1 avoids a division by
// zero when no hoops are wanted.
s32 hoop_course_next(s32 index) {
    return index % std::max(*wanted_hoop_count, 1) + 1;
}

GUEST_FUNCTION(sub_00069C10, hoop_course_update);
void hoop_course_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    *follows_hero_path = *turns_to_hero_path = 1;
    *hero_path = *hoop_path;
    if (*course_is_idle || !*course_entries) {
        return;
    }
    // Posing comes first, so that the judgement measures to where the hoop stands in this frame,
    // wobble included.
    hoop_course_pose();
    if (hoop_course_judge(hero, controller)) {
        // The index may move on only after the passed hoop has been renewed and posed. Without
        // this second pose its object would stay at the old place until the next frame.
        hoop_course_renew(*current_hoop);
        pose((*course_entries)[*current_hoop]);
        *current_hoop = hoop_course_next(*current_hoop);
        flight_course_aim_at_hoop(*current_hoop);
    }
}

}  // namespace title
