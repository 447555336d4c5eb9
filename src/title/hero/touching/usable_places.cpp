// Lists what the hero can use in a level, and lights things up as he comes near them.
#include "title/hero/touching/usable_places.h"

#include <algorithm>
#include <cstring>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/hero/controller.h"
#include "title/hero/walking/placement.h"
#include "title/lights/scene_lights.h"
#include "title/maths/angles.h"
#include "title/maths/matrix_builders.h"
#include "title/objects/level_box_list.h"
#include "title/objects/named_objects.h"
#include "title/objects/timed_object_list.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/hero_state.h"
#include "title/system/released.h"

namespace title {

namespace {

/// Flags of the lists' entries.
constexpr u8 lights_are_on = 4, is_done = 2, foothold_is_lit = 1;

/// Null while the place's room sleeps, and when the place has gone with its level.
Ptr<SceneFrame> frame_of(Ptr<RoomInstance> place) {
    return place ? place->frame : nullptr;
}

/// Copies a text of a script, which is freed with the script.
Ptr<char> keep_text(Ptr<char> text) {
    const u32 size = static_cast<u32>(std::strlen(text.get())) + 1;
    const Ptr<char> copy = heap_allocate_uncleared(size).as<char>();
    if (copy) {
        std::memcpy(copy.get(), text.get(), size);
    }
    return copy;
}

void keep_lights(Ptr<char>& first, Ptr<char>& second, Ptr<char> first_name, Ptr<char> second_name) {
    heap_free(first);
    heap_free(second);
    first = first_name ? keep_text(first_name) : nullptr;
    second = first_name && second_name ? keep_text(second_name) : nullptr;
}

void free_texts(Ptr<Ptr<char>> texts, u32 count) {
    for (Ptr<char>& text : items(texts, count)) {
        heap_free(text);
        text = nullptr;
    }
}

void switch_lights(Ptr<char> first, Ptr<char> second, bool on) {
    for (const Ptr<char> name : {first, second}) {
        if (name) {
            scene_light_switch_named(name, on);
        }
    }
}

/// Whether the hero is within four radii of what a list names.
bool is_near(Ptr<SceneFrame> frame, const Vec3& hero_place) {
    constexpr f32 reach = 4;
    const Vec3 centre = transform(frame->centre.xyz(), scene_frame_world(frame));
    const f64 radius = f64{frame->half_extents.x} * reach;
    return !(radius * radius < distance_squared(centre, hero_place));
}

constexpr Array<Ptr<char>, 10> sliding_place_first_lights{0x33843C};   // names
constexpr Array<Ptr<char>, 10> sliding_place_second_lights{0x338464};  // names

void update_slider_lights(const Vec3& hero_place) {
    for (u32 i = 0; i < *sliding_place_count; ++i) {
        const Ptr<char> first = sliding_place_first_lights[i], second = sliding_place_second_lights[i];
        const Ptr<SceneFrame> frame = frame_of(sliding_places[i]);
        if (!first || !frame) {
            continue;
        }
        u8& flags = sliding_place_flags[i];
        const bool near = is_near(frame, hero_place);
        if ((flags & lights_are_on) && !near) {
            switch_lights(first, second, false);
            flags &= ~lights_are_on;
        } else if (!(flags & (lights_are_on | is_done)) && near) {
            switch_lights(first, second, true);
            flags |= lights_are_on;
        }
    }
}

constexpr Array<Ptr<char>, 100> foothold_first_lights{0x338684};   // names
constexpr Array<Ptr<char>, 100> foothold_second_lights{0x338814};  // names
constexpr Ptr<u8> foothold_count{0x33848C};
constexpr Array<Ptr<RoomInstance>, 100> footholds{held<0x338490>};
constexpr Array<u8, 100> foothold_flags{0x338620};

/// A foothold shines until the hero stands on it; then it takes him along.
void update_footholds(HeroController& controller, const Vec3& hero_place) {
    constexpr u8 has_frame = 2;  // in hero_support_flags
    for (u32 i = 0; i < *foothold_count; ++i) {
        const Ptr<char> first = foothold_first_lights[i], second = foothold_second_lights[i];
        const Ptr<SceneFrame> frame = frame_of(footholds[i]);
        u8& flags = foothold_flags[i];
        if ((flags & is_done) || !frame) {
            continue;
        }
        if (const bool near = is_near(frame, hero_place); near != bool(flags & foothold_is_lit)) {
            switch_lights(first, second, near);
            flags ^= foothold_is_lit;
        }
        if (frame == *hero_support && (*hero_support_flags & has_frame)) {
            switch_lights(first, second, false);
            flags = is_done;
            controller.state = HeroState::start_attached;
            controller.attach_request.is_busy = false;
        }
    }
}

/// One thing slides and one lid turns at a time, each from where it was when the hero let go of it.
struct Motion {
    Ptr<SceneFrame> frame;
    Mat4 start;
    f64 way;  // units or degrees
};
Motion slide, turn;

const Holder moving_frames{[] {
    forget_released(slide);
    forget_released(turn);
}};

void start_motion(Motion& motion, PlaceMotion& phase, Ptr<RoomInstance> place) {
    if (phase == PlaceMotion::start) {
        const Ptr<SceneFrame> frame = frame_of(place);
        motion = {frame, frame ? scene_frame_world(frame) : identity, 0};
        phase = PlaceMotion::running;
    }
    if (!motion.frame) {
        phase = PlaceMotion::none;  // there is none, or its room has fallen asleep
    }
}

/// Returns whether the motion has reached its end.
bool advance(Motion& motion, PlaceMotion& phase, f64 end) {
    constexpr Number speed{0x1FABB8, 100};  // in a second
    motion.way = std::min(motion.way + *frame_duration * speed, end);
    if (motion.way == end) {
        phase = PlaceMotion::none;
    }
    return motion.way == end;
}

}  // namespace

GUEST_FUNCTION(sub_00090080, hero_places_update);
void hero_places_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    const Vec3 hero_place = actor_position(hero);
    hero_places_move_slider(hero, controller);
    hero_places_turn_lid(hero, controller);
    update_slider_lights(hero_place);
    update_footholds(*controller, hero_place);
}

