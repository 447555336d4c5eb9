// Prepares the four kinds of flight course, resets a course and clears it away.
#pragma once

#include "guest/guest.h"
#include "title/hero/animations.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Releases everything that a course set-up has loaded or found; harmless when nothing is set up.
void flight_course_tear_down();

/// Steps of the tear-down: give back all models, and the memory of the swarm, and end the sound of the guide.
void flight_course_release_models();
void flight_course_free_swarm();
void flight_course_silence_guide();

/// Forgets the level's objects and paths, which are about to be freed.
void flight_course_forget_level();

/// Gives the values of the running course their start and hides its hoops.
void flight_course_reset();

/// Prepares the guided course.
void guided_course_set_up();

/// Prepares the chase course with one of two paths.
void chase_course_set_up(s32 variant);

/// Prepares the gate course with its ten gates and its own set of flight models.
inline constexpr Original<void()> gate_course_set_up{0x0006CAF0};

/// Prepares the swarm course with its guide and its swarm of 45 objects.
void swarm_course_set_up(Ptr<char> guide_name, Ptr<char> path_name);

/// Of the gate course; null where the level has none.
inline constexpr Array<Ptr<NamedObject>, 10> course_gates{held<0x332610>};

inline constexpr Ptr<Ptr<TypePath>> gate_path_3{held<0x332638>};  // of the gate course

inline constexpr Ptr<Ptr<MultiPartModel>> guide_trick_model{held<0x332680>};  // played now and then
inline constexpr Array<f32, 10> gate_values_1{0x332684};                      // 0 after a reset
inline constexpr Ptr<Ptr<TypePath>> gate_path_2{held<0x3326F0>};              // of the gate course
inline constexpr Ptr<Ptr<TypePath>> guide_path{held<0x332704>};
inline constexpr Array<s32, 10> gate_numbers{0x33270C};  // 0 after a reset

/// Its frame is the effect behind the guide of the guided course.
inline constexpr Ptr<Ptr<NamedObject>> guide_trail{held<0x332784>};

inline constexpr Array<Ptr<MultiPartModel>, 10> gate_models{held<0x33278C>};
inline constexpr Ptr<Ptr<MultiPartModel>> gate_guide_model{held<0x3327B4>};  // of the guide of the gate course

/// Object that flies ahead of the hero; null without a course.
inline constexpr Ptr<Ptr<NamedObject>> flight_guide{held<0x3327BC>};

inline constexpr Ptr<Ptr<MultiPartModel>> guide_fly_model{held<0x3327CC>};  // played all the time
inline constexpr Array<f32, 10> gate_values_2{0x3327D4};                    // 0 after a reset

/// Animations of flight_companion; the first is slot 50 of hero_models, 46 are filled.
inline constexpr Array<HeroModelSlot, 150> companion_models{held<0x334B28>};

inline constexpr Ptr<Ptr<TypePath>> gate_path_4{held<0x335D58>};  // of the gate course

/// Second flier that takes the hero's place in the world; may be null.
inline constexpr Ptr<Ptr<ActorRecord>> flight_companion{held<0x335F68>};

inline constexpr Ptr<Ptr<NamedObject>> gate_course_prop{held<0x335F70>};  // shown while the gate course is set up

/// Of the chase course, while its guide is slow.
inline constexpr Ptr<Ptr<MultiPartModel>> guide_slow_model{held<0x335F78>};

/// Flight_companion plays the animations instead of the hero, and the camera's zoom blends; set by the gate course.
inline constexpr Ptr<s32> uses_companion{0x336028};

namespace CourseTypes {
enum CourseType : s32 { none, guided, gates, swarm, chase };
}
using CourseTypes::CourseType;
inline constexpr Ptr<CourseType> course_type{0x33602C};

/// 0 after a reset; use not known, as for all numbers and values of this name.
inline constexpr Ptr<s32> gate_course_number_1{0x336044};

inline constexpr Ptr<s32> gate_course_number_2{0x336050};
inline constexpr Ptr<f32> gate_course_value_1{0x336054};
inline constexpr Ptr<f32> gate_course_value_2{0x336058};
inline constexpr Ptr<f32> gate_course_value_3{0x33605C};
inline constexpr Ptr<s32> flight_counter_1{0x336064};  // 0 after a restart; its use is not known
inline constexpr Ptr<s32> course_counter_1{0x336080};  // two counters that a restart keeps; their use is not known
inline constexpr Ptr<s32> course_counter_2{0x336084};

inline constexpr Text gate_guide_name{0x205134, "guide 2"};  // guide of the gate course
inline constexpr Text guided_course_path_name{0x205178, "guide path 1"};
inline constexpr Text guided_course_guide_name{0x205188, "guide 1"};

inline constexpr Text chase_course_path_name{0x2051DC, "chase path 1"};
inline constexpr Text chase_course_guide_name{0x205204, "guide 4"};
inline constexpr Text second_flyer_name{0x205238, "flight rider"};

inline constexpr Text gate_path_2_name{0x20533C, "gate path 2"};
inline constexpr Text gate_path_1_name{0x205354, "gate path 1"};  // also the path of the guide
inline constexpr Text hero_track_name{0x2053C0, "hero track"};    // path along which the hero's progress is measured

}  // namespace title