/// The thing slides on by its own depth, the way the hero has pushed it. That is done only once.
static void move_slider(Ptr<ActorRecord>, Ptr<HeroController>) {
    start_motion(slide, *slider_phase, sliding_places[*slider_index]);
    if (*slider_phase == PlaceMotion::running) {
        if (advance(slide, *slider_phase, 2 * slide.frame->half_extents.z)) {
            sliding_place_flags[*slider_index] |= is_done;
        }
        Mat4 place = slide.start;
        place.translation() += place.axis(2) * static_cast<f32>(slide.way);
        scene_frame_move(slide.frame, place);
    }
}
GUEST_SUBSTITUTE(sub_0008FE10, move_slider);

/// The lid of the place that he searches turns about its own first axis.
static void turn_lid(Ptr<ActorRecord>, Ptr<HeroController> controller) {
    constexpr f64 open = 90;  // degrees
    start_motion(turn, *lid_phase, search_places[controller->search_offer.index]);
    if (*lid_phase == PlaceMotion::running) {
        advance(turn, *lid_phase, open);
        Mat4 place = turn.start;
        mat4_rotate_x(place, static_cast<f32>(turn.way * radians_per_degree));
        scene_frame_move(turn.frame, place);
    }
}
GUEST_SUBSTITUTE(sub_0008FF90, turn_lid);

GUEST_FUNCTION(sub_000911C0, hero_places_clear);
void hero_places_clear() {
    constexpr u32 size = 597 * sizeof(u32);  // of all four lists
    std::memset(ride_course_count.get(), 0, size);
    *slider_phase = PlaceMotion::none;
    *lid_phase = PlaceMotion::none;
}

GUEST_FUNCTION(sub_000911E0, hero_places_release);
void hero_places_release() {
    free_texts(sliding_place_first_lights, *sliding_place_count);
    free_texts(sliding_place_second_lights, *sliding_place_count);
    free_texts(foothold_first_lights, *foothold_count);
    free_texts(foothold_second_lights, *foothold_count);
    hero_places_clear();
}

GUEST_FUNCTION(sub_00091270, hero_places_add_course);
void hero_places_add_course(Ptr<RoomInstance> instance) {
    place_list_add(ride_courses, *ride_course_count, instance);
}

GUEST_FUNCTION(sub_00091290, hero_places_add_search_place);
void hero_places_add_search_place(Ptr<RoomInstance> instance, Ptr<NamedObject> content) {
    if (const auto entry = place_list_add(search_places, *search_place_count, instance)) {
        search_place_flags[*entry] = 0;
        search_place_contents[*entry] = content;
    }
}

GUEST_FUNCTION(sub_000912C0, hero_places_add_slider);
void hero_places_add_slider(Ptr<RoomInstance> instance, u8 flags, Ptr<char> ambience_a, Ptr<char> ambience_b) {
    if (const auto entry = place_list_add(sliding_places, *sliding_place_count, instance)) {
        sliding_place_flags[*entry] = flags;
        keep_lights(sliding_place_first_lights[*entry], sliding_place_second_lights[*entry], ambience_a, ambience_b);
    }
}

GUEST_FUNCTION(sub_000913B0, hero_places_add_foothold);
void hero_places_add_foothold(Ptr<RoomInstance> instance, Ptr<char> ambience_a, Ptr<char> ambience_b) {
    if (const auto entry = place_list_add(footholds, *foothold_count, instance)) {
        foothold_flags[*entry] = 0;
        keep_lights(foothold_first_lights[*entry], foothold_second_lights[*entry], ambience_a, ambience_b);
    }
}

}  // namespace title
